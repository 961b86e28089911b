#pragma once

#include "game/match/StatisticPlayer.h"

#include <string>

namespace game {

// An event on the timeline of a match's summary.
class StatisticEvent : public Object {
public:
    static constexpr auto GOAL = "goal";
    static constexpr auto CARD = "card";
    static constexpr auto INJURY = "injury";
    static constexpr auto CHANGE = "change";

    std::string type;
    double time = 0; // on the match clock, in milliseconds
    double place = 0; // position in the replay, from 0 to 1
    bool dom = false; // whether `player` is of the home side; his own goal counts for the other side
    Ref<StatisticPlayer> player; // null if nobody went off in a change
    Ref<StatisticPlayer> player2; // the player who comes on in a change
    std::string cardColor; // "yellow" or "red"
    bool ownGoal = false;
    bool carried = false; // the ball was carried over the line, not kicked
    // The score after a goal; 0 for other events.
    unsigned scoreDom = 0;
    unsigned scoreExt = 0;
};

}
