#pragma once

#include "game/cup/HCup.h"
#include "game/cup/VHCupRewards.h"
#include "game/tournament/VTournamentRounds.h"
#include "game/view/VPage.h"

namespace game {

// A cup: its groups, its later rounds, all its matches, and what its ranks win.
class VHCup : public VPage {
public:
    enum Tab { Groups, Knockout, Matches, Rewards };

    struct Data {
        Given<int> tab {}; // without one the phase that the club plays next
        Given<Ref<HCup>> hcup {};
        Given<Fn<void(const Ref<Team>&)>> teamFn {};
        Given<Fn<void(const Ref<Match>&)>> matchFn {};
        Given<Fn<void(const Ref<Player>&)>> playerFn {}; // of the rewards
    };

    void init() override;
    void setup(const Data& data);
    void update() override { setup({ .tab = _tab }); }
    void cleanup() override;

protected:
    void layOut(Room inner) override;

private:
    void showTab();
    std::string descriptionText() const;

    int _tab = Groups;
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
