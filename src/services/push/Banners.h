#pragma once

#include "core/LocalData.h"
#include "services/push/NotificationsExtension.h"

namespace services {

// Notifications on a desktop. A notification shows as a banner above the game, or as one of the system's while the
// manager uses another program. Those that fall due while the program isn't running are dropped, and so are those that
// are minutes late because the computer slept.
class Banners : public NotificationsExtension {
public:
    struct Question {
        std::string text;
        std::string title;
        std::string accept;
        std::string reject;
    };
    // The question is fetched when it is asked, in the game's current language.
    Banners(Ref<DeviceAPI> device, Fn<Question()> question);

    bool isSupported() const override { return true; }
    Authorisation authorisation() const override;
    // Asks the manager, and is fulfilled whether he accepts or refuses. In the first minutes after the
    // first call on this device, it doesn't ask, and the promise stays pending until cancelAll().
    Promise<> requestAuthorisation() override;

    // Does nothing unless the manager has allowed notifications.
    void schedule(int id, const std::string& title, const std::string& message, Millis delay) override;
    void cancel(int id) override;
    // Also allows notifications, even if the manager has refused them or hasn't been asked.
    void cancelAll() override;
    bool hasNotificationsLostOnExit() const override { return _next.live(); }

private:
    // Removes the notifications that are due, and sets the timer for the next one. False drops those due without
    // showing them.
    void update(bool shows);
    void show(const std::string& title, const std::string& message);
    void saveAnswer(bool isAllowed);

    const Ref<DeviceAPI> _device;
    const Fn<Question()> _question;
    const Ref<LocalData> _answer = make<LocalData>("notificationsAllowed");
    const Ref<LocalData> _scheduled = make<LocalData>("notifications"); // notifications by id
    const Deferred<> _allowed; // fulfilled by cancelAll(); a new manager's request waits for it
    Handle _next;
    Promise<> _shown = resolvedWith(); // fulfilled when the last banner is gone
};

}
