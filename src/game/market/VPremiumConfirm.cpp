#include "game/market/VPremiumConfirm.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "ui/Button.h"

namespace game {

// Later, the manager may no longer lack what he would pay for, such as money after a payday.
constexpr Millis STAYS = 1min;

void VPremiumConfirm::init()
{
    VDialog::init();
    title->setVisible(false);
    _text = put(G::theme().createTextWhite());
    _accept = G::theme().createButtonMain();
    _accept->setName("accept");
    _accept->addTag(G::theme().createIconLabelBlack(G::theme().texture("icon_premium")));
    _accept->setW(Theme::buttonMediumW);
    _accept->centerTag();
    addButton(_accept);
}

// Nobody must agree to a price that he hasn't seen yet, such as by a second tap.
void VPremiumConfirm::beforeShow()
{
    VDialog::beforeShow();
    _accept->setTouchable(false);
    delayedCall(shown(), UNTIL_SEEN, [this] { _accept->setTouchable(true); });
    closeAfter(STAYS);
}

void VPremiumConfirm::closeAfter(Millis time)
{
    delayedCall(shown(), time, [this] { closeByUser(); });
}

void VPremiumConfirm::setup(const Data& data)
{
    data.premium.applyTo(_premium);
    data.action.applyTo(_action);
    data.params.applyTo(_params);
    data.clickFn.applyTo(_accept->click);

    Value params = _params;
    params.set("premium", _premium);
    _text->setText(G::lang().or_("shop.consumePremium." + _action, "shop.consumePremium", params));
    _accept->setTextTag(G::lang().number(_premium));
}

void VPremiumConfirm::layOut(Room inner) { fill(*_text, inner); }

}
