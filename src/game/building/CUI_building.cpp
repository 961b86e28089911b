/*
 * Opens the dialogs in which the manager builds, upgrades and looks at buildings, and sends the
 * order when he confirms. The CUI methods pick the dialog and make a new BuildingVisit for each
 * offer, which remembers the slot or building while its page is open. The page's button leads to
 * build() or upgrade(), which hide the page, call CBuilding and pass the promise through order(),
 * so that the tutorial pauses until the outcome is known.
 */
#include "core/ArrayUtils.h"
#include "game/Visit.h"
#include "game/building/CBuilding.h"
#include "game/building/VBuildingDialog.h"
#include "game/building/VBuildingListDialog.h"
#include "game/building/VBuildingUnlockListDialog.h"
#include "game/team/CTeam.h"
#include "game/tutorial/CTutorial.h"

namespace game {

constexpr double UNLOCKING_DIALOG_H = 580, BUILDING_DIALOG_H = 400, DETAILS_DIALOG_H = 300;

// The dialog of one building, or of what may be built on a slot.
class BuildingVisit : public Visit<VBuildingDialog> {
public:
    using Visit::Visit;
    // Offers to build `type` on a slot. `list` is closed when the manager builds.
    Promise<> offer(Ref<Building> slot, Ref<BuildingType> type, Ref<VBuildingListDialog> list = nullptr);
    Promise<> offerUpgrade(Ref<Building> building);
    Promise<> showDetails(Ref<Building> building);

private:
    Promise<> show(double height);
    void build();
    void upgrade();
    void order(const Promise<>& ordered);

