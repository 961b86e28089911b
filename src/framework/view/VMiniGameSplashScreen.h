#pragma once

#include "framework/Forward.h"
#include "runtime/display/Picture.h"
#include "runtime/display/Quad.h"
#include "runtime/display/TextBox.h"

namespace framework {

// Covers the window while the game starts, with a loading bar or a message. Works without the game's display and
// assets.
class VMiniGameSplashScreen : public Group {
public:
    // Multiplied with the background's scale, gives the scale of the other parts.
    double backgroundReferenceScale = 1;

    // The theme adds one background first, then the logos, if there are any, and then the text field, the loading bar
    // and the label, which are all required. Later parts cover earlier ones.
    void addBackgroundQuad(Color color = 0);
    void addBackgroundImage(const Ref<Bitmap>& bitmap);
    void addLogo(const Ref<Bitmap>& bitmap); // above the loading bar
    void addBrandLogo(const Ref<Bitmap>& bitmap); // at the bottom of the window
    void addTextField(TextFormat format);
    void addLoadingBar(const Ref<Bitmap>& bar, const Ref<Bitmap>& background);
    void addLabel(TextFormat format, Color glow, double glowSize);

    // Show either the loading bar or a text in its place.
    void showLoading();
    void showText(const std::string& text);
    // The progress is from 0 to 1.
    void showProgress(double progress);
    // Shows a small text in the lower left corner, such as the version.
    void showLabel(const std::string& text);

    // The size is in pixels.
    void resize(double width, double height);

private:
    // Makes the background cover the window, and returns the scale of the other parts.
    double cover(double width, double height);

    DisplayObject* _background = nullptr;
    Picture* _logo = nullptr;
    Picture* _brand = nullptr;
    TextBox* _text = nullptr;
    Group* _loading = nullptr;
    Ref<Quad> _loadingMask;
    TextBox* _label = nullptr;
};

}
