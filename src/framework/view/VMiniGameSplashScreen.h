#pragma once

#include "framework/Forward.h"
#include "runtime/display/Picture.h"
#include "runtime/display/Quad.h"
#include "runtime/display/TextBox.h"

namespace framework {

// Covers the window while the game starts, with a bar or a message. It lies above the game and needs nothing of it.
class VMiniGameSplashScreen : public Group {
public:
    // Of the background, to the scale of all else.
    double backgroundReferenceScale = 1;

    // In this order, from the lowest.
    void addBackgroundQuad(Color color = 0);
    void addBackgroundImage(const Ref<Bitmap>& bitmap);
    void addLogo(const Ref<Bitmap>& bitmap);
    void addBrandLogo(const Ref<Bitmap>& bitmap);
    void addTextField(TextFormat format);
    void addLoadingBar(const Ref<Bitmap>& bar, const Ref<Bitmap>& background);
    void addLabel(TextFormat format, Color glow, double glowSize);

    void showLoading();
    void showText(const std::string& text);
    // From 0 to 1.
    void showProgress(double progress);
    void showLabel(const std::string& text);

    // In pixels.
    void resize(double width, double height);

private:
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
