/*
 * Adds the age, the energy and the energy regained per hour to a selectable player row, and moves
 * them to their columns whenever the row gets a new width.
 */
#include "game/training/VPlayerInfirmaryItem.h"

namespace game {

void VPlayerInfirmaryItem::construct()
{
    VPlayerSelectItem::construct();
    _age->setVisible(true);
    _energy->setVisible(true);
    _recovery = addIconLabel("icon_energy");
    _recovery->setW(columnWidth);
}

void VPlayerInfirmaryItem::setData(Ref<Object> item)
{
    VPlayerSelectItem::setData(item);
    // An empty row has no rate to show, so its label is hidden and keeps its old text.
    _recovery->setVisible(bool(player));
    if (player)
        _recovery->setText(perHour(player->energyPerHour()));
}

void VPlayerInfirmaryItem::setW(double w)
{
    VPlayerSelectItem::setW(w);
    _age->setX(columnX(0));
    _energy->setX(columnX(1));
    _recovery->setX(columnX(2));
}

}
