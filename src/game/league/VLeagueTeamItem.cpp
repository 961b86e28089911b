/*
 * Shows a club's place, name and figures as a row of a league's table. One list of columns serves
 * both construct(), which creates them, and show(), which fills them. The colours of the place
 * depend on the league, which the row asks of the page that holds it.
 */
#include "game/league/VLeagueTeamItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/league/League.h"

#include <functional>

namespace game {

// Makes a separate function for each figure, so that a column can hold it as a plain value.
template <auto figure> static std::string text(const LeagueTeam& row)
{
    return G::lang().number(std::invoke(figure, row));
}

constexpr double COLUMN_WIDTH = 50;
constexpr double SCROLLBAR_ROOM = 10; // keeps the scrollbar off the last digits
constexpr Column<LeagueTeam> COLUMNS[] {
    { "league.cols.matches", COLUMN_WIDTH, text<&LeagueTeam::matches> },
    { "league.cols.wins", COLUMN_WIDTH, text<&LeagueTeam::wins> },
    { "league.cols.draws", COLUMN_WIDTH, text<&LeagueTeam::draws> },
    { "league.cols.losses", COLUMN_WIDTH, text<&LeagueTeam::losses> },
    { "league.cols.goalAverage", COLUMN_WIDTH, text<&LeagueTeam::goals> },
    { "league.cols.score", COLUMN_WIDTH, text<&LeagueTeam::points> },
};

void VLeagueTeamItem::construct()
{
    VTeamItem::construct();
    _rank = &add<VLeagueRanking>();
    _rank->setPosition(padding, half(h() - _rank->h()));
    _name->setX(_rank->x() + _rank->w() + G::theme().gap);
    addColumns(COLUMNS);
    padding += SCROLLBAR_ROOM; // from now on, only the columns depend on it
}

void VLeagueTeamItem::show(const Ref<LeagueTeam>& row)
{
    // Kept even if null, since update() shows it again.
    _row = row;
    setTeam(row ? row->team : nullptr);
    showColumns(COLUMNS, row);
    _rank->setVisible(bool(row));
    if (!row)
        return;
    // Without a holder or a league, all colours are allowed.
    const auto* const table = holder<LeagueHolder>();
    const auto* const shown = table ? table->shownLeague() : nullptr;
    _rank->firstBlue = !shown || shown->canRise(1);
    _rank->firstGreen = !shown || shown->canRise(2);
    _rank->firstOrange = !shown || shown->canRise(3);
    // `ranking` counts from 0, places from 1.
    _rank->setRank(row->ranking + 1);
}

}
