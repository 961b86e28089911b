/*
 * Shows the home figure on the left, the away figure on the right and between them a bar that is
 * filled up to the home side's share. construct() builds the parts, show() fills them for an item,
 * and setW() and setH() place them when the row gets its size.
 */
#include "game/match/VComparisonItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "ui/Image.h"

namespace game {

constexpr double VALUE_WIDTH = 60;
constexpr Rectangle BAR_GRID { 8, 0, 16, 0 };
constexpr double SHARE_MIN = 0.05; // least share of the bar, so that both colours show

void VComparisonItem::construct()
{
    InfiniteContainerItem::construct();
    auto& theme = G::theme();
    const auto picture = [&](const char* name) { return make<Image>(ScaleGridTexture(theme.texture(name), BAR_GRID)); };
    _bar = &add<ProgressBar>();
    _bar->addBackground(picture("progress_bar_red"));
    _bar->addBar(picture("progress_bar_blue"));
    _bar->addLabel(theme.createTextWhite());
    _bar->setH(_bar->background()->height());
    _bar->setX(VALUE_WIDTH + theme.gap);
    const auto addValue = [&](HorizontalAlign align) {
        const auto value = put(theme.createText(theme.textSettingsWhite.aligned(align)));
        value->setWidth(VALUE_WIDTH);
        return value;
    };
    _home = addValue(HorizontalAlign::Right);
    _away = addValue(HorizontalAlign::Left);
}

double VComparisonItem::shareOf(const Figure& figure)
{
    const double both = figure.dom + figure.ext;
    // With 3 against 1 the share is 0.05 + 0.9 * 0.75 = 0.725, and 3 against 0 gives 0.95 instead
    // of a full bar. If the sum isn't set, nothing is divided and the bar is split in half.
    return isSet(both) ? SHARE_MIN + (1 - 2 * SHARE_MIN) * figure.dom / both : 0.5;
}

void VComparisonItem::show(const Ref<Boxed<Figure>>& item)
{
    const Figure& figure = item->value;
    // Numbers are rounded down, so 54.9 is shown as 54, but the bar uses the exact figures.
    const auto value = [](double number, const std::string& text) {
        return text.empty() ? G::lang().number(std::floor(number)) : text;
    };
    _bar->label()->setText(figure.text);
    _bar->setProgress(shareOf(figure));
    _home->setText(value(figure.dom, figure.domText));
    _away->setText(value(figure.ext, figure.extText));
}

void VComparisonItem::setW(double w)
{
    InfiniteContainerItem::setW(w);
    // The bar's x is the width of a value and a gap; taking it off twice leaves the same room for
    // the away value on the right.
    _bar->setW(w - 2 * _bar->x());
    _away->setX(w - VALUE_WIDTH);
}

void VComparisonItem::setH(double h)
{
    InfiniteContainerItem::setH(h);
    _bar->setY(half(h - _bar->h()));
    for (const auto& value : { _home, _away })
        value->setY(half(h - value->boxHeight()));
}

}
