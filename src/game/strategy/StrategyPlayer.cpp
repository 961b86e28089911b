/*
 * Fills a player's way either from a start and an offset or from a player on the field, and names
 * its values in one table.
 */
#include "game/strategy/StrategyPlayer.h"

#include "core/Fields.h"
#include "game/field/FieldBall.h"
#include "game/field/FieldPlayer.h"

namespace game {

// Ends are start plus offset: (10, 20) with (5, -3) ends at (15, 17). The second leg stays NaN.
StrategyPlayer::StrategyPlayer(double x, double y, double dx, double dy, Ref<StrategyBall> carried)
    : x0(x)
    , y0(y)
    , xf(x + dx)
    , yf(y + dy)
    , ball(std::move(carried))
{
}

StrategyPlayer::StrategyPlayer(const FieldPlayer& player)
    : x0(player.x)
    , y0(player.y)
    , xf(player.xf())
    , yf(player.yf())
    , xf2(player.xf2())
    , yf2(player.yf2())
    , ball(player.ball ? make<StrategyBall>(*player.ball) : nullptr)
{
}

const Fields& StrategyPlayer::fields() const
{
    // Built once and shared, since it points to members and not to an object.
    static const Fields fields {
        { "x0", &StrategyPlayer::x0, WRITTEN },
        { "y0", &StrategyPlayer::y0, WRITTEN },
        { "xf", &StrategyPlayer::xf, WRITTEN },
        { "yf", &StrategyPlayer::yf, WRITTEN },
        { "xf2", &StrategyPlayer::xf2, WRITTEN },
        { "yf2", &StrategyPlayer::yf2, WRITTEN },
        { "ball", &StrategyPlayer::ball, WRITTEN },
    };
    return fields;
}

}
