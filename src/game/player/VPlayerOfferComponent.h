#pragma once

#include "game/market/Auction.h"
#include "ui/Action.h"
#include "ui/Container.h"
#include "ui/IfGiven.h"

namespace game {

class VAuctionDetails;
class VBid;

// The panel to sell a player of the manager's, or to bid scout points for a player at an auction.
class VPlayerOfferComponent : public Container {
public:
    // Bids or sells. `price` is the most that the club pays, and always 0 for a sale. The button waits for the
    // promise, if there is one.
    using Offer = Fn<std::optional<Promise<>>(double price)>;
    struct Data {
        IfGiven<Ref<Team>> team {}; // the manager's club
        IfGiven<Ref<Auction>> auction {}; // null to sell the player
        IfGiven<double> price {}; // bid that is proposed
        IfGiven<double> sellPrice {}; // scout points that it costs to sell a player
        IfGiven<Action> addRecruiterPointsFn {};
        IfGiven<Offer> bidFn {};
        IfGiven<Action> deleteFn {}; // dismisses the player
        IfGiven<Offer> sellFn {};
    };
    void setup(const Data& data);
    void cleanup() override;
    void resize(double width, double height) override;

protected:
    void construct() override;

private:
    void update(const IfGiven<double>& price = {});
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
