/*
 * Draws a row of a schedule either as a match or as a title, with parts that construct() builds
 * once for both. show() chooses by the match's id which parts are visible and leaves the rest to
 * showSeparator() or showMatch(). While a match is shown, its signalUpdated runs show() again, so
 * that the row keeps up with it. setW() shares out the width to the right of the type's badge.
 */
#include "game/match/VMatchItem.h"

#include "core/Lang.h"
#include "core/StringUtils.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/match/Match.h"
#include "game/team/VTeamName.h"

namespace game {

constexpr double DATE_WIDTH = 100;
constexpr int WEEK = 7;

// Both are parts of texture names: the icon follows "icon_" in the atlas "main", and the colour is
// added to "position_background".
struct Badge {
    const char* icon;
    const char* color;
};
// Badges by the type of the match.
constexpr std::array<Badge, 8> BADGES { { { "training", "_yellow" }, { "championship", "_red" },
    { "friends", "_green" }, { "tournament", "_blue" }, { "war", "_orange" }, { "hcup", "_purple" }, { "", "" },
    { "worldcup", "_purple" } } };

static Badge badgeOf(int type)
{
    // A type outside the table gets empty names, as type 6 does, which means the plain background
    // without a colour.
    return type >= 0 && type < int(BADGES.size()) ? BADGES[std::size_t(type)] : Badge { "", "" };
}

void VMatchItem::construct()
{
    VItem::construct();
    _title = addText(HorizontalAlign::Center);
    _date = addText(HorizontalAlign::Left);
    _date->setX(padding);
    _date->setWidth(DATE_WIDTH);
    _typeBackground = &add<Image>(G::theme().texture("position_background"));
    _typeBackground->setPosition(padding + DATE_WIDTH + spacing, half(h() - _typeBackground->height()));
    _type = &add<Image>(G::assets().emptyTexture);
    _dom = &add<VTeamName>();
    // The home label is aligned to the right, towards the score in the middle of the row.
    _dom->label().setSettings(_dom->label().settings().aligned(HorizontalAlign::Right));
    _ext = &add<VTeamName>();
    _ext->alignRight = true;
    _score = &add<VMatchScore>();
    for (auto* part : each<Container>(_dom, _ext, _score))
        part->setY(half(h() - part->h()));
}

// Matches of others are made anew for each load.
bool VMatchItem::isSame(const Object* former, const Object* item) const
{
    // Ids are compared instead of pointers, so a match that was loaded again still counts as the
    // same. Null counts as 0, like a title.
    const auto idOf = [](const Object* match) { return match ? static_cast<const Match*>(match)->matchId : 0; };
    return idOf(former) == idOf(item);
}

void VMatchItem::show(const Ref<Match>& match)
{
    VItem::setData(match);
    const bool isSeparator = match && !match->matchId;
    // Titles and empty rows get an empty handle, as they have no match to follow.
    _onMatch = match && !isSeparator ? match->signalUpdated.listen(life(), [this, match] { show(match); }) : Handle();
    _title->setVisible(isSeparator);
    for (auto* part : each(_date, _dom, _ext, _score))
        part->setVisible(!isSeparator);
    // An empty row hides the badge as well, but its date, names and score stay visible, and
    // showMatch() gives them empty contents.
    for (auto* part : { _typeBackground, _type })
        part->setVisible(match && !isSeparator);
    if (isSeparator)
        showSeparator(*match);
    else
        showMatch(match);
}

void VMatchItem::showSeparator(const Match& day)
{
    constexpr int LATER = 2;
    background()->setTexture(G::theme().texture("item_background_blue_light"));
    const int days = day.diffDays();
    const auto& lang = G::lang();
    // Days from -1 to 1 show their date, day 2 shows "later", and all others, even those before
    // -1, show a week. The integer division rounds up to whole weeks before 1 is added: step 0
    // gives 1, steps 1 to 7 give 2, and step 8 gives 3.
    _title->setText(days >= -1 && days < LATER ? StringUtils::ucfirst(day.getDate())
            : days == LATER
            ? lang.t("match.schedule.later")
            : lang.t("match.schedule.week", Value::record({ { "n", (day.step + WEEK - 1) / WEEK + 1 } })));
}

void VMatchItem::showMatch(const Ref<Match>& match)
{
    _date->setText(match ? match->getRowDateTime() : "");
    _dom->setTeam(match ? match->dom->team : nullptr);
    _ext->setTeam(match ? match->ext->team : nullptr);
    _score->setMatch(match);
    // The badge keeps its former textures here, which doesn't matter because show() has hidden it.
    if (!match)
        return;
    const Badge badge = badgeOf(match->type);
    _typeBackground->setTexture(G::theme().texture(std::string("position_background") + badge.color));
    const auto icon = G::assets().getAtlasTexture("main", std::string("icon_") + badge.icon);
    _type->setTexture(icon ? icon : G::assets().emptyTexture);
    // Icons may differ in size, so the image takes the size of its new texture before it is
    // centred on the background.
    _type->readjustSize();
    _type->setX(_typeBackground->x() + half(_typeBackground->width() - _type->width()));
    _type->setY(half(h() - _type->height()));
}

void VMatchItem::setW(double w)
{
    VItem::setW(w);
    const double left = _typeBackground->x() + _typeBackground->width() + spacing, right = w - padding;
    // The score is centred in the room that is left, and each name gets the space on its side.
    // From 150 to 450, the score starts at (150 + 450 - 60) / 2 = 270 and ends at 330.
    _score->setX(half(left + right - VMatchScore::WIDTH));
    _dom->setX(left);
    _dom->setW(_score->x() - spacing - left);
    _ext->setX(_score->x() + VMatchScore::WIDTH + spacing);
    _ext->setW(right - _ext->x());
    _title->setX(left);
    _title->setWidth(right - left);
}

}
