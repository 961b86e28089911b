/*
 * Shows a number on a badge, whose picture sets the size and place of the text.
 */
#include "game/view/VRanking.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "ui/Image.h"
#include "ui/Text.h"

namespace game {

void VRanking::construct()
{
    Container::construct();
    _background = &add<Image>(G::theme().texture("position_background"));
    _ranking = put(G::theme().createTextBlack()).get();
    constexpr double MARGIN = 4;
    _ranking->setX(MARGIN);
    // Leaves the margin free at both sides: a badge 40 wide gives the text 32.
    _ranking->setWidth(_background->width() - 2 * MARGIN);
    _ranking->setY(half(_background->height() - _ranking->height()));
}

void VRanking::setRank(int rank) { _ranking->setText(G::lang().number(rank)); }

}
