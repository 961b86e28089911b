#pragma once

#include "game/view/VDialog.h"
#include "ui/IfGiven.h"

namespace game {

class VSalariesPayedItem;

// Shows what the sponsor has paid and the players have cost since the last visit.
class VSalariesPayed : public VDialog {
public:
    // Absent values count as 0.
    struct Data {
        IfGiven<double> salaries {}; // the sponsor's money less the salaries, for one day on average
        IfGiven<int> days {};
        IfGiven<double> sponsor {}; // the sponsor's money for one day
    };

    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    void showCheque();

    Ref<Image> _cheque; // a picture, empty until it is loaded
    Container* _bill = nullptr;
    std::array<VSalariesPayedItem*, 4> _rows {}; // sponsor, salaries, their sum, and the sum of all days
};

}
