#include "game/building/VBuildingUnlockListItem.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/VBuildingTypeCarousel.h"
#include "game/view/createLeft.h"
#include "runtime/Numbers.h"
#include "ui/IconLabel.h"

namespace game {

void VBuildingUnlockListItem::construct()
{
    InfiniteContainerItem::construct();
    _title = createLeft(G::theme().textSettingsWhite);
    _shelf = &add<Image>(G::theme().insetTexture);
    _shelf->setY(_title->height());
    _seats = put(G::theme().createIconLabelWhite(G::theme().texture("icon_fans"))).get();
    _seats->setY(_title->height() + half(VBuildingType::HEIGHT - _seats->h()));
    _carousel = &add<VBuildingTypeCarousel>();
    _carousel->setY(_title->height());
    // Above the roofs, which stand out of their tiles.
    addChild(_title);
}

void VBuildingUnlockListItem::show(const Ref<BuildingUnlock>& unlock)
{
    _title->setText(G::lang().t("lib.general.level") + " " + std::to_string(unlock->level));
    _seats->setText(
        LangUtils::label(G::lang(), "building.carac.stadiumCapacity", G::lang().number(nearest(unlock->seats))));
    _carousel->select = [chosen = unlock->selectFn](const Ref<BuildingTile>& tile) { chosen(tile->buildingType); };
    _carousel->show(unlock->tiles);
}

void VBuildingUnlockListItem::setW(double w)
{
    InfiniteContainerItem::setW(w);
    _title->setWidth(w);
    _shelf->setSize(w, VBuildingType::HEIGHT);
    _seats->setW(w - 2 * G::theme().gap);
    _carousel->resize(w, VBuildingType::HEIGHT);
}

}
