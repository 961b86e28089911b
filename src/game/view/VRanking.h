#pragma once

#include "game/Forward.h"
#include "ui/Container.h"
#include "ui/Image.h"

namespace game {

// The number of a place in a ranking, on a coloured badge.
class VRanking : public Container {
public:
    void setRank(int rank); // shown as it is: 1 for the first place
    void setBackgroundColor(Color color) { _background->setColor(color); }

protected:
    void construct() override;
    Image* background() const { return _background; }

private:
    Image* _background = nullptr;
    Text* _ranking = nullptr;
};

}
