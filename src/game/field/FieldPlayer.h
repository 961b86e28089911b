#pragma once

#include "game/field/FieldElement.h"

#include <string>

namespace game {

// One of the places of a side, with whoever has it now.
class FieldPlayer : public FieldElement {
public:
    FieldPlayer(FieldTeam& side, unsigned number_);

    Ref<Player> player;
    unsigned number; // from 1
    std::string post; // that the formation asks for
    FieldTeam* team;
    Ref<FieldBall> ball; // that he carries in a play

    std::string label() const;
    bool isHome() const;
    // Somebody else has the place from now on.
    void setPlayer(Ref<Player> next);

    void fromStrategyPlayer(const StrategyPlayer& way);

    bool visible() const override;
    bool arrow() const override;
    bool arrow2() const override;
};

}
