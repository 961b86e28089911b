#include "game/building/VBuildingListDialog.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"

#include <algorithm>

namespace game {

constexpr Color REFUSED = 0xff0000;

void VBuildingListDialog::init()
{
    VDialog::init();
    title->setText(G::lang().t("building.new.select"));
    _list = make<InfiniteTiledList>(
        InfiniteContainer::rowsOf<VBuildingType>(), VBuildingType::WIDTH, VBuildingType::HEIGHT, VBuildingType::GAP);
    _list->paddingT = int(G::theme().gap); // pictures rise above their tiles
    _list->signalClick.listen(life(), [this] {
        if (const auto item = _list->selectedItem(); item && _selectFn)
            _selectFn(static_cast<VBuildingType::Item&>(*item).buildingType);
    });
    addChild(_list);

    _notice = G::theme().createTextWhite();
    _notice->setColor(REFUSED);
    _notice->setText(G::lang().t("error.noBuilding"));
    addChild(_notice);
}

void VBuildingListDialog::setup(const Data& data)
{
    data.buildingTypes.applyTo(_buildingTypes);
    data.availableBuildingTypes.applyTo(_availableBuildingTypes);
    data.stadiumLevel.applyTo(_stadiumLevel);
    data.selectFn.applyTo(_selectFn);

    InfiniteContainer::Items items;
    for (const auto& type : _buildingTypes) {
        const auto item = make<VBuildingType::Item>();
        item->buildingType = type;
        item->available = std::ranges::find(_availableBuildingTypes, type) != _availableBuildingTypes.end();
        item->stadiumLevel = _stadiumLevel;
        items.push_back(item);
    }
    _list->setItems(std::move(items));
    _notice->setVisible(_availableBuildingTypes.empty());
    layOutList();
}

void VBuildingListDialog::resize(double width, double height)
{
    VDialog::resize(width, height);
    layOutList();
}

void VBuildingListDialog::layOutList()
{
    const double gap = G::theme().gap;
    _notice->setX(innerL());
    _notice->setY(innerT());
    _notice->setWidth(innerW());
    _list->setX(innerL());
    _list->setY(_notice->visible() ? innerT() + _notice->height() + gap : innerT());
    _list->resize(innerW(), innerB() - _list->y());
}

Container* VBuildingListDialog::getItem(const BuildingType& type) const
{
    const auto at = std::ranges::find(_buildingTypes, &type, [](const auto& each) { return each.get(); });
    return at == _buildingTypes.end() ? nullptr : _list->getItemRenderer(int(at - _buildingTypes.begin()));
}

}
