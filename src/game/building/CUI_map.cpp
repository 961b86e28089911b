/*
 * Runs the stadium map, both the manager's own with its buttons and the map of another club, which
 * can just be looked at. Taps arrive through the callbacks given to map.setup() and go to the
 * static helpers, which call CBuilding and then refresh the map. The helpers and methods share
 * `selectedBuilding`: showBuildingActions() and selectToLook() set it, hideBuildingActions()
 * clears it. map.home() tells which map is open, so that late answers for the own map don't touch
 * another club's.
 */
#include "core/Promises.h"
#include "core/TimeUtils.h"
#include "framework/MiniGamePayments.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CSound.h"
#include "game/CUI.h"
#include "game/G.h"
#include "game/ZKMember.h"
#include "game/building/BuildingKind.h"
#include "game/building/CBuilding.h"
#include "game/building/VBuildings.h"
#include "game/building/VBuildingsUI.h"
#include "game/guild/CChat.h"
#include "game/guild/VChat.h"
#include "game/shell/VHeader.h"
#include "game/shell/VMain.h"
#include "game/team/CTeam.h"
#include "game/team/Team.h"

namespace game {

// Distance from the stadium's slot up to the middle of the map when it opens.
constexpr double HOME_ABOVE = 175;

// Collects the money of a tapped building. If there is none, or no room for it, selects the building and shows what can
// be done with it, or deselects it.
static Promise<> select(CMain& cmain, Ref<Building> building)
{
    log<CUI>().info("select building", building->toString());
    auto& ui = *cmain.cui;
    // Must be read before hideBuildingActions(), which clears the selection. It lets a second tap
    // on the same building leave it deselected.
    const auto former = ui.selectedBuilding;
    ui.hideBuildingActions();
    const Team& team = *cmain.team;
    const double room = team.moneyMax() - team.money();
    // With a limit of 1000 and 900 in hand, room is 100 and a building whose pickup time has
    // passed is collected. With 1000 in hand, room is 0 and the tap selects the building instead.
    if (!(building->autoPickupTime() < TimeUtils::now() && room > 0)) {
        if (building != former)
            co_await ui.showBuildingActions(building);
        co_return;
    }
    // Asks before collecting more than fits, for example 500 from the stadium with room for 100.
    // Other buildings are collected without a question.
    if (building->isStadium() && building->moneyTickets > room)
        co_await ui.showConfirm(cmain.lang.t(
            "building.action.pickup.confirm", Value::record({ { "money", building->moneyTickets }, { "loss", 0 } })));
    co_await cmain.cbuilding->delayedPickupBuilding(building);
}

// Selects a building of another club, which has no actions.
static void selectToLook(CUI& ui, const Ref<Building>& building)
{
    const auto former = ui.selectedBuilding;
    ui.hideBuildingActions();
    if (building == former)
        return;
    // Set here directly, because showBuildingActions() would also open the action buttons.
    // hideBuildingActions() undoes both kinds of selection.
    ui.selectedBuilding = building;
    building->signalSelect.dispatch(true, true);
}

static Promise<> unlock(CMain& cmain, int position, bool premium)
{
    auto& grounds = *cmain.cbuilding;
    auto& ui = *cmain.cui;
    // Remembered before the wait, to compare with the selection once the server has answered.
    const auto selected = ui.selectedBuilding;
    co_await grounds.unlockPosition(position, premium);
    // Runs whatever is selected by now, as the slot has changed in any case. The building is then
    // looked up again by its position.
    ui.refreshBuildingMap();
    // The manager may have turned to something else meanwhile.
    if (ui.main->map.home() && ui.selectedBuilding == selected)
        co_await ui.showBuildingActions(grounds.getBuildingAt(position));
}

// Lets the manager drag a building to another slot. The map shows the result at once, and is refreshed when the server
// has answered.
static void drag(CMain& cmain, const Ref<Building>& building)
{
    auto& ui = *cmain.cui;
    // The buttons stay disabled during the move. dropFn enables them again.
    ui.disableBuildingActions();
    ui.main->map.setup({
        .dragBuilding = building,
        .dropFn =
            [building, &cmain, &ui](const Ref<Building>& target) {
                // Comes before the check of the target, so that a drop beside all slots gives the
                // buttons back too.
                ui.enableBuildingActions();
                if (target)
                    cmain.cbuilding->swapBuildings(building, target).after(ui.life(), [&ui] {
                        ui.refreshBuildingMap();
                    });
                // Ends the move after a swap as well as after a drop on nothing. The swap is
                // ordered before this, so the refresh below can already draw the new places.
                ui.main->map.setup({ .dragBuilding = nullptr });
                ui.refreshBuildingMap();
            },
    });
}

static Promise<> cancelWork(CMain& cmain, Ref<Building> building)
{
    co_await cmain.cui->showConfirm(cmain.lang.t("building.action.cancel.confirm"));
    co_await cmain.cbuilding->cancelBuilding(building);
}

static Promise<> askHeals(CMain& cmain)
{
    co_await cmain.cui->showConfirm(cmain.lang.t("guild.action.askHeals.confirm"));
    // The messages that come back are handed to the chat above the map, so the request shows there
    // without reloading it.
    cmain.cui->main->map.ui().chat().updateMessages(co_await cmain.cchat->askHeals());
}

Promise<> CUI::showBuildingMap()
{
    log<CUI>().info("showBuildingMap");
    // Loads both at the same time and changes nothing on the screen before both are there. If one
    // fails, the former map stays as it was.
    const auto [buildings, team] = co_await all(cmain().cbuilding->getBuildings(), cmain().cteam->getMyTeam());
    // Must be asked before setup() below sets `home`. Coming from another map, the selection
    // belongs to that one and is dropped, and the view moves to the stadium. If the own map is
    // open already, selection and view are kept.
    if (!main->map.home()) {
        hideBuildingActions();
        zoomOnBuildingMap();
    }
    // The header can be used from other pages too, so its money button goes through leavePage()
    // first, while the map's own button opens the shop directly.
    main->header.setup({ .team = team,
        .moneyFn = [this] { return leavePage([this] { return showShop("money"); }); },
        .premiumFn = [this] { return game.payments->showPayments(); } });
    // Read once, so that the button and its picture fit together: without news the action is null,
    // which hides the button, and the id is empty.
    const auto news = G::member().news.items();
    main->map.setup({
        .buildings = buildings,
        .team = team,
        .home = true,
        .selectFn = [this](const Ref<Building>& building) { select(cmain(), building); },
        .clickFn = [this] { hideBuildingActions(); },
        .homeFn = nullptr,
        .matchFn = [this] { return showMatchMenu(); },
        .messageFn = [this] { return showMessages(); },
        .achievementsFn = [this] { return showAchievements(); },
        .friendsFn = friendsFn(),
        .optionsFn = [this] { showOptions(); },
        .fansFn = [this] { return showChallenges(); },
        .moneyFn = [this] { return showShop("money"); },
        .premiumFn = [this] { return game.payments->showPayments(); },
        .buildersFn = [this] { return showShop("builder"); },
        .rankingFn = [this] { return showLeague(); },
        .giftFn = [this] { return showPremiumPack(); },
        .newsFn = news.empty() ? Action() : [this] { return showNews(); },
        .newsId = news.empty() ? std::string() : news.front()["id"].toText(),
    });
    setupChat();
    // Shows the actions again without animation, so that they fit the state just loaded and don't
    // seem to open anew.
    if (selectedBuilding)
        showBuildingActions(selectedBuilding, false);
    co_await closeViews();
}

void CUI::refreshBuildingMap()
{
    // Orders end at any time, even while another club's map is open. Without this check the
    // manager's buildings would be drawn there.
    if (!main->map.home())
        return;
    // Gives the buildings alone; team, callbacks and the other settings remain from
    // showBuildingMap().
    main->map.setup({ .buildings = cmain().cbuilding->buildings });
    if (selectedBuilding)
        showBuildingActions(selectedBuilding, false);
}

Promise<> CUI::showFriendBuildingMap(Ref<Team> team)
{
    log<CUI>().info("showFriendBuildingMap:", team->teamId);
    // If another answer ends the loading screen first, the manager may go elsewhere meanwhile.
    co_await shown();
    const auto buildings = co_await withLoadingModal(cmain().cbuilding->loadFriendBuildings(team->teamId), 0ms);
    co_await life(); // closeViews() ends shown()
    zoomOnBuildingMap();
    // The selected building belongs to the map that is being left.
    hideBuildingActions();
    // Replaces the tap callbacks of the own map, so a tap selects but neither collects nor opens
    // actions. `home` is false from here on, which makes refreshBuildingMap() do nothing.
    main->map.setup({
        .buildings = buildings,
        .team = team,
        .home = false,
        .selectFn = [this](const Ref<Building>& building) { selectToLook(*this, building); },
        .clickFn = [this] { hideBuildingActions(); },
        .dragBuilding = nullptr, // ends a move on the manager's own map
        .homeFn = [this] { return showBuildingMap(); },
    });
    co_await closeViews(false);
}

void CUI::zoomOnBuildingMap()
{
    // Slot 0 is the stadium's. As y grows downwards, subtracting looks above it: a slot at y 800
    // gives a centre at 625.
    const Point stadium = C::BUILDING_POSITIONS.at(0);
    const double y = stadium.y - HOME_ABOVE;
    // Jumps to the smaller scale first, so that the second call has something to zoom in from.
    // Both use the same centre, so the map doesn't slide.
    main->map.centerAt(stadium.x, y, 0.75);
    main->map.centerAt(stadium.x, y, 1, 1.2s, 500ms);
}

Promise<> CUI::showBuildingActions(Ref<Building> building, bool animation)
{
    // Also runs when the same building is shown again, as after a refresh; it is then deselected
    // and selected at once.
    if (selectedBuilding)
        selectedBuilding->signalSelect.dispatch(false, true);
    selectedBuilding = building;
    building->signalSelect.dispatch(true, animation);
    // A move may have left the buttons disabled.
    enableBuildingActions();

    auto& grounds = *cmain().cbuilding;
    // Team and prices are read at this moment, so the actions must be shown again when they
    // change. The callbacks hold their own Ref to the building and don't depend on the selection.
    return main->map.showActions(
        {
            .building = building,
            .team = cmain().team,
            .unlockPrice = grounds.positionPriceMoney,
            .unlockPremiumPrice = grounds.positionPricePremium,
            .detailsFn = [=, this] { return showBuildingDetails(building); },
            .moveFn = [=, this] { drag(cmain(), building); },
            .cancelFn = [=, this] { return cancelWork(cmain(), building); },
            .unlockFn = [=, this](bool premium) { return unlock(cmain(), building->position, premium); },
            .buildFn = [=, this] { return showBuildingAdd(building); },
            .upgradeFn = [=, this] { return showBuildingUpgrade(building); },
            // The tutorial has explained the price, so no question is needed.
            .accelerateFn
            = [=, this, &grounds] { return grounds.accelerateBuilding(building, !main->map.ui().tuto()); },
            .pickupFn = [=, &grounds] { return grounds.pickupBuilding(building); },
            .openFn = openFn(*building),
            .healsFn = [this] { return askHeals(cmain()); },
            .clickFn = [this] { cmain().csounds->click(); },
        },
        animation);
}

Promise<> CUI::hideBuildingActions()
{
    // Clears the selection before the signal goes out, so listeners already find nothing selected.
    // With no selection, just the buttons are hidden.
    if (const auto former = std::exchange(selectedBuilding, nullptr))
        former->signalSelect.dispatch(false, true);
    return main->map.hideActions();
}

void CUI::enableBuildingActions() { main->map.enableActions(); }
void CUI::disableBuildingActions() { main->map.disableActions(); }

Action CUI::openFn(const Building& building)
{
    const auto open = BuildingKind::of(building.typeName()).screen.open;
    // Copies the function out of the building's kind, so the action doesn't hold the building.
    // Kinds without a screen give null.
    return open ? Action([=, this] { return open(*this); }) : nullptr;
}

}
