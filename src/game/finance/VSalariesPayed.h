#pragma once

#include "game/view/VDialog.h"
#include "ui/Given.h"

namespace game {

class VSalariesPayedItem;

// What the sponsor and the players have cost and brought since the last visit.
class VSalariesPayed : public VDialog {
public:
    struct Data {
        // What was left of one day, and of how many days this tells.
        Given<double> salaries {};
        Given<int> days {};
        // The income of a day.
        Given<double> sponsor {};
    };

    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    void showCheck();

    Ref<Image> _check;
    Container* _bill = nullptr;
    std::array<VSalariesPayedItem*, 4> _rows {};
};

}
