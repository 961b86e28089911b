/*
 * Draws a card of fixed height for one type of gear. construct() places what doesn't depend on the
 * width, setW() does the rest, and show() fills in the gear and the shop's offer each time the
 * card gets another place.
 */
#include "game/market/VGearCard.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/market/VGear.h"
#include "game/market/VGearItem.h"
#include "game/view/createLeft.h"
#include "ui/Button.h"

namespace game {

constexpr double CARD_PADDING = 14, PICTURE_SIZE = 80, CARD_TEXT_TOP = 24;
constexpr Color BONUS_COLOR = 0x8ed0f2;

void VGearCard::construct()
{
    InfiniteContainerItem::construct();
    auto& theme = G::theme();
    _background = put(theme.createScaleGridImage(theme.mediumBlackUpTexture)).get();
    _background->setHeight(HEIGHT);
    _place = &add<Image>(theme.texture("position_background_blue"));
    _place->setPosition(CARD_PADDING, CARD_PADDING);
    _place->setSize(PICTURE_SIZE, PICTURE_SIZE);
    _gear = &add<VGear>();
    // Scales the gear to the height of the square behind it: a picture 160 high gets a scale of
    // 0.5.
    _gear->setScale(PICTURE_SIZE / _gear->height());
    _gear->setPosition(CARD_PADDING + half(PICTURE_SIZE - _gear->width()), CARD_PADDING);
    const double left = _place->x() + PICTURE_SIZE + CARD_PADDING;
    _type = put(createLeft(theme.textSettingsWhite)).get();
    _type->setPosition(left, CARD_TEXT_TOP);
    _bonus = put(createLeft(theme.textSettingsWhiteSmall)).get();
    _bonus->setPosition(left, _type->y() + _type->height());
    _bonus->setColor(BONUS_COLOR);
    _check = &add<Image>(theme.texture("check_checked"));
    _buy = put(theme.createButtonMain(G::lang().t("gears.shop")));
    _buy->label()->setSettings(_buy->label()->settings().aligned(HorizontalAlign::Left));
    _buy->addTag(theme.createIconLabelBlack(theme.texture("icon_money")));
    _buy->setPosition(CARD_PADDING, HEIGHT - CARD_PADDING - _buy->h());
    _buy->click = _openShopFn;
}

// The place and its gear must not be null, even if the club has none of this type: then a gear of
// level -1 supplies the type and the picture. Only the offer may be null.
void VGearCard::show(const Ref<GearPlace>& place)
{
    const Gear& gear = *place->gear;
    _gear->setGear(place->gear);
    _type->setText(VGearItem::typeName(gear.type));
    const bool isWorn = gear.level >= 0;
    _bonus->setText(isWorn ? VGearItem::bonusOf(gear) : "");
    _check->setVisible(isWorn);
    _buy->setVisible(bool(place->offer));
    if (!place->offer)
        return;
    // The button was made with the money icon, but an offer can have another kind of price.
    _buy->tag()->iconImage()->setTexture(G::theme().texture("icon_" + place->offer->priceType));
    _buy->setTextTag(G::lang().numberShort(place->offer->price));
}

void VGearCard::setW(double w)
{
    InfiniteContainerItem::setW(w);
    _background->setWidth(w);
    // The texts end one padding before the right edge. They start at 14 + 80 + 14 = 108, so a card
    // 300 wide leaves them 178.
    for (auto* const text : { _type, _bonus })
        text->setWidth(w - CARD_PADDING - text->x());
    _check->setPosition(w - CARD_PADDING - _check->width(), HEIGHT - CARD_PADDING - _check->height());
    _buy->setW(w - 2 * CARD_PADDING);
}

}
