#pragma once

#include "core/Deferred.h"
#include "core/Err.h"
#include "core/windows/LogViewer.h"
#include "framework/BackHandlerStack.h"
#include "framework/MiniGameTheme.h"
#include "ui/NextTap.h"

#include <typeindex>
#include <unordered_map>

namespace framework {

struct TutorialOptions;

// Options of a question dialog. An empty title is left out; empty texts of buttons are replaced by the theme's.
struct Question {
    Ref<IconLabel> price {}; // shown on the button to accept
    std::string title {};
    std::string accept {};
    std::string reject {};
    // The button to accept is disabled for this time.
    Millis enableDelay { 0 };
    // The dialog closes when this scope ends.
    Scope* asker = nullptr;
};

// Shows dialogs, messages, callouts, loading screens and the tutorial above the game's pages. Before loaded()
// completes, messages wait, questions reject with "cancelled", and of the rest only the splash screen shows. Without a
// display, nothing shows: questions reject, too, and messages count as read.
class MiniGameUI : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    Ref<BackHandlerStack> back;

    // Completes when all assets are loaded.
    Promise<> loaded() const { return _loaded.promise(); }

    // MiniGameBoot calls setup() at the start of the boot, initDisplay() when the required assets are loaded, and
    // initAllAssets() when everything is.
    virtual void setup();
    virtual Promise<> initDisplay();
    virtual void initAllAssets();

    // Return the only dialog of a class. getDialog() resets it for its next use, or creates it if there is none yet, by
    // `construct` or else by the theme. peekDialog() does neither, and may return null.
    template <class T> Ref<T> getDialog(Fn<Ref<T>()> construct = {});
    template <class T> Ref<T> peekDialog() const;
    // Both complete when the animation has ended. `disposeOnClose` counts when the manager or hideAllDialogs() closes
    // the dialog; hideDialog() goes by its own `dispose`. A dialog of getDialog() must not be disposed.
    virtual Promise<> showDialog(Ref<VMiniGameDialog> dialog, bool disposeOnClose);
    Promise<> hideDialog(const Ref<VMiniGameDialog>& dialog, bool dispose = false);
    // Shows a dialog once and disposes it. Returns true when the manager has closed it, false when the game has.
    Promise<bool> showOnce(const Ref<VMiniGameDialog>& dialog);
    virtual void hideAllDialogs();
    // Shows a question. `setup` connects the dialog's buttons to a function answer(value), which closes the dialog and
    // resolves the promise. Rejects with "cancelled" when the dialog is closed without an answer. Must not be called
    // without a display or before loaded() completes: the promise would never be settled.
    template <class T = void, class Dialog, class Setup> Promise<T> ask(const Ref<Dialog>& dialog, Setup setup);

    // Show a message when the game is loaded. They complete when the manager closes the message; showAlert() and
    // showWarning() reject with "cancelled" when the game closes it. With an error, `text` stands before the error's
    // own message. showError() shows it above everything else, showWarning() in a dialog.
    virtual Promise<> showAlert(std::string text, std::string title = {}, std::string button = {});
    virtual Promise<> showError(Failure error, std::string text = {});
    Promise<> showWarning(const Failure& error, const std::string& text = {}, const std::string& title = {});
    // Asks a question. Rejects with "cancelled" unless the manager accepts.
    virtual Promise<> showConfirm(std::string text, Question question = {});
    // Asks a question and returns whether the manager accepts or refuses. Rejects with "cancelled" when he closes the
    // dialog.
    Promise<bool> showChoice(std::string text, Question question = {});
    // Asks for a text, at first `value`. Rejects with "cancelled" when the dialog is closed without an answer.
    Promise<std::string> showPrompt(std::string title, std::string value = {}, std::string placeholder = {});
    // Asks which game to keep when the account of another service already has one: true for that game, false for the
    // one on this device. `remote` and `local` describe the two games, and `service` is the last part of the key of the
    // service's name in the texts.
    virtual Promise<bool> showLink(std::string service, std::string remote, std::string local);
    // Shows a message above everything else. Returns null without a display, and before loaded().
    virtual Ref<VMiniGameDialogMessage> showRawMessage(const std::string& text, const std::string& title = {});

