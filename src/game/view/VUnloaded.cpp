/*
 * Shows an error text above a button to try again, whose action comes from setup().
 */
#include "game/view/VUnloaded.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "runtime/Numbers.h"
#include "ui/Button.h"

namespace game {

void VUnloaded::init()
{
    VPage::init();
    _text = put(G::theme().createTextWhite());
    _text->setText(G::lang().t("lib.error.text"));
    _retry = put(G::theme().createButtonMain(G::lang().t("lib.general.retry")));
    _retry->setName("retry");
    _retry->setW(Theme::buttonLargeW);
}

void VUnloaded::setup(const Data& data) { data.retryFn.applyTo(_retry->click); }

void VUnloaded::layOut(Room inner)
{
    const double gap = 2 * G::theme().gap;
    // Skips half of the free height to centre both parts: in a height of 300, a text of 20, a gap
    // of 20 and a button of 60 leave 100 above.
    inner.takeTop(half(inner.height - _text->height() - gap - _retry->h()));
    spread(*_text, inner.takeTop(_text->height(), gap));
    ui::place(*_retry, inner.takeTop(_retry->h()), HorizontalAlign::Center);
}

}
