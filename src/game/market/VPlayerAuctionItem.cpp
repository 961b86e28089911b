/*
 * Fills a row from one table of columns, which construct() uses to create the columns and show()
 * to fill them, so both have to use the same table.
 */
#include "game/market/VPlayerAuctionItem.h"

#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "game/G.h"
#include "game/market/Auction.h"

namespace game {

static std::string timeText(const Auction& auction)
{
    return auction.finished() ? G::lang().t("auction.state." + auction.state())
                              : TimeUtils::time(auction.relativeTime() * 1ms);
}

// The header declares the array with 4 columns, so another column needs a new size there too.
constexpr Column<Auction> VPlayerAuctionItem::COLUMNS[] {
    { "player.carac.age", 140, [](const Auction& auction) { return ageText(*auction.player); } },
    { "player.carac.salary", 140, [](const Auction& auction) { return G::lang().number(auction.player->salary); },
        "icon_money" },
    { "auction.carac.value", 140, [](const Auction& auction) { return G::lang().number(auction.value); },
        "icon_recruiterPoints" },
    { "auction.carac.time", 140, timeText, "icon_time" },
};

void VPlayerAuctionItem::construct()
{
    VPlayerItem::construct();
    addColumns(COLUMNS);
}

void VPlayerAuctionItem::show(const Ref<Auction>& auction)
{
    // Without an auction this is the title row, which has no player, name or shade.
    setPlayer(auction ? auction->player : nullptr);
    showColumns(COLUMNS, auction);
    if (!auction)
        return;
    _name->setText(player->name);
    setShade(auction->shade());
}

}
