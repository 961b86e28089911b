/*
 * Puts a post badge and a name with an optional icon side by side. The badge sets the height of
 * the row, and setW() gives the name the width that the badge leaves.
 */
#include "game/player/VPlayerHeading.h"

#include "game/G.h"
#include "game/Theme.h"
#include "game/player/Player.h"
#include "game/view/VItem.h"
#include "ui/IconLabel.h"

namespace game {

void VPlayerHeading::construct()
{
    Container::construct();
    _post = &add<VPlayerPost>();
    _name = put(G::theme().createIconLabelWhite(G::theme().texture("icon_injury"))).get();
    _name->setHorizontalAlign(HorizontalAlign::Left);
    _name->setPosition(_post->width() + G::theme().gap, half(_post->height() - _name->h()));
    setH(_post->height());
}

void VPlayerHeading::setPlayer(const Player* player)
{
    _post->setPost(player ? player->post : "");
    _post->setVisible(player);
    _name->setText(player ? player->title() : "");
    // There is one icon for both states, and an injury wins over a card. A card of 1 is yellow,
    // and any other value except 0 is red.
    const bool marked = player && (player->injured() || player->card);
    if (marked) {
        const auto* const card = player->card == 1 ? "icon_card_yellow" : "icon_card_red";
        _name->iconImage()->setTexture(G::theme().texture(player->injured() ? "icon_injury" : card));
    }
    VItem::toggleIcon(*_name, marked);
}

void VPlayerHeading::setW(double w)
{
    Container::setW(w);
    _name->setW(w - _name->x());
}

}
