#pragma once

#include "core/Deferred.h"
#include "game/market/Auction.h"
#include "game/market/CMarket.h"
#include "game/market/sortOffers.h"

namespace game {

// The transfer market: its auctions, the manager's bids, and the players that he sells. While its page shows, the list
// is loaded regularly.
class CAuction : public CMarket<Auction> {
public:
    using Auctions = Offers;

    using CMarket::CMarket;

    // Auctions in which the manager takes part come first, then the next to end. The object of an auction stays the
    // same when it is loaded anew.
    Auctions auctions;

    // Without `posts`, loads players of all posts. Players below `quality` are left out. Polling repeats the last call
    // of this function.
    Promise<Auctions> loadAuctions(std::optional<std::vector<std::string>> posts = {}, double quality = 0,
        unsigned offset = 0, unsigned limit = 20);
    // Offers a player for at least `value` scout points. He leaves his club at once. Offering costs C::AUCTIONS_PRICE()
    // scout points.
    Promise<Ref<Auction>> createAuction(Ref<Player> player, int value = 0);

protected:
    Promise<Auctions> loadAgain() override { return loadAuctions(_posts, _quality, _offset, _limit); }
    Promise<Value> sendBid(const Auction& auction, int most) override;
    void merge(const Value& json, Ref<Auction> auction) override { handleAuction(json, std::move(auction)); }
    const Auctions& sorted() override { return sortOffers(auctions); }
    const Auctions& handleAuctions(const Value& json);
    // Fills the auction, or a new one if it is null.
    Ref<Auction> handleAuction(const Value& json, Ref<Auction> auction = nullptr);

private:
    Promise<> checkSale(int playerId); // fails, and shows why, if the server would refuse the sale even for the fee

    std::optional<std::vector<std::string>> _posts;
    double _quality = 0;
    unsigned _offset = 0;
    unsigned _limit = 20;
};

}
