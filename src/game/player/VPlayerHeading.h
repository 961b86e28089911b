#pragma once

#include "game/player/VPlayerPost.h"
#include "ui/IconLabel.h"

namespace game {

// A player's post and name, and whether he is injured or carries a card.
class VPlayerHeading : public Container {
public:
    // Null clears the heading.
    void setPlayer(const Player* player);
    void setW(double w) override;

protected:
    void construct() override;

private:
    VPlayerPost* _post = nullptr;
    IconLabel* _name = nullptr;
};

}
