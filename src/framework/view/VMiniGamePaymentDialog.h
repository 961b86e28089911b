#pragma once

#include "framework/view/VMiniGameDialog.h"
#include "services/payment/PaymentItem.h"
#include "ui/Given.h"
#include "ui/InfiniteContainer.h"

namespace framework {

// The store: what can be bought for money, and the way to offers of others.
class VMiniGamePaymentDialog : public VMiniGameDialog {
public:
    struct Data {
        Given<std::vector<Ref<PaymentItem>>> items {};
        Given<Fn<void(const Ref<PaymentItem>& item)>> purchaseFn {};
        // Null without such offers.
        Given<Fn<void()>> offerwallFn {};
    };

    VMiniGamePaymentDialog() { classNames.push_back("payment"); }

    Ref<InfiniteContainer> list;
    Ref<Button> offerwall;

    void init() override;
    void addList(Ref<InfiniteContainer> items);
    void setup(const Data& data);
    void resize(double width, double height) override;

protected:
    virtual void onSelect();

private:
    std::vector<Ref<PaymentItem>> _items;
    Fn<void(const Ref<PaymentItem>&)> _purchaseFn;
    Fn<void()> _offerwallFn;
};

}