    // Shows a callout. With `hideOnNextTap`, the back key hides it, and so does the next tap unless the filter excludes
    // the tapped object; otherwise only removeCallout() does. Completes when the callout has appeared.
    Promise<> showCallout(
        Ref<Callout> callout, bool hideOnNextTap = true, NextTap::Excludes filter = {}, bool disposeOnHide = true);
    // Completes when the callout has disappeared.
    Promise<> removeCallout(Ref<Callout> callout, bool dispose = true);
    void removeAllCallouts(); // and disposes them
    // Let the manager choose one of the select's values, set it, and dispatch the select's signalChanged. Reject with
    // "cancelled" when he closes the list.
    Promise<> showSelectDialog(Ref<Select> select);
    Promise<> showSelectCallout(Ref<Select> select);

    // Creates the options dialog, with all options or without any.
    virtual Ref<VMiniGameOptionsDialog> createOptions(bool all = true);
    Promise<> showOptions(bool all = true);
    // Adds the links to other accounts. `facebook` also stands for the sign-in of AppleSignInAPI.
    void addSaveOptions(VMiniGameOptionsDialog& dialog, bool gamecenter = true, bool facebook = true);
    virtual void addLangOptions(VMiniGameOptionsDialog& dialog);
    void addSoundOptions(VMiniGameOptionsDialog& dialog, bool fx = true, bool bg = true);
    void addPushOptions(VMiniGameOptionsDialog& dialog);
    // Adds the choice of who may write to the manager: everybody or only his guild.
    void addMessagingOptions(VMiniGameOptionsDialog& dialog);

    void addSupportOptions(
        VMiniGameOptionsDialog& dialog, bool support = true, bool facebook = true, bool forum = true);
    void addLegalOptions(VMiniGameOptionsDialog& dialog);
    void addTestingOptions(VMiniGameOptionsDialog& dialog);
    void addResetOptions(VMiniGameOptionsDialog& dialog);

    // Shows the announcements of the server and the configuration, one after another. Completes when all have been
    // closed. With `force`, also those that were shown as often as they may be.
    virtual Promise<> showPendingPopups(bool force = false);
    // Shows one announcement. Without an `id` in its options, by which its views are counted, it doesn't show.
    Promise<> showPopup(Value options, bool force = false);
    // Shows popups one after another, even when one of them fails.
    Promise<> showPopups(std::vector<Value> popups, bool force = false);

    virtual void showSplash(const std::string& text = {}); // shows the loading bar if the text is empty
    virtual void progressSplash(double progress);
    virtual void hideSplash(bool now = false); // prepares all textures first, unless `now` is true
    std::string splashLabel() const;

    // There is only one loading screen: the first call of hideLoadingModal() hides it, whoever has shown it, and
    // cancels all delayed ones.
    void showLoadingModal();
    void showLoadingModalDelayed(Millis delay = 1s);
    void hideLoadingModal();
    // Shows the loading screen until the promise completes, if that takes longer than the delay.
    template <class T> Promise<T> withLoadingModal(Promise<T> work, Millis delay = 1s);

    virtual void showNetworkError(); // shows the sign for a missing network for a moment
    void showNotification(const std::string& text, Ref<DisplayObject> icon = nullptr);
    // Show and hide the background of the home screen, without anything on it.
    void showSimpleBackground();
    void hideSimpleBackground();

    // Asks the manager to rate the game, unless RatingAPI::canRate() is false. Returns one of the choices of RatingAPI,
    // or an empty text when he was not asked.
    Promise<std::string> showRating();
    // Like showRating(), but asks even if canRate() is false.
    Promise<std::string> showRatingTest();

