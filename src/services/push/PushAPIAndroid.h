#pragma once

#include "services/push/NotificationsExtension.h"
#include "services/push/PushAPI.h"

namespace services {

// Asks for permission and schedules notifications through an extension, which on a desktop is Banners.
class PushAPIAndroid : public PushAPI {
public:
    explicit PushAPIAndroid(Ref<NotificationsExtension> extension)
        : _extension(std::move(extension))
    {
    }

    bool isAvailable() const override { return _extension->isSupported(); }
    bool isRefused() const override;
    Promise<> register_() override; // rejects when the manager refuses, or has refused before
    void sendLocalNotification(int id, const std::string& title, const std::string& message, Millis delay) override;
    void cancelLocalNotification(int id) override;
    void cancelAllLocalNotifications() override;
    // True while a notification is waiting that would be lost if the program ended.
    bool hasNotificationsLostOnExit() const override { return _extension->hasNotificationsLostOnExit(); }

protected:
    void onDispose() override;

private:
    Promise<> authorise();

    const Ref<NotificationsExtension> _extension;
    std::optional<Promise<>> _registration; // the last call of authorise()
};

}
