#pragma once

#include "core/Promise.h"
#include "game/Forward.h"
#include "ui/Action.h"
#include "ui/IfGiven.h"

#include <string>
#include <vector>

namespace game {

// Settings of the stadium map. The map, its traffic and the controls above it each apply their part.
struct MapData {
    IfGiven<std::vector<Ref<Building>>> buildings {};
    IfGiven<Ref<Team>> team {}; // whose map it is
    IfGiven<bool> home {}; // the manager's own map
    IfGiven<Ref<Match>> nextMatch {}; // cars drive to the stadium before it, and away afterwards
    IfGiven<bool> full {}; // shows all controls; false during the first steps of the tutorial
    IfGiven<bool> tuto {}; // a step of the tutorial shows: hides the advice, and speeding up work asks no question

    // For taps on buildings and slots, but on locked slots only if `full` is true.
    IfGiven<Fn<void(const Ref<Building>&)>> selectFn {};
    IfGiven<Fn<void()>> clickFn {}; // for all other taps on the map
    // The building that the manager moves; null ends the move. `dropFn` gets the building or slot, even a locked one,
    // that it is dropped on, or null beside them, and must end the move.
    IfGiven<Ref<Building>> dragBuilding {};
    IfGiven<Fn<void(const Ref<Building>&)>> dropFn {};

    // Called by the buttons and gauges above the map.
    IfGiven<Action> homeFn {}; // leads from another club's map to the manager's own
    IfGiven<Action> matchFn {};
    IfGiven<Action> messageFn {};
    IfGiven<Action> achievementsFn {};
    IfGiven<Action> friendsFn {}; // never called: its button is always hidden
    IfGiven<Action> optionsFn {};
    IfGiven<Action> fansFn {};
    IfGiven<Action> moneyFn {};
    IfGiven<Action> premiumFn {};
    IfGiven<Action> buildersFn {};
    IfGiven<Action> rankingFn {};
    IfGiven<Action> giftFn {}; // opens the special offer; null hides its button
    IfGiven<Action> newsFn {}; // null hides the news button

    // Id of the first news item. The news button shows the texture of that name, or the usual one if there is none.
    IfGiven<std::string> newsId {};
};

}
