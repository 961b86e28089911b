#pragma once

#include "game/view/VDialog.h"

namespace game {

class VFirework;

// Celebrates that players got better.
class VPlayerQualityIncreased : public VDialog {
public:
    struct Data {
        Given<Ref<Player>> player {}; // null for several
    };

    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    Ref<VFirework> _firework;
    Ref<IconLabel> _gain;
    Ref<Text> _text;
};

}
