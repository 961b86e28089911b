#include "game/building/VBuildingUnlockListDialog.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/VBuildingType.h"
#include "game/building/VBuildingUnlockListItem.h"

#include <algorithm>

namespace game {

void VBuildingUnlockListDialog::init()
{
    VDialog::init();
    title->setText(G::lang().t("building.list"));
    const double rowHeight = VBuildingType::HEIGHT + G::theme().textSettingsWhite.height;
    _list = make<InfiniteList>(InfiniteContainer::rowsOf<VBuildingUnlockListItem>(), rowHeight, G::theme().gap);
    addChild(_list);
}

// In colour when it can be built at once.
static Ref<Object> tileOf(const Ref<BuildingType>& type, int level, int stadiumLevel)
{
    const int allowed = type->maxInstances(level);
    const auto tile = make<VBuildingType::Item>();
    tile->buildingType = type;
    tile->number = std::min(type->number, allowed);
    tile->stadiumLevel = level;
    tile->available = level <= stadiumLevel && type->number < allowed;
    return tile;
}

void VBuildingUnlockListDialog::setup(const Data& data)
{
    data.list.applyTo(_unlocked);
    data.stadiumLevel.applyTo(_stadiumLevel);
    data.selectFn.applyTo(_selectFn);

    InfiniteContainer::Items rows;
    for (int level = 1; level < int(_unlocked.size()); ++level) {
        const auto row = make<VBuildingUnlockListItem::Item>();
        row->level = level;
        row->selectFn = _selectFn;
        for (const auto& type : _unlocked[std::size_t(level)])
            row->items.push_back(tileOf(type, level, _stadiumLevel));
        rows.push_back(row);
    }
    _list->setItems(std::move(rows));
    centerList();
}

void VBuildingUnlockListDialog::centerList() { _list->centerAt(_stadiumLevel - 1); }

void VBuildingUnlockListDialog::cleanup()
{
    VDialog::cleanup();
    _centered = false;
}

void VBuildingUnlockListDialog::resize(double width, double height)
{
    VDialog::resize(width, height);
    _list->setX(innerL());
    _list->setY(innerT());
    _list->resize(innerW(), innerH());
    if (!std::exchange(_centered, true))
        centerList();
}

}
