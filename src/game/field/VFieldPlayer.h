#pragma once

#include "game/field/VFieldElementArrow.h"

namespace game {

// Shows one of the places of a side: a token with the post or number, or a card in the line-up.
class VFieldPlayer : public VFieldElementArrow {
public:
    void setup(Ref<Field> field, Ref<FieldElement> element) override;
    void enterFrame(double seconds) override;

protected:
    void construct() override;

private:
    const FieldPlayer& place() const;
    void turnToken();
    void placeCardOnWholePoints();

    Image* _token = nullptr;
    Ref<Text> _label;
    Ref<VPlayerStrategyItem> _card; // created when the place is first shown in a line-up
    Handle _onPlayer; // redraws the place when its player's data changes
};

}
