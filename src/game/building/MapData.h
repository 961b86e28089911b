#pragma once

#include "core/Promise.h"
#include "game/Forward.h"
#include "ui/Action.h"
#include "ui/Given.h"

#include <string>
#include <vector>

namespace game {

// Settings of the stadium map. The map, its traffic and the controls above it each apply their part.
struct MapData {
    Given<std::vector<Ref<Building>>> buildings {};
    Given<Ref<Team>> team {}; // whose map it is
    Given<bool> home {}; // the manager's own map
    Given<Ref<Match>> nextMatch {};
    Given<bool> full {}; // shows all controls; false during the first steps of the tutorial
    Given<bool> tuto {}; // a step of the tutorial shows

    Given<Fn<void(const Ref<Building>&)>> selectFn {};
    Given<Fn<void()>> clickFn {}; // for taps beside the buildings
    // The building that the manager moves. `dropFn` gets the building that it is dropped on, or null.
    Given<Ref<Building>> dragBuilding {};
    Given<Fn<void(const Ref<Building>&)>> dropFn {};

    // Called by the buttons and gauges above the map.
    Given<Action> homeFn {}; // leads from another club's map to the manager's own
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
    Given<Action> giftFn {}; // opens the special offer
    Given<Action> newsFn {};
    Given<std::string> newsId {}; // name of the picture for the news button
};

}
