/*
 * Adds two arrows to the store's list, mirrored copies of one button, and puts them at the edges
 * on each layout.
 */
#include "game/market/VPaymentDialog.h"

#include "game/G.h"
#include "game/Theme.h"
#include "ui/Button.h"

namespace game {

constexpr Millis SCROLLS = 300ms;

void VPaymentDialog::init()
{
    VMiniGamePaymentDialog::init();
    _arrows = { createArrow(-1), createArrow(1) };
}

Ref<Button> VPaymentDialog::createArrow(int direction)
{
    const auto arrow = G::theme().createButtonSwitch();
    arrow->centerPivot();
    arrow->setScaleX(direction);
    // The content moves against the arrow: with tiles 200 wide, the right arrow scrolls by -200.
    arrow->click = [this, direction] { list->scrollBy(-direction * list->itemWidth(), 0, SCROLLS); };
    return arrow;
}

void VPaymentDialog::layOut(Room inner)
{
    VMiniGamePaymentDialog::layOut(inner);
    for (const auto& arrow : _arrows) {
        arrow->setPosition(arrow == _arrows.front() ? 0 : w(), half(h()));
        // Without more content than room, there is nothing to scroll to.
        arrow->setVisible(list->contentW() > list->w());
        addChild(arrow); // above the tiles
    }
}

}
