/*
 * Builds a gauge in two steps: construct() creates the parts and fixes their vertical places, and
 * setW() sets the horizontal ones, which depend on the width and on the side of the icon. The
 * owner has to call setW() before the parts stand where they belong. Texts, value and progress
 * come from the owner as well.
 */
#include "game/building/VBuildingsCurrency.h"

#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"

namespace game {

constexpr Rectangle BAR { 10, 0, 48, 0 };
constexpr int BAR_MARGIN = 2;
// Height of the title above the bar.
constexpr double TITLE_HEIGHT = 16;

VBuildingsCurrency::VBuildingsCurrency(std::string bar, std::string icon, Align align_, std::string addColor)
    : align(align_)
    , _bar(std::move(bar))
    , _iconName(std::move(icon))
    , _addColor(std::move(addColor))
{
}

void VBuildingsCurrency::construct()
{
    Button::construct();
    auto& theme = G::theme();
    const auto stretched = [](const Ref<Texture>& look) { return make<Image>(ScaleGridTexture { look, BAR }); };

    _progressBar = add<ProgressBar>();
    _progressBar->addBackground(stretched(theme.texture("header_currency_progress_background")));
    // A colour without a texture in the theme leaves the background alone, with no bar in it.
    if (const auto found = theme.stadiumProgressBarTextures.find(_bar);
        found != theme.stadiumProgressBarTextures.end()) {
        _progressBar->spacingBar.setMargin(BAR_MARGIN);
        _progressBar->addBar(stretched(found->second));
    }
    _progressBar->setH(_progressBar->background()->height());
    _progressBar->setY(TITLE_HEIGHT);

    // Icon, quantity and "+" share this centre line: over a bar 30 high it lies at 16 + 15 = 31.
    const double middle = TITLE_HEIGHT + half(_progressBar->h());
    const auto side = isRight() ? HorizontalAlign::Right : HorizontalAlign::Left;
    iconInLayout = false;
    addIconImage(theme.texture("icon_" + _iconName));
    icon()->setY(middle - half(icon()->height()));
    _quantity = put(theme.createText(theme.textSettingsDefault.aligned(side))).get();
    _quantity->setY(middle - half(_quantity->height()));
    _title = put(theme.createText(theme.textSettingsMapSmall.aligned(side))).get();
    _title->setX(half(theme.gap));
    _add = put(theme.createButtonAddCurrency(_addColor));
    _add->centerPivot();
    _add->setY(middle);
}

// A tween passes fractions, while the field holds a whole number.
void VBuildingsCurrency::setValue(double value) { _value = toInt(value); }

void VBuildingsCurrency::setW(double w)
{
    Container::setW(w);
    const double gap = G::theme().gap, iconWidth = icon()->width();
    _progressBar->setW(w);
    // With a width of 280, a gap of 10 and an icon 40 wide, 200 are left for the text. At the left
    // side it runs from 60 to 260, at the right side from 20 to 220, where the icon follows at
    // 230.
    _quantity->setWidth(w - 4 * gap - iconWidth);
    _title->setWidth(w - gap);
    if (isRight()) {
        // The bar fills from the right.
        _progressBar->setPivotX(w);
        // With the pivot at w, the mirrored bar covers the same room as before: its start lies at
        // w and its end at 0.
        _progressBar->setScaleX(-1);
    }
    icon()->setX(isRight() ? w - gap - iconWidth : gap);
    _quantity->setX(isRight() ? 2 * gap : icon()->x() + iconWidth + gap);
}

// The "+" takes on the state of the whole gauge, so both look pressed together.
void VBuildingsCurrency::onStateChanged() { _add->setState(state()); }

}
