#pragma once

#include "game/market/Gear.h"
#include "game/market/VBid.h"
#include "game/view/VBrowseDialog.h"
#include "ui/Action.h"

namespace game {

class VAuctionDetails;
class VGearItem;

// Bids for gear at an auction.
class VGearOfferDialog : public VBrowseDialog {
public:
    struct Data {
        IfGiven<Ref<Team>> team {}; // the manager's club
        IfGiven<Ref<Gear>> gear {};
        IfGiven<double> price {}; // the price that is proposed
        IfGiven<VBid::Bid> bidFn {};
        IfGiven<Action> addMoneyFn {};
        IfGiven<Action> prevGearFn {};
        IfGiven<Action> nextGearFn {};
    };

    void init() override;
    void setup(const Data& data); // the first call needs a team and gear
    void cleanup() override;
    void update() override { setup({}); }

    const Ref<Gear>& gear() const { return _gear; }

protected:
    void layOut(Room inner) override;

private:
    Ref<Team> _team;
    Ref<Gear> _gear;
    Handle _onGear;

    Ref<VHeaderCurrency> _money;
    Ref<VGearItem> _card;
    Ref<Image> _picture;
    Ref<VAuctionDetails> _details;
    Ref<VBid> _bid;
};

}
