/*
 * Fills the part that all player rows share, from the post badge to the quality, and leaves the
 * space from the first column on to subclasses. setPlayer() keeps the player and then shows either
 * his figures or the titles of the table, so one row can change between both. The static functions
 * format single figures and return "?" for a missing age, quality or energy.
 */
#include "game/player/VPlayerItem.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/team/Team.h"
#include "ui/IconLabel.h"

namespace game {

constexpr double WARNING_WIDTH = 100;
constexpr double QUALITY_WIDTH = 80;

void VPlayerItem::construct()
{
    VItem::construct();
    _post = &add<VPlayerPost>();
    _post->setPosition(padding, half(h() - _post->height()));
    _name = addText(HorizontalAlign::Left);
    _warning = &add<Image>(G::theme().texture("danger_yellow"));
    _warning->setY(half(h() - _warning->height()));
    _quality = addIconLabel("icon_quality");
    _quality->setW(QUALITY_WIDTH);
    setHandCursor(true);
}

void VPlayerItem::setPlayer(Ref<Player> shown)
{
    player = std::move(shown);
    VItem::setData(player);
    _post->setVisible(bool(player));
    toggleIcon(*_quality, bool(player));
    if (player)
        showPlayer();
    else
        showTitles();
}

void VPlayerItem::showTitles()
{
    _post->setPost("");
    // The row may have shown a player before, so his badge text and warning must go.
    _warning->setVisible(false);
    _name->setText(G::lang().t("player.carac.name"));
    _quality->setText(G::lang().t("player.carac.quality"));
}

std::string VPlayerItem::percent(double value)
{
    return std::isnan(value) ? "?" : LangUtils::percent(G::lang(), std::floor(value));
}

std::string VPlayerItem::ageText(const Player& player)
{
    // An age of 0 counts as unknown.
    return player.age ? toText(player.age) + " " + G::lang().t("player.carac.ageSuffix") : "?";
}

std::string VPlayerItem::qualityText(const Player& player)
{
    const double quality = player.quality();
    return isSet(quality) ? G::lang().number(std::floor(quality)) : "?";
}

std::string VPlayerItem::energyText(const Player& player)
{
    const double energy = player.currentEnergy();
    // If the energy is NaN, the result is "?" even for an injured player, so his remaining time
    // isn't shown.
    return player.injured() && !std::isnan(energy) ? Player::timeString(player.injuryRemainingTime()) : percent(energy);
}

const char* VPlayerItem::energyIcon(const Player& player) { return player.injured() ? "icon_injury" : "icon_energy"; }

void VPlayerItem::showPlayer()
{
    _post->setPost(player->post);
    _name->setText(player->title());
    _warning->setVisible(player->retireNextSeason());
    _quality->setText(qualityText(*player));
}

const char* VPlayerItem::moralIcon(double moral)
{
    // Splits the scale into thirds: 33 is sad, 50 average and 67 good.
    return moral < 100.0 / 3 ? "icon_moral_sad" : moral < 200.0 / 3 ? "icon_moral_avg" : "icon_moral";
}

// Rounds before percent() rounds down, so 79.6 gives "80%" and not "79%".
std::string VPlayerItem::moralText(double moral) { return percent(nearest(moral)); }

std::string VPlayerItem::perHour(double amount)
{
    return "+" + LangUtils::rounded(G::lang(), amount) + LangUtils::per(G::lang(), "h");
}

void VPlayerItem::setW(double w)
{
    VItem::setW(w);
    // Works from the right: the quality ends before the first column, and the name gets what is
    // left between it and the badge. The warning is measured from the same edge and starts 20 to
    // the left of the quality, which is 80 wide.
    const double end = columnX(0) - spacing;
    _quality->setX(end - _quality->w());
    _name->setX(_post->x() + _post->width() + padding);
    _name->setWidth(_quality->x() - spacing - _name->x());
    _warning->setX(end - WARNING_WIDTH);
}

}
