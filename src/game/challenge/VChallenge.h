#pragma once

#include "game/Forward.h"
#include "ui/Container.h"
#include "ui/Image.h"
#include "ui/Text.h"

namespace game {

// An opponent on the map of the challenges. It stands on its spot.
class VChallenge : public Container {
public:
    void setup(Ref<Challenge> challenge);
    const Ref<Challenge>& challenge() const { return _challenge; }

    DisplayObject* hitTest(Point point) override;

protected:
    void construct() override;

private:
    void update();

    Ref<Challenge> _challenge;
    Text* _label = nullptr;
    Handle _onChallenge;
    Handle _onTeam;
};

}
