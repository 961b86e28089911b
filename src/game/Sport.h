#pragma once

#include <string>

namespace game {

// The rules that differ between sports. The edition sets them in C::SPORT.
struct Sport {
    // Clubs attack and defend in turn, with plays for both, and a player is known by his position. If false, one
    // formation with its substitutes serves the whole match, and a player is known by his number.
    bool hasPlays = false;
    bool hasQuarters = false; // the clock runs down in each quarter
    // If true, game plans whose formation was never drawn are deleted as leftovers of failed calls.
    bool needsDrawnFormation = false;

    // Comments on a match name the plan that a club uses. If hasPlays, they name only plays of the manager's club.
    bool tellsPlans = true;
    bool creditsStoppedDribbles = false; // comments on stopped dribbles show on the defending club's side
    bool soundsEveryKick = true; // if false, only a kick at the start of a phase makes a sound

    bool hasMoreSkins = false; // buildings have an eleventh skin, and the stadium a twelfth one
    bool keepsFirstSkins = false; // buildings of the oldest clubs keep the first skins up to level 20
    double challengesScaleMin = 0.75; // least zoom of the map of challenges
    std::string matchPicture = "match"; // name of the picture with which a match is shared
};

}
