#pragma once

#include "game/market/Auction.h"
#include "ui/Action.h"
#include "ui/Container.h"
#include "ui/Given.h"

namespace game {

class VAuctionDetails;
class VBid;

// The panel to sell a player of the manager's, or to bid scout points for a player at an auction.
class VPlayerOfferComponent : public Container {
public:
    // Bids or sells. `price` is the most that the club pays, or the least that it wants. May return a promise to wait
    // for.
    using Offer = Fn<std::optional<Promise<>>(double price)>;
    struct Data {
        Given<Ref<Team>> team {}; // the manager's club
        Given<Ref<Auction>> auction {}; // null to sell the player
        Given<double> price {}; // bid that is proposed
        Given<double> sellPrice {}; // scout points that it costs to sell a player
        Given<Action> addRecruiterPointsFn {};
        Given<Offer> bidFn {};
        Given<Action> deleteFn {}; // dismisses the player
        Given<Offer> sellFn {};
    };
    void setup(const Data& data);
    void cleanup() override;
    void resize(double width, double height) override;

protected:
    void construct() override;

private:
    void update(const Given<double>& price = {});
    void layOut();

    Ref<Team> _team;
    Ref<Auction> _auction;
    Offer _sellFn;
    Handle _onAuction;

    Ref<VHeaderCurrency> _stock;
    Ref<Image> _picture;
    Ref<VAuctionDetails> _details;
    Ref<VBid> _bid;
    Ref<Text> _description;
    Ref<Button> _delete;
    Ref<Button> _sell;
};

}
