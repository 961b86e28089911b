#pragma once

#include "framework/view/VMiniGameDialog.h"
#include "services/payment/PaymentItem.h"
#include "ui/IfGiven.h"
#include "ui/ListOf.h"

namespace framework {

// The store: items for sale, and a button for offers that earn premium currency.
class VMiniGamePaymentDialog : public VMiniGameDialog {
public:
    struct Data {
        IfGiven<std::vector<Ref<PaymentItem>>> items {};
        IfGiven<Fn<void(const Ref<PaymentItem>& item)>> purchaseFn {};
        // Opens the offers; null when there are none.
        IfGiven<Fn<void()>> offerwallFn {};
    };

    VMiniGamePaymentDialog() { classNames.push_back("payment"); }

    Ref<InfiniteContainer> list;
    Ref<Button> offerwall;

    void init() override;
    // The theme must add the list after init(), before the dialog gets its size.
    template <class List> void addList(const Ref<ListOf<PaymentItem, List>>& items)
    {
        items->select = [this](const Ref<PaymentItem>& item) { purchase(item); };
        list = put(items);
    }
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    void purchase(const Ref<PaymentItem>& item);

    std::vector<Ref<PaymentItem>> _items;
    Fn<void(const Ref<PaymentItem>&)> _purchaseFn;
    Fn<void()> _offerwallFn;
};

}
