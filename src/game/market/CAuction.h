#pragma once

#include "core/Deferred.h"
#include "game/CPolling.h"
#include "game/market/Auction.h"

namespace game {

// The transfer market: what runs there, the player's bids, and the players that he sells. While its page shows it asks
// for the list again and again.
class CAuction : public CPolling {
public:
    using Auctions = std::vector<Ref<Auction>>;

    explicit CAuction(CMain& root);

    // Those that the player takes part in come first, then the next to end. An auction of a player keeps its object.
    Auctions auctions;

    // Polling repeats the last of these.
    Promise<Auctions> loadAuctions(
        std::vector<std::string> posts = {}, double quality = 0, unsigned offset = 0, unsigned limit = 20);
    // Up to that much. He leads or not; signalBid tells.
    Promise<Ref<Auction>> bid(Ref<Auction> auction, int value);
    Promise<Ref<Auction>> createAuction(Ref<Player> player, int value = 0);

    // The function gets each fresh list.
    void startPollingWith(Fn<void(const Auctions&)> callback);

protected:
    Promise<> loadPolling() override;
    const Auctions& handleAuctions(const Value& json);
    Ref<Auction> handleAuction(const Value& json, Ref<Auction> auction = nullptr);

private:
    std::vector<std::string> _posts;
    double _quality = 0;
    unsigned _offset = 0;
    unsigned _limit = 20;
    Fn<void(const Auctions&)> _callback;
    std::map<int, Handle> _onEnd; // by the players that he may have won
    Handle _onBid;
};

}
