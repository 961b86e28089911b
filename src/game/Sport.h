#pragma once

#include <string>

namespace game {

// How one sport differs from another, beside its tables. The edition gives its own.
struct Sport {
    // The clubs attack and defend in turn, with plays for both, and a player is known by his position. Otherwise one
    // formation with its substitutes serves the whole match, and he is known by his number.
    bool hasPlays = false;
    bool hasQuarters = false; // in each of them the clock runs down
    // A formation that was never drawn is left over from something that failed.
    bool needsDrawnFormation = false;

    // Of a match that is watched.
    bool tellsPlans = true;
    bool creditsStoppedDribbles = false; // to those who stopped them
    bool soundsEveryKick = true; // not only the first

    bool hasMoreSkins = false; // an eleventh for every building, and a twelfth for the stadium
    bool keepsFirstSkins = false; // for clubs of the first days
    double challengesScaleMin = 0.75;
    std::string matchPicture = "match"; // in the social network
};

}
