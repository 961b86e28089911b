/*
 * Ties the keys of an event's data to its members, and works out the time left until its start
 * from the current clock.
 */
#include "game/tournament/TournamentEvent.h"

#include "core/Fields.h"
#include "core/TimeUtils.h"

namespace game {

const Fields& TournamentEvent::fields() const
{
    static const Fields fields {
        { "id", &TournamentEvent::id },
        { "code", &TournamentEvent::code },
        { "startTime", &TournamentEvent::startTime },
        { "url", &TournamentEvent::url },
        { "price", &TournamentEvent::price },
    };
    return fields;
}

double TournamentEvent::relativeTime() const { return startTime - TimeUtils::now(); }

}
