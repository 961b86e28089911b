/*
 * Edits one setting of a player through a slider in a list row. The slider writes straight into
 * the PlayerCarac, and the percentage and the warning sign are then read back from it.
 */
#include "game/player/VPlayerStrategyCarac.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "ui/Image.h"

namespace game {

constexpr double NAME_PART = 0.4, VALUE_WIDTH = 60;
constexpr double FAR = 1.0 / 3;
constexpr double STEP = 0.01;

void VPlayerStrategyCarac::construct()
{
    VItem::construct();
    auto& theme = G::theme();
    _name = addText(HorizontalAlign::Left);
    _warning = &add<Image>(theme.texture("danger_yellow"));
    _warning->setY(half(h() - _warning->height()));
    _slider = put(theme.createSlider());
    _slider->step = STEP;
    _slider->setY(half(h() - _slider->height()));
    // The value is stored before showValue() reads it, and the row is selected before signalClick,
    // so that listeners find the right row selected.
    _slider->signalChange.listen(life(), [this](double value) {
        _carac->setValue(value);
        showValue();
        list()->setSelectedIndex(list()->indexOfRow(*this));
        list()->signalClick.dispatch();
    });
    _value = put(theme.createText(theme.textSettingsWhiteSmall.aligned(HorizontalAlign::Right)));
    _value->setWidth(VALUE_WIDTH);
    _value->setY(half(h() - _value->height()));
}

void VPlayerStrategyCarac::show(const Ref<PlayerCarac>& carac)
{
    VItem::setData(carac);
    background()->setVisible(!odd());
    _carac = carac;
    _name->setText(G::lang().t("player.carac." + _carac->name));
    _slider->setProgress(_carac->value());
    showValue();
}

void VPlayerStrategyCarac::showValue()
{
    // An unknown value, NaN, gives "?" and no warning, because a comparison with NaN is false.
    // With a standard value of 0.4, a value of 0.8 is 0.4 away, more than a third, and shows the
    // sign.
    const double value = _carac->value();
    _value->setText(std::isnan(value) ? "?" : LangUtils::percent(G::lang(), nearest(value * 100)));
    _warning->setVisible(std::abs(value - _carac->defaultValue()) > FAR);
}

void VPlayerStrategyCarac::setW(double w)
{
    VItem::setW(w);
    _value->setX(w - padding - VALUE_WIDTH);
    _name->setX(padding);
    // Leaves room for the warning sign even while it is hidden, so the name doesn't change its
    // width when the sign appears.
    _name->setWidth(w * NAME_PART - padding - _warning->width());
    _warning->setX(w * NAME_PART - _warning->width());
    _slider->setX(w * NAME_PART + spacing);
    // Uses the positions set above, so it has to come after them. The slider fills what the name
    // and the value leave.
    _slider->setW(_value->x() - _slider->x());
}

}
