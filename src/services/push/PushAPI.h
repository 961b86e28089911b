#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// Notifications that the device shows later, on some platforms even when the program isn't running.
class PushAPI : public ExternalBaseAPI {
public:
    virtual bool isApprovalRequired() const { return false; }
    virtual bool isAvailable() const { return false; }
    virtual bool canBeDisabledInApp() const { return true; }
    // Whether the manager has refused notifications when he was asked.
    virtual bool isRefused() const { return false; }
    // The device's token for a server that sends notifications; empty without such a server.
    virtual std::string token() const { return {}; }

    // Asks the manager to allow notifications.
    virtual Promise<> register_();
    // Registers for notifications from a server and returns the token.
    virtual Promise<std::string> registerRemote();

    // Schedules a notification. It replaces the one with the same id.
    virtual void sendLocalNotification(int id, const std::string& title, const std::string& message, Millis delay);
    virtual void cancelLocalNotification(int id);
    virtual void cancelAllLocalNotifications() { }
    // True while a notification is waiting that would be lost if the program ended.
    virtual bool hasNotificationsLostOnExit() const { return false; }

    // Passes the data of a received notification to signalPush.
    void handlePushData(const Value& data);
    Signal<Value> signalPush { life() };
};

}
