#pragma once

#include "edition/Forward.h"
#include "game/view/VDialog.h"

namespace edition {

// Which kind of play to draw.
class VUSStrategyTypeDialog : public VDialog {
public:
    struct Data {
        Given<Fn<void(std::string type)>> selectFn {};
    };

    void init() override;
    void setup(const Data& data) { data.selectFn.applyTo(_selectFn); }

private:
    // The types of one side; gives what stands below them.
    double addTypes(const char* title, const std::vector<Ref<Strategy>>& plays, double top);

    Fn<void(std::string)> _selectFn;
};

}
