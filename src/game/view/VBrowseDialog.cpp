/*
 * Lets the user step through a list from within a dialog. A subclass hands over an action for each
 * side by setNeighbours(), and both the arrow and the swipe of that side end in browse().
 */
#include "game/view/VBrowseDialog.h"

#include "game/G.h"
#include "game/Theme.h"
#include "ui/Button.h"

namespace game {

void VBrowseDialog::init()
{
    VDialog::init();
    addArrow(_previous, -1);
    addArrow(_next, 1);
    _swipe = make<SwipeListener>(this);
    _swipe->right = [this] { browse(_previous); };
    _swipe->left = [this] { browse(_next); };
}

void VBrowseDialog::addArrow(Side& side, int direction)
{
    side.arrow = put(G::theme().createButtonSwitch());
    side.arrow->setName(direction < 0 ? "previous" : "next");
    side.arrow->centerPivot();
    // Minus one mirrors the same picture for the other side, and the centred pivot keeps it in
    // place.
    side.arrow->setScaleX(direction);
    side.arrow->setVisible(false);
    side.arrow->click = [this, &side] { browse(side); };
}

void VBrowseDialog::browse(const Side& side)
{
    // Needed for swipes, which arrive even when the arrow is hidden.
    if (!side.showItem)
        return;
    onBrowse();
    side.showItem();
}

void VBrowseDialog::setNeighbours(const IfGiven<Action>& previous, const IfGiven<Action>& next)
{
    previous.applyTo(_previous.showItem);
    next.applyTo(_next.showItem);
    for (const auto* side : { &_previous, &_next })
        side->arrow->setVisible(bool(side->showItem));
}

void VBrowseDialog::cleanup()
{
    VDialog::cleanup();
    for (const auto* side : { &_previous, &_next })
        side->arrow->setVisible(false);
}

void VBrowseDialog::layOut(Room)
{
    // The previous arrow stays at x 0. With centred pivots, both straddle the edges.
    _next.arrow->setX(w());
    for (const auto* side : { &_previous, &_next }) {
        addChild(side->arrow); // above the content, which was added later
        side->arrow->setY(half(h()));
    }
}

}
