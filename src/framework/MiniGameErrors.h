#pragma once

#include "core/LocalData.h"
#include "framework/MiniGameController.h"

namespace framework {

// Shows errors to the manager, and sends the log to the server after the first uncaught one.
class MiniGameErrors : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    // Called when the configuration is loaded: reports errors that an earlier run could not report.
    void init();

    // Returns the error's text for the manager, or its code if it has none. The game's own texts take precedence over
    // the framework's.
    std::string formatErrorMessage(const Failure& error) const;

    // True when the error has a text that the manager understands, such as "Build a clubhouse first."
    bool isExplained(const Failure& error) const;

    // Shows an error after `text`, unless it only says that something was cancelled. With rebootOnError the game
    // reboots when the manager has closed the message. Never throws.
    virtual void handleError(const Failure& error, const std::string& text = {}, bool rebootOnError = false);
    // Returns a handler for failed promises that calls handleError() and throws the error again.
    Fn<void(const Failure& error)> getHandleError(std::string text = {}, bool rebootOnError = false);

    // Shows any error, even a cancellation, below `text` in an ordinary dialog of the game instead of a message above
    // everything else. Without a title the dialog has errorTitle().
    void handleWarning(const Failure& error, const std::string& text = {}, const std::string& title = {});
    // Returns a handler for failed promises that calls handleWarning() and throws the error again.
    Fn<void(const Failure& error)> getHandleWarning(std::string text = {}, std::string title = {});
    // Returns the title of error messages, with the manager's id for questions to the support.
    std::string errorTitle() const;

    // Sends the log to the server.
    Promise<> reportLog();
    // Sends a report to the server. `message` is its text, usually the log. The middle of a very long one is
    // left out.
    Promise<> reportError(std::string message, std::string title);

protected:
    void construct() override;
    void onDispose() override;

    // Called for errors that no code has caught.
    void listenError(const Failure& error);

private:
    // Returns the key of the error's text; empty when it has none.
    std::string keyOf(const Failure& error) const;
    // Sends the log that an earlier run has stored.
    Promise<> reportPending();

    bool _reported = false; // set by the first uncaught error; later ones are ignored
    Ref<LocalData> _unreportedError; // null if the device can't store a log
};

}
