#pragma once

#include "game/cup/HCup.h"
#include "game/cup/VHCupRewards.h"
#include "game/tournament/VTournamentRounds.h"
#include "game/view/VPage.h"

namespace game {

// The page of a cup, with tabs for the groups, the knockout rounds, the schedule and the rewards.
class VHCup : public VPage {
public:
    enum Tab { Groups, Knockout, Matches, Rewards };

    struct Data {
        // Without a tab, the page shows Groups or Knockout, whichever has the next match, until the manager chooses
        // one.
        IfGiven<int> tab {};
        IfGiven<Ref<HCup>> hcup {};
        IfGiven<Fn<void(const Ref<Team>&)>> teamFn {};
        IfGiven<Fn<void(const Ref<Match>&)>> matchFn {};
        IfGiven<Fn<void(const Ref<Player>&)>> playerFn {}; // opens a player from the list of rewards
        // What the buttons of the tabs do. If never given, each shows its tab.
        IfGiven<Action> leaguesFn {};
        IfGiven<Action> treeFn {};
        IfGiven<Action> matchesFn {};
        IfGiven<Action> rewardsFn {};
    };

    void init() override;
    void setup(const Data& data);
    void update() override { setup({ .tab = _chosen }); }
    void cleanup() override;

protected:
    void layOut(Room inner) override;

private:
    void showTab();
    std::string descriptionText() const;

    int _tab = Groups;
    IfGiven<int> _chosen; // the tab of the last setup()
    Ref<HCup> _hcup;
    Fn<void(const Ref<Team>&)> _teamFn;
    Handle _onCup;

    Ref<Text> _description;
    Ref<ListOf<League>> _groups;
    Ref<VTournamentRounds> _rounds;
    Ref<ListOf<Match>> _schedule;
    Ref<VHCupRewards> _rewards;
    std::array<Ref<Button>, 4> _tabs;
};

}
