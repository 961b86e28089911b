#pragma once

#include "game/league/League.h"
#include "game/league/VLeaguePrizes.h"
#include "game/league/VLeagueTeamItem.h"
#include "game/view/VPage.h"

namespace game {

// The page of a league with tabs for its table, its matches, and the prizes.
class VLeague : public VPage, public LeagueHolder {
public:
    enum Tab { Ranking, Matches, Rewards };

    struct Data {
        IfGiven<int> tab {}; // a Tab
        IfGiven<Ref<League>> league {};
        IfGiven<std::vector<Ref<Match>>> matches {}; // sorted by date
        IfGiven<std::vector<int>> rewards {}; // money by place, best place first
        IfGiven<Fn<void(const Ref<Team>&)>> selectTeamFn {};
        IfGiven<Fn<void(const Ref<Match>&)>> selectMatchFn {};
        // Called when the manager taps a tab. The page doesn't switch to it; the function sets `tab` by setup().
        IfGiven<Action> rankingFn {};
        IfGiven<Action> matchesFn {};
        IfGiven<Action> rewardsFn {};
        IfGiven<Action> inviteFn {}; // null hides the button
    };

    void init() override;
    void setup(const Data& data);
    void update() override { setup({}); }
    void cleanup() override;

    const League* shownLeague() const override { return _league.get(); }
    const std::vector<Ref<Match>>& matches() const { return _matches; }

protected:
    void layOut(Room inner) override;

private:
    void showMatches();

    int _tab = Ranking;
    Ref<League> _league;
    std::vector<Ref<Match>> _matches;
    std::vector<int> _prizes;
    Fn<void(const Ref<Team>&)> _selectTeamFn;
    Fn<void(const Ref<Match>&)> _selectMatchFn;
    Handle _onLeague;

    Ref<ListOf<LeagueTeam>> _ranking;
    Ref<ListOf<Match>> _schedule;
    VLeaguePrizes* _rewards = nullptr;
    std::array<Ref<Button>, 3> _tabs;
    Ref<Button> _invite;
    Ref<Text> _inviteText;
};

}