    struct TutorialStep {
        Promise<> shown; // completes with the action that onShow has started
        Promise<> ended; // see VMiniGameTutorial::promise()
    };
    // Shows a step whose options are complete. MiniGameTutorial::show() fills in the missing ones before it calls this.
    TutorialStep showTutorial(const TutorialOptions& options);
    void hideTutorial();
    // Null before the first step.
    const Ref<VMiniGameTutorial>& tutorial() const { return _tutorial; }

protected:
    void construct() override;
    void onDispose() override;

    MiniGameTheme& theme() const;
    // Null until the game is loaded, and without a display.
    VMiniGameDisplayRoot* root() const;
    double width() const;
    double height() const;

    // `closed` tells whether the manager closes the dialog, and not the game.
    Promise<> removeDialog(VMiniGameDialog& dialog, bool closed, bool dispose);

    void showLog();
    void hideLog();

private:
    Ref<VMiniGameDialogConfirm> createQuestion(const std::string& text, const Question& question);

    struct OpenCallout {
        Ref<Callout> callout;
        BackHandlerStack::Handler hide;
        Handle onResized;
    };

    // Resets a dialog for its next use. If the dialog is still being hidden, that ends first.
    void reset(VMiniGameDialog& dialog) const;
    // Calls layOut now and whenever the size of the screen changes.
    Handle watchSize(Fn<void()> layOut);
    void onDebugKey(KeyEvent& event);

    Deferred<> _loaded;
    std::unordered_map<std::type_index, Ref<VMiniGameDialog>> _dialogs;
    std::vector<OpenCallout> _callouts;

    Ref<VMiniGameSplashScreen> _splash;
    Handle _splashHide; // removes the splash screen shortly after hideSplash()
    Handle _splashSize;
    Ref<VMiniGameLoading> _loadingModal;
    Scope _loadingDelays;
    Handle _loadingSize;
    Ref<VMiniGameNetworkDisplay> _networkDisplay;
    Handle _networkSize;
    Promise<> _notifications = resolvedWith();
    Ref<VMiniGameHomeScreen> _simpleBackground;
    Handle _backgroundSize;
    Ref<LogViewer> _logViewer;
    Ref<VMiniGameTutorial> _tutorial;
    // Handlers that do nothing, so that the back key can't leave the screens behind the tutorial or the loading screen.
    const BackHandlerStack::Handler _lesson = [] { }, _waiting = [] { };
    Handle _tutorialSize;
};

template <class T, class Dialog, class Setup> Promise<T> MiniGameUI::ask(const Ref<Dialog>& dialog, Setup setup)
{
    const Deferred<T> given;
    const bool disposes = peekDialog<Dialog>() != dialog;
    const auto answer = [=, this, asking = dialog.get()](const auto&... value) -> void
        requires(sizeof...(value) == !std::is_void_v<T>)
    {
        given.resolve(value...);
        hideDialog(asking, disposes);
    };
    setup(answer);
    showDialog(dialog, disposes);
    dialog->promise().after([given] { given.reject(Err::CANCELLED); });
    return given.promise();
}

template <class T> Promise<T> MiniGameUI::withLoadingModal(Promise<T> work, Millis delay)
{
    if (delay > 0ms)
        showLoadingModalDelayed(delay);
    else
        showLoadingModal();
    work.after(life(), [this] { hideLoadingModal(); });
    return work;
}

template <class T> Ref<T> MiniGameUI::peekDialog() const
{
    const auto found = _dialogs.find(typeid(T));
    return found == _dialogs.end() ? nullptr : Ref<T>::of(found->second);
}

template <class T> Ref<T> MiniGameUI::getDialog(Fn<Ref<T>()> construct)
{
    if (const auto kept = peekDialog<T>()) {
        reset(*kept);
        return kept;
    }
    const auto made = construct ? construct() : theme().createDialog<T>();
    _dialogs.emplace(typeid(T), made);
    return made;
}

}
