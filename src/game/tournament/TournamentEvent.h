#pragma once

#include "core/Model.h"
#include "game/Forward.h"
#include "runtime/Numbers.h"

namespace game {

// A special tournament that a club may join.
class TournamentEvent : public Model {
public:
    std::string id;
    std::string code; // code to join the event
    double startTime = NAN; // milliseconds since 1970
    std::string url; // page with a description
    int price = 0; // in premium currency, 0 for free

    double relativeTime() const; // milliseconds until the start, negative afterwards

    const Fields& fields() const override;
};

}
