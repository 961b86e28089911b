#pragma once

#include "core/Promise.h"
#include "game/Forward.h"
#include "ui/Action.h"
#include "ui/Given.h"

#include <string>
#include <vector>

namespace game {

// What the stadium map can be given. The map, its traffic and what lies above it each take their part.
struct MapData {
    Given<std::vector<Ref<Building>>> buildings {};
    Given<Ref<Team>> team {}; // whose map it is
    Given<bool> home {}; // the manager's own map
    Given<Ref<Match>> nextMatch {};
    Given<bool> full {}; // all is there: the first steps of the tutorial are done
    Given<bool> tuto {}; // a step of the tutorial shows

    Given<Fn<void(const Ref<Building>&)>> selectFn {};
    Given<Fn<void()>> clickFn {}; // beside the buildings
    // While it is set, it is moved. The function gets what it is dropped on, or null.
    Given<Ref<Building>> dragBuilding {};
    Given<Fn<void(const Ref<Building>&)>> dropFn {};

    Given<Action> homeFn {};
    Given<Action> matchFn {};
    Given<Action> messageFn {};
    Given<Action> achievementsFn {};
    Given<Action> friendsFn {};
    Given<Action> optionsFn {};
    Given<Action> fansFn {};
    Given<Action> moneyFn {};
    Given<Action> premiumFn {};
    Given<Action> buildersFn {};
    Given<Action> rankingFn {};
    Given<Action> giftFn {};
    Given<Action> newsFn {};
    Given<std::string> newsId {}; // its picture
};

}
