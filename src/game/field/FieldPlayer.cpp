/*
 * Links a place to its side and its field, and takes its way and ball from a play. What is drawn
 * depends on the field's mode and on which side the player belongs to.
 */
#include "game/field/FieldPlayer.h"

#include "game/field/Field.h"
#include "game/field/FieldBall.h"
#include "game/field/FieldTeam.h"
#include "game/player/Player.h"
#include "game/strategy/StrategyPlayer.h"

namespace game {

FieldPlayer::FieldPlayer(FieldTeam& side, unsigned number_)
    : FieldElement(*side.field)
    , number(number_)
    , team(&side)
{
    x = C::FIELD_WIDTH() / 2;
    y = C::FIELD_HEIGHT() / 2;
}

std::string FieldPlayer::label() const
{
    if (!C::SPORT.hasPlays)
        return std::to_string(number);
    return player ? player->post : post;
}

// The list is still empty while Field::init() creates the teams, hence the first test.
bool FieldPlayer::isHome() const { return !field->teams.empty() && field->teams.front().get() == team; }

void FieldPlayer::setPlayer(Ref<Player> next)
{
    player = std::move(next);
    signalUpdated.dispatch();
}

void FieldPlayer::fromStrategyPlayer(const StrategyPlayer& way)
{
    setWay({ way.x0, way.y0 }, { way.xf, way.yf }, { way.xf2, way.yf2 });
    ball = nullptr;
    if (!way.ball)
        return;
    ball = make<FieldBall>(*field);
    ball->setup(*way.ball);
    // setup() leaves the carrier unset. The pointer does not own the player, whereas the player
    // and the field share the ball.
    ball->player = this;
    field->addBall(ball);
}

bool FieldPlayer::visible() const { return isHome() || field->mode != Field::MODE_STRATEGY_BASE; }

bool FieldPlayer::arrow() const
{
    return visible() && isHome()
        && (field->mode == Field::MODE_STRATEGY || field->mode == Field::MODE_STRATEGY_OFFENSIVE);
}

// The second offsets are NaN until setWay() has run, so a player without a way has no second
// arrow.
bool FieldPlayer::arrow2() const { return arrow() && C::SPORT.hasPlays && (isSet(dx2) || isSet(dy2)); }

}
