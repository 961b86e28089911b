/*
 * Shows one stadium level as a title line with the seats, and below it the tiles beside a picture
 * of the stadium. Both show() and setW() end in layOut(), because the division of the width
 * depends on the number of tiles as well as on the row's width.
 */
#include "game/building/VBuildingUnlockListItem.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/Building.h"
#include "game/building/VBuildingPreview.h"
#include "game/building/VBuildingTypeCarousel.h"
#include "game/view/createLeft.h"
#include "runtime/Numbers.h"
#include "ui/IconLabel.h"

#include <algorithm>

namespace game {

constexpr double LEAST_WIDTH = 100; // the stadium is hidden if it has less room

void VBuildingUnlockListItem::construct()
{
    InfiniteContainerItem::construct();
    _title = createLeft(G::theme().textSettingsWhite);
    _stadium = &add<VBuildingPreview>();
    _stadium->setY(_title->height());
    _seats = put(G::theme().createIconLabelWhiteSmall(G::theme().texture("icon_small_fans"))).get();
    _seats->setY(half(_title->height() - _seats->h()));
    _carousel = &add<VBuildingTypeCarousel>();
    _carousel->setY(_title->height());
    // The title must lie above the roofs, which rise out of their tiles.
    addChild(_title);
}

void VBuildingUnlockListItem::show(const Ref<BuildingUnlock>& unlock)
{
    _title->setText(G::lang().t("lib.general.level") + " " + std::to_string(unlock->level));
    _title->setColor(unlock->isCurrent ? Theme::chosenColor : WHITE);
    _seats->setText(
        LangUtils::label(G::lang(), "building.carac.stadiumCapacity", G::lang().number(nearest(unlock->seats))));
    _stadium->setBuilding(unlock->stadium);
    // Replaced at each show(), so that a reused row calls the function of the level it shows now.
    _carousel->select = [chosen = unlock->selectFn](const Ref<BuildingTile>& tile) { chosen(tile->buildingType); };
    // Must come before layOut(), which asks the carousel for its count.
    _carousel->show(unlock->tiles);
    layOut();
}

void VBuildingUnlockListItem::setW(double w)
{
    InfiniteContainerItem::setW(w);
    layOut();
}

// The stadium fills the room that the tiles leave.
void VBuildingUnlockListItem::layOut()
{
    // A tile takes 187 + 4 = 191. In a row 1000 wide, 3 tiles take 573 and leave 427 to the
    // stadium; 5 take 955, and the remaining 45 are too few to show it; 6 would need 1146 and are
    // cut to 1000.
    const double tiles = std::min(w(), _carousel->count() * (VBuildingType::WIDTH + VBuildingType::GAP));
    _title->setWidth(half(w()));
    _seats->setX(half(w()));
    _seats->setW(half(w()));
    _carousel->resize(tiles, VBuildingType::HEIGHT);
    _stadium->setX(tiles);
    // The lower bound keeps the preview from getting a width of 0 while it is hidden.
    _stadium->resize(std::max(LEAST_WIDTH, w() - tiles), VBuildingType::HEIGHT);
    _stadium->setVisible(w() - tiles >= LEAST_WIDTH);
}

}
