/*
 * Shows an offer as a tile that is pressed as a whole. construct() creates the parts once, and
 * show() sets them all anew for the offer it is given. Changes of size and show() both end in
 * layOut(), which puts title and quantity at the top, the price at the bottom and the picture in
 * between.
 */
#include "game/market/VShopItem.h"

#include "core/Lang.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/view/placeInside.h"

#include <algorithm>

namespace game {

constexpr double PADDING = 16;
constexpr double LEAST = 0.6; // scale of the smaller of two offers with the same picture

// Pictures of one kind of offers. `sizes` is 0 if there is only one.
struct Pictures {
    // The whole name if `sizes` is 0, otherwise the part before the number.
    std::string name;
    int sizes;
};
static const std::map<std::string, Pictures, std::less<>> PICTURES {
    { "builders", { "bank_builder", 0 } },
    { "money", { "bank_money_", 3 } },
    { "heals", { "bank_heal_", 3 } },
    { "recruiterPoints", { "bank_recruitor_", 4 } },
};

void VShopItem::construct()
{
    InfiniteContainerItemButton::construct();
    auto& theme = G::theme();
    applySettings(theme.buttonSettingsBlackLarge);
    _picture = &add<Image>(G::assets().emptyTexture);
    _quantity = put(theme.createIconLabelWhite(theme.texture("icon_money"))).get();
    _quantity->setHorizontalAlign(HorizontalAlign::Center);
    _title = put(theme.createTextWhite()).get();
    // The price is no button of its own: the whole tile is pressed.
    _priceLabel = put(theme.createButtonMain());
    _priceLabel->setTouchable(false);
    _priceLabel->addTag(theme.createIconLabelBlack(theme.texture("icon_premium")));
    _priceLabel->centerTag();
}

void VShopItem::show(const Ref<ShopOffer>& item)
{
    const auto& offer = *item;
    const Lang& lang = G::lang();
    const auto& pictures = PICTURES.at(offer.type);
    // The upper limit is at least 1, because std::clamp needs a valid range. Money of size 5 gets
    // picture 3; builders get size 1, which only their title uses.
    const int size = std::clamp(offer.size, 1, std::max(1, pictures.sizes));
    _picture->setTexture(G::theme().texture(pictures.name + (pictures.sizes ? std::to_string(size) : ""), "misc"));
    _picture->readjustSize();
    _quantity->iconImage()->setTexture(G::theme().texture("icon_" + offer.type));
    _quantity->setText("+" + lang.number(offer.quantity));
    _quantity->setVisible(offer.quantity > 0); // a full bank takes no money
    _title->setText(lang.t("shop." + offer.type + "." + std::to_string(size)));

    auto& tag = *_priceLabel->tag();
    tag.iconImage()->setTexture(G::theme().texture(offer.price ? "icon_premium" : "icon_friends"));
    // A price below 0 means that there is nothing more to buy: the text says so, and the icon is
    // scaled to nothing.
    tag.icon()->setScaleX(offer.price >= 0 ? 1 : 0);
    _priceLabel->setTextTag(offer.price > 0 ? lang.number(offer.price)
            : offer.price < 0               ? lang.t("team.carac.max")
                                            : lang.t("lib.payments.free"));
    const bool canBuy = offer.price >= 0 && offer.quantity > 0;
    setEnabled(canBuy);
    _priceLabel->setEnabled(canBuy);
    click = offer.clickFn;
    // Undoes what a former offer may have switched on, as only free heals need the secure click.
    disableSecureClick();
    if (offer.type == "heals" && !offer.price)
        enableSecureClick();
    _largestScale = offer.isLeast ? LEAST * GROWN : GROWN;
    layOut();
}

void VShopItem::setW(double w)
{
    InfiniteContainerItemButton::setW(w);
    layOut();
}

void VShopItem::setH(double h)
{
    InfiniteContainerItemButton::setH(h);
    layOut();
}

void VShopItem::layOut()
{
    // A size may be set before construct() has made the parts. The price label is the last of
    // them, so once it exists, the others do, too.
    if (!_priceLabel)
        return;
    const double inner = w() - 2 * PADDING;
    for (auto* part : each(_title, _quantity, _priceLabel)) {
        part->setX(PADDING);
        part->setLayoutWidth(inner);
    }
    _title->setY(PADDING);
    _quantity->setY(_title->y() + _title->height());
    _priceLabel->setY(h() - PADDING - _priceLabel->h());
    const double top = _quantity->y() + _quantity->h() + PADDING;
    // With a height of 300, a label 50 high starts at 234. If `top` is 96, the picture gets 234 -
    // 16 - 96 = 122.
    placeInside(*_picture, { PADDING, top, inner, _priceLabel->y() - PADDING - top }, _largestScale);
}

}
