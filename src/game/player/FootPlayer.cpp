/*
 * Ties the names of a soccer player's skills and settings to the members that hold them. The
 * configuration lists skills by these names, and Player::get() and set() take such names, so
 * figures can be read, averaged and changed without code for each one. A skill that the
 * configuration names needs an entry here to be found.
 */
#include "game/player/FootPlayer.h"

#include "core/Fields.h"

namespace game {

const Fields& FootPlayer::fields() const
{
    // Built at the first call and then shared by all soccer players, as it holds pointers to
    // members and no values. The base table is asked for with its class name, since a plain
    // fields() would call this override again. The seven settings the manager chooses are marked
    // WRITTEN, the skills aren't.
    static const Fields fields { Player::fields(),
        {
            { "speed", &FootPlayer::speed },
            { "endurance", &FootPlayer::endurance },
            { "acceleration", &FootPlayer::acceleration },
            { "accelerationWithBall", &FootPlayer::accelerationWithBall },
            { "passPrecision", &FootPlayer::passPrecision },
            { "passDistancePrecision", &FootPlayer::passDistancePrecision },
            { "passReception", &FootPlayer::passReception },
            { "passReceptionRange", &FootPlayer::passReceptionRange },
            { "passInterception", &FootPlayer::passInterception },
            { "passAntiInterception", &FootPlayer::passAntiInterception },
            { "kickPrecision", &FootPlayer::kickPrecision },
            { "kickReception", &FootPlayer::kickReception },
            { "kickReceptionRange", &FootPlayer::kickReceptionRange },
            { "kickInterception", &FootPlayer::kickInterception },
            { "tackle", &FootPlayer::tackle },
            { "tackleAntiFouls", &FootPlayer::tackleAntiFouls },
            { "dribble", &FootPlayer::dribble },
            { "dribbleAntiFouls", &FootPlayer::dribbleAntiFouls },
            { "strength", &FootPlayer::strength },
            { "toughness", &FootPlayer::toughness },
            { "rythme", &FootPlayer::rythme, WRITTEN },
            { "aggressiveness", &FootPlayer::aggressiveness, WRITTEN },
            { "passAloneRange", &FootPlayer::passAloneRange, WRITTEN },
            { "passSpeed", &FootPlayer::passSpeed, WRITTEN },
            { "kickGoalRange", &FootPlayer::kickGoalRange, WRITTEN },
            { "kickSpeed", &FootPlayer::kickSpeed, WRITTEN },
            { "dribbleRate", &FootPlayer::dribbleRate, WRITTEN },
        } };
    return fields;
}

}
