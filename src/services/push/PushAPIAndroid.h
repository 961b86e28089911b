#pragma once

#include "core/LocalData.h"
#include "services/push/PushAPI.h"

namespace services {

// Keeps what the game has scheduled, and shows each in its time as a banner above the game. What falls due while the
// program doesn't run is not shown.
class PushAPIAndroid : public PushAPI {
public:
    bool isAvailable() const override { return true; }
    Promise<> register_() override { return resolvedWith(); }
    void sendLocalNotification(int id, const std::string& title, const std::string& message, Millis delay) override;
    void cancelLocalNotification(int id) override;
    void cancelAllLocalNotifications() override;

protected:
    void construct() override;

private:
    // Shows what is due, and waits for the next one.
    void update(bool shows);

    // By their ids.
    Ref<LocalData> _scheduled;
    Handle _next;
};

}
