#pragma once

#include "game/field/FieldElement.h"

#include <string>

namespace game {

// One of the places of a side, with the player who has it now.
class FieldPlayer : public FieldElement {
public:
    FieldPlayer(FieldTeam& side, unsigned number_);

    Ref<Player> player; // null while nobody has the place
    unsigned number; // from 1
    std::string post; // post that the formation has for this place
    FieldTeam* team;
    Ref<FieldBall> ball; // ball that the player carries in a play

    // Returns the text on the player's disc: the number in sports without plays, otherwise the player's own post, or
    // `post` if there is no player.
    std::string label() const;
    bool isHome() const;
    // Gives the place to another player.
    void setPlayer(Ref<Player> next);

    void fromStrategyPlayer(const StrategyPlayer& way);

    bool visible() const override;
    bool arrow() const override;
    bool arrow2() const override;
};

}
