/*
 * Draws one figure of a player as a row: its name, its value with an icon, a bar for energy and
 * morale, and a button for skills that can be raised. show() looks up the wording of the figure by
 * name, fills the parts and decides which are visible. layOut() then places them from the right
 * edge inwards, so it has to run after each change of text, visibility or width.
 */
#include "game/player/VPlayerCarac.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/player/VPlayerItem.h"
#include "game/team/Team.h"
#include "ui/Button.h"

namespace game {

constexpr double RAISE_WIDTH = 112; // for points with three digits
constexpr double VALUE_ROOM = 120; // width kept for the value beside the bar

void VPlayerCarac::construct()
{
    VItem::construct();
    _name = addText(HorizontalAlign::Left);
    _value = addIconLabel("icon_quality");
    _share = put(G::theme().createProgressBarTraining());
    _share->setY(half(h() - _share->h()));
    _raise = put(G::theme().createButtonShort("+", G::theme().texture("icon_training")));
    _raise->setW(RAISE_WIDTH);
    _raise->setY(half(h() - _raise->h()));
}

// Rounds down, so that 99.9 reads as 99% and not as full.
static std::string percent(double value) { return LangUtils::percent(G::lang(), std::floor(value)); }
// Rounded first, since 0.57 * 100 is a little less than 57.
static std::string percentOf(double factor) { return percent(nearest(factor * 10000) / 100); }

// How a figure is shown. Figures that aren't in this table are plain numbers.
struct Wording {
    // Empty for a figure without an icon.
    std::string icon;
    // Gets the player as well, because energy and its speed are computed from him and not from the
    // stored value.
    std::string (*text)(const Player& player, double value);
};
static const std::map<std::string, Wording, std::less<>> WORDINGS {
    { "age",
        { "",
            [](const Player&, double value) { return toText(value) + " " + G::lang().t("player.carac.ageSuffix"); } } },
    { "quality", { "icon_quality", [](const Player&, double value) { return LangUtils::rounded(G::lang(), value); } } },
    { "energy", { "icon_energy", [](const Player& player, double) { return percent(player.currentEnergy()); } } },
    { "moral", { "icon_moral", [](const Player&, double value) { return VPlayerItem::moralText(value); } } },
    { "salary", { "icon_money", [](const Player&, double value) { return G::lang().number(value); } } },
    { "greed", { "icon_money", [](const Player&, double value) { return percentOf(value); } } },
    { "energySpeed",
        { "icon_energy", [](const Player& player, double) { return VPlayerItem::perHour(player.energyPerHour()); } } },
    { "trainingSpeed", { "icon_training", [](const Player&, double value) { return percentOf(value); } } },
    { "position", { "", [](const Player&, double value) { return toText(value + 1); } } },
};
// Takes the place of a missing entry, so a new skill needs no entry in the table above.
static const Wording PLAIN { "", [](const Player&, double value) { return LangUtils::rounded(G::lang(), value); } };

void VPlayerCarac::show(const Ref<PlayerCarac>& carac)
{
    VItem::setData(carac);
    background()->setVisible(!odd());
    const Player& player = *carac->player;
    _name->setText(G::lang().t("player.carac." + carac->name));

    // Old matches know only the name of a player who has left his club, so that his age is 0.
    const double value = player.age ? carac->value() : NAN;
    const auto known = WORDINGS.find(carac->name);
    const Wording& reading = known == WORDINGS.end() ? PLAIN : known->second;
    // The check comes before the wording is used, so none of the functions in the table has to
    // deal with an unknown value.
    _value->setText(std::isnan(value) ? "?" : reading.text(player, value));
    const bool isEnergy = carac->name == "energy";
    _share->setVisible(isEnergy || carac->name == "moral");
    _share->setProgress((isEnergy ? player.currentEnergy() : value) / 100);
    // The icon for morale depends on its value, so the one in the table is overridden.
    const auto icon = carac->name == "moral" ? VPlayerItem::moralIcon(value) : reading.icon;
    if (!icon.empty())
        _value->iconImage()->setTexture(G::theme().texture(icon));
    toggleIcon(*_value, !icon.empty());

    const auto team = player.team();
    // Unknown training points are NaN, which fails this comparison and hides the button. With 2.7
    // points the button shows "+2", as parts of a point can't be spent.
    _raise->setVisible(carac->trainable && team && team->me && player.training >= 1);
    _raise->setTextLabel("+" + toText(std::floor(player.training)));
    layOut();
}

void VPlayerCarac::setW(double w)
{
    VItem::setW(w);
    layOut();
}

void VPlayerCarac::layOut()
{
    _raise->setX(w() - _raise->w() - padding);
    // The value moves left to make room for the button, or takes the edge of the row when there is
    // none.
    const double end = _raise->visible() ? _raise->x() - spacing : w() - padding;
    _value->setX(end - _value->w());
    // The bar keeps a fixed distance from the edge instead of following the value, so that the
    // bars of several rows line up.
    _share->setX(w() - padding - VALUE_ROOM - _share->w());
    _name->setX(padding);
    // At least 1, since a narrow row could otherwise give a width of zero or less.
    _name->setWidth(std::max(1.0, (_share->visible() ? _share->x() : _value->x()) - spacing - padding));
}

}
