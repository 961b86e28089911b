/*
 * Draws a tile with the picture of a play, its name below and a tick while it is selected.
 * construct() creates the parts, show() fills them for a play, and both size setters lay them out
 * again. In a match, the picture is mirrored when the sides are swapped and turned by 180 degrees
 * for the away team, as the selector reports at the time of show().
 */
#include "edition/VUSStrategyItem.h"

#include "edition/VUSStrategyPreview.h"
#include "edition/VUSStrategySelector.h"
#include "game/G.h"
#include "game/Theme.h"

namespace edition {

constexpr double TICK_BEYOND = 5;

void VUSStrategyItem::construct()
{
    InfiniteContainerItemButton::construct();
    _preview = add<VUSStrategyPreview>();
    _name = put(G::theme().createTextWhite());
    _tick = add<Image>(G::theme().texture("check_big_circle"));
    _tick->setVisible(false);
}

void VUSStrategyItem::show(const Ref<Strategy>& play)
{
    // A tile without a play never counts as selected, even if the list has no selected item
    // either.
    setSelected(play && list()->selectedItem() == play);
    _preview->setup({ .strategy = play, .rtl = _match && _match->invert(), .rotate180 = _match && !_match->home() });
    _name->setText(play ? play->name : "");
}

void VUSStrategyItem::setSelected(bool selected)
{
    InfiniteContainerItemButton::setSelected(selected);
    _tick->setVisible(selected);
}

// The tick marks the selected play, so the drawing isn't dimmed.
void VUSStrategyItem::onStateChanged()
{
    InfiniteContainerItemButton::onStateChanged();
    if (state() == State::Selected)
        setAlpha(1);
}

void VUSStrategyItem::setW(double w)
{
    InfiniteContainerItemButton::setW(w);
    layOut();
}

void VUSStrategyItem::setH(double h)
{
    InfiniteContainerItemButton::setH(h);
    layOut();
}

void VUSStrategyItem::layOut()
{
    _name->setX(innerL());
    _name->setWidth(innerW());
    _name->setY(innerB() - _name->height());
    _preview->setPosition(innerL(), innerT());
    // The picture gets the height that the name leaves, and 0 while the tile is too low for both.
    _preview->resize(innerW(), std::max(0.0, _name->y() - G::theme().gap - innerT()));
    // The tick sticks out by TICK_BEYOND: with innerR() at 200 and a tick 30 wide, it starts at
    // 200 + 5 - 30 = 175.
    _tick->setX(innerR() + TICK_BEYOND - _tick->width());
    _tick->setY(_preview->y() + _preview->h() + TICK_BEYOND - _tick->height());
}

}
