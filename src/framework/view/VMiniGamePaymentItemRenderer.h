#pragma once

#include "framework/Forward.h"
#include "services/payment/PaymentItem.h"
#include "ui/InfiniteContainerItemButton.h"
#include "ui/ListOf.h"

namespace framework {

// So much premium currency, what comes with it for nothing, and its price.
class VMiniGamePaymentItemRenderer : public RowOf<PaymentItem, InfiniteContainerItemButton> {
public:
    // The picture of an item by its place in the list, or null.
    using ItemTexture = Fn<Ref<Texture>(const PaymentItem& item, int index)>;

    // What the currency is called, and how the bonus is.
    VMiniGamePaymentItemRenderer(std::string credits, std::string free, ItemTexture getItemTexture);

    void addItem(Ref<Text> text) { _item = put(std::move(text)); }
    void addBonus(Ref<Text> text) { _bonus = put(std::move(text)); }
    void addPrice(Ref<Text> text) { _price = put(std::move(text)); }
    // Shows the price instead of a text.
    void addPriceButton(Ref<Button> button) { _priceButton = put(std::move(button)); }

    void setW(double w) override;
    void setH(double h) override;

protected:
    void show(const Ref<PaymentItem>& shown) override;
    virtual void updateTexts();
    // The text or the button with the price.
    virtual void placePrice(DisplayObject& price);

    const Ref<Text>& item() const { return _item; }
    const Ref<Text>& bonus() const { return _bonus; }

private:
    void showPicture(const PaymentItem& shown);
    void updatePrice();

    std::string _credits;
    std::string _free;
    ItemTexture _getItemTexture;
    Ref<Text> _item;
    Ref<Text> _bonus;
    Ref<Text> _price;
    Ref<Button> _priceButton;
};

}
