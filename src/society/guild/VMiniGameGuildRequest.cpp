/*
 * Shows who asks to join and answers through two stored callbacks; the parts fill the row from the
 * right, and the name gets the width that is left.
 */
#include "society/guild/VMiniGameGuildRequest.h"

#include "ui/Button.h"

namespace society {

void VMiniGameGuildRequest::addAnswer(Ref<Button>& place, Ref<Button> button, Answer VMiniGameGuildRequest::* answer)
{
    button->keepsTaps = true;
    // The answer is looked up at the tap, since createRow() sets it only after the theme has added
    // the buttons.
    button->click = [this, answer] { return (this->*answer)(_member); };
    place = put(std::move(button));
}

void VMiniGameGuildRequest::show(const Ref<MiniGameGuildMember>& member)
{
    _member = member;
    _label->setText(_member->pseudo);
    _points->setText(toText(_member->points));
    layOut();
}

void VMiniGameGuildRequest::layOut()
{
    setWidth(*_background, w());
    setHeight(*_background, h());
    double right = w() - spacing.spacingR();
    for (auto* part : each(_reject, _accept, _points))
        right = placePartRight(*part, right) - spacing.gapH;
    placePart(*_label, spacing.spacingL(), right);
}

}
