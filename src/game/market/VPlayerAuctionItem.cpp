#include "game/market/VPlayerAuctionItem.h"

#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "game/G.h"
#include "game/market/Auction.h"
#include "game/market/Bidding.h"

namespace game {

void VPlayerAuctionItem::construct()
{
    VPlayerItem::construct();
    _age->setVisible(true);
    _salary = addIconLabel("icon_money");
    _price = addIconLabel("icon_recruiterPoints");
    _time = addIconLabel("icon_time");
    for (auto* const column : { _salary, _price, _time })
        column->setW(columnWidth);
}

void VPlayerAuctionItem::setData(Ref<Object> item)
{
    const auto* auction = static_cast<Auction*>(item.get());
    VPlayerItem::setData(auction ? auction->player : nullptr);
    for (auto* const column : { _salary, _price, _time })
        toggleIcon(*column, auction);
    const Lang& lang = G::lang();
    if (!auction) {
        _salary->setText(lang.t("player.carac.salary"));
        _price->setText(lang.t("auction.carac.value"));
        _time->setText(lang.t("auction.carac.time"));
        return;
    }
    _name->setText(player->name);
    _salary->setText(lang.number(player->salary));
    _price->setText(lang.number(auction->value));
    _time->setText(auction->finished() ? lang.t("auction.state." + auction->state())
                                       : TimeUtils::time(auction->relativeTime() * 1ms));
    setShade(biddingShade(isSet(auction->valueMax), auction->own, auction->followed));
}

void VPlayerAuctionItem::setW(double w)
{
    VPlayerItem::setW(w);
    unsigned column = 0;
    for (DisplayObject* const part : std::initializer_list<DisplayObject*> { _age, _salary, _price, _time })
        part->setX(columnX(column++));
}

}
