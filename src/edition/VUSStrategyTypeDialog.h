#pragma once

#include "edition/Forward.h"
#include "game/view/VDialog.h"

namespace edition {

// Asks which type of play to create.
class VUSStrategyTypeDialog : public VDialog {
public:
    struct Data {
        IfGiven<Fn<void(std::string type)>> selectFn {}; // must close the dialog
    };

    void init() override;
    void setup(const Data& data) { data.selectFn.applyTo(_selectFn); }

private:
    // Adds the types of one side, each shown by its standard play. Returns the y position below them.
    double addTypes(const char* titleKey, const std::vector<Ref<Strategy>>& standards, double top);

    Fn<void(std::string)> _selectFn;
};

}
