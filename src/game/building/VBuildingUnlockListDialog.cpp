/*
 * Lists the stadium's levels, one row for each, and brings the club's own level to the middle.
 * init() creates the list, setup() turns the data into rows, and layOut() gives the list its size.
 * Centring happens after each setup() and again at the first layout after cleanup().
 */
#include "game/building/VBuildingUnlockListDialog.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/Building.h"
#include "game/building/VBuildingType.h"

#include <algorithm>

namespace game {

void VBuildingUnlockListDialog::init()
{
    VDialog::init();
    title->setText(G::lang().t("building.list"));
    const double rowHeight = VBuildingType::HEIGHT + G::theme().textSettingsWhite.height;
    _list
        = add<ListOf<BuildingUnlock>>(InfiniteContainer::rowsOf<VBuildingUnlockListItem>(), rowHeight, G::theme().gap);
}

// Returns the tile of a type. It is grey if the club's stadium has not reached the level.
static Ref<BuildingTile> tileOf(const Ref<BuildingType>& type, int level, int stadiumLevel)
{
    // The limit is that of the row's level, not of the club's. With 3 buildings and a limit of 2,
    // the tile gets the number 2 and a check mark.
    const int allowed = type->maxInstances(level);
    const auto tile = make<BuildingTile>();
    tile->buildingType = type;
    tile->number = std::min(type->number, allowed);
    tile->stadiumLevel = level;
    tile->available = level <= stadiumLevel;
    // The lock goes before the check mark, so a level not yet reached never looks completed.
    if (!tile->available)
        tile->mark = "icon_black_locked";
    else if (type->number >= allowed)
        tile->mark = "check_checked";
    return tile;
}

void VBuildingUnlockListDialog::setup(const Data& data)
{
    data.stadiumLevel.applyTo(_stadiumLevel);
    const auto unlocked = data.list.value();
    const auto stadium = data.stadium.value();
    std::vector<Ref<BuildingUnlock>> rows;
    // `stadium` is dereferenced for each row, so it must be given whenever the list goes beyond
    // level 0.
    for (int level = 1; level < int(unlocked.size()); ++level) {
        const auto row = make<BuildingUnlock>();
        row->level = level;
        row->isCurrent = level == _stadiumLevel;
        row->stadium = make<Building>(stadium, level);
        row->seats = stadium->value(level);
        row->selectFn = data.selectFn.value();
        for (const auto& type : unlocked[std::size_t(level)])
            row->tiles.push_back(tileOf(type, level, _stadiumLevel));
        rows.push_back(row);
    }
    _list->show(rows);
    centerList();
}

// Rows begin with level 1, so level 3 is at index 2.
void VBuildingUnlockListDialog::centerList() { _list->centerAt(_stadiumLevel - 1); }

void VBuildingUnlockListDialog::cleanup()
{
    VDialog::cleanup();
    _centered = false;
}

void VBuildingUnlockListDialog::layOut(Room inner)
{
    fill(*_list, inner);
    // Later layouts leave the list where the manager scrolled it.
    if (!std::exchange(_centered, true))
        centerList();
}

}
