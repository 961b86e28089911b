/*
 * Builds a splash screen from bitmaps and text formats, and scales it to the window. The loading
 * bar and the message share one place, and showLoading() and showText() switch between them.
 * resize() fits the background first, takes from it a common scale for the other parts, and then
 * enlarges the texts where they would be too small to read. It uses the message without a check,
 * so addTextField() must come before it, and the two switching methods need the loading bar too.
 */
#include "framework/view/VMiniGameSplashScreen.h"

#include "runtime/Numbers.h"
#include "ui/TextSettings.h"

#include <algorithm>
#include <cmath>

namespace framework {

// The top of the loading bar and of the message, as a part of the window's height.
constexpr double LOADING_RATIO = 0.75;
constexpr double PADDING_BRAND = 30, PADDING_LABEL = 5;
constexpr double TEXT_WIDTH = 500, LABEL_WIDTH = 400;
// Minimum height of readable lines, as a part of the window's height.
constexpr double TEXT_LINE = 1. / 28, LABEL_LINE = 1. / 45;

static Ref<Texture> textureOf(const Ref<Bitmap>& bitmap) { return make<Texture>(bitmap); }

void VMiniGameSplashScreen::addBackgroundQuad(Color color) { _background = &add<Quad>(100, 100, color); }

void VMiniGameSplashScreen::addBackgroundImage(const Ref<Bitmap>& bitmap)
{
    _background = &add<Picture>(textureOf(bitmap));
}

void VMiniGameSplashScreen::addLogo(const Ref<Bitmap>& bitmap) { _logo = &add<Picture>(textureOf(bitmap)); }
void VMiniGameSplashScreen::addBrandLogo(const Ref<Bitmap>& bitmap) { _brand = &add<Picture>(textureOf(bitmap)); }

void VMiniGameSplashScreen::addTextField(TextFormat format)
{
    format.horizontalAlign = HorizontalAlign::Center;
    format.verticalAlign = VerticalAlign::Top;
    _text = &add<TextBox>(TEXT_WIDTH, 0, "", format);
    // The box starts with no height and grows with its text, while its width stays fixed for the
    // line breaks.
    _text->setAutoSize(AutoSize::Vertical);
    _text->setVisible(false);
}

void VMiniGameSplashScreen::addLoadingBar(const Ref<Bitmap>& bar, const Ref<Bitmap>& background)
{
    _loading = &add<Group>();
    _loading->add<Picture>(textureOf(background));
    // The bar has a group of its own, so that the mask cuts only the bar and not the background
    // behind it.
    auto& filled = _loading->add<Group>();
    filled.add<Picture>(textureOf(bar));
    _loadingMask = make<Quad>(background->width(), background->height());
    // At scale 0 nothing of the bar is visible. showProgress() widens the mask from the left, so
    // 0.5 uncovers the left half of the area.
    _loadingMask->setScaleX(0);
    filled.setMask(_loadingMask);
}

void VMiniGameSplashScreen::addLabel(TextFormat format, Color glow, double glowSize)
{
    format.horizontalAlign = HorizontalAlign::Left;
    _label = &add<TextBox>(LABEL_WIDTH, format.size + 6, "", format);
    // The glow is given relative to the font size: 2 at a size of 40 becomes 0.05.
    _label->setFilter(TextSettings::glow(glowSize / format.size, glow, 1));
}

void VMiniGameSplashScreen::showLoading()
{
    _text->setVisible(false);
    _loading->setVisible(true);
}

void VMiniGameSplashScreen::showText(const std::string& text)
{
    _text->setText(text);
    _text->setVisible(true);
    _loading->setVisible(false);
}

void VMiniGameSplashScreen::showProgress(double progress) { _loadingMask->setScaleX(progress); }
void VMiniGameSplashScreen::showLabel(const std::string& text) { _label->setText(text); }

// Fits the background to the window and returns the scale for the other parts, which is 1 without
// a background.
double VMiniGameSplashScreen::cover(double width, double height)
{
    if (!_background)
        return 1;
    const double ratio = _background->width() / _background->height();
    // Fills the window without distortion, and the excess is cut off evenly. A picture of 800 x
    // 600 in a window of 1000 x 600 becomes 1000 x 750 and starts at y = -75.
    const double covering = std::max(width, height * ratio);
    // The outer maximum only matters if rounding makes the quotient slightly less than the
    // window's height.
    _background->setSize(covering, std::max(height, covering / ratio));
    _background->setPosition(half(width - _background->width()), half(height - _background->height()));
    // The smaller of the two axes counts, and the parts never grow beyond twice their size.
    return std::min(
        { 2.0, _background->scaleX() * backgroundReferenceScale, _background->scaleY() * backgroundReferenceScale });
}

void VMiniGameSplashScreen::resize(double width, double height)
{
    // Written as a negation so that NaN is rejected too, along with zero and negative sizes.
    if (!(width > 0 && height > 0))
        return;
    const double scale = cover(width, height);
    const double line = std::floor(height * LOADING_RATIO);
    const auto place = [&](DisplayObject* part, auto y) {
        if (!part)
            return;
        // The scale comes first, because the width and height read below include it. `y` gets the
        // scaled height and returns the upper edge.
        part->setScale(scale);
        part->setPosition(half(width - part->width()), y(part->height()));
    };
    place(_loading, [&](double) { return line; });
    // Leaves a tenth of the logo's height above the bar: with the line at 450, a logo 200 high
    // reaches from 230 to 430.
    place(_logo, [&](double tall) { return line - 1.1 * tall; });
    // The scale at which the font reaches its part of the window's height. For the message in a
    // window 840 high, that is 30 units, so a font of 20 needs 1.5.
    const auto readable = [&](const TextBox& text, double part) { return height * part / text.format().size; };
    place(_text, [&](double) { return line; });
    // The window's width has the last word, so that the box fits even if the text gets smaller
    // than readable: a width of 400 allows at most 0.8.
    _text->setScale(std::min(width / TEXT_WIDTH, std::max(scale, readable(*_text, TEXT_LINE))));
    // place() centered the box at the common scale, so it is centered again at its own.
    _text->setX(half(width - _text->width()));
    place(_brand, [&](double tall) { return height - tall - PADDING_BRAND * scale; });
    if (!_label)
        return;
    // The label follows the same rule with an upper limit of 3 in place of the width.
    _label->setScale(std::min(3.0, std::max(scale, readable(*_label, LABEL_LINE))));
    // Keeps the label in the lower left corner, with a padding that follows the common scale and
    // not the label's own.
    _label->setPosition(PADDING_LABEL * scale, height - _label->height() - PADDING_LABEL * scale);
}

}
