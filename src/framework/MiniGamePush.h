#pragma once

#include "framework/MiniGameController.h"
#include "runtime/Clock.h"

namespace framework {

// Notifications that the device shows when their time comes, also when the game doesn't run. A game names its types;
// there is one notification of each at a time.
class MiniGamePush : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    std::vector<std::string> types;

    virtual void start() { }
    // One of each type, one after another.
    void test();

    // The player's switch, which stands in his data. Off until that is there.
    bool enabled() const;
    void setEnabled(bool enabled);

    // The data fills the texts. Rejects when the player has switched them off or the device allows none.
    Promise<> send(std::string type, Millis delay = 0ms, Value data = {});
    void cancel(const std::string& type);

protected:
    // Where the switch stands among the member's data; set there when it is off.
    std::string disabledKey = "pushDisabled";

    virtual void onEnabled() { }
    // The part of the keys of its texts that names the type.
    virtual std::string textsOf(const std::string& type) const { return type; }

private:
    int find(const std::string& type) const;

    // Asked once, for the device remembers the answer.
    std::optional<Promise<>> _registration;
};

}
