/*
 * Shows one item for sale as a row. show() fills the parts and then places the texts, because the
 * bonus decides whether there are one or two lines; setW() and setH() place parts again when the
 * size changes. The price is on a button or in a text, and the button wins if both exist.
 * Subclasses can move the parts by overriding placeTexts() and placePrice().
 */
#include "framework/view/VMiniGamePaymentItemRenderer.h"

#include "runtime/Numbers.h"

#include <algorithm>

namespace framework {

VMiniGamePaymentItemRenderer::VMiniGamePaymentItemRenderer(
    std::string credits, std::string free, ItemTexture getItemTexture)
    : _credits(std::move(credits))
    , _free(std::move(free))
    , _getItemTexture(std::move(getItemTexture))
{
}

void VMiniGamePaymentItemRenderer::show(const Ref<PaymentItem>& shown)
{
    showPicture(*shown);
    _item->setText(std::to_string(shown->quantity) + " " + _credits);
    // Must be set before placeTexts(), which goes by the visibility. A bonus of 50 with the word
    // "free" reads "+50 free"; without a bonus, the hidden text keeps its old content.
    _bonus->setVisible(shown->bonus > 0);
    if (shown->bonus > 0)
        _bonus->setText("+" + std::to_string(shown->bonus) + " " + _free);
    if (_priceButton)
        _priceButton->setTextLabel(shown->price);
    else
        _price->setText(shown->price);
    placeTexts();
}

void VMiniGamePaymentItemRenderer::showPicture(const PaymentItem& shown)
{
    if (!_getItemTexture || !icon())
        return;
    const auto& items = list()->items();
    // Compares addresses, not contents, so two items with equal values still get their own
    // indexes.
    const auto at = std::ranges::find(items, &shown, [](const auto& item) { return item.get(); });
    const auto texture = _getItemTexture(shown, at == items.end() ? -1 : int(at - items.begin()));
    // Also brings the icon back when the item shown before had no picture.
    icon()->setVisible(bool(texture));
    if (texture)
        setIconTexture(texture);
}

void VMiniGamePaymentItemRenderer::placeTexts()
{
    const bool withBonus = _bonus->visible();
    // Centers the lines as one block. In a row 100 high, an amount of 30 and a bonus of 20 start
    // at 25 and 55 if offsetY is 0; without the bonus, the amount starts at 35.
    const double tall = _item->height() + (withBonus ? _bonus->height() : 0);
    _item->setPosition(innerL(), half(h() - tall) + offsetY);
    _bonus->setPosition(innerL(), _item->y() + _item->height());
}

void VMiniGamePaymentItemRenderer::layOutPrice()
{
    if (_priceButton)
        placePrice(*_priceButton);
    else if (_price)
        placePrice(*_price);
}

void VMiniGamePaymentItemRenderer::placePrice(DisplayObject& price)
{
    // The right edge stays fixed, so a longer price grows to the left.
    price.setPosition(innerR() - price.layoutWidth(), half(h() - price.layoutHeight()));
}

void VMiniGamePaymentItemRenderer::setW(double w)
{
    InfiniteContainerItemButton::setW(w);
    layOutPrice();
}

void VMiniGamePaymentItemRenderer::setH(double h)
{
    InfiniteContainerItemButton::setH(h);
    // The height may be set before there are any texts. Once the amount exists, placeTexts() needs
    // the bonus text as well.
    if (_item)
        placeTexts();
    layOutPrice();
}

}
