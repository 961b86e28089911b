/*
 * Binds a button to a member, whose change signal calls update() from setup() until cleanup().
 */
#include "framework/view/VMiniGameCurrency.h"

namespace framework {

void VMiniGameCurrency::setup(const Data& data)
{
    data.member.applyTo(_member);
    data.clickFn.applyTo(click);
    if (_member)
        _onMember = _member->signalChanged.listen(life(), [this] { update(); });
    // Shows the present balance without waiting for a change.
    update();
}

void VMiniGameCurrency::cleanup()
{
    _onMember = {};
    Button::cleanup();
}

void VMiniGamePremium::update()
{
    if (member())
        setTextLabel(std::to_string(member()->premium()));
}

}
