#pragma once

#include "game/market/VBid.h"
#include "game/view/VDialog.h"
#include "game/worldcup/WorldCupAuction.h"
#include "ui/Action.h"

namespace game {

class VAuctionDetails;
class VItem;

// A dialog to bid for a national team.
class VWorldCupAuctionDialog : public VDialog {
public:
    struct Data {
        IfGiven<Ref<Team>> team {}; // the manager's club
        IfGiven<Ref<WorldCupAuction>> auction {};
        // The auction in which the manager leads, if any. He can't bid in others then.
        IfGiven<Ref<WorldCupAuction>> currentAuction {};
        IfGiven<double> price {}; // the bid that is proposed, in scout points
        IfGiven<VBid::Bid> bidFn {};
        IfGiven<Action> recruiterPointsFn {}; // opens the shop, when the manager taps his balance
    };

    void init() override;
    void setup(const Data& data);
    void update() override { setup({}); }
    void cleanup() override;

protected:
    void layOut(Room inner) override;

private:
    Ref<Team> _team;
    Ref<WorldCupAuction> _auction;
    Ref<WorldCupAuction> _currentAuction;
    Handle _onAuction;

    Ref<VHeaderCurrency> _points;
    Ref<VItem> _card;
    Ref<VAuctionDetails> _details;
    Ref<VBid> _bid;
};

}
