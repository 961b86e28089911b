#pragma once

#include "framework/MiniGameController.h"
#include "runtime/Clock.h"

namespace framework {

// Notifications that the device shows when their time comes, also when the game doesn't run. A game names its types;
// there is one notification of each at a time. A type such as "r3d" reminds the manager 3 days after the last start
// ("m" stands for minutes, "h" for hours).
class MiniGamePush : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    std::vector<std::string> types;

    virtual void start() { update(); }
    // One of each type, one after another.
    void test();

    // The manager's switch, which stands in his data. Off until that is there.
    bool enabled() const;
    void setEnabled(bool enabled);

    // Nothing is scheduled before the manager has said yes to request().
    bool enableDelayedApproval = false;
    bool isApproved() const { return !enableDelayedApproval || _approved; }
    Promise<> request();

    // The data fills the texts. Rejects when the manager has switched them off or the device allows none.
    Promise<> send(std::string type, Millis delay = 0ms, Value data = {});
    void cancel(const std::string& type);

protected:
    // Where the switch stands among the member's data; set there when it is off.
    std::string disabledKey = "pushDisabled";

    void construct() override;
    virtual void onEnabled() { update(); }
    // The part of the keys of its texts that names the type.
    virtual std::string textsOf(const std::string& type) const { return type; }

private:
    // Schedules the reminders.
    void update();
    bool isRegistered() const { return _registration && _registration->completed(); }
    Promise<> register_();
    // Asks for the token of this device, and tells a new one to the game server.
    Promise<> registerRemote();
    Promise<> updateToken(std::string token);
    int find(const std::string& type) const;
    std::string getMessage(const std::string& type, const Value& data = {}) const;

    bool _approved = false;
    std::optional<Promise<>> _registration;
    std::string _token; // for notifications from a server
    // What the manager is still asked about may be cancelled before it is scheduled.
    unsigned _requests = 0;
    std::map<int, unsigned> _latest;
};

}
