/*
 * Moves the manager between the map and the pages, and keeps the history that leads back.
 * addView() puts a page in front and ends the visit of the one before it, while addBackFn()
 * separately records how to open it again. Going back drops the newest entry and runs the one
 * before it; closeViews() clears the history and returns to the map. `_page` is null on the map
 * and decides what leave(), leavePage() and leaveScreen() do. init() must run first, because it
 * creates `main`.
 */
#include "game/CUI.h"

#include "framework/Member.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameMember.h"
#include "framework/view/VMiniGameDialogMessage.h"
#include "game/CAssets.h"
#include "game/CMain.h"
#include "game/CSound.h"
#include "game/building/CBuilding.h"
#include "game/building/VBuildings.h"
#include "game/building/VBuildingsUI.h"
#include "game/field/CField.h"
#include "game/guild/VChat.h"
#include "game/shell/VHeader.h"
#include "game/shell/VMain.h"
#include "game/team/Team.h"
#include "game/tutorial/CAdvisor.h"
#include "game/tutorial/CTutorial.h"
#include "game/view/VUnloaded.h"
#include "services/ExternalAPI.h"
#include "services/ads/AdsAPI.h"
#include "services/device/DeviceAPI.h"
#include "ui/Button.h"

#include <algorithm>

namespace game {

// Pages show advertisements from this stadium level on.
constexpr int ADS_LEVEL = 3;

CMain& CUI::cmain() const { return static_cast<CMain&>(game); }

void CUI::init()
{
    log<CUI>().info("init");
    if (!root())
        return;
    showMainUI();
    showBuildingMap();
    auto& grounds = *cmain().cbuilding;
    grounds.signalBuildingsUpdated.listen(life(), [this, &grounds] {
        // An update that leaves the number of buildings unchanged doesn't rebuild the map.
        if (!main->map.buildings().empty() && main->map.buildings().size() != grounds.buildings.size())
            refreshBuildingMap();
    });
    // Times that run down were not updated while the game was in the background.
    game.external().device->signalActivated.listen(life(), [&grounds] {
        for (const auto& building : CBuilding::Buildings(grounds.buildings))
            building->signalUpdated.dispatch();
    });
}

void CUI::showMainUI()
{
    log<CUI>().info("showMainUI");
    main = root()->layerViews.add<VMain>();
    const auto layOut = [this] { main->resize(width(), height()); };
    game.display->signalResized.listen(life(), layOut);
    layOut();
    auto& panel = main->map.ui().chat();
    panel.signalOpen.listen(life(), [this] { showChat(); });
    panel.signalClose.listen(life(), [this] { hideChat(); });
    back->leaveScreen = [this] { return leaveScreen(); };
}

// addView() doesn't wait for this, so a slow advertisement doesn't hold up the page.
Promise<> CUI::showAds()
{
    if (cmain().cbuilding->stadiumLevel() < ADS_LEVEL || game.member->me->isPayer || cmain().cfield->matchRunning())
        co_return;
    auto& ads = *game.external().ads;
    // A match may have begun while the advertisement loaded.
    if (!co_await ads.getAd() || cmain().cfield->matchRunning())
        co_return;
    co_await ads.showAd();
    co_await ads.getAd();
}

Fn<void()> CUI::backFn()
{
    // The last entry is the page on the screen, so going back needs a second one: [A] gives null,
    // [A, B] a function that returns to A.
    if (_viewsHistory.size() < 2)
        return nullptr;
    return [this] { backToLastView(); };
}

void CUI::leave(VMiniGameDialog* screen)
{
    if (!screen || screen != _page.get())
        return;
    // `_page` is cleared first, so that code called by the hooks finds no page in front, and a
    // nested leave() returns at once. `left` keeps the page alive until both have run.
    const auto left = std::exchange(_page, nullptr);
    left->afterHide();
    left->afterRemove();
}

Promise<> CUI::addView(Ref<VPage> view)
{
    showAds();
    if (_page != view)
        leave(_page.get());
    _mapShown.end();
    // Set before beforeShow(), so that shown() already gives the scope of this page while it
    // prepares.
    _page = view;
    view->beforeShow();
    if (main->map.moves())
        main->map.endMove();
    hideChat();
    autoWorldCupBackground();
    main->showViews();
    main->header.setup(
        { .full = true, .backFn = backFn(), .closeFn = [this] { leavePage([this] { closeViews(); }); } });
    cmain().csounds->stopNeighborhoodLoop();
    return main->views.addView(view, true);
}

void CUI::unloadWorldMap()
{
    if (!main->views.visible())
        cmain().cassets->unloadWorldMap();
    // Starts the timer again whether or not a page shows, so the check repeats every 5 seconds.
    _onWorldMap = Loop::current().after(life(), 5s, [this] { unloadWorldMap(); });
}

Promise<> CUI::closeViews(bool triggerTuto)
{
    log<CUI>().info("closeViews");
    _viewsHistory.clear();
    main->showViews(false);
    // Keeps the map of challenges for a moment: managers often reopen a page at once.
    _onWorldMap = Loop::current().after(life(), 10s, [this] { unloadWorldMap(); });
    main->header.setup({ .full = false, .backFn = nullptr, .closeFn = nullptr });
    if (triggerTuto) {
        cmain().cadvisor->check();
        cmain().ctutorial->buildings();
        if (hasNewOffer())
            showPremiumPack();
    }
    leave(_page.get());
    // addView() has called hideChat(), which ends the loading of messages but leaves the panel
    // open.
    if (main->map.home() && main->map.ui().chat().open()) // another club's map hides the chat
        showChat();
    cmain().csounds->playNeighborhoodLoop();
    return main->views.removeAllViews(false);
}

void CUI::backToLastView()
{
    log<CUI>().info("backToLastView");
    // The tutorial may forbid to go back.
    if (!back->enabled())
        return;
    // A dialog without a usable close button doesn't block the way back: the page is left instead.
    const auto dialog = Ref<VMiniGameDialog>(static_cast<VMiniGameDialog*>(root()->layerDialogs.current.get()));
    if (dialog && dialog->close && dialog->close->visible() && dialog->close->enabled())
        return dialog->closeByUser();
    leavePage([this] {
        // Drops the page on the screen, so that showLastView() finds the one before it. From [A,
        // B], A opens again; from [A], the map shows.
        if (!_viewsHistory.empty())
            _viewsHistory.pop_back();
        showLastView();
    });
}

std::optional<Promise<>> CUI::leavePage(Action way) { return _page ? _page->leaveBy(way) : way(); }

// Closes what is open on the map before the manager goes home from another club's map.
bool CUI::leaveScreen()
{
    // One call undoes one step. The result is true even if the tutorial keeps backToLastView()
    // from leaving the page.
    auto& map = main->map;
    if (_page)
        backToLastView();
    else if (map.home() && map.ui().chat().open())
        map.ui().chat().toggle(false);
    else if (map.moves())
        map.endMove();
    else if (selectedBuilding)
        hideBuildingActions();
    else if (!map.home())
        showBuildingMap();
    else
        return false;
    return true;
}

void CUI::showLastView()
{
    if (_viewsHistory.empty()) {
        closeViews();
        return;
    }
    // Taken out before it runs, because again() may change the history, which could destroy the
    // function during its own call. The page stays in the history only if it is added anew.
    const Shown last = std::move(_viewsHistory.back());
    _viewsHistory.pop_back();
    last.again();
}

void CUI::showUnloaded()
{
    // This page gets no entry of its own, so the retry opens the newest entry of the history.
    const auto page = getDialog<VUnloaded>();
    page->setup({ .retryFn = [this] { showLastView(); } });
    addView(page);
}

void CUI::addBackFn(std::string_view operation, Fn<void()> again)
{
    // Opening a page again must not cost an extra step back. Only the last entry is compared: A,
    // B, A keeps three.
    if (!_viewsHistory.empty() && _viewsHistory.back().operation == operation) {
        _viewsHistory.back().again = std::move(again);
        return;
    }
    _viewsHistory.push_back({ std::string(operation), std::move(again) });
    main->header.setup({ .backFn = backFn() });
}

void CUI::removeBackFn(std::string_view operation)
{
    const auto last = std::find_if(
        _viewsHistory.rbegin(), _viewsHistory.rend(), [&](const Shown& shown) { return shown.operation == operation; });
    // The base of a reverse iterator lies one element behind it, hence std::next(). In [A, B, A],
    // removing A erases index 2 and keeps index 0.
    if (last != _viewsHistory.rend())
        _viewsHistory.erase(std::next(last).base());
}

// The previous message is only hidden, and closed later, so that those who wait for its end also wait for the new
// message.
Ref<VMiniGameDialogMessage> CUI::showRawMessage(const std::string& text, const std::string& title)
{
    const auto former = std::exchange(_rawDialog, MiniGameUI::showRawMessage(text, title));
    if (former && !former->disposed()) {
        former->setVisible(false);
        // Closing the newest message closes the one it covers, and so on down the chain. The
        // listener is bound to the life of `former`, so it doesn't outlive the plain pointer.
        _rawDialog->signalClosed.listen(former->life(), [covered = former.get()] { covered->closeByUser(); });
    }
    return _rawDialog;
}

Promise<> CUI::showComingSoon()
{
    return showAlert(game.lang.t("error.comingSoonLong"), game.lang.t("error.comingSoon"));
}

Promise<> CUI::showPendingPopups(bool force) { return announced = MiniGameUI::showPendingPopups(force); }

}
