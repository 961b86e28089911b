/*
 * Builds a login screen from the parts that the theme adds. The add methods store each part;
 * setup() applies the data to the stored flags and callbacks, shows or hides the buttons by them
 * and lays out the list again; resize() places the parts that exist. The clicks read the stored
 * callbacks when they happen, so a later setup() can replace these without touching the buttons.
 */
#include "framework/view/VMiniGameHomeScreen.h"

#include "runtime/Numbers.h"
#include "runtime/display/Quad.h"
#include "ui/Button.h"

#include <cmath>

namespace framework {

constexpr double BUTTONS_Y = 0.65;
constexpr double BRAND_ROOM = 1.5; // distance between the brand's top and the lower edge, in heights of the brand

// The size of 100 lasts only until resize() stretches the quad over the screen.
void VMiniGameHomeScreen::addBackgroundQuad(Color color) { _background = &add<Quad>(100, 100, color); }
void VMiniGameHomeScreen::addBackgroundImage(const Ref<Texture>& texture) { _background = &add<Image>(texture); }
void VMiniGameHomeScreen::addBrandImage(const Ref<Texture>& texture) { _brand = &add<Image>(texture); }

void VMiniGameHomeScreen::addButtonList(unsigned gap)
{
    // addButton() uses the list and its layout without a check, so both are created here together.
    _buttonList = &add<Container>();
    _buttonLayout.emplace(*_buttonList, gap);
}

void VMiniGameHomeScreen::addFacebookButton(Ref<Button> button)
{
    _buttonFacebook = std::move(button);
    // Both login choices share one callback: true asks for the account, while the guest button
    // passes false.
    _buttonFacebook->click = [this] { _connectFn(true); };
    _buttonFacebook->enableSecureClick();
    addButton(_buttonFacebook);
}

void VMiniGameHomeScreen::addGuestButton(Ref<Button> button)
{
    _buttonGuest = std::move(button);
    _buttonGuest->click = [this] { _connectFn(false); };
    addButton(_buttonGuest);
}

void VMiniGameHomeScreen::addKavrolButton(Ref<Button> button)
{
    _buttonKavrol = std::move(button);
    _buttonKavrol->click = [this] { _loginFn(); };
    _buttonKavrol->enableSecureClick();
    addButton(_buttonKavrol);
}

void VMiniGameHomeScreen::addButton(const Ref<Button>& button)
{
    _buttonList->addChild(button);
    _buttonLayout->update(true);
}

void VMiniGameHomeScreen::setup(const Data& data)
{
    data.loginFacebook.applyTo(_loginFacebook);
    data.loginGuest.applyTo(_loginGuest);
    data.loginKavrol.applyTo(_loginKavrol);
    data.connectFn.applyTo(_connectFn);
    data.loginFn.applyTo(_loginFn);
    // A theme may leave out buttons, so a null one is skipped.
    const auto show = [](const Ref<Button>& button, bool shown) {
        if (button)
            button->setVisible(shown);
    };
    show(_buttonFacebook, _loginFacebook);
    show(_buttonGuest, _loginGuest);
    show(_buttonKavrol, _loginKavrol);
    // Runs after the visibility has changed, so that the layout sees the new state. There is no
    // layout if no button list was added.
    if (_buttonLayout)
        _buttonLayout->update(true);
}

void VMiniGameHomeScreen::resize(double width, double height)
{
    Container::resize(width, height);
    if (_background)
        _background->setSize(width, height);
    if (_buttonList) {
        // The top of the list is at 65% of the height, rounded down: 520 on a screen that is 800
        // high.
        _buttonList->setPosition(half(width - _buttonList->w()), std::floor(height * BUTTONS_Y));
    }
    // A brand that is 100 high on a screen of 800 gets its top at 650, which leaves half its
    // height free below it.
    if (_brand)
        _brand->setPosition(half(width - _brand->width()), nearest(height - BRAND_ROOM * _brand->height()));
}

}
