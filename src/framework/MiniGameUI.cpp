/*
 * Shows and removes everything that lies above the game: dialogs, messages, callouts, select lists
 * and the tutorial. The theme creates the views, this code fills them, puts them on a layer of the
 * display root and registers them with the back handler; removal undoes both. The methods that
 * show something need root(), which exists only between initAllAssets() and disposal, and they
 * return a settled promise or null without it. Answers come back as promises, where a cancelled
 * question is a rejection.
 */
#include "framework/MiniGameUI.h"

#include "core/Err.h"
#include "core/LangUtils.h"
#include "core/Promises.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameErrors.h"
#include "framework/MiniGameTheme.h"
#include "framework/view/VMiniGameDialogConfirm.h"
#include "framework/view/VMiniGameDialogPrompt.h"
#include "framework/view/VMiniGameDialogSelect.h"
#include "framework/view/VMiniGameLinkDialog.h"
#include "framework/view/VMiniGameNetworkDisplay.h"
#include "framework/view/VMiniGameTutorial.h"
#include "runtime/Numbers.h"
#include "runtime/display/Clipboard.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"
#include "ui/Button.h"
#include "ui/Callout.h"
#include "ui/Select.h"

#include <algorithm>

namespace framework {

constexpr double SELECT_CALLOUT_WIDTH = 500, SELECT_CALLOUT_HEIGHT = 800;

void MiniGameUI::construct() { back = own(make<BackHandlerStack>(game)); }

MiniGameTheme& MiniGameUI::theme() const { return game.theme(); }

// Returns null until the assets are loaded and again after disposal, which makes it the common
// test for whether anything can be shown.
VMiniGameDisplayRoot* MiniGameUI::root() const
{
    return _loaded.promise().resolved() && !disposed() ? game.display->root() : nullptr;
}

double MiniGameUI::width() const { return game.display->width(); }
double MiniGameUI::height() const { return game.display->height(); }

// Adapts a dialog to the screen. Dialogs that keep their size are laid out again, too, since some have parts in the
// corners of the screen.
static void fitToScreen(VMiniGameDialog& dialog)
{
    // layOut() in initDisplay() walks through a copy of the views, so a dialog may already be
    // disposed when its turn comes.
    if (dialog.disposed())
        return;
    if (dialog.autoSized)
        dialog.game->theme().dialogAutoSize(dialog);
    else
        dialog.resize(dialog.w(), dialog.h());
}

Promise<> MiniGameUI::initDisplay()
{
    theme().initialize();
    // Asks the display itself, since root() still returns null before the assets are loaded.
    if (!game.display->root())
        return resolvedWith();
    auto& dialogs = game.display->root()->layerDialogs;
    dialogs.addOverlay(theme().createDialogOverlay());
    back->listen(*dialogs.stage());
    const auto layOut = [this, &dialogs] {
        // Copies the list, so that a view added or removed during the layout doesn't upset the
        // loop.
        for (const auto& view : std::vector(dialogs.views))
            fitToScreen(static_cast<VMiniGameDialog&>(*view));
        dialogs.resize(width(), height());
    };
    game.display->signalResized.listen(life(), layOut);
    layOut();
    return resolvedWith();
}

void MiniGameUI::initAllAssets()
{
    theme().initAllAssets();
    // Comes after the theme's assets, as this opens root() and releases the alerts and errors that
    // were held back while loading.
    _loaded.resolve();
}

// Runs the function once right away and then at every change of the display's size. The returned
// handle can end this before the UI itself ends.
Handle MiniGameUI::watchSize(Fn<void()> layOut)
{
    layOut();
    return game.display->signalResized.listen(life(), [layOut = std::move(layOut)] { layOut(); });
}

// Completes a removal that may still be running before it cleans up, so that the removal can't act
// on the dialog afterwards.
void MiniGameUI::reset(VMiniGameDialog& dialog) const
{
    if (root())
        root()->layerDialogs.finishRemoval(dialog);
    dialog.cleanup();
}

// Can show the same dialog again, even while it is still being removed: the removal is finished
// first, and the old close function leaves the back handler before a new one replaces it. In the
// other order, the old entry could no longer be found.
Promise<> MiniGameUI::showDialog(Ref<VMiniGameDialog> dialog, bool disposeOnClose)
{
    if (!root())
        return resolvedWith();
    auto& layer = root()->layerDialogs;
    layer.finishRemoval(*dialog);
    back->remove(dialog->closeFn);
    // Stored in the settings, because the close function reads it only when the dialog closes.
    dialog->settings.disposeOnHide = disposeOnClose;
    // Runs when the user closes the dialog: leaveBy() gets the removal as a function, and the
    // removal marks the dialog as closed by the user. The pointer is plain, since the dialog holds
    // this function and a Ref would keep it alive forever.
    dialog->closeFn = [this, shown = dialog.get()] {
        shown->leaveBy([this, shown] { removeDialog(*shown, true, shown->settings.disposeOnHide); });
    };
    dialog->beforeShow();
    back->add(BackHandlerStack::Layer::Dialogs, dialog->closeFn, [shown = dialog.get()] { shown->pressMain(); });
    return layer.addView(dialog, false);
}

// For dialogs that are used a single time, as they are disposed when they close. Without a display
// it resolves with true, the value that showAlert() takes as closed properly.
Promise<bool> MiniGameUI::showOnce(const Ref<VMiniGameDialog>& dialog)
{
    if (!root())
        return resolvedWith(true);
    showDialog(dialog, true);
    return dialog->promise();
}

// Removes the dialog on behalf of the program, so it doesn't count as closed by the user.
Promise<> MiniGameUI::hideDialog(const Ref<VMiniGameDialog>& dialog, bool dispose)
{
    return removeDialog(*dialog, false, dispose);
}

Promise<> MiniGameUI::removeDialog(VMiniGameDialog& dialog, bool closed, bool dispose)
{
    if (!root())
        return resolvedWith();
    // Set before the layer removes the dialog, so that anything told of the removal can already
    // see who caused it.
    dialog.wasUserClosed = closed;
    back->remove(dialog.closeFn);
    return root()->layerDialogs.remove(dialog, dispose);
}

void MiniGameUI::hideAllDialogs()
{
    log<MiniGameUI>().info("hideAllDialogs");
    if (!root())
        return;
    auto& layer = root()->layerDialogs;
    // Marks all dialogs and clears their back handlers first, and only then empties the layer, so
    // the list doesn't change during the loop.
    for (const auto& view : layer.views) {
        auto& dialog = static_cast<VMiniGameDialog&>(*view);
        dialog.wasUserClosed = false;
        back->remove(dialog.closeFn);
    }
    layer.removeAll();
}

static void setTitle(VMiniGameDialog& dialog, const std::string& title)
{
    if (!dialog.title)
        return;
    // An empty text hides the title, and any other text shows it, even if the theme created it
    // hidden.
    dialog.title->setVisible(!title.empty());
    dialog.title->setText(title);
}

// Lays out a dialog again after its parts have changed.
static void layOut(VMiniGameDialog& dialog) { dialog.resize(dialog.w(), dialog.h()); }

static void showClose(const VMiniGameDialog& dialog, bool shown)
{
    if (dialog.close)
        dialog.close->setVisible(shown);
}

// Called while the game still loads, it waits and then calls itself again with copies of the
// texts. Resolves when the user closes the alert, and rejects with "cancelled" if the program
// removes it.
Promise<> MiniGameUI::showAlert(std::string text, std::string title, std::string button)
{
    log<MiniGameUI>().info("showAlert:", text, title);
    if (!_loaded.promise().completed())
        return loaded().then(life(), [=, this] { return showAlert(text, title, button); });
    if (!root())
        return resolvedWith();
    const auto dialog = theme().createDialogAlert();
    dialog->isModal = true;
    dialog->message->setText(text);
    setTitle(*dialog, title);
    showClose(*dialog, false);
    if (!button.empty())
        dialog->accept->setTextLabel(button);
    // The theme sized the dialog before it had its texts, so the parts are placed again within the
    // same size.
    layOut(*dialog);
    return showOnce(dialog).then([](bool closed) {
        if (!closed)
            throw Failure(Err::CANCELLED);
    });
}

// Prepares the dialog that showConfirm() and showChoice() share, without showing it or connecting
// the answers. The close button is hidden, which leaves the two buttons as the visible ways out.
Ref<VMiniGameDialogConfirm> MiniGameUI::createQuestion(const std::string& text, const Question& question)
{
    const auto dialog = theme().createDialogConfirm(question.price);
    dialog->isModal = true;
    dialog->message->setText(text);
    setTitle(*dialog, question.title);
    showClose(*dialog, false);
    if (!question.accept.empty())
        dialog->accept->setTextLabel(question.accept);
    if (!question.reject.empty())
        dialog->reject->setTextLabel(question.reject);
    // With a delay of 3 s, the accept button stays disabled for the first 3 s. The timer is bound
    // to the dialog's life, so the plain reference to the button isn't used after the dialog is
    // gone.
    if (question.enableDelay > 0ms) {
        dialog->accept->setEnabled(false);
        delayedCall(dialog->life(), question.enableDelay, [&accept = *dialog->accept] { accept.setEnabled(true); });
    }
    layOut(*dialog);
    // Withdraws the question when the scope of its asker ends. The reference is weak, as the scope
    // may outlive the dialog and must not keep it alive.
    if (question.asker)
        question.asker->atEnd([this, open = WeakRef(dialog)] {
            if (const auto left = open.lock())
                hideDialog(left, true);
        });
    return dialog;
}

// Without a display it rejects, so that a question nobody has seen isn't taken for a yes.
Promise<> MiniGameUI::showConfirm(std::string text, Question question)
{
    log<MiniGameUI>().info("showConfirm:", text, question.title);
    if (!root())
        return rejectedWith(Err::CANCELLED);
    const auto dialog = createQuestion(text, question);
    return ask(dialog, [&](auto accept) { dialog->confirmFn = accept; });
}

Promise<bool> MiniGameUI::showChoice(std::string text, Question question)
{
    log<MiniGameUI>().info("showChoice:", text, question.title);
    if (!root())
        return rejectedWith(Err::CANCELLED);
    const auto dialog = createQuestion(text, question);
    // Rejecting is an answer here and resolves with false. The close button, hidden by
    // createQuestion(), is therefore shown again as the way to leave without answering.
    showClose(*dialog, true);
    return ask<bool>(dialog, [&](auto choose) {
        dialog->confirmFn = choose;
        dialog->reject->click = [choose] { choose(false); };
    });
}

Promise<std::string> MiniGameUI::showPrompt(std::string title, std::string value, std::string placeholder)
{
    if (!root())
        return rejectedWith(Err::CANCELLED);
    const auto dialog = theme().createDialogPrompt();
    dialog->isModal = true;
    setTitle(*dialog, title);
    dialog->input->setText(value);
    dialog->input->setPlaceHolder(placeholder);
    // Only the contents have changed since the theme sized the dialog, so its size stays.
    layOut(*dialog);

    return ask<std::string>(dialog,
        [&](auto answer) { dialog->submit->click = [answer, &input = *dialog->input] { answer(input.text()); }; });
}

Promise<bool> MiniGameUI::showLink(std::string service, std::string remote, std::string local)
{
    log<MiniGameUI>().info("showLink:", service, remote, local);
    if (!root())
        return rejectedWith(Err::CANCELLED);
    const auto dialog = theme().createLinkDialog();
    // Resolves with true to load the remote progress and with false to overwrite it with the local
    // one.
    return ask<bool>(dialog, [&](auto choose) {
        dialog->setup({
            .service = service,
            .loadFn = [choose] { choose(true); },
            .overwriteFn = [choose] { choose(false); },
            .remote = remote,
            .local = local,
        });
    });
}

// Puts the message on the root itself and not among the dialogs, so that it can appear above an
// open dialog without closing it. Returns null if there is no display.
Ref<VMiniGameDialogMessage> MiniGameUI::showRawMessage(const std::string& text, const std::string& title)
{
    if (!root())
        return nullptr;
    // Hides the sign for a missing network, which the message would half cover.
    if (_networkDisplay)
        _networkDisplay->setVisible(false);
    const auto dialog = root()->put(theme().createDialogError());
    dialog->classNames.push_back("small");
    setTitle(*dialog, title);
    dialog->message->setText(text);
    dialog->closeFn = [this, shown = dialog.get()] {
        // The message may tell that the text of the dialog below was refused.
        if (const auto& below = root()->layerDialogs.current)
            static_cast<VMiniGameDialog&>(*below).focus();
        // Listeners such as the one in showError() are bound to the dialog's life, so they must be
        // told before dispose() ends it.
        shown->signalClosed.dispatch();
        shown->dispose();
    };
    back->add(BackHandlerStack::Layer::Messages, dialog->closeFn, dialog->closeFn);
    // Removes the entry also when the message is disposed in some other way than through closeFn.
    // Captures the handler itself, so this doesn't depend on the UI object.
    dialog->life().atEnd([stack = back, close = dialog->closeFn] { stack->remove(close); });
    // A tap on the message copies its text, so that a player can pass it on. If the clipboard
    // fails, this is only logged, as another error message would cover the first.
    const auto copy = [this, text] {
        try {
            Clipboard::setText(text);
            game.external().device->showBanner(game.lang.st("Error trace copied to clipboard", "lib.error.copied"));
        } catch (...) {
            log<MiniGameUI>().warn("showRawMessage: not copied", Failure::caught());
        }
    };
    dialog->own(make<TouchListener>(dialog->message.get()))->click = copy;
    theme().dialogAutoSize(*dialog);
    dialog->shrink();
    const auto center
        = [this, &shown = *dialog] { shown.setPosition(half(width() - shown.w()), half(height() - shown.h())); };
    // Bound to the dialog's life, as the function holds only a plain reference to it.
    game.display->signalResized.listen(dialog->life(), center);
    center();
    return dialog;
}

Promise<> MiniGameUI::showError(Failure error, std::string text)
{
    const auto message
        = (text.empty() ? "" : LangUtils::titled(game.lang, text) + " ") + game.errors->formatErrorMessage(error);
    // Logged before the wait for the assets, so the error is on record even if loading never
    // finishes.
    log<MiniGameUI>().error("showError:", message);
    // Passes the original error and text on, as the second call builds the message again.
    if (!_loaded.promise().completed())
        return loaded().then(life(), [=, this] { return showError(error, text); });
    // An error that has its own explanation is shown without the general error title.
    const auto dialog = showRawMessage(message, game.errors->isExplained(error) ? "" : game.errors->errorTitle());
    if (!dialog)
        return resolvedWith();
    const Deferred<> closed;
    dialog->signalClosed.listenOnce(dialog->life(), [closed] { closed.resolve(); });
    return closed.promise();
}

// Reports an error as an ordinary alert, with the message on a new line below the given text.
// Unlike showError(), it rejects if the alert is removed by the program.
Promise<> MiniGameUI::showWarning(const Failure& error, const std::string& text, const std::string& title)
{
    const auto message = game.errors->formatErrorMessage(error);
    return showAlert(text.empty() ? message : text + "\n" + message, title.empty() ? game.errors->errorTitle() : title);
}

Promise<> MiniGameUI::showCallout(
    Ref<Callout> callout, bool hideOnNextTap, NextTap::Excludes filter, bool disposeOnHide)
{
    if (!root())
        return resolvedWith();
    // A callout that already has a parent stays where the caller has put it.
    if (!callout->parent())
        root()->layerCallouts.addChild(callout);
    OpenCallout open { callout, {}, {} };
    // A callout that follows its target moves by itself. The others have to be positioned again
    // when the screen changes.
    if (!callout->follow())
        open.onResized
            = game.display->signalResized.listen(callout->life(), [shown = callout.get()] { shown->position(); });
    if (hideOnNextTap) {
        // The back handler and the next tap share this function, and whichever comes first removes
        // the callout.
        open.hide = [this, shown = callout.get(), disposeOnHide] { removeCallout(shown, disposeOnHide); };
        back->add(BackHandlerStack::Layer::Callouts, open.hide);
        // Taps on the excluded objects and on the tutorial leave the callout open, so a tutorial
        // step can point at something inside it.
        callout->nextTap = make<NextTap>(*root()->stage(), NextTap::exclude(filter, NextTap::all<VMiniGameTutorial>()));
        callout->nextTap->promise().then(callout->life(), [hide = open.hide] { hide(); });
    }
    // The entry is moved into the list, so it must not be used below this line.
    _callouts.push_back(std::move(open));
    callout->position();
    return delayTween(callout->show());
}

Promise<> MiniGameUI::removeCallout(Ref<Callout> callout, bool dispose)
{
    const auto open = std::ranges::find(_callouts, callout, &OpenCallout::callout);
    // A callout that isn't in the list, or is already on its way out, resolves at once, so a
    // second call does no harm.
    if (open == _callouts.end())
        return resolvedWith();
    // Leaves the list before the animation starts, which is what makes a second call find nothing.
    // The shared pointer keeps the entry alive until the animation has ended.
    const auto removed = std::make_shared<OpenCallout>(std::move(*open));
    _callouts.erase(open);
    back->remove(removed->hide);
    if (callout->nextTap)
        std::exchange(callout->nextTap, nullptr)->dispose();
    return delayTween(callout->hide()).then([removed, dispose] {
        // The resize listener lasts until here, so the callout keeps its place while it fades. The
        // signal comes last, when the callout has left its parent.
        removed->onResized.end();
        removed->callout->removeFromParent(dispose);
        removed->callout->signalRemoved.dispatch();
    });
}

void MiniGameUI::removeAllCallouts()
{
    // Ends because removeCallout() takes the entry out of the list before it returns, not after
    // the animation.
    while (!_callouts.empty())
        removeCallout(_callouts.back().callout);
}

static Ref<InfiniteList> createSelectList(MiniGameTheme& theme, const Ref<Select>& select, double rowHeight)
{
    // The list keeps this function and calls it for new rows, so it holds the select by Ref.
    const auto row = [&theme, select] { return theme.createSelectOption(*select, select->settings.buttonSettings); };
    const auto list = make<InfiniteList>(row, rowHeight, select->settings.optionGap);
    list->setItems(select->items());
    return list;
}

// Scrolls the list to the select's value and selects it. The list must have its size.
static void showValue(InfiniteList& list, const Select& select)
{
    const auto values = select.values();
    const auto current = std::ranges::find(values, select.value());
    // A value that isn't among the options leaves the list unselected and at its start.
    if (current == values.end())
        return;
    list.setSelectedIndex(int(current - values.begin()));
    list.centerAt(int(current - values.begin()));
}

Promise<> MiniGameUI::showSelectDialog(Ref<Select> select)
{
    if (!root())
        co_return;
    const auto dialog = theme().createDialog<VMiniGameDialogSelect>();
    const auto list = createSelectList(theme(), select, theme().buttonSettings->h);
    dialog->addList(list);
    // Gives the list the size that showValue() needs for centring, so the order of these two
    // matters.
    theme().dialogAutoSize(*dialog);
    showValue(*list, *select);
    showDialog(dialog, true);
    const Value chosen = co_await dialog->listen(*select);
    // Waits until the dialog is gone before the value changes, so that listeners of signalChanged
    // can open something new.
    co_await hideDialog(dialog, true);
    select->setValue(chosen);
    select->signalChanged.dispatch();
}

Promise<> MiniGameUI::showSelectCallout(Ref<Select> select)
{
    if (!root())
        co_return;
    const auto callout = theme().createCallout();
    const auto list = createSelectList(theme(), select, select->settings.buttonSettings.h);
    list->resize(SELECT_CALLOUT_WIDTH, SELECT_CALLOUT_HEIGHT);
    callout->addContent(list);
    callout->setTarget(Ref<DisplayObject>(select));
    showValue(*list, *select);

    const Deferred<Ref<Object>> choice;
    // The list owns this listener, so it holds the list by a plain pointer. A click that selects
    // nothing is ignored.
    list->signalClick.listen(list->life(), [choice, picked = list.get()] {
        if (const auto item = picked->selectedItem())
            choice.resolve(item);
    });
    // Ends the wait below when the callout goes away without a choice. After a choice the promise
    // is already settled.
    callout->signalRemoved.listen(life(), [choice] { choice.reject(Err::CANCELLED); });
    // Taps on the list are excluded, as the tap that picks an option would otherwise count as one
    // that closes the callout.
    showCallout(callout, true, NextTap::objects({ Ref<DisplayObject>(list) }));
    // A rejection leaves the coroutine here, so the select keeps its old value and sends no
    // signal.
    select->setValue(unboxed(co_await choice.promise()));
    select->signalChanged.dispatch();
    removeCallout(callout);
}

// Returns two promises: one for the step having been shown, one for its end.
// MiniGameTutorial::show() records completion from the first and skipping from the second.
MiniGameUI::TutorialStep MiniGameUI::showTutorial(const TutorialOptions& options)
{
    if (!root())
        return { resolvedWith(), rejectedWith(Err::CANCELLED) };
    // Removes the previous step's entry, so that at most one remains, and none if the new step is
    // only a tooltip.
    back->remove(_lesson);
    // Steps that show only a tooltip don't block the back key.
    if (!options.tooltip)
        back->add(BackHandlerStack::Layer::Lessons, _lesson, [this] { _tutorial->pressTrigger(); });
    Group& parent = options.parent ? *options.parent : root()->layerTutorial;
    // Created with the first step and reused from then on. It starts hidden, so the first step is
    // played as a new appearance and not as a change.
    if (!_tutorial) {
        _tutorial = theme().createTutorial();
        _tutorial->setVisible(false);
    }
    if (_tutorial->parent() != &parent)
        parent.addChild(_tutorial);
    // Read before setup(), because it decides between two ways: a visible tutorial is cleaned up
    // and plays a change, a hidden one plays its entrance.
    const bool changes = _tutorial->visible();
    if (changes)
        _tutorial->cleanup();
    _tutorial->setup(options);
    // Sizes the view at once, after setup() and before the animation starts, and again whenever
    // the screen changes.
    _tutorialSize = watchSize([this] { _tutorial->resize(width(), height()); });
    if (changes)
        _tutorial->playChange();
    else
        _tutorial->playShow();
    // Takes the promise first, as onShow() may already show the next step.
    const auto ended = _tutorial->promise();
    return { _tutorial->onShow(), ended };
}

void MiniGameUI::hideTutorial()
{
    // Comes before the check, so the back key is released even if the tutorial is no longer
    // visible.
    back->remove(_lesson);
    if (!_tutorial || !_tutorial->visible())
        return;
    // Stops the layout on resize first, as the view is kept for the next step and must not be laid
    // out while hidden.
    _tutorialSize.end();
    _tutorial->playHide();
    _tutorial->cleanup();
}

}
