#pragma once

#include "game/Forward.h"
#include "ui/Container.h"
#include "ui/Image.h"
#include "ui/Text.h"

namespace game {

// The marker of an opponent on the map of challenges. Its position is the tip of the marker.
class VChallenge : public Container {
public:
    void setup(Ref<Challenge> challenge);
    const Ref<Challenge>& challenge() const { return _challenge; }

    DisplayObject* hitTest(Point point) override; // also takes touches a little beside the marker

protected:
    void construct() override;

private:
    void update();

    Ref<Challenge> _challenge;
    Text* _label = nullptr; // name and ranking of the club
    Handle _onChallenge;
    Handle _onTeam;
};

}
