#include "game/worldcup/VWorldCupAuctionItem.h"

#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/market/Bidding.h"
#include "game/worldcup/WorldCupAuction.h"

namespace game {

void VWorldCupAuctionItem::construct()
{
    VItem::construct();
    _flag = &add<VFlag>();
    _flag->setX(padding);
    _flag->setY(half(h() - _flag->h()));
    _name = addText(HorizontalAlign::Left);
    _quality = addIconLabel("icon_quality");
    _price = addIconLabel("icon_recruiterPoints");
    _time = addIconLabel("icon_time");
    for (auto* const column : { _quality, _price, _time })
        column->setW(columnWidth);
    setHandCursor(true);
}

void VWorldCupAuctionItem::setData(Ref<Object> item)
{
    VItem::setData(item);
    const auto* const auction = static_cast<WorldCupAuction*>(item.get());
    _flag->setVisible(auction);
    for (auto* const column : { _quality, _price, _time })
        toggleIcon(*column, auction);
    const auto& lang = G::lang();
    if (!auction) {
        _name->setText(lang.t("lib.countries.country"));
        _quality->setText(lang.t("team.carac.quality"));
        _price->setText(lang.t("auction.carac.value"));
        _time->setText(lang.t("auction.carac.time"));
        return;
    }
    _flag->setCountry(auction->country);
    _name->setText(auction->name());
    _quality->setText(lang.number(auction->quality));
    _price->setText(lang.number(auction->value));
    _time->setText(TimeUtils::time(std::max(auction->relativeTime(), 0.0) * 1ms));
    setShade(biddingShade(isSet(auction->valueMax), false, auction->followed));
}

void VWorldCupAuctionItem::setW(double w)
{
    VItem::setW(w);
    _name->setX(_flag->x() + _flag->w() + (_flag->w() ? spacing : 0));
    _name->setWidth(columnX(0) - spacing - _name->x());
    unsigned column = 0;
    for (auto* const part : { _quality, _price, _time })
        part->setX(columnX(column++));
}

}
