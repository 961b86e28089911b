/*
 * Adapts the game's field to this edition: matches run in a USCMatchRunner, and each update of a
 * replay also shows its phase on the field. Opening a live match first requests both clubs in the
 * background, then leaves the rest to CField.
 */
#include "edition/USCField.h"

#include "edition/USCMatchRunner.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/field/Field.h"
#include "game/match/Match.h"
#include "game/strategy/CStrategy.h"
#include "game/team/CTeam.h"
#include "game/team/Side.h"

namespace edition {

Ref<CMatchRunner> USCField::createMatchRunner() { return make<USCMatchRunner>(cmain); }

Promise<> USCField::showLiveMatch(Ref<Match> match)
{
    server().inBackground([&] {
        for (const auto& side : { match->dom, match->ext })
            cmain.cteam->getTeam(side->teamId()).silent();
    });
    return CField::showLiveMatch(match);
}

void USCField::onUpdateReplay(Field& field, const MatchPhase& phase, Animation& playing)
{
    CField::onUpdateReplay(field, phase, playing);
    field.showPhase(phase);
}

}
