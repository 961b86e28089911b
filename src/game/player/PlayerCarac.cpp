/*
 * Gives the standard values for settings of play and the variables for help texts.
 */
#include "game/player/PlayerCarac.h"

namespace game {

PlayerCarac::PlayerCarac(Ref<Player> whose, std::string name_, bool trainable_, bool editable_)
    : player(std::move(whose))
    , name(std::move(name_))
    , trainable(trainable_)
    , editable(editable_)
{
}

double PlayerCarac::defaultValue() const
{
    if (name == "rythme" || name == "aggressiveness")
        return 0.5;
    // Standards depend on the post; a setting without an entry gets 0, as does a missing player.
    return player ? C::STRATEGY_CARACS_PER_POST()[player->post][name].number(0) : 0;
}

Value PlayerCarac::helpParams()
{
    return Value::record({ { "age", C::PLAYER_MAX_AGE() }, { "salaryLevel", C::salaryLevel() } });
}

}
