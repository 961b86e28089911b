/*
 * Lets the manager choose a number of trainings with a slider and buy them. The number isn't
 * stored: count() derives it from the slider and the limits each time, so the label, the price and
 * the purchase agree.
 */
#include "game/training/VPremiumTraining.h"

#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/view/placeInside.h"
#include "ui/Button.h"
#include "ui/Image.h"

namespace game {

void VPremiumTraining::init()
{
    VDialog::init();
    auto& theme = G::theme();
    title->setVisible(false);
    _picture = add<Image>(theme.texture("quick_training", "misc2"));
    _description = put(theme.createTextWhite());
    _description->setAutoSizeV(true);
    _description->setText(G::lang().t("training.premium.description"));
    _count = put(theme.createTextWhite());
    _count->setColor(Theme::chosenColor);
    _slider = put(theme.createSlider());
    _slider->signalChange.listen(life(), [this] { showCount(); });
    _buy = theme.createButtonMain();
    _buy->setName("buy");
    _buy->addTag(theme.createIconLabelBlack(theme.texture("icon_premium")));
    _buy->setW(Theme::buttonLargeW);
    _buy->centerTag();
    _buy->click = [this] { _trainingFn(unsigned(count())); };
    addButton(_buy);
}

void VPremiumTraining::setup(const Data& data)
{
    data.min.applyTo(_min);
    data.max.applyTo(_max);
    data.trainingFn.applyTo(_trainingFn);
    // New limits change the number without a move of the slider, so the texts are refreshed here
    // as well.
    showCount();
}

int VPremiumTraining::count() const { return toInt(_slider->progress() * (_max - _min) + _min); }

void VPremiumTraining::showCount()
{
    const Lang& lang = G::lang();
    _count->setText(lang.number(count()) + "x " + lang.t("training.type.2"));
    _buy->setTextTag(lang.number(count() * C::TRAINING_PREMIUM_COST()));
}

void VPremiumTraining::layOut(Room inner)
{
    const double gap = G::theme().gap;
    inner.takeBottom(gap);
    // Stacked from the bottom up, with the slider lowest. The width is set before the height is
    // read, because the description grows with its wrapped lines. The picture gets what is left.
    for (auto* part : each(_slider, _count, _description)) {
        part->setLayoutWidth(inner.width);
        ui::place(*part, inner.takeBottom(part->layoutHeight(), gap));
    }
    placeInside(*_picture, inner, GROWN);
}

}
