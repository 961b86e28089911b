#pragma once

#include "game/field/VFieldElementArrow.h"

namespace game {

// One of the places of a side: a token with his post, in the line-up a card.
class VFieldPlayer : public VFieldElementArrow {
public:
    void setup(Ref<Field> field, Ref<FieldElement> element) override;
    void enterFrame(double elapsed) override;

protected:
    void construct() override;

private:
    const FieldPlayer& place() const;
    void snapChip();

    Image* _token = nullptr;
    Ref<Text> _label;
    Ref<VPlayerStrategyItem> _chip; // from the first line-up on
    Handle _onPlayer;
};

}
