#pragma once

#include "game/country/VFlag.h"
#include "game/match/VMatchmakerRewardItem.h"
#include "game/view/VPage.h"
#include "game/war/War.h"
#include "ui/Timer.h"

namespace game {

class VWarScore;

// The page of a guild war: both sides, their matches and the rewards. Without a war, the page explains how to start
// one.
class VWar : public VPage {
public:
    // Defenses, the matches that opponents began, has no button: Matches lists them, too.
    enum Tab { OwnTeams, OpponentTeams, Matches, Defenses, Rewards };

    using SwapFn = Fn<std::optional<Promise<>>(const Ref<WarTeam>&)>;
    using ChallengeFn = Fn<std::optional<Promise<>>(const Ref<Team>&)>;
    struct Data {
        IfGiven<int> tab {}; // a Tab; ignored if the war changes, too
        IfGiven<Ref<War>> war {}; // null if the manager has no guild
        IfGiven<Ref<Team>> team {}; // the manager's club
        IfGiven<std::vector<VMatchmakerRewardItem::Reward>> rewards {};
        IfGiven<Fn<void(const Ref<Guild>&)>> selectGuildFn {};
        IfGiven<Fn<void(const Ref<WarTeam>&)>> selectTeamFn {};
        IfGiven<Fn<void(const Ref<Match>&)>> selectMatchFn {};
        IfGiven<SwapFn> swapFn {}; // replaces this club of the manager's guild in the war
        IfGiven<ChallengeFn> challengeFn {}; // attacks this club
        IfGiven<Action> searchFn {}; // enters the guild for the next war
        IfGiven<Action> rankingFn {};
    };

    void init() override;
    void setup(const Data& data);
    void update() override { setup({}); }
    void cleanup() override;

    // The war that is shown; kept while the page is closed. After setting it to null, the next setup() with a war
    // chooses the tab anew.
    Ref<War> war;

    // Used by the rows: whether the manager may replace clubs, and whether his own club can attack.
    bool canSwap() const;
    bool canPlay() const;
    SwapFn swapFn;
    ChallengeFn challengeFn;

protected:
    void layOut(Room inner) override;

private:
    // The button of a guild, which opens its page.
    struct Side {
        Ref<Button> button;
        VFlag* flag = nullptr;
    };
    Side addSide(Fn<Ref<Guild>()> guildOf);
    static void show(const Side& side, const Ref<Guild>& guild);
    void initDetails();
    void initBar();

    void hideAll();
    void emptyLists(); // so that what is shown next starts at the top
    // Explains wars and shows the rewards, which only the clubs that fight get.
    void showDetails(bool fights = true);
    void showFight(); // shows the present war, also while it is prepared
    void showTeams(const std::vector<Ref<WarTeam>>& teams);
    void showMatches(const std::vector<Ref<Match>>& matches);
    void showHowToJoin();
    void layOutDetails(Room room);

    int _tab = OwnTeams;
    Ref<Team> _team;
    std::vector<VMatchmakerRewardItem::Reward> _rewards;
    Fn<void(const Ref<Guild>&)> _selectGuildFn;
    Handle _onWar;

    Ref<Image> _panel; // background of the details
    Ref<Image> _picture;
    Side _own;
    Side _opponent;
    Ref<VWarScore> _score;
    Ref<Text> _time;
    Ref<Timer> _timer;
    Ref<Text> _last; // result of the last war
    Ref<Text> _description;
    Ref<ListOf<VMatchmakerRewardItem::Item>> _rewardsList;
    Ref<Text> _rewardsHelp;
    Ref<Text> _none; // shown instead of matches
    Ref<ListOf<WarTeam>> _teams;
    Ref<ListOf<Match>> _matches;
    std::map<int, Ref<Button>> _tabs;
    Ref<Button> _join;
    Ref<Text> _note; // shown instead of the button to join
    Ref<Button> _ranking;
};

}
