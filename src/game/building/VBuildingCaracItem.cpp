/*
 * Shows one property of a building as a row: its title, the current value and, in green, the value
 * at the next level. show() fills the row, and setW() arranges the title and the two columns.
 */
#include "game/building/VBuildingCaracItem.h"

#include "core/Lang.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/view/createLeft.h"
#include "ui/IconLabel.h"

namespace game {

constexpr Color NEXT_LEVEL = 0x00ff00;

void VBuildingCaracItem::construct()
{
    VItem::construct();
    columnWidth = 150;
    columnNumber = 2;
    _title = put(createLeft(G::theme().textSettingsWhite));
    _title->setX(padding);
    _title->setHeight(h());
    for (auto& value : _values) {
        value = put(G::theme().createIconLabelWhite(G::assets().emptyTexture));
        value->setH(h());
    }
    _values[1]->label()->setColor(NEXT_LEVEL);
}

void VBuildingCaracItem::show(const Ref<BuildingCarac>& carac)
{
    VItem::setData(carac);
    background()->setTexture(G::theme().texture("item_background_black_light"));
    _title->setText(G::lang().t("building.carac." + carac->name));
    const auto icon = carac->icon.empty() ? nullptr : G::assets().getAtlasTexture("main", "icon_" + carac->icon);
    // Index 0 is the current value and 1 the next. An unset value leaves its column without text
    // and icon. With prefix "+" and suffix "%", 5 reads "+5%".
    for (const std::size_t i : { 0, 1 }) {
        const double value = i ? carac->next : carac->current;
        IconLabel& label = *_values[i];
        label.setText(isSet(value) ? carac->prefix + G::lang().number(value) + carac->suffix : "");
        label.iconImage()->setTexture(icon ? icon : G::assets().emptyTexture);
        label.iconImage()->readjustSize();
        toggleIcon(label, icon && isSet(value));
    }
}

void VBuildingCaracItem::setW(double w)
{
    VItem::setW(w);
    // The title starts at `padding`, so that is subtracted too. With the first column at 300,
    // spacing 10 and padding 5, it is 285 wide and ends at 290.
    _title->setWidth(columnX(0) - spacing - padding);
    for (const unsigned i : { 0, 1 }) {
        _values[i]->setX(columnX(i));
        _values[i]->setW(columnWidth);
    }
}

}
