#pragma once

#include "framework/Forward.h"
#include "services/payment/PaymentItem.h"
#include "ui/InfiniteContainerItemButton.h"
#include "ui/ListOf.h"

namespace framework {

// A row of the store with an amount of premium currency, the bonus and the price.
class VMiniGamePaymentItemRenderer : public RowOf<PaymentItem, InfiniteContainerItemButton> {
public:
    // Returns the picture for an item and its index in the list (-1 if it isn't there), or null.
    using ItemTexture = Fn<Ref<Texture>(const PaymentItem& item, int index)>;

    // `credits` is the currency's name, `free` the word after the amount of a bonus.
    VMiniGamePaymentItemRenderer(std::string credits, std::string free, ItemTexture getItemTexture);

    void addItem(Ref<Text> text) { _item = put(std::move(text)); }
    void addBonus(Ref<Text> text) { _bonus = put(std::move(text)); }
    void addPrice(Ref<Text> text) { _price = put(std::move(text)); }
    // Adds a button that shows the price. Use it instead of addPrice().
    void addPriceButton(Ref<Button> button) { _priceButton = put(std::move(button)); }

    void setW(double w) override;
    void setH(double h) override;

protected:
    void show(const Ref<PaymentItem>& shown) override;
    virtual void placeTexts();
    // Places the text or button with the price.
    virtual void placePrice(DisplayObject& price);

    const Ref<Text>& item() const { return _item; }
    const Ref<Text>& bonus() const { return _bonus; }

private:
    void showPicture(const PaymentItem& shown);
    void layOutPrice();

    std::string _credits;
    std::string _free;
    ItemTexture _getItemTexture;
    Ref<Text> _item;
    Ref<Text> _bonus;
    Ref<Text> _price;
    Ref<Button> _priceButton;
};

}
