#pragma once

#include "edition/Forward.h"
#include "game/strategy/VStrategyEditor.h"

namespace edition {

// A play editor that has its controls below the field, and sets the receiver of an offensive play.
class VUSStrategyEditor : public VStrategyEditor {
public:
    static constexpr int PASSER = 5; // the passer's place in every offensive formation, from 0
    static constexpr int AUTO = -1; // no set receiver

    void setup(const Data& data) override;

protected:
    void layOut(Room inner) override;
    void addControls() override;
    void showControls() override;

private:
    // Sets the receiver. For AUTO there is none: the team finds one during the play.
    void passTo(int place);
    void fillReceivers();
    // Returns the index in the list of receivers: 0 for AUTO, -1 if the pass leads to nobody.
    int indexOfReceiver() const;

    Ref<SelectOf<std::string>> _receivers; // "Auto", then the positions of the players after the passer
};

}
