#pragma once

#include "game/view/VDialog.h"

namespace game {

class VFirework;

// The dialog that celebrates a better player, or several.
class VPlayerQualityIncreased : public VDialog {
public:
    struct Data {
        IfGiven<Ref<Player>> player {}; // null if several players got better
    };

    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    Ref<VFirework> _firework;
    Ref<IconLabel> _gain; // always "+1"
    Ref<Text> _text;
};

}
