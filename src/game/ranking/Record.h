#pragma once

#include "core/Model.h"
#include "game/Forward.h"
#include "runtime/Numbers.h"

namespace game {

// A result of a club in a former season.
class Record : public Model {
public:
    static constexpr auto TYPE_LEAGUE = "league";
    static constexpr auto TYPE_TOURNAMENT = "tournament";

    std::string type;
    int level = 0; // level of the league or the tournament
    int position = 0; // from 1; 3 for both clubs that lost a tournament's semi-finals
    double recordTime = NAN; // date of the result, in milliseconds since 1970
    unsigned multiplier = 0; // how often the club reached this place, for tournaments only

    // Returns whether a league place brought a promotion, or whether the club ever reached a tournament place.
    bool won() const;

    const Fields& fields() const override;
};

}
