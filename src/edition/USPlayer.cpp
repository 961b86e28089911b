/*
 * Describes the data of an American football player by name, on top of the common fields, and
 * answers questions about his place in a formation and his name in a replay.
 */
#include "edition/USPlayer.h"

#include "core/Fields.h"
#include "game/player/VPlayerPost.h"
#include "runtime/text/Characters.h"

namespace edition {

// The list is built at the first call and shared by all players, which works because it holds
// pointers to members and no values. A new skill needs an entry here too, or code that goes
// through fields() won't see it.
const Fields& USPlayer::fields() const
{
    static const Fields fields { Player::fields(),
        {
            { "positions", &USPlayer::positions },
            { "speed", &USPlayer::speed },
            { "endurance", &USPlayer::endurance },
            { "attackSpeed", &USPlayer::attackSpeed },
            { "defenseSpeed", &USPlayer::defenseSpeed },
            { "acceleration", &USPlayer::acceleration },
            { "accelerationWithBall", &USPlayer::accelerationWithBall },
            { "passForce", &USPlayer::passForce },
            { "passPrecision", &USPlayer::passPrecision },
            { "passDistancePrecision", &USPlayer::passDistancePrecision },
            { "passReception", &USPlayer::passReception },
            { "passReceptionRange", &USPlayer::passReceptionRange },
            { "kickForce", &USPlayer::kickForce },
            { "kickPrecision", &USPlayer::kickPrecision },
            { "kickReception", &USPlayer::kickReception },
            { "kickReceptionRange", &USPlayer::kickReceptionRange },
            { "fumble", &USPlayer::fumble },
            { "antiFumble", &USPlayer::antiFumble },
            { "dodge", &USPlayer::dodge },
            { "antiDodge", &USPlayer::antiDodge },
            { "block", &USPlayer::block },
            { "dribble", &USPlayer::dribble },
            { "tackle", &USPlayer::tackle },
            { "strength", &USPlayer::strength },
            { "toughness", &USPlayer::toughness },
        } };
    return fields;
}

// The default of -1 has to stay equal to BENCH, since callers compare the result with it.
int USPlayer::getPosition(std::string_view type) const { return toInt(positions[type].number(-1)); }

std::string USPlayer::replayName() const
{
    // A post without a short form is shown as it is: name "N" with an unlisted post "P" gives "N
    // (P)".
    const auto shortName = VPlayerPost::NAMES.find(post);
    return isolated(name) + " (" + (shortName == VPlayerPost::NAMES.end() ? post : shortName->second) + ")";
}

}
