#include "game/market/VPaymentItemRenderer.h"

#include "runtime/Numbers.h"

namespace game {

constexpr double TEXTS_TOP = 30, PRICE_ABOVE_BOTTOM = 80;

void VPaymentItemRenderer::construct()
{
    VMiniGamePaymentItemRenderer::construct();
    centerIcon();
}

void VPaymentItemRenderer::updateTexts()
{
    for (const auto& text : { item(), bonus() }) {
        text->setX(innerL());
        text->setWidth(innerW());
    }
    item()->setY(TEXTS_TOP);
    bonus()->setY(TEXTS_TOP + item()->height());
}

void VPaymentItemRenderer::placePrice(DisplayObject& price)
{
    price.setX(half(w() - price.layoutWidth()));
    price.setY(h() - PRICE_ABOVE_BOTTOM);
}

void VPaymentItemRenderer::setW(double w)
{
    VMiniGamePaymentItemRenderer::setW(w);
    if (item())
        updateTexts();
}

}
