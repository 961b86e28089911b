#pragma once

#include "game/match/StatisticPlayer.h"

#include <string>

namespace game {

// Something that the summary of a match tells.
class StatisticEvent : public Object {
public:
    static constexpr auto GOAL = "goal";
    static constexpr auto CARD = "card";
    static constexpr auto INJURY = "injury";
    static constexpr auto CHANGE = "change";

    std::string type;
    double time = 0; // on the clock of the match, in milliseconds
    int period = 0;
    double place = 0; // in its replay, from 0 to 1
    bool dom = false; // of the side at home
    Ref<StatisticPlayer> player;
    Ref<StatisticPlayer> player2; // who comes in
    std::string cardColor; // "yellow" or "red"
    bool ownGoal = false;
    bool carried = false; // over the line, not kicked
    // After it.
    unsigned scoreDom = 0;
    unsigned scoreExt = 0;
};

}
