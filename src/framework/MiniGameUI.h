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

// What a question has beside its text. What is empty stays as the theme has it.
struct Question {
    Ref<IconLabel> price {};
    std::string title {};
    std::string accept {};
    std::string reject {};
    // The manager can't accept before.
    Millis enableDelay { 0 };
    // When this ends, nobody waits for the answer any more.
    Scope* asker = nullptr;
};

// All that the game shows beside its pages, and all that it asks. Without a display messages are only written down and
// count as read, and questions are never accepted.
class MiniGameUI : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    Ref<BackHandlerStack> back;

    // Ends when the loading does. What is owed to the manager until then waits for it.
    Promise<> loaded() const { return _loaded.promise(); }

    // At the start of the boot, and once the required assets are there.
    virtual void setup();
    virtual Promise<> initDisplay();
    virtual void initAllAssets();

    // The one dialog of its class, cleaned for the next use unless it is only peeked at.
    template <class T> Ref<T> getDialog(Fn<Ref<T>()> construct = {});
    template <class T> Ref<T> peekDialog() const;
    // These end when the dialog layer has come to rest. A dialog of getDialog() must not be disposed.
    virtual Promise<> showDialog(Ref<VMiniGameDialog> dialog, bool disposeOnClose);
    Promise<> hideDialog(const Ref<VMiniGameDialog>& dialog, bool dispose = false);
    // For one showing, at whose end this ends: true when the manager has closed it.
    Promise<bool> showOnce(const Ref<VMiniGameDialog>& dialog);
    virtual void hideAllDialogs();
    // Shows a question. `setup` gives the dialog what ends it: answer(value). Fails with "cancelled" when the manager
    // closes it.
    template <class T = void, class Dialog, class Setup> Promise<T> ask(const Ref<Dialog>& dialog, Setup setup);

    // Each of these shows once the game is loaded, ends when the manager closes it, and fails with "cancelled" when the
    // game takes it away.
    virtual Promise<> showAlert(std::string text, std::string title = {}, std::string button = {});
    virtual Promise<> showError(Failure error, std::string text = {});
    Promise<> showWarning(const Failure& error, const std::string& text = {}, const std::string& title = {});
    // These fail with "cancelled" unless the manager accepts.
    virtual Promise<> showConfirm(std::string text, Question question = {});
    // Whether he accepts. He may also close it and do neither.
    Promise<bool> showChoice(std::string text, Question question = {});
    Promise<std::string> showPrompt(std::string title, std::string value = {}, std::string placeholder = {});
    // An account of another service has a game of its own. True for that game, false for the one on this device.
    virtual Promise<bool> showLink(std::string service, std::string remote, std::string local);
    // Above everything, and not closed by the back key. Null without a display.
    virtual Ref<VMiniGameDialogMessage> showRawMessage(const std::string& text, const std::string& title = {});

    // With a filter, taps on some objects don't hide it.
    Promise<> showCallout(
        Ref<Callout> callout, bool hideOnNextTap = true, NextTap::Excludes filter = {}, bool disposeOnHide = true);
    Promise<> removeCallout(Ref<Callout> callout, bool dispose = true);
    void removeAllCallouts();
    // Each sets the select's value.
    Promise<> showSelectDialog(Ref<Select> select);
    Promise<> showSelectCallout(Ref<Select> select);

    // With everything, or empty for the game to fill.
    virtual Ref<VMiniGameOptionsDialog> createOptions(bool all = true);
    Promise<> showOptions(bool all = true);
    void addSaveOptions(VMiniGameOptionsDialog& dialog, bool gamecenter = true, bool facebook = true);
    virtual void addLangOptions(VMiniGameOptionsDialog& dialog);
    void addSoundOptions(VMiniGameOptionsDialog& dialog, bool fx = true, bool bg = true);
    void addPushOptions(VMiniGameOptionsDialog& dialog);
    void addMessagingOptions(VMiniGameOptionsDialog& dialog);
    void addSupportOptions(
        VMiniGameOptionsDialog& dialog, bool support = true, bool facebook = true, bool forum = true);
    void addLegalOptions(VMiniGameOptionsDialog& dialog);
    void addTestingOptions(VMiniGameOptionsDialog& dialog);
    void addResetOptions(VMiniGameOptionsDialog& dialog);

    // What the server or the configuration announces, one after the other; ends when all have been seen.
    virtual Promise<> showPendingPopups(bool force = false);
    Promise<> showPopup(Value options, bool force = false);
    // One after the other, also when one of them fails.
    Promise<> showPopups(std::vector<Value> popups, bool force = false);

    virtual void showSplash(const std::string& text = {});
    virtual void progressSplash(double progress);
    virtual void hideSplash(bool now = false);
    std::string splashLabel() const;

    // One for all: the first hide() ends it.
    void showLoadingModal();
    void showLoadingModalDelayed(Millis delay = 1s);
    void hideLoadingModal();
    // While the promise is open, if that takes longer than the delay.
    template <class T> Promise<T> withLoadingModal(Promise<T> work, Millis delay = 1s);

    virtual void showNetworkError();
    void showNotification(const std::string& text, Ref<DisplayObject> icon = nullptr);
    void showSimpleBackground();
    void hideSimpleBackground();

    // Gives the manager's choice, or nothing when he was not asked.
    Promise<std::string> showRating();
    Promise<std::string> showRatingTest();

    struct TutorialStep {
        Promise<> shown; // with what its onShow started
        Promise<> ended; // see VMiniGameTutorial
    };
    TutorialStep showTutorial(const TutorialOptions& options);
    void hideTutorial();
    // Null before the first step.
    const Ref<VMiniGameTutorial>& tutorial() const { return _tutorial; }

protected:
    void construct() override;
    void onDispose() override;

    MiniGameTheme& theme() const;
    // Null while no screen can be shown.
    VMiniGameDisplayRoot* root() const;
    double width() const;
    double height() const;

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

    // One that is on its way out ends that showing before the next begins.
    void clean(VMiniGameDialog& dialog) const;
    // Lays it out now and with every new size of the screen.
    Handle followSize(Fn<void()> layOut);
    void onDebugKey(KeyEvent& event);

    Deferred<> _loaded;
    std::unordered_map<std::type_index, Ref<VMiniGameDialog>> _dialogs;
    std::vector<OpenCallout> _callouts;

    Ref<VMiniGameSplashScreen> _splash;
    Handle _splashHide;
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
    // These two keep what lies beneath from being left.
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
    const auto shown = showDialog(dialog, disposes);
    if constexpr (requires { dialog->focus(); })
        shown.then(dialog->life(), [asking = dialog.get()] { asking->focus(); });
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
        clean(*kept);
        return kept;
    }
    const auto made = construct ? construct() : theme().createDialog<T>();
    _dialogs.emplace(typeid(T), made);
    return made;
}

}
