#pragma once

#include "game/player/Player.h"

namespace game {

// One skill of a player, as the screens list it.
class PlayerCarac : public Object {
public:
    PlayerCarac(Ref<Player> whose, std::string name_, bool trainable_ = false, bool editable_ = false);

    Ref<Player> player;
    std::string name;
    bool trainable;
    bool editable;

    double value() const { return player->get(name).toNumber(); }
    void setValue(double value) { player->set(name, value, {}); }
    // Of his way of playing, by his post.
    double defaultValue() const;
};

}
