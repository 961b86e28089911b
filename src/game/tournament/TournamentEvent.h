#pragma once

#include "core/Model.h"
#include "game/Forward.h"
#include "runtime/Numbers.h"

namespace game {

// A special tournament that a club may join.
class TournamentEvent : public Model {
public:
    std::string id;
    std::string code; // to join it
    double startTime = NAN;
    std::string url; // tells about it
    int price = 0; // in premium currency, 0 for free

    double relativeTime() const;

    const Fields& fields() const override;
};

}
