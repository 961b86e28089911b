#pragma once

#include "framework/Forward.h"
#include "ui/IfGiven.h"
#include "ui/Image.h"
#include "ui/Layout.h"

namespace framework {

// A picture over the whole screen with the ways to log in.
class VMiniGameHomeScreen : public Container {
public:
    struct Data {
        // Which buttons are visible.
        IfGiven<bool> loginFacebook {};
        IfGiven<bool> loginGuest {};
        IfGiven<bool> loginKavrol {};
        // Starts the game, with the account of the social network or without one.
        IfGiven<Fn<void(bool withAccount)>> connectFn {};
        // Logs in with an account of the maker's.
        IfGiven<Fn<void()>> loginFn {};
    };

    // The theme adds the parts, from back to front and each only once. The background is a quad or an image.
    void addBackgroundQuad(Color color = 0);
    void addBackgroundImage(const Ref<Texture>& texture);
    void addBrandImage(const Ref<Texture>& texture);
    void addButtonList(unsigned gap); // must come before the buttons
    void addFacebookButton(Ref<Button> button);
    void addGuestButton(Ref<Button> button);
    void addKavrolButton(Ref<Button> button);
    void addButton(const Ref<Button>& button);

    void setup(const Data& data);
    void resize(double width, double height) override;

private:
    Ref<DisplayObject> _background;
    Container* _buttonList = nullptr;
    std::optional<LayoutVertical> _buttonLayout;
    Ref<Button> _buttonFacebook;
    Ref<Button> _buttonGuest;
    Ref<Button> _buttonKavrol;
    Image* _brand = nullptr;
    bool _loginFacebook = false;
    bool _loginGuest = false;
    bool _loginKavrol = false;
    Fn<void(bool)> _connectFn;
    Fn<void()> _loginFn;
};

}
