#pragma once

#include "framework/MiniGameController.h"
#include "runtime/Clock.h"

namespace framework {

// Notifications that the device shows at their time, even when the game isn't running. A game lists its types; each
// type has one notification at a time. A type such as "r3d" reminds the manager 3 days after the last start ("m" stands
// for minutes, "h" for hours).
class MiniGamePush : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    std::vector<std::string> types;

    virtual void start() { update(); } // called at each start of the game, after the login
    // Sends one notification of each type, one after another.
    void test();

    // The manager's switch for notifications, stored in the member's data. True until that data is loaded.
    virtual bool enabled() const;
    void setEnabled(bool enabled);

    // True to schedule nothing before the manager has agreed in request(), unless the device needs no approval or has
    // it already.
    bool enableDelayedApproval = false;
    bool isApproved() const { return !enableDelayedApproval || _approved; }
    // Asks the manager to agree to notifications. Rejects when he declines, or when the device doesn't allow them.
    Promise<> request();

    // Schedules a notification. `data` has the parameters of its texts. Rejects while notifications are switched off or
    // not approved. When the device doesn't allow them, only calls made before its answer reject.
    Promise<> send(std::string type, Millis delay = 0ms, Value data = {});
    void cancel(const std::string& type);
    void cancelAll();
    // Cancels what was scheduled for a manager who no longer plays here. A refusal of notifications stays.
    void forget();

    // Asks the system to allow notifications, without sending one. Rejects when it refuses. After its answer, further
    // calls only reject when the device has no token for notifications from a server.
    Promise<> register_();
    // Returns whether the system has answered, with or without its permission.
    bool isRegistered() const { return _registration && _registration->completed(); }

protected:
    // Key in the member's data that is true when notifications are switched off.
    std::string disabledKey = "pushDisabled";

    void construct() override;
    // Called when the manager switches notifications on.
    virtual void onEnabled() { update(); }
    // Returns the part of the language keys that stands for this type.
    virtual std::string textsOf(const std::string& type) const { return type; }

private:
    void update();
    // Gets this device's token and sends a new one to the game server.
    Promise<> registerRemote();
    Promise<> updateToken(std::string token);
    // Returns the notification's id, which is the position of its type in `types`, or -1 if the type isn't there.
    int idOf(const std::string& type) const;
    std::string getMessage(const std::string& type, const Value& data = {}) const;

    bool _approved = false; // also true from the start if the device needs no approval or has a token already
    std::optional<Promise<>> _registration;
    std::string _token; // of this device, for notifications from a server
    // Number of the latest send() for each notification id. It shows whether a notification was cancelled or replaced
    // while the manager was asked for his permission.
    unsigned _requests = 0;
    std::map<int, unsigned> _latest;
};

}
