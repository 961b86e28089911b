/*
 * Offers items in a list and passes the chosen one to the caller's function. init() creates the
 * button for offers, hidden; setup() stores the data, refills the list and shows the button only
 * if there is a function to open the offers.
 */
#include "framework/view/VMiniGamePaymentDialog.h"

#include "framework/MiniGame.h"
#include "framework/MiniGameTheme.h"
#include "ui/Button.h"

namespace framework {

// The button for offers extends into the lower padding.
constexpr int OFFERWALL_LOWER = 20, OFFERWALL_GAP = 10;

void VMiniGamePaymentDialog::init()
{
    VMiniGameDialog::init();
    offerwall = put(game->theme().createButton(game->lang.t("lib.payments.offerwall.freeCredits")));
    offerwall->setVisible(false);
    offerwall->click = [this] { _offerwallFn(); };
}

void VMiniGamePaymentDialog::setup(const Data& data)
{
    data.items.applyTo(_items);
    data.purchaseFn.applyTo(_purchaseFn);
    data.offerwallFn.applyTo(_offerwallFn);
    list->setItems(_items);
    offerwall->setVisible(bool(_offerwallFn));
    // The size is the same, but the button's visibility changes the room that is left for the
    // list.
    resize(w(), h());
}

void VMiniGamePaymentDialog::layOut(Room inner)
{
    offerwall->setPosition(inner.x, inner.bottom() - offerwall->h() + OFFERWALL_LOWER);
    offerwall->setW(inner.width);
    // A button 60 high rises 40 into the room, since 20 hang below it. The list gives up 50, which
    // leaves a gap of 10. A hidden button takes no room.
    if (offerwall->visible())
        inner.takeBottom(offerwall->h() - OFFERWALL_GAP);
    fill(*list, inner);
}

void VMiniGamePaymentDialog::purchase(const Ref<PaymentItem>& item)
{
    // Until setup() provides a function, a choice has no effect.
    if (_purchaseFn)
        _purchaseFn(item);
}

}
