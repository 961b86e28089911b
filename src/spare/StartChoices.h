#pragma once

#include "core/Promise.h"
#include "services/Settings.h"
#include "spare/Forward.h"

namespace spare {

// What a tester chooses before a game starts, in windows above it.
struct StartChoices {
    // The servers to choose from: records with a `name`.
    static inline Value servers = Value::list();

    // Resolves with the record of a server, or with undefined if there are none. Asks only if there are several and
    // `forceSelection` isn't the index of one.
    static Promise<Value> serverSelection(Stage& stage, int forceSelection = -1);
    // Asks whether to log in with this code, if it is that of a test account. Resolves with the code, or with an empty
    // text.
    static Promise<std::string> accountSelection(Stage& stage, const std::string& c, const Settings& settings);
};

}
