#pragma once

#include "core/LocalData.h"
#include "services/push/NotificationsExtension.h"

namespace services {

// The notifications of a desktop: each shows in its time as a banner above the game, or among those of other programs
// while the manager looks elsewhere. What falls due while the program doesn't run is not shown.
class Banners : public NotificationsExtension {
public:
    struct Question {
        std::string text;
        std::string title;
        std::string accept;
        std::string reject;
    };
    // Asks it in the language that the game has by then.
    Banners(Ref<DeviceAPI> device, Fn<Question()> question);

    bool isSupported() const override { return true; }
    Authorisation authorisation() const override;
    Promise<> requestAuthorisation() override;

    void schedule(int id, const std::string& title, const std::string& message, Millis delay) override;
    void cancel(int id) override;
    void cancelAll() override;
    bool needsProgram() const override { return _next.live(); }

private:
    // Shows what is due, and waits for the next one.
    void update(bool shows);
    void show(const std::string& title, const std::string& message);
    void allow(bool isAllowed);

    const Ref<DeviceAPI> _device;
    const Fn<Question()> _question;
    const Ref<LocalData> _answer = make<LocalData>("notificationsAllowed");
    const Ref<LocalData> _scheduled = make<LocalData>("notifications"); // by their ids
    const Deferred<> _later; // never in this run
    Handle _next;
    Promise<> _shown = resolvedWith(); // the last one
};

}
