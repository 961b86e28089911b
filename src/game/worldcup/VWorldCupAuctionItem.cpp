/*
 * Lays out a row with the flag and name of a nation on the left and its quality, value and
 * remaining time in columns. construct() builds the parts, show() fills them and setW() fits the
 * name to the width of the row.
 */
#include "game/worldcup/VWorldCupAuctionItem.h"

#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "game/G.h"

namespace game {

// The time stays at 0 once the end of the auction has passed, instead of turning negative.
constexpr Column<WorldCupAuction> VWorldCupAuctionItem::COLUMNS[] {
    { "team.carac.quality", 150, [](const WorldCupAuction& auction) { return G::lang().number(auction.quality); },
        "icon_quality" },
    { "auction.carac.value", 150, [](const WorldCupAuction& auction) { return G::lang().number(auction.value); },
        "icon_recruiterPoints" },
    { "auction.carac.time", 150,
        [](const WorldCupAuction& auction) { return TimeUtils::time(std::max(auction.relativeTime(), 0.0) * 1ms); },
        "icon_time" },
};

void VWorldCupAuctionItem::construct()
{
    VItem::construct();
    _flag = &add<VFlag>();
    _flag->setPosition(padding, half(h() - _flag->h()));
    _name = addText(HorizontalAlign::Left);
    addColumns(COLUMNS);
    setHandCursor(true);
}

void VWorldCupAuctionItem::show(const Ref<WorldCupAuction>& auction)
{
    VItem::setData(auction);
    showColumns(COLUMNS, auction);
    _flag->setVisible(bool(auction));
    // A row without an auction hides the flag and carries a general label in place of a country's
    // name.
    _name->setText(auction ? auction->name() : G::lang().t("lib.countries.country"));
    if (!auction)
        return;
    _flag->setCountry(auction->country);
    setShade(auction->shade());
}

void VWorldCupAuctionItem::setW(double w)
{
    VItem::setW(w);
    _name->setX(_flag->x() + _flag->w() + (_flag->w() ? spacing : 0));
    _name->setWidth(columnX(0) - spacing - _name->x());
}

}
