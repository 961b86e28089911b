/*
 * Puts the passing screens of the game on view and takes them away again. The splash screen sits
 * directly on the stage and needs only a window, while the loading screen, network sign, toasts,
 * background and popup dialogs need root() and are skipped without it. Views that follow the
 * screen size pair a view field with a size handle, and that handle ends before the field is
 * emptied. Popups and notifications are queued through promises, so one waits for the one before
 * it.
 */
#include "core/LangUtils.h"
#include "core/Promises.h"
#include "core/windows/LogViewer.h"
#include "framework/Member.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameTheme.h"
#include "framework/MiniGameUI.h"
#include "framework/view/VMiniGameDialogPopup.h"
#include "framework/view/VMiniGameHomeScreen.h"
#include "framework/view/VMiniGameLoading.h"
#include "framework/view/VMiniGameNetworkDisplay.h"
#include "framework/view/VMiniGameNotification.h"
#include "framework/view/VMiniGameSplashScreen.h"
#include "runtime/Json.h"
#include "runtime/display/Window.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/rating/RatingAPI.h"
#include "ui/Button.h"

// Splash and loading screens, popups and notifications.
namespace framework {

constexpr Millis SPLASH_STAYS = 10ms;
// Used where the options of a popup give no size of their own.
constexpr double POPUP_WIDTH = 400, POPUP_HEIGHT = 300, POPUP_BUTTON_WIDTH = 200;

void MiniGameUI::setup()
{
    game.external().device->system().stage().signalKeyUp.listen(life(), [this](KeyEvent& event) { onDebugKey(event); });
}

void MiniGameUI::onDispose()
{
    // The splash screen is a child of the stage, so it is taken off here, and at once instead of
    // through the delayed call, which is bound to life().
    if (_splash)
        hideSplash(true);
}

void MiniGameUI::onDebugKey(KeyEvent& event)
{
    if (!event.control || !event.alt)
        return;
    switch (event.code) {
    case 'F':
        game.display->setShowStats(!game.display->showStats());
        return event.stopAtOnce();
    case 'R':
        game.booter->reboot();
        return;
    case 'L':
        // The viewer can be disposed while the field still points to it. It then counts as closed,
        // and the key opens a new one.
        return _logViewer && !_logViewer->disposed() ? hideLog() : showLog();
    case 'O':
        showOptions();
        return;
    case 'Z':
        return MiniGameTesting::RESIZE_HANDLER(MiniGameTesting::RESOLUTIONS[0]);
    }
}

void MiniGameUI::showLog()
{
    hideLog();
    _logViewer = make<LogViewer>();
    _logViewer->addTo(game.external().device->system().stage(), life());
}

void MiniGameUI::hideLog()
{
    if (_logViewer)
        std::exchange(_logViewer, nullptr)->dispose();
}

Promise<> MiniGameUI::showPendingPopups(bool force)
{
    std::vector<Value> popups;
    // The member's own popups come before those of the configuration. They are gathered in one
    // list first, because showing them can take long.
    for (const auto& list : { game.member->me->popups, game.config["popups"] })
        popups.insert(popups.end(), list.items().begin(), list.items().end());
    return showPopups(std::move(popups), force);
}

Promise<> MiniGameUI::showPopups(std::vector<Value> popups, bool force)
{
    for (const auto& popup : popups) {
        try {
            // Waiting inside the loop keeps two popups from overlapping. A Failure is caught for
            // each popup, so the rest still get their turn.
            co_await showPopup(popup, force);
        } catch (const Failure& failure) {
            log<MiniGameUI>().warn("showPopups: failed", failure);
        }
    }
}

// Returns whether the popup may be shown once more, and counts how often it was.
static bool mayShowPopup(const MiniGame& game, const Value& options, bool force)
{
    const auto id = options["id"].toText();
    // A limit of -1 means that the popup may be shown any number of times.
    const double limit = isSet(options["views"].number(0)) ? options["views"].number(0) : -1;
    auto& data = game.member->me->data;
    // On first use, or if something else is stored there, an empty record is put in place for the
    // counts by id.
    if (!data["popupsViewed"].isRecord())
        data.set("popupsViewed", Value::record());
    auto& viewed = data.at("popupsViewed");
    const double views = viewed[id].number(0);
    const bool shows = limit == -1 || views < limit || force;
    // `shows` adds 1 or 0. With a limit of 3 and 2 views, the popup shows and 3 is stored; the
    // next call finds 3 < 3 false and leaves the 3. With `force` it shows even then, and the count
    // rises to 4.
    viewed.set(id, views + shows);
    return shows;
}

Promise<> MiniGameUI::showPopup(Value options, bool force)
{
    log<MiniGameUI>().info("showPopup:", writeJson(options));
    if (options["id"].isNothing()) {
        log<MiniGameUI>().error("showPopup: no id");
        co_return;
    }
    if (!mayShowPopup(game, options, force)) {
        log<MiniGameUI>().info("showPopup: already seen");
        co_return;
    }
    // mayShowPopup() has already counted this view, so the count is saved before the popup opens
    // and not when it closes. Nothing waits for the save.
    game.save().silent();
    const std::string url(options["url"].text());
    // A web view is opened by the device and not in the game's layers, so this branch comes before
    // the check of root().
    if (options["type"].text() == "webview") {
        const Point size { options["width"].number(0), options["height"].number(0) };
        co_await game.external().device->showWebView(url, size);
        co_return;
    }
    if (!root())
        co_return;
    const auto dialog = theme().createDialogPopup();
    dialog->title->setText(std::string(options["title"].text()));
    dialog->message->setText(std::string(options["message"].text()));
    if (const auto picture = theme().getPopupTexture(std::string(options["picture"].text())))
        dialog->addIcon(make<Image>(picture));
    if (options["button"]) {
        const auto button = theme().createButtonMain(options["button"].toText());
        button->setW(options["buttonWidth"].number(POPUP_BUTTON_WIDTH));
        // The address is captured by value, since the button can be clicked long after this point.
        button->click = [this, url] {
            if (!url.empty())
                game.goUrl(url);
        };
        button->enableSecureClick();
        dialog->addButton(button);
    }
    dialog->resize(options["width"].number(POPUP_WIDTH), options["height"].number(POPUP_HEIGHT));
    co_await showOnce(dialog);
}

std::string MiniGameUI::splashLabel() const
{
    return LangUtils::titled(game.lang, "Version", textOf(game.build))
        + (game.buildHash.empty() ? "" : " (" + game.buildHash + ")");
}

void MiniGameUI::showSplash(const std::string& text)
{
    log<MiniGameUI>().info("showSplash:", text);
    Stage& stage = game.external().device->system().stage();
    if (!stage.window())
        return;
    if (!_splash)
        _splash = theme().createSplashScreen();
    // Cancels a removal that hideSplash() has scheduled; otherwise it would take away the screen
    // that is being shown again.
    _splashHide.end();
    _splash->showLabel(splashLabel());
    const auto layOut = [this, &stage] { _splash->resize(stage.size().x, stage.size().y); };
    layOut();
    // Later calls, such as those that only change the text, find the screen on the stage and
    // neither add it nor listen for resizing a second time.
    if (!_splash->stage()) {
        _splashSize = game.display->signalResizedStage.listen(life(), layOut);
        stage.addChild(_splash);
    }
    if (text.empty())
        _splash->showLoading();
    else
        _splash->showText(text);
}

void MiniGameUI::progressSplash(double progress)
{
    if (_splash)
        _splash->showProgress(progress);
}

void MiniGameUI::hideSplash(bool now)
{
    // A second delayed call is refused while one is pending, but `now` goes through even then.
    if (!_splash || !_splash->stage() || (_splashHide.live() && !now))
        return log<MiniGameUI>().warn("hideSplash: didn't hide");
    // The screen is only detached and stays in _splash, so showSplash() can put it back.
    const auto hide = [this] {
        _splashSize.end();
        _splash->removeFromParent();
    };
    if (now)
        return hide();
    // Prepares all textures while the splash screen still hides the delay.
    _splash->stage()->window()->prepareAll();
    _splashHide = delayedCall(life(), SPLASH_STAYS, hide);
}

void MiniGameUI::showLoadingModal()
{
    if (!root())
        return;
    if (!_loadingModal) {
        _loadingModal = root()->layerModal.put(theme().createLoadingModal());
        // A new view is hidden first, or the check of visible() below could take it for one
        // already shown.
        _loadingModal->hide();
    }
    // Repeated calls end here, so the size watcher and the back key handler are set up once per
    // showing, and a single hide undoes them.
    if (_loadingModal->visible())
        return;
    _loadingSize = watchSize([this] { _loadingModal->resize(width(), height()); });
    _loadingModal->show();
    back->add(BackHandlerStack::Layer::Covers, _waiting);
}

void MiniGameUI::showLoadingModalDelayed(Millis delay)
{
    delayedCall(_loadingDelays, delay, [this] { showLoadingModal(); });
}

void MiniGameUI::hideLoadingModal()
{
    // Ends the delayed calls first, so that none of them brings the screen back after this.
    _loadingDelays.end();
    _loadingSize.end();
    back->remove(_waiting);
    if (_loadingModal)
        _loadingModal->hide();
}

void MiniGameUI::showNetworkError()
{
    log<MiniGameUI>().warn("showNetworkError");
    if (!root())
        return;
    // A sign that is still playing is left alone, and further errors in that time add no second
    // one.
    if (_networkDisplay)
        return log<MiniGameUI>().debug("showPendingNetwork: already playing");
    _networkDisplay = root()->layerModal.put(theme().createNetworkDisplay());
    _networkDisplay->centerPivot();
    _networkSize = watchSize([this] { _networkDisplay->position(width(), height()); });
    _networkDisplay->play().after(life(), [this] {
        // The watcher uses _networkDisplay without a null check, so it has to end before the field
        // is emptied.
        _networkSize.end();
        std::exchange(_networkDisplay, nullptr)->dispose();
    });
}

void MiniGameUI::showNotification(const std::string& text, Ref<DisplayObject> icon)
{
    if (!root())
        return;
    const auto toast = theme().createNotification(text, std::move(icon));
    // Each toast is chained to the promise of the one before. The first starts from a resolved
    // promise; a second one requested meanwhile waits until the first has played and is disposed.
    // The width is read when the toast's turn comes, as the screen may have changed by then.
    _notifications = _notifications.after(life(), [this, toast] {
        toast->setW(width());
        root()->layerModal.addChild(toast);
        return delayTween(toast->play()).then([toast] { toast->dispose(); });
    });
}

void MiniGameUI::showSimpleBackground()
{
    if (!root() || _simpleBackground)
        return;
    _simpleBackground = root()->layerViews.put(theme().createSimpleBackground());
    _backgroundSize = watchSize([this] { _simpleBackground->resize(width(), height()); });
}

void MiniGameUI::hideSimpleBackground()
{
    // Ends before the background is gone, because its callback resizes _simpleBackground
    // unchecked.
    _backgroundSize.end();
    if (_simpleBackground)
        std::exchange(_simpleBackground, nullptr)->dispose();
}

Promise<std::string> MiniGameUI::showRating()
{
    const auto& rating = game.external().rating;
    return rating && rating->canRate() ? showRatingTest() : resolvedWith(std::string());
}

Promise<std::string> MiniGameUI::showRatingTest()
{
    const auto& rating = game.external().rating;
    // Checked here too, since this method can be called without showRating().
    if (!rating)
        return resolvedWith(std::string());
    const auto& lang = game.lang;
    return rating->show({ .title = lang.t("lib.rating.title"),
        .message = lang.t("lib.rating.text"),
        .rate = lang.t("lib.rating.rate"),
        .later = lang.t("lib.rating.later"),
        .never = lang.t("lib.rating.never") });
}

}
