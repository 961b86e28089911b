/*
 * Lays out one entry of the help in two columns: the title with its emblem on the left, the
 * picture above the text on the right. setData() derives all of this from a single key, then calls
 * setW(), which stacks the parts and works out the height of the row. The same row can be given
 * another entry later, so whatever an earlier entry has changed, such as visibility and scale, is
 * set anew each time.
 */
#include "game/help/VHelpItem.h"

#include "core/Lang.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/view/createLeft.h"
#include "ui/Image.h"
#include "ui/Text.h"

#include <algorithm>

namespace game {

constexpr double GAP = 10, TITLE_WIDTH = 250, SHADOW = 2;
// The text starts at 10 + 250 + 10 = 270, and the content 20 below the top.
constexpr double TEXT_X = GAP + TITLE_WIDTH + GAP, TOP = 2 * GAP;

// Emblems up to the height of an icon stand beside the title, larger ones below it.
constexpr double LARGEST_ICON = 40, EMBLEM_HEIGHT = 90;
struct Emblem {
    std::string_view field;
    const char* texture;
    const char* atlas = "main";
};
// The keys must equal those of the entries exactly. An entry that isn't listed here has no emblem.
constexpr Emblem EMBLEMS[] {
    { "player.carac.age", "icon_time" },
    { "player.carac.quality", "icon_quality" },
    { "player.carac.salary", "icon_money" },
    { "player.carac.moral", "icon_moral" },
    { "player.carac.energy", "icon_energy" },
    { "player.carac.energySpeed", "icon_heals" },
    { "player.carac.trainingSpeed", "icon_training" },
    { "league.title", "menu_championship", "misc" },
    { "match.type.0", "menu_training", "misc" },
    { "match.type.2", "training_ball", "misc2" },
    { "team.carac.matchBonus", "bank_money_1", "misc" },
    { "guild.carac.warPoints", "menu_guild_war", "misc" },
    { "strategy.formation.title", "menu_schedule", "misc" },
    { "strategy.action.title", "menu_strategy", "misc" },
    { "strategy.type.offensive", "shirt_blue", "misc2" },
    { "strategy.type.defensive", "shirt_red", "misc2" },
    { "worldcup.auctions", "bank_recruitor_2", "misc" },
    { "worldcup.worldcup", "menu_worldcup", "misc" },
    { "worldcup.rewards", "bank_money_3", "misc" },
};

void VHelpItem::construct()
{
    Container::construct();
    auto& theme = G::theme();
    _background = &add<Image>(ScaleGridTexture(theme.texture("item_background_black_light"), { 1, 2, 2, 42 }));
    _pictureShadow = &add<Image>(theme.shadowTexture);
    _picture = &add<Image>();
    _emblem = &add<Image>();
    _title = put(createLeft(theme.textSettingsWhite, true)).get();
    _title->setWidth(TITLE_WIDTH);
    _title->setPosition(GAP, TOP);
    _description = put(createLeft(theme.textSettingsWhiteSmall, true)).get();
    _description->setX(TEXT_X);
    _picture->setPosition(TEXT_X, TOP);
    _pictureShadow->setPosition(TEXT_X - SHADOW, TOP - SHADOW);
}

// Returns the title of an entry. Steps without a title get their number.
static std::string titleOf(const std::string& field)
{
    if (G::lang().has(field))
        return G::lang().t(field);
    // For "strategy.action.new.3" without a title, this parses "3", and the title becomes the
    // number with a slash. In a key without a dot, rfind() + 1 wraps to 0, so the whole key is
    // parsed. A result of 0 leaves the title empty.
    const int step = parseInt(field.substr(field.rfind('.') + 1));
    return step ? G::lang().number(step) + "/" : "";
}

void VHelpItem::setData(const std::string& field, const Value& translationVars, bool odd)
{
    _background->setVisible(odd);
    _title->setText(titleOf(field));
    _description->setText(G::lang().t("help." + field, translationVars));
    showPicture(field);
    showEmblem(field);
    // Keeps the width, but lays out the row again. It has to come last, since the height depends
    // on the texts, the picture and the emblem set above.
    setW(w());
}

void VHelpItem::showEmblem(const std::string& field)
{
    const auto* const emblem = std::ranges::find(EMBLEMS, field, &Emblem::field);
    _emblem->setVisible(emblem != std::end(EMBLEMS));
    if (!_emblem->visible())
        return;
    _emblem->setTexture(G::theme().texture(emblem->texture, emblem->atlas));
    // Undoes the scaling for an earlier entry, as the height is compared with LARGEST_ICON next.
    _emblem->readjustSize();
    _emblem->setScale(1);
    const bool isIcon = _emblem->height() <= LARGEST_ICON;
    if (!isIcon)
        _emblem->scaleInBounds(toUint(TITLE_WIDTH), toUint(EMBLEM_HEIGHT));
    // An icon ends where the title column ends: at a width of 30 its X is 10 + 250 - 30 = 230. A
    // larger emblem starts at the left edge of the title.
    _emblem->setX(isIcon ? GAP + TITLE_WIDTH - _emblem->width() : GAP);
    // An icon is centred on the title, even if it is the taller one: 40 beside a title of 24 gives
    // 20 - 8 = 12.
    _emblem->setY(isIcon ? TOP + half(_title->height() - _emblem->height()) : TOP + _title->height() + GAP);
}

void VHelpItem::showPicture(const std::string& field)
{
    const auto texture = G::assets().getAtlasTexture("help", field);
    for (auto* part : { _picture, _pictureShadow })
        part->setVisible(bool(texture));
    _picture->setTexture(texture);
}

void VHelpItem::setW(double w)
{
    Container::setW(w);
    // A row 700 wide leaves 700 - 270 - 10 = 420 for the text. Below 280 the width stays at 0
    // instead of turning negative.
    const double width = std::max(0.0, w - TEXT_X - GAP);
    _description->setWidth(width);
    _description->setY(TOP);
    if (_picture->visible()) {
        _picture->setScale(1);
        _picture->readjustSize();
        // Shrinks a picture that is too wide, but doesn't enlarge a small one: with 420 available,
        // a width of 840 gives a scale of 0.5, and 300 keeps 1.
        _picture->setScale(std::min(1.0, width / _picture->width()));
        _pictureShadow->setSize(_picture->width() + 2 * SHADOW, _picture->height() + 2 * SHADOW);
        _description->setY(TOP + _picture->height() + GAP);
    }
    // The columns stand side by side, so the one that reaches lower decides the height. A hidden
    // emblem is left out, because it may still have the position and size from an earlier entry.
    const double told = std::max(_title->y() + _title->height(), _description->y() + _description->height());
    setH((_emblem->visible() ? std::max(told, _emblem->y() + _emblem->height()) : told) + 2 * GAP);
    _background->setSize(w, h());
}

}
