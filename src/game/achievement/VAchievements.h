#pragma once

#include "game/achievement/Achievement.h"
#include "game/ranking/VRecordList.h"
#include "game/view/VDialog.h"
#include "ui/Action.h"

namespace game {

// A dialog with tabs for the manager's achievements, his records and the ranking of all clubs.
class VAchievements : public VDialog {
public:
    using Achievements = std::vector<Ref<Achievement>>;
    using Teams = std::vector<Ref<Team>>;
    enum Tab { ACHIEVEMENTS, RECORDS, RANKING };
    struct Data {
        IfGiven<int> tab {};
        IfGiven<Ref<Team>> team {}; // the manager's club
        IfGiven<Achievements> achievements {};
        IfGiven<VRecordList::Records> records {};
        IfGiven<Teams> ranking {};
        IfGiven<bool> gamecenter {}; // whether the platform has a game service
        IfGiven<Fn<void(const Ref<Achievement>&)>> selectAchievementFn {};
        IfGiven<Fn<void(const Ref<Team>&)>> selectTeamFn {};
        // Called when the manager taps a tab. They must call setup() with the new `tab`.
        IfGiven<Action> achievementsFn {};
        IfGiven<Action> recordsFn {};
        IfGiven<Action> rankingFn {}; // null if there is no ranking

        // Show the achievements and the ranking of the platform's game service.
        IfGiven<Action> gamecenterFn {};
        IfGiven<Action> leaderboardFn {};
    };

    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    int _tab = ACHIEVEMENTS;
    bool _hasGamecenter = false;
    Ref<Team> _team;
    Achievements _achievements;
    VRecordList::Records _records;
    Teams _ranking;

    Ref<ListOf<Achievement>> _achievementsList;
    Ref<VRecordList> _recordsList;
    Ref<ListOf<Team>> _rankingList;
    Ref<Text> _ownRanking;
    std::vector<Ref<Button>> _tabs;
    Ref<Button> _gamecenter;
    Ref<Button> _leaderboard;
};

}
