/*
 * Turns two clubs into rows of text, one for each entry of FIGURES, and hands them to a list.
 * setup() stores the clubs and listens to their updates. Both setup() and such an update end in
 * update(), which builds all rows anew. The height follows from the number of entries, so it stays
 * the same while the list is empty.
 */
#include "game/team/VTeamComparison.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/team/Team.h"
#include "game/team/VTeamComparisonItem.h"

namespace game {

static std::string age(const Team& team)
{
    const double years = team.averageAge();
    // The row shows "?" only for a text that is exactly "NaN", so an unset age must not get a
    // suffix.
    return LangUtils::rounded(G::lang(), years) + (isSet(years) ? " " + G::lang().t("player.carac.ageSuffix") : "");
}

struct Compared {
    std::string name;
    std::string icon;
    // A plain function pointer, so the lambdas below can't capture anything.
    std::string (*text)(const Team& team);
};
static const std::vector<Compared> FIGURES {
    // Nations are not ranked.
    { "lib.general.ranking", "icon_ranking",
        [](const Team& team) { return team.ranking ? G::lang().number(team.ranking) : "-"; } },
    { "lib.general.level", "icon_championship", [](const Team& team) { return G::lang().number(team.level); } },
    { "team.carac.quality", "icon_quality",
        [](const Team& team) { return LangUtils::rounded(G::lang(), team.averageQuality()); } },
    { "team.carac.age", "", age },
    { "team.carac.fans", "icon_fans", [](const Team& team) { return G::lang().number(team.spectators()); } },
};

void VTeamComparison::construct()
{
    Container::construct();
    _list = put(G::theme().createListOf<VTeamComparisonItem>());
    _list->setTouchable(false);
    setH(double(FIGURES.size()) * Theme::listItemHeight);
    _list->setH(h());
}

void VTeamComparison::setup(const Data& data)
{
    data.team1.applyTo(_teams[0]);
    data.team2.applyTo(_teams[1]);
    // A side without a club gets an empty Handle in place of the one for its former club.
    for (const std::size_t side : { 0, 1 })
        _onTeams[side] = _teams[side] ? _teams[side]->signalUpdated.listen(life(), [this] { update(); }) : Handle();
    update();
}

void VTeamComparison::cleanup()
{
    Container::cleanup();
    setup({ .team1 = nullptr, .team2 = nullptr });
}

void VTeamComparison::update()
{
    std::vector<Ref<TeamFigure>> rows;
    // With only one club there is nothing to compare, so the list gets no rows.
    if (_teams[0] && _teams[1])
        for (const auto& figure : FIGURES) {
            const auto row = make<TeamFigure>();
            row->name = figure.name;
            row->values = { figure.text(*_teams[0]), figure.text(*_teams[1]) };
            row->icon = figure.icon;
            rows.push_back(row);
        }
    _list->show(rows);
}

void VTeamComparison::setW(double w)
{
    Container::setW(w);
    _list->setW(w);
}

}
