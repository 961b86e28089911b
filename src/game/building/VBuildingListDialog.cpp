/*
 * Offers building types as tiles and warns when none is available. setup() makes the tiles in the
 * order of _buildingTypes, and getItem() relies on this order to find a tile by its index.
 */
#include "game/building/VBuildingListDialog.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/VBuildingType.h"
#include "game/view/warn.h"

#include <algorithm>

namespace game {

void VBuildingListDialog::init()
{
    VDialog::init();
    title->setText(G::lang().t("building.new.select"));
    _list = add<ListOf<BuildingTile, InfiniteTiledList>>(
        InfiniteContainer::rowsOf<VBuildingType>(), VBuildingType::WIDTH, VBuildingType::HEIGHT, VBuildingType::GAP);
    _list->paddingT = int(G::theme().gap); // pictures rise above their tiles
    // _selectFn is read at the moment of the tap, so setup() may set or replace it after init().
    _list->select = [this](const Ref<BuildingTile>& tile) { _selectFn(tile->buildingType); };

    _notice = put(G::theme().createTextWhite());
    warn(*_notice);
    _notice->setText(G::lang().t("error.noBuilding"));
}

void VBuildingListDialog::setup(const Data& data)
{
    data.buildingTypes.applyTo(_buildingTypes);
    data.selectFn.applyTo(_selectFn);
    const auto available = data.availableBuildingTypes.value();
    std::vector<Ref<BuildingTile>> tiles;
    for (const auto& type : _buildingTypes) {
        const auto tile = make<BuildingTile>();
        tile->buildingType = type;
        tile->available = std::ranges::count(available, type) > 0;
        tile->stadiumLevel = data.stadiumLevel.value();
        tiles.push_back(tile);
    }
    _list->show(tiles);
    _notice->setVisible(available.empty());
}

void VBuildingListDialog::layOut(Room inner)
{
    // A hidden notice takes no room, and the list starts at the top.
    if (_notice->visible())
        spread(*_notice, inner.takeTop(_notice->height()));
    fill(*_list, inner);
}

Container* VBuildingListDialog::getItem(const BuildingType& type) const
{
    // Compares addresses, so `type` must be the very object given to setup(); an equal copy yields
    // null. The third type has index 2.
    const auto at = std::ranges::find(_buildingTypes, &type, [](const auto& each) { return each.get(); });
    return at == _buildingTypes.end() ? nullptr : _list->getItemRenderer(int(at - _buildingTypes.begin()));
}

}
