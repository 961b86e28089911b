#pragma once

#include <string>

namespace game {

// The rules that differ between sports. The edition sets them in C::SPORT.
struct Sport {
    // Clubs attack and defend in turn, with plays for both, and a player is known by his position. If false, one
    // formation with its substitutes serves the whole match, and a player is known by his number.
    bool hasPlays = false;
    bool hasQuarters = false; // the clock runs down in each quarter
    // Formations that were never drawn are leftovers of failed calls.
    bool needsDrawnFormation = false;

    // For matches that are watched.
    bool tellsPlans = true;
    bool creditsStoppedDribbles = false; // a stopped dribble counts for the defending club
    bool soundsEveryKick = true; // if false, only the first one

    bool hasMoreSkins = false; // an eleventh for every building, and a twelfth for the stadium
    bool keepsFirstSkins = false; // for the oldest clubs
    double challengesScaleMin = 0.75;
    std::string matchPicture = "match"; // name of the picture for the social network
};

}
