#pragma once

#include "game/player/Player.h"

namespace game {

// A soccer player.
class FootPlayer : public Player {
public:
    // Skills; NaN while unknown.
    double speed = NAN;
    double endurance = NAN;
    double acceleration = NAN;
    double accelerationWithBall = NAN;
    double passPrecision = NAN;
    double passDistancePrecision = NAN;
    double passReception = NAN;
    double passReceptionRange = NAN;
    double passInterception = NAN;
    double passAntiInterception = NAN;
    double kickPrecision = NAN;
    double kickReception = NAN; // how reliably he catches a kicked ball
    double kickReceptionRange = NAN;
    double kickInterception = NAN;
    double tackle = NAN;
    double tackleAntiFouls = NAN;
    double dribble = NAN;
    double dribbleAntiFouls = NAN;
    double strength = NAN;
    double toughness = NAN;

    // Settings of how he plays, chosen by the manager, from 0 to 1. The client only shows them and sends them to the
    // server.
    double rythme = NAN;
    double aggressiveness = NAN;
    double passAloneRange = NAN;
    double passSpeed = NAN;
    double kickGoalRange = NAN;
    double kickSpeed = NAN;
    double dribbleRate = NAN;

    const Fields& fields() const override;
};

}
