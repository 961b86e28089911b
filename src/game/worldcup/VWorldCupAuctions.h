#pragma once

#include "game/cup/VHCupRewards.h"
#include "game/view/VPage.h"
#include "game/worldcup/WorldCupAuction.h"
#include "ui/Action.h"

namespace game {

template <class Offer> class VOffersList;

// The page with the auctions of national teams and the rewards of the world cup.
class VWorldCupAuctions : public VPage {
public:
    using Auctions = std::vector<Ref<WorldCupAuction>>;
    struct Data {
        IfGiven<Ref<Team>> team {}; // the manager's club
        IfGiven<Auctions> auctions {};
        IfGiven<double> lastTime {}; // end of the time for bids, in milliseconds since 1970
        IfGiven<Value> rewards {}; // rewards by rank, from 0; giving them also returns to the auctions
        IfGiven<Fn<void(const Ref<WorldCupAuction>&)>> selectFn {};
        IfGiven<Fn<void(const Ref<Player>&)>> playerFn {}; // opens a player from the list of rewards
        IfGiven<Action> recruiterPointsFn {}; // for a click on the club's recruiter points
        IfGiven<Action> helpFn {};
    };

    void init() override;
    void setup(const Data& data);
    void setupAuctions(const Auctions& fresh) { setup({ .auctions = fresh }); }
    void cleanup() override;

protected:
    void layOut(Room inner) override;

private:
    void showHoursLeft();
    void showRewards(bool shown);
    void showNoAuctions(bool shown);

    Ref<Team> _team;
    Auctions _auctions;
    double _lastTime = NAN;

    Ref<Text> _description;
    Ref<VHeaderCurrency> _points;
    Ref<VOffersList<WorldCupAuction>> _list;
    // These replace the list when there are no auctions.
    Image* _globe = nullptr;
    Ref<Text> _over;

    Ref<VHCupRewards> _rewards;
    Ref<Button> _help;
    Ref<Text> _hoursLeft;
    Ref<Button> _switch; // switches between auctions and rewards
};

}
