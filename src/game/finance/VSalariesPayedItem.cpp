/*
 * Lays out one line of the bill, with a text on the left and an amount with a money icon in a
 * single column at the right edge.
 */
#include "game/finance/VSalariesPayedItem.h"

#include "game/G.h"
#include "game/Theme.h"
#include "game/view/createLeft.h"
#include "ui/IconLabel.h"

namespace game {

void VSalariesPayedItem::construct()
{
    VItem::construct();
    columnWidth = 150;
    columnNumber = 1;
    _title = put(createLeft(G::theme().textSettingsWhite));
    _title->setX(padding);
    _title->setHeight(h());
    _amount = put(G::theme().createIconLabelWhite(G::theme().texture("icon_money")));
    _amount->setW(columnWidth);
    _amount->setH(h());
}

void VSalariesPayedItem::show(const std::string& text, const std::string& amount)
{
    _title->setText(text);
    _amount->setText(amount);
}

void VSalariesPayedItem::setW(double w)
{
    VItem::setW(w);
    // The text ends before the column, so a long one doesn't run into the amount.
    _title->setWidth(columnX(0) - spacing - padding);
    _amount->setX(w - G::theme().gap - columnWidth);
}

}
