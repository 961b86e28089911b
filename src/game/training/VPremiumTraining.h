#pragma once

#include "game/view/VDialog.h"
#include "ui/Slider.h"

namespace game {

// The dialog to buy instant trainings of the whole team.
class VPremiumTraining : public VDialog {
public:
    struct Data {
        // Limits of the number of trainings.
        IfGiven<double> min {};
        IfGiven<double> max {};
        IfGiven<Fn<void(unsigned count)>> trainingFn {};
    };

    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    int count() const;
    void showCount();

    double _min = 1;
    double _max = 1;
    Fn<void(unsigned count)> _trainingFn;

    Ref<Image> _picture;
    Ref<Text> _description;
    Ref<Text> _count;
    Ref<Slider> _slider;
    Ref<Button> _buy;
};

}
