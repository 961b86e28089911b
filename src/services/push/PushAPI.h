#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// Notifications that the device shows later, also when the program doesn't run.
class PushAPI : public ExternalBaseAPI {
public:
    virtual bool isApprovalRequired() const { return false; }
    virtual bool isAvailable() const { return false; }
    virtual bool canBeDisabledInApp() const { return true; }
    // Of a server that sends notifications; empty without one.
    virtual std::string token() const { return {}; }

    // Asks the manager to allow them.
    virtual Promise<> register_();
    // The token.
    virtual Promise<std::string> registerRemote();

    // One takes the place of the one with the same id.
    virtual void sendLocalNotification(int id, const std::string& title, const std::string& message, Millis delay);
    virtual void cancelLocalNotification(int id);
    virtual void cancelAllLocalNotifications() { }
    // One is still to come, and shows only if the program runs.
    virtual bool needsProgram() const { return false; }

    void handlePushData(const Value& data);
    Signal<Value> signalPush { life() };
};

}
