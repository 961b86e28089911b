#pragma once

#include "framework/MiniGameController.h"
#include "ui/Select.h"

namespace framework {

// What the game shows and asks. By itself it only writes it down, so that a game runs without a display: messages are
// read at once, questions never accepted.
class MiniGameUI : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    virtual void setup() { }
    virtual Promise<> initDisplay();
    virtual void initAllAssets();

    virtual void showSplash(const std::string& text = {});
    virtual void progressSplash(double progress);
    virtual void hideSplash(bool now = false);

    // Ends when all have been seen.
    virtual Promise<> showPendingPopups(bool force = false);
    virtual void showNetworkError();

    // Each of these ends when the player closes it.
    virtual Promise<> showAlert(std::string text, std::string title = {}, std::string button = {});
    virtual Promise<> showError(Failure error, std::string text = {});
    // Rejects with "cancelled" unless the player accepts.
    virtual Promise<> showConfirm(
        std::string text, std::string title = {}, std::string accept = {}, std::string reject = {});
    // An account of another service has a game of its own. True for that game, false for the one on this device.
    virtual Promise<bool> showLink(std::string service, std::string remote, std::string local);
    virtual void hideAllDialogs();

    // Each sets the select's value.
    Promise<> showSelectDialog(Ref<Select> select);
    Promise<> showSelectCallout(Ref<Select> select);
};

}
