#pragma once

#include "game/cup/HCup.h"
#include "game/tournament/VTournamentHeader.h"
#include "game/tournament/VTournamentTree.h"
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
    };

    void init() override;
    void setup(const Data& data);
    void update() override { setup({ .tab = _tab }); }
    void cleanup() override;
    void resize(double width, double height) override;

private:
    void showTab();
    std::string descriptionText() const;

    int _tab = Groups;
    Ref<HCup> _hcup;
    Fn<void(const Ref<Team>&)> _teamFn;
    Fn<void(const Ref<Match>&)> _matchFn;
    Handle _onCup;

    Ref<Text> _description;
    Ref<InfiniteList> _groups;
    Ref<VTournamentHeader> _header;
    Ref<VTournamentTree> _tree;
    Ref<InfiniteList> _schedule;
    Ref<InfiniteList> _rewards;
    std::array<Ref<Button>, 4> _tabs;
};

}
