#include "framework/view/VMiniGamePaymentDialog.h"

#include "framework/MiniGame.h"
#include "framework/MiniGameTheme.h"
#include "ui/Button.h"

namespace framework {

// The button stands a little into the lower padding.
constexpr int OFFERWALL_LOWER = 20, OFFERWALL_GAP = 10;

void VMiniGamePaymentDialog::init()
{
    VMiniGameDialog::init();
    offerwall = game->theme().createButton(game->lang.t("lib.payments.offerwall.freeCredits"));
    offerwall->setX(innerL());
    offerwall->setVisible(false);
    offerwall->click = [this] { _offerwallFn(); };
    addChild(offerwall);
}

void VMiniGamePaymentDialog::addList(Ref<InfiniteContainer> items)
{
    list = std::move(items);
    list->setX(innerL());
    list->setY(innerT());
    list->signalChange.listen(life(), [this] { onSelect(); });
    addChild(list);
}

void VMiniGamePaymentDialog::setup(const Data& data)
{
    data.items.applyTo(_items);
    data.purchaseFn.applyTo(_purchaseFn);
    data.offerwallFn.applyTo(_offerwallFn);
    list->setItems(_items);
    offerwall->setVisible(bool(_offerwallFn));
    resize(w(), h());
}

void VMiniGamePaymentDialog::resize(double width, double height)
{
    VMiniGameDialog::resize(width, height);
    const double covered = offerwall->visible() ? offerwall->h() - OFFERWALL_GAP : 0;
    offerwall->setW(innerW());
    offerwall->setY(innerB() - offerwall->h() + OFFERWALL_LOWER);
    if (list)
        list->resize(innerW(), innerH() - covered);
}

// The same item can be tapped again.
void VMiniGamePaymentDialog::onSelect()
{
    const Ref<Object> selected = list->selectedItem();
    if (!_purchaseFn || !selected)
        return;
    _purchaseFn(Ref<PaymentItem>(static_cast<PaymentItem*>(selected.get())));
    list->setSelectedIndex(-1);
}

}
