#pragma once

#include "game/player/Player.h"

namespace game {

// One skill or other figure of a player, as an item of a list.
class PlayerCarac : public Object {
public:
    PlayerCarac(Ref<Player> whose, std::string name_, bool trainable_ = false, bool editable_ = false);

    Ref<Player> player;
    std::string name;
    bool trainable; // a skill, which training points raise
    bool editable; // a setting of how he plays, which the manager chooses

    double value() const { return player->get(name).toNumber(); }
    // Changes the player on this device, without telling the server.
    void setValue(double value) { player->set(name, value, {}); }
    // Returns the standard value for a setting of how a player of this post plays.
    double defaultValue() const;
    // Returns what the texts "help.player.carac." about these figures need.
    static Value helpParams();
};

}
