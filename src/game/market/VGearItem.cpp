/*
 * Lays out a table row for gear, in which the same views show either a piece of gear or, for null,
 * the titles of the columns.
 */
#include "game/market/VGearItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/market/Gear.h"
#include "game/market/VGear.h"
#include "ui/Button.h"

namespace game {

std::string VGearItem::typeName(const std::string& type) { return G::lang().st(type, "gears.type." + type); }

std::string VGearItem::bonusOf(const Gear& gear)
{
    return G::lang().t("player.carac." + gear.carac()) + " +" + toText(gear.bonus());
}

void VGearItem::construct()
{
    VItem::construct();
    _gear = &add<VGear>();
    // Leaves 2 free above and below the picture: a row 64 high gets a picture of 60.
    _gear->setScale((h() - 4) / _gear->height());
    _gear->setPosition(padding, 2);
    _type = addText(HorizontalAlign::Left);
    _type->setX(padding + _gear->width() + spacing);
    _level = addText(HorizontalAlign::Right);
    _bonus = addText(HorizontalAlign::Right);
    _buy = put(G::theme().createButtonShort(G::lang().t("lib.general.buy"), G::theme().texture("icon_small_money")));
    _buy->setW(columnWidth);
    _buy->setY(half(h() - _buy->h()));
    // Reads the gear at the time of the press, so the button follows the row when show() gives it
    // another piece.
    _buy->click = [this] { return buyFn(gear); };
}

void VGearItem::show(const Ref<Gear>& item)
{
    VItem::setData(item);
    gear = item;
    _gear->setVisible(bool(gear));
    // Hidden on each call, so a subclass that wants the button must show it after calling this
    // method.
    _buy->setVisible(false);
    const Lang& lang = G::lang();
    if (gear)
        _gear->setGear(gear);
    _type->setText(gear ? typeName(gear->type) : lang.t("gears.type"));
    // Levels count from 0 but are shown from 1, which matches the number of stars in VGear.
    _level->setText(gear ? toText(gear->level + 1) : lang.t("player.carac.quality"));
    _bonus->setText(gear ? bonusOf(*gear) : lang.t("gears.carac.bonus"));
}

void VGearItem::setW(double w)
{
    VItem::setW(w);
    _type->setWidth(columnX(0) - spacing - _type->x());
    _level->setX(columnX(0));
    _level->setWidth(LEVEL_WIDTH);
    _bonus->setX(columnX(0) + LEVEL_WIDTH + spacing);
    _bonus->setWidth(columnX(2) - spacing - _bonus->x());
    _buy->setX(columnX(2));
}

}
