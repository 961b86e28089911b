/*
 * Shows which places of a league rise and what money each place earns. promotionText() chooses one
 * of three texts by how far clubs can still rise from the league's level. setup() puts that text
 * and the days that remain into the description, then splits the places between two columns.
 * resize() lays out both, and setup() ends with it because the columns start where the description
 * ends.
 */
#include "game/league/VLeaguePrizes.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/league/League.h"

namespace game {

static std::string places(unsigned first, unsigned last)
{
    const auto& lang = G::lang();
    return first == last
        ? LangUtils::place(lang, first)
        : lang.t(last == first + 1 ? "league.places.2" : "league.places", { { "first", first }, { "last", last } });
}

std::string promotionText(unsigned level, unsigned maxLevel)
{
    // These are running counts from the top, not sizes of groups. With counts of 1, 3 and 6, place
    // 1 rises by three levels, places 2 to 3 by two, and places 4 to 6 by one.
    const unsigned triple = C::LEAGUE_DOUBLE_SKIP(), twice = C::LEAGUE_SKIP(), once = C::LEAGUE_PROMOTED();
    // The subtraction is signed: with a best level of 2 and a difference of 3 it gives -1, which
    // no level is below, where unsigned numbers would wrap round.
    const bool canTriple = triple > 0 && int(level) < int(maxLevel) - int(C::LEAGUE_DOUBLE_SKIP_DIFF());
    // Each group of places begins after the group that rises further.
    const auto text = [&](const char* key, unsigned above2, unsigned above) {
        return G::lang().t(std::string("league.rewards.description") + key,
            Value::record({ { "promoted3", triple }, { "places3", places(1, triple) }, { "nextLevel3", level + 3 },
                { "promoted2", twice - above2 }, { "places2", places(above2 + 1, twice) }, { "nextLevel2", level + 2 },
                { "promoted", once - above }, { "places", places(above + 1, once) }, { "nextLevel", level + 1 } }));
    };
    if (canTriple)
        return text("3", triple, twice);
    if (level >= maxLevel)
        return {};
    // One level below the best, clubs can only rise by one, so the group for a single level begins
    // at place 1 and takes in the upper groups.
    return level + 1 < maxLevel ? text("2", 0, twice) : text("", 0, 0);
}

void VLeaguePrizes::construct()
{
    Container::construct();
    auto& theme = G::theme();
    _description = put(theme.createTextWhite());
    _description->setAutoSizeV(true);
    for (auto& column : _columns)
        column = put(theme.createListOf<VLeagueRewardItem>());
}

void VLeaguePrizes::setup(const League& league, const std::vector<int>& rewards)
{
    const auto promotion = promotionText(league.level, league.maxLevel);
    _description->setText((promotion.empty() ? "" : promotion + "\n")
        + G::lang().t("league.rewards.date", Value::record({ { "days", league.remainingDays() } })));
    std::array<std::vector<LeagueReward>, 2> rows;
    // The first half of the places goes left: with 8 teams, indexes 0 to 3 go left and 4 to 7
    // right.
    for (int place = 0; place < int(rewards.size()); ++place)
        rows[place < int(C::LEAGUE_TEAMS) / 2 ? 0 : 1].push_back({ .rank = place + 1,
            .reward = rewards[std::size_t(place)],
            .max = !league.canRise(2),
            .max2 = !league.canRise(3),
            .isBest = !league.canRise(1) });
    for (std::size_t column = 0; column < rows.size(); ++column)
        _columns[column]->show(rows[column]);
    // The size is the same, but a new text can have another height, which moves the columns.
    resize(w(), h());
}

void VLeaguePrizes::resize(double width, double height)
{
    Container::resize(width, height);
    const double gap = G::theme().gap;
    // The width comes first, since the height read below follows from how the text wraps.
    _description->setWidth(std::max(width, 1.0));
    const double top = _description->height() + gap, columnWidth = half(width - gap);
    for (std::size_t column = 0; column < _columns.size(); ++column) {
        _columns[column]->setPosition(double(column) * (columnWidth + gap), top);
        _columns[column]->resize(columnWidth, height - top);
    }
}

}
