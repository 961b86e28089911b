#pragma once

#include "framework/view/VMiniGamePaymentItemRenderer.h"
#include "game/Forward.h"

namespace game {

// A tile of the store: what it gives, its picture, and the price on a button.
class VPaymentItemRenderer : public VMiniGamePaymentItemRenderer {
public:
    using VMiniGamePaymentItemRenderer::VMiniGamePaymentItemRenderer;

    void setW(double w) override;

protected:
    void placeTexts() override;
    void placePrice(DisplayObject& price) override;
};

}
