#include "game/view/VRanking.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "runtime/Text.h"
#include "ui/Image.h"
#include "ui/Text.h"

namespace game {

void VRanking::construct()
{
    Container::construct();
    _background = &add<Image>(G::theme().texture("position_background"));
    const auto ranking = G::theme().createTextBlack();
    constexpr double MARGIN = 4;
    ranking->setX(MARGIN);
    ranking->setWidth(_background->width() - 2 * MARGIN);
    ranking->setY(half(_background->height() - ranking->height()));
    _ranking = ranking.get();
    addChild(ranking);
}

void VRanking::setRank(int rank) { _ranking->setText(G::lang().number(rank)); }

}
