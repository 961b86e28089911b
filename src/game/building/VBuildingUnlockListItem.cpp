#include "game/building/VBuildingUnlockListItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/VBuildingTypeCarousel.h"

namespace game {

void VBuildingUnlockListItem::construct()
{
    InfiniteContainerItem::construct();
    auto settings = G::theme().textSettingsWhite;
    settings.horizontalAlign = HorizontalAlign::Left;
    _title = G::theme().createText(settings);
    addChild(_title);
    _carousel = &add<VBuildingTypeCarousel>();
    _carousel->setY(_title->height());
    _carousel->signalClick.listen(life(), [this] {
        if (const auto tile = _carousel->selectedItem(); tile && _item->selectFn)
            _item->selectFn(static_cast<VBuildingType::Item&>(*tile).buildingType);
    });
}

void VBuildingUnlockListItem::setData(Ref<Object> item)
{
    _item = static_cast<Item*>(item.get());
    _title->setText(G::lang().t("lib.general.level") + " " + std::to_string(_item->level));
    _carousel->setItems(_item->items);
}

void VBuildingUnlockListItem::setW(double w)
{
    InfiniteContainerItem::setW(w);
    _title->setWidth(w);
    _carousel->resize(w, VBuildingType::HEIGHT);
}

}
