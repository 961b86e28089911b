#include "core/Promises.h"
#include "core/TimeUtils.h"
#include "framework/MiniGamePayments.h"
#include "framework/MiniGameTheme.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CSound.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/building/VBuildingDialog.h"
#include "game/building/VBuildingListDialog.h"
#include "game/building/VBuildingUnlockListDialog.h"
#include "game/building/VBuildings.h"
#include "game/building/VBuildingsUI.h"
#include "game/guild/CChat.h"
#include "game/guild/VChat.h"
#include "game/market/Auction.h"
#include "game/shell/VHeader.h"
#include "game/shell/VMain.h"
#include "game/team/CTeam.h"
#include "game/team/Team.h"
#include "game/tutorial/CTutorial.h"

// The stadium map, what can be done with a building on it, and the dialogs of buildings.
namespace game {

// So far above the stadium's slot is the middle of the map when it opens.
constexpr double HOME_ABOVE = 175;
constexpr double STADIUM_DIALOG_H = 580, BUILDING_DIALOG_H = 400, DETAILS_DIALOG_H = 300;

static const auto& log() { return Log::using_<CUI>(); }

Promise<> CUI::showBuildingMap()
{
    log().info("showBuildingMap");
    const auto [buildings, team] = co_await all(cmain().cbuilding->getBuildings(), cmain().cteam->getMyTeam());
    if (!main->map.home())
        zoomOnBuildingMap();
    main->header.setup({ .team = team,
        .moneyFn = [this] { return showShop("money"); },
        .premiumFn = [this] { return game.payments->showPayments(); } });
    main->map.setup({
        .buildings = buildings,
        .team = team,
        .home = true,
        .selectFn = [this](const Ref<Building>& building) { selectBuilding(building); },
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
    });
    setupChat();
    if (selectedBuilding)
        showBuildingActions(selectedBuilding, false);
    co_await closeViews();
}

Promise<> CUI::showFriendBuildingMap(Ref<Team> team)
{
    log().info("showFriendBuildingMap:", team->teamId);
    const auto buildings = co_await withLoadingModal(cmain().cbuilding->loadFriendBuildings(team->teamId), 0ms);
    zoomOnBuildingMap();
    hideBuildingActions();
    main->map.setup({
        .buildings = buildings,
        .team = team,
        .home = false,
        .selectFn = [this](const Ref<Building>& building) { selectFriendBuilding(building); },
        .clickFn = [this] { hideBuildingActions(); },
        .homeFn = [this] { return showBuildingMap(); },
    });
    co_await closeViews(false);
}

void CUI::zoomOnBuildingMap()
{
    const Point stadium = C::BUILDING_POSITIONS.at(0);
    const double y = stadium.y - HOME_ABOVE;
    main->map.centerAt(stadium.x, y, 0.75);
    main->map.centerAt(stadium.x, y, 1, 1.2s, 500ms);
}

// A tap on the selected building only lets go of it.
Promise<> CUI::selectBuilding(Ref<Building> building)
{
    log().info("select building", building->toString());
    const auto former = selectedBuilding;
    hideBuildingActions();
    const Team& team = *cmain().team;
    const double room = team.moneyMax() - team.money();
    if (!(building->autoPickupTime() < TimeUtils::now() && room > 0)) {
        if (building != former)
            co_await showBuildingActions(building);
        co_return;
    }
    if (building->isStadium() && building->moneyTickets > room)
        co_await showConfirm(game.lang.t(
            "building.action.pickup.confirm", Value::record({ { "money", building->moneyTickets }, { "loss", 0 } })));
    co_await cmain().cbuilding->delayedPickupBuilding(building);
}

void CUI::selectFriendBuilding(const Ref<Building>& building)
{
    const auto former = selectedBuilding;
    hideBuildingActions();
    if (building == former)
        return;
    selectedBuilding = building;
    building->signalSelect.dispatch(true, true);
}

Promise<> CUI::showBuildingActions(Ref<Building> building, bool animation)
{
    if (selectedBuilding)
        selectedBuilding->signalSelect.dispatch(false, true);
    selectedBuilding = building;
    building->signalSelect.dispatch(true, animation);
    enableBuildingActions();

    auto& grounds = *cmain().cbuilding;
    return main->map.showActions(
        {
            .building = building,
            .team = cmain().team,
            .unlockPrice = grounds.positionPriceMoney,
            .unlockPremiumPrice = grounds.positionPricePremium,
            .detailsFn = [=, this] { return showBuildingDetails(building); },
            .moveFn = [=, this] { moveBuilding(building); },
            .cancelFn = [=, this] { return cancelBuilding(building); },
            .unlockFn = [=, this](bool premium) { return unlock(building->position, premium); },
            .buildFn = [=, this] { return showBuildingAdd(building); },
            .upgradeFn = [=, this] { return showBuildingUpgrade(building); },
            // The tutorial has said what it is good for.
            .accelerateFn
            = [=, this, &grounds] { return grounds.accelerateBuilding(building, !main->map.ui().tuto()); },
            .pickupFn = [=, &grounds] { return grounds.pickupBuilding(building); },
            .openFn = openFn(*building),
            .healsFn =
                [this] {
                    return showConfirm(game.lang.t("guild.action.askHeals.confirm"))
                        .then(life(), [this] { return cmain().cchat->askHeals(); })
                        .then(life(), [this](const CChat::Messages& messages) {
                            main->map.ui().chat().updateMessages(messages);
                        });
                },
            .clickFn = [this] { cmain().csounds->click(); },
        },
        animation);
}

Promise<> CUI::hideBuildingActions()
{
    if (const auto former = std::exchange(selectedBuilding, nullptr))
        former->signalSelect.dispatch(false, true);
    return main->map.hideActions();
}

void CUI::enableBuildingActions() { main->map.enableActions(); }
void CUI::disableBuildingActions() { main->map.disableActions(); }

Promise<> CUI::unlock(int position, bool premium)
{
    auto& grounds = *cmain().cbuilding;
    co_await grounds.unlockPosition(position, premium);
    co_await showBuildingMap();
    co_await showBuildingActions(grounds.getBuildingAt(position));
}

// The player drags it to another slot. The map shows the outcome at once, and again when the server has answered.
void CUI::moveBuilding(const Ref<Building>& building)
{
    disableBuildingActions();
    main->map.setup({
        .dragBuilding = building,
        .dropFn =
            [=, this](const Ref<Building>& target) {
                enableBuildingActions();
                if (target)
                    cmain().cbuilding->swapBuildings(building, target).after(life(), [this] { showBuildingMap(); });
                main->map.setup({ .dragBuilding = nullptr });
                showBuildingMap();
            },
    });
}

Promise<> CUI::cancelBuilding(Ref<Building> building)
{
    co_await showConfirm(game.lang.t("building.action.cancel.confirm"));
    co_await cmain().cbuilding->cancelBuilding(building);
}

Promise<> CUI::showBuildingAdd(Ref<Building> slot)
{
    log().info("showBuildingAdd:", slot->position);
    if (slot->position == 0)
        return showBuildingType(slot, cmain().cbuilding->buildingTypes.at("stadium"));
    return showBuildingList(slot);
}

Promise<> CUI::showBuildingList(Ref<Building> slot)
{
    log().info("showBuildingList");
    const auto& grounds = *cmain().cbuilding;
    const auto available = grounds.getAvailableBuildingTypes(slot->position);
    const auto dialog = getDialog<VBuildingListDialog>();
    dialog->setup({
        .buildingTypes = grounds.getBuildingTypes(),
        .availableBuildingTypes = cmain().ctutorial->filterAvailableBuildingTypes(available),
        .stadiumLevel = grounds.stadiumLevel(),
        .selectFn = [=, this](const Ref<BuildingType>& type) { showBuildingType(slot, type); },
    });
    theme().dialogAutoSize(*dialog);
    return showDialog(dialog, false);
}

static double dialogHeight(const Building& building)
{
    return building.isStadium() ? STADIUM_DIALOG_H : BUILDING_DIALOG_H;
}

Promise<> CUI::showBuildingType(Ref<Building> slot, Ref<BuildingType> type)
{
    log().info("showBuildingType:", slot->position, type->type);
    const Ref<Team> team = co_await cmain().cteam->getMyTeam();
    const auto preview = make<Building>(type, 0, slot->position);
    const auto dialog = getDialog<VBuildingDialog>();
    dialog->setup({ .team = team, .building = preview, .buildFn = [=, this] { build(slot, type); } });
    dialog->resize(defaultDialogW, dialogHeight(*slot));
    co_await showDialog(dialog, false);
    cmain().ctutorial->buildingDialog(dialog);
}

Promise<> CUI::build(Ref<Building> slot, Ref<BuildingType> type)
{
    if (const auto list = peekDialog<VBuildingListDialog>())
        hideDialog(list);
    hideDialog(peekDialog<VBuildingDialog>());
    co_await cmain().cbuilding->addBuilding(slot, type);
    co_await showBuildingMap();
}

Promise<> CUI::showBuildingUpgrade(Ref<Building> building)
{
    log().info("showBuildingUpgrade:", building->toString());
    auto& grounds = *cmain().cbuilding;
    const auto unlocked = grounds.getUnlockedBuildingsList();
    const auto next = std::size_t(building->level) + 1;
    const auto dialog = getDialog<VBuildingDialog>();
    dialog->setup({
        .team = cmain().team,
        .building = building,
        .unlockedBuildings
        = building->isStadium() && next < unlocked.size() ? unlocked[next] : CBuilding::BuildingTypes(),
        .buildFn =
            [=, this, &grounds] {
                hideDialog(peekDialog<VBuildingDialog>());
                return grounds.upgradeBuilding(building);
            },
    });
    dialog->resize(defaultDialogW, dialogHeight(*building));
    co_await showDialog(dialog, false);
    cmain().ctutorial->buildingDialog(dialog);
}

Promise<> CUI::showBuildingDetails(Ref<Building> building)
{
    log().info("showBuildingDetails:", building->toString());
    const auto dialog = getDialog<VBuildingDialog>();
    dialog->setup({ .team = cmain().team, .building = building, .buildFn = nullptr });
    dialog->resize(defaultDialogW, DETAILS_DIALOG_H);
    return showDialog(dialog, false);
}

Promise<> CUI::showBuildingUnlockDialog()
{
    log().info("showBuildingUnlockDialog");
    const auto& grounds = *cmain().cbuilding;
    const auto dialog = getDialog<VBuildingUnlockListDialog>();
    dialog->setup({
        .list = grounds.getUnlockedBuildingsList(),
        .stadiumLevel = grounds.stadiumLevel(),
        .selectFn = [this](const Ref<BuildingType>& type) { showBuildingDetails(make<Building>(type)); },
    });
    theme().dialogAutoSize(*dialog);
    return showDialog(dialog, false);
}

Action CUI::openFn(const Building& building)
{
    const std::map<std::string_view, Action> screens {
        { "stadium", [this] { return showBuildingUnlockDialog(); } },
        { "strategy", [this] { return showStrategies(); } },
        { "training", [this] { return showTraining(); } },
        { "infirmary", [this] { return showInfirmary(); } },
        { "auctions", [this] { return showAuctions(); } },
        { "finance", [this] { return showFinances(); } },
        { "guild", [this] { return showGuilds(); } },
        { "gear", [this] { return showGears(); } },
    };
    const auto screen = screens.find(building.typeName());
    return screen == screens.end() ? nullptr : screen->second;
}

}
