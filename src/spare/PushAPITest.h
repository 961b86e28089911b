#pragma once

#include "services/push/PushAPI.h"
#include "spare/Forward.h"

namespace spare {

// Shows no notifications, but logs what the game does with them.
class PushAPITest : public PushAPI {
public:
    static constexpr auto TEST_TOKEN = "TESTING_TOKEN";

    Promise<> register_() override;
    void sendLocalNotification(int id, const std::string& title, const std::string& message, Millis delay) override;
    void cancelLocalNotification(int id) override;
};

}
