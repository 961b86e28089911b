/*
 * Draws one row of the achievements list: medal on the left, texts and progress in the middle,
 * reward on the right. construct() makes the parts, which setW() and setH() dereference, so it has
 * to run before them. show() binds the row to an achievement, and update() copies its figures into
 * the parts, at once and again after each signalUpdated.
 */
#include "game/achievement/VAchievementItem.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/view/createLeft.h"
#include "ui/Button.h"

namespace game {

constexpr double PADDING = 10, MEDAL_WIDTH = 110, REWARD_WIDTH = 150;

void VAchievementItem::construct()
{
    InfiniteContainerItem::construct();
    auto& theme = G::theme();
    _background = &add<Image>();
    _medalBackground = &add<Image>(theme.texture("medal_background"));
    _medal = &add<Image>();
    _title = put(createLeft(theme.textSettingsWhite));
    _description = put(createLeft(theme.textSettingsWhiteSmall));
    _progress = put(theme.createProgressBarBuilding());
    _rewardTitle = put(theme.createTextWhiteSmall());
    _reward = put(theme.createButtonMain());
    _reward->addTag(theme.createIconLabelBlack(theme.texture("icon_premium")));
    _reward->centerTag();
    // The whole row reacts to taps, not just the button.
    _reward->setTouchable(false);
    setHandCursor(true);
}

void VAchievementItem::show(const Ref<Achievement>& achievement)
{
    _achievement = achievement;
    // The listener reads _achievement instead of capturing the argument, so it draws whichever
    // achievement was shown last.
    _onAchievement = _achievement->signalUpdated.listen(life(), [this] { update(); });
    update();
}

void VAchievementItem::update()
{
    static constexpr const char* MEDALS[] { "medal_bronze", "medal_silver", "medal_gold" };
    auto& theme = G::theme();
    const auto& lang = G::lang();
    const auto& shown = *_achievement;
    const bool odd = list() && list()->indexOfRow(*this) % 2 == 1;
    const ScaleGridTexture shade(
        theme.texture(odd ? "item_background_black_dark" : "item_background_black_light"), { 1, 2, 2, 42 });
    _background->setGridTexture(shade);

    // While a step is in progress, only the steps before it have earned a medal. Step 2 in
    // progress gives 1, bronze; with its reward waiting it gives 2, silver. Raising step to at
    // least 1 keeps the unsigned subtraction from wrapping at step 0.
    const unsigned reached = shown.waitingReward() || shown.finished() ? shown.step : std::max(shown.step, 1u) - 1;
    _medal->setVisible(reached > 0);
    if (reached > 0) {
        _medal->setTexture(theme.texture(MEDALS[std::min(reached, Achievement::STEPS) - 1]));
        _medal->readjustSize();
    }
    _title->setText(shown.title());
    _description->setText(shown.description());
    // A max of 0 gives an empty bar instead of a division by zero. Bar and label both cap the
    // value: 12 of 10 shows a full bar and "10/10".
    _progress->setProgress(shown.max ? std::min(1.0, double(shown.value) / shown.max) : 0);
    _progress->label()->setText(lang.number(std::min(shown.value, shown.max)) + "/" + lang.number(shown.max));
    _rewardTitle->setText(
        shown.complete ? lang.t("achievements.completed") : LangUtils::label(lang, "achievements.reward"));
    _reward->setTextTag(lang.number(shown.premium));
    _reward->setEnabled(shown.waitingReward());
    _reward->setVisible(!shown.finished());
    // Positions depend on the sizes of the medal and the texts, which may just have changed, so
    // the row is laid out again at its old size.
    resize(w(), h());
}

void VAchievementItem::setW(double w)
{
    InfiniteContainerItem::setW(w);
    _background->setWidth(w);
    // In a row 600 wide, the middle column runs from 120 to 430 and the reward starts at 440.
    // Below 290 the column's width would turn negative, hence the minimum of 1.
    const double left = MEDAL_WIDTH + PADDING, right = w - REWARD_WIDTH - 2 * PADDING;
    for (auto* const medal : { _medalBackground, _medal })
        medal->setX(half(MEDAL_WIDTH - medal->width()));
    for (auto* part : each(_title, _description, _progress)) {
        part->setX(left);
        part->setLayoutWidth(std::max(1.0, right - left));
    }
    for (auto* part : each(_rewardTitle, _reward)) {
        part->setX(w - REWARD_WIDTH - PADDING);
        part->setLayoutWidth(REWARD_WIDTH);
    }
}

void VAchievementItem::setH(double h)
{
    InfiniteContainerItem::setH(h);
    _background->setHeight(h);
    for (auto* const medal : { _medalBackground, _medal })
        medal->setY(half(h - medal->height()));
    _title->setY(PADDING);
    _description->setY(_title->y() + _title->height());
    _progress->setY(h - PADDING - _progress->h());
    _rewardTitle->setY(PADDING + half(_title->height() - _rewardTitle->height()));
    _reward->setY(h - PADDING - _reward->h());
}

}
