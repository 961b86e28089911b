/*
 * Colours the number of a place by the furthest rise that both the place and the league allow.
 */
#include "game/league/VLeagueRanking.h"

#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "ui/Image.h"

namespace game {

void VLeagueRanking::setRank(int rank)
{
    VRanking::setRank(rank);
    const auto place = unsigned(rank);
    // The furthest rise is tested first. Where firstOrange is false, a place within the first
    // limit falls through to green, then to blue.
    const char* const color = place <= C::LEAGUE_DOUBLE_SKIP() && firstOrange ? "_orange"
        : place <= C::LEAGUE_SKIP() && firstGreen                             ? "_green"
        : place <= C::LEAGUE_PROMOTED() && firstBlue                          ? "_blue"
                                                                              : "";
    background()->setTexture(G::theme().texture(std::string("position_background") + color));
}

}
