/*
 * Puts a box in front of a player's row and picks its picture from the player's mark and the
 * condition given to the constructor.
 */
#include "game/player/VPlayerSelectItem.h"

#include "game/G.h"
#include "game/Theme.h"
#include "ui/Image.h"

namespace game {

void VPlayerSelectItem::construct()
{
    VPlayerItem::construct();
    _box = &add<Image>(G::theme().texture("check_unchecked"));
    _box->setPosition(padding, half(h() - _box->height()));
    _post->setX(padding + _box->width() + spacing);
}

void VPlayerSelectItem::show(const Ref<Player>& shown)
{
    setPlayer(shown);
    _box->setVisible(bool(player));
    // The condition is tested first, so a marked player who no longer meets it gets the disabled
    // box.
    if (player)
        _box->setTexture(G::theme().texture(!_canSelect(*player) ? "check_disabled"
                : player->selected                               ? "check_checked"
                                                                 : "check_unchecked"));
}

}
