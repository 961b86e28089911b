/*
 * Places the texts and the price within a store tile, and the texts again whenever its width
 * changes.
 */
#include "game/market/VPaymentItemRenderer.h"

#include "runtime/Numbers.h"

namespace game {

constexpr double TEXT_TOP = 30, TEXTS_TOP = 18, PRICE_ABOVE_BOTTOM = 80;

void VPaymentItemRenderer::placeTexts()
{
    for (const auto& text : { item(), bonus() }) {
        text->setX(innerL());
        text->setWidth(innerW());
    }
    // With a bonus below it, the text moves up from 30 to 18.
    item()->setY(bonus()->visible() ? TEXTS_TOP : TEXT_TOP);
    bonus()->setY(item()->y() + item()->height());
}

void VPaymentItemRenderer::placePrice(DisplayObject& price)
{
    price.setPosition(half(w() - price.layoutWidth()), h() - PRICE_ABOVE_BOTTOM);
}

void VPaymentItemRenderer::setW(double w)
{
    VMiniGamePaymentItemRenderer::setW(w);
    // The width can be set while the texts don't exist yet.
    if (item())
        placeTexts();
}

}
