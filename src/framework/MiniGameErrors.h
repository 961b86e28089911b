#pragma once

#include "core/LocalData.h"
#include "framework/MiniGameController.h"

namespace framework {

// Shows what went wrong, and sends the log to the server when nobody expected it.
class MiniGameErrors : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    // Once the configuration stands: reports what an earlier run could not.
    void init();

    // The text for the manager. The game's own stands before the framework's.
    std::string formatErrorMessage(const Failure& error) const;

    // An answer that the manager understands, such as "Build a clubhouse first."
    bool isExplained(const Failure& error) const;

    // Nothing is shown for what was only cancelled. Never throws.
    virtual void handleError(const Failure& error, const std::string& text = {}, bool rebootOnError = false);
    // Does the same for a failed promise, which then goes on failing.
    Fn<void(const Failure& error)> getHandleError(std::string text = {}, bool rebootOnError = false);

    // As a message rather than an error.
    void handleWarning(const Failure& error, const std::string& text = {}, const std::string& title = {});
    Fn<void(const Failure& error)> getHandleWarning(std::string text = {}, std::string title = {});
    // Tells the manager's number, too, for his letters to the support.
    std::string errorTitle() const;

    // The whole log.
    Promise<> reportLog();
    Promise<> reportError(std::string message, std::string title);

protected:
    void construct() override;
    void onDispose() override;

    // What no code caught.
    void listenError(const Failure& error);

private:
    // The key of its text; empty without one.
    std::string keyOf(const Failure& error) const;
    Promise<> reportPending();

    bool _reported = false;
    Ref<LocalData> _unreportedError;
};

}