    CBuilding& _grounds = *cmain.cbuilding;
    // The slot in offer(), the building itself in offerUpgrade(). showDetails() leaves it null, so
    // show() then listens to nothing.
    Ref<Building> _building;
    // Set by offer() alone. show() takes a null type as the sign of an upgrade.
    Ref<BuildingType> _type;
    Ref<VBuildingListDialog> _list;
};

Promise<> BuildingVisit::offer(Ref<Building> slot, Ref<BuildingType> type, Ref<VBuildingListDialog> list)
{
    _building = slot;
    _type = type;
    _list = list;
    const auto team = co_await side.teams->getMyTeam();
    // The page shows a new Building of this type at the slot's position. The slot itself stays in
    // _building, and that is what build() passes on.
    page.setup({
        .team = team,
        .building = make<Building>(type, 0, slot->position),
        .buildFn = on(&BuildingVisit::build),
    });
    co_await show(BUILDING_DIALOG_H);
    // Nobody is kept in the dialog of what he can't build yet.
    auto& tutorial = *cmain.ctutorial;
    // The same filter as in showBuildingList(), but applied after the page has opened: a type that
    // fails it can still be looked at, and just gets no tutorial step.
    const auto possible = tutorial.filterAvailableBuildingTypes(_grounds.getAvailableBuildingTypes(slot->position));
    if (ArrayUtils::holds(possible, type))
        tutorial.buildingDialog(page, type->cost(1));
}

Promise<> BuildingVisit::offerUpgrade(Ref<Building> building)
{
    _building = building;
    const auto byLevel = _grounds.getUnlockedBuildingsList();
    // The list is indexed by stadium level. At level 3 the entry 4 is wanted; if the list has
    // entries 0 to 3, the size check fails and the page gets an empty list instead of a read past
    // the end.
    const auto next = std::size_t(building->level) + 1;
    const auto unlocked = building->isStadium() && next < byLevel.size() ? byLevel[next] : CBuilding::BuildingTypes();
    page.setup({
        .team = side.team(),
        .building = building,
        .unlockedBuildings = unlocked,
        .buildFn = on(&BuildingVisit::upgrade),
    });
    // Only a stadium whose next level unlocks something needs the taller dialog, 580 instead of
    // 400.
    co_await show(unlocked.empty() ? BUILDING_DIALOG_H : UNLOCKING_DIALOG_H);
    cmain.ctutorial->buildingDialog(page, building->upgradeCost());
}

Promise<> BuildingVisit::showDetails(Ref<Building> building)
{
    page.setup({ .team = side.team(), .building = building, .buildFn = nullptr });
    return show(DETAILS_DIALOG_H);
}

Promise<> BuildingVisit::show(double height)
{
    // On a slow line, an earlier order may be accepted while this offer is open. A second order would pay gems for the
    // end of that work.
    if (_building)
        _building->signalUpdated.listen(life(), [this] {
            // A slot must still be empty for building, and a building still upgradable for an
            // upgrade. If that fails, or work has begun, the page closes; otherwise it is redrawn
            // with the new state.
            const bool isPossible = _type ? _building->isEmpty() : _building->isUpgradable();
            isPossible && !_building->isUnderConstruction() ? page.update() : void(ui.hideDialog(page));
        });
    page.resize(CUI::defaultDialogW, height);
    return ui.showDialog(page, false);
}

void BuildingVisit::build()
{
    if (_list)
        ui.hideDialog(_list);
    ui.hideDialog(page);
    // The refresh is tied to the life of the UI, not of this visit, because the page is already
    // hidden when the answer comes.
    order(_grounds.addBuilding(_building, _type).then(ui.life(), [&screens = ui] { screens.refreshBuildingMap(); }));
}

void BuildingVisit::upgrade()
{
    ui.hideDialog(page);
    order(_grounds.upgradeBuilding(_building));
}

// The next lesson waits until the order is accepted, refused or taken back.
void BuildingVisit::order(const Promise<>& ordered)
{
    auto& lessons = *cmain.ctutorial;
    lessons.awaitBuilding();
    ordered.always(ui.life(), [&lessons] { lessons.buildings(); });
}

Promise<Ref<VBuildingListDialog>> CUI::showBuildingAdd(Ref<Building> slot)
{
    log<CUI>().info("showBuildingAdd:", slot->position);
    // Slot 0 belongs to the stadium, so there is nothing to choose from. The promise then yields a
    // null list, which callers must expect.
    if (slot->position == 0)
        return showBuildingType(slot, cmain().cbuilding->buildingTypes.at("stadium")).then(life(), [] {
            return Ref<VBuildingListDialog>();
        });
    return showBuildingList(slot);
}

Promise<Ref<VBuildingListDialog>> CUI::showBuildingList(Ref<Building> slot)
{
    log<CUI>().info("showBuildingList");
    const auto& grounds = *cmain().cbuilding;
    const auto available = grounds.getAvailableBuildingTypes(slot->position);
    const auto dialog = getDialog<VBuildingListDialog>();
    // The dialog gets all types as well as the ones that can be built now. Its callback holds the
    // dialog as a plain pointer, since a Ref stored inside the dialog itself would keep it alive.
    dialog->setup({
        .buildingTypes = grounds.getBuildingTypes(),
        .availableBuildingTypes = cmain().ctutorial->filterAvailableBuildingTypes(available),
        .stadiumLevel = grounds.stadiumLevel(),
        .selectFn = [=, this, list = dialog.get()](
                        const Ref<BuildingType>& type) { make<BuildingVisit>(cmain())->offer(slot, type, list); },
    });
    // Listens just while the dialog is shown, so the plain pointers to slot and list are not used
    // after that.
    slot->signalUpdated.listen(dialog->shown(), [this, slot = slot.get(), list = dialog.get()] {
        if (!slot->isEmpty()) // an order for this slot was accepted, perhaps a former one on a slow line
            hideDialog(list);
    });
    theme().dialogAutoSize(*dialog);
    return showDialog(dialog, false).then(life(), [dialog] { return dialog; });
}

Promise<> CUI::showBuildingType(Ref<Building> slot, Ref<BuildingType> type)
{
    log<CUI>().info("showBuildingType:", slot->position, type->type);
    return make<BuildingVisit>(cmain())->offer(slot, type);
}

Promise<> CUI::showBuildingUpgrade(Ref<Building> building)
{
    log<CUI>().info("showBuildingUpgrade:", building->toString());
    return make<BuildingVisit>(cmain())->offerUpgrade(building);
}

Promise<> CUI::showBuildingDetails(Ref<Building> building)
{
    log<CUI>().info("showBuildingDetails:", building->toString());
    return make<BuildingVisit>(cmain())->showDetails(building);
}

Promise<> CUI::showBuildingUnlockDialog()
{
    log<CUI>().info("showBuildingUnlockDialog");
    const auto& grounds = *cmain().cbuilding;
    const auto dialog = getDialog<VBuildingUnlockListDialog>();
    // The details need a building, so a tapped type is wrapped in a new one that stands on no slot
    // of the map.
    dialog->setup({
        .list = grounds.getUnlockedBuildingsList(),
        .stadium = grounds.buildingTypes.at("stadium"),
        .stadiumLevel = grounds.stadiumLevel(),
        .selectFn = [this](const Ref<BuildingType>& type) { showBuildingDetails(make<Building>(type)); },
    });
    theme().dialogAutoSize(*dialog);
    return showDialog(dialog, false);
}

}
