/*
 * Shows a club's line in a league table, or the column titles if the item isn't a LeagueTeam.
 * COLUMNS drives both cases: setData() takes either the figure or the title from it, and setW()
 * aligns the texts. The colours of the rank depend on the league, which league() finds through the
 * views above the row.
 */
#include "game/competition/VLeagueTeamItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/competition/League.h"
#include "game/team/Team.h"

namespace game {

struct Column {
    const char* title;
    int (*figure)(const LeagueTeam& row);
};
// The number of entries must match the size of _columns, because loops over COLUMNS index both.
constexpr std::array<Column, 6> COLUMNS { {
    { "matches", [](const LeagueTeam& row) { return row.matches(); } },
    { "wins", [](const LeagueTeam& row) { return row.wins; } },
    { "draws", [](const LeagueTeam& row) { return row.draws; } },
    { "losses", [](const LeagueTeam& row) { return row.losses; } },
    { "goalAverage", [](const LeagueTeam& row) { return row.goals; } },
    { "score", [](const LeagueTeam& row) { return row.points; } },
} };
constexpr double TEXT_WIDTH = 40;

VLeagueTeamItem::VLeagueTeamItem()
{
    columnWidth = 50;
    columnNumber = COLUMNS.size();
}

void VLeagueTeamItem::construct()
{
    VTeamItem::construct();
    _rank = &add<VLeagueRanking>();
    _rank->setX(padding);
    _rank->setY(half(h() - _rank->h()));
    _name->setX(_rank->x() + _rank->w() + G::theme().gap);
    for (auto& column : _columns)
        (column = addText(HorizontalAlign::Right))->setWidth(TEXT_WIDTH);
}

// Climbs from the list to the nearest LeagueHolder. The result is null if there is none, or if the
// holder shows no league.
const League* VLeagueTeamItem::league() const
{
    for (DisplayObject* above = list(); above; above = above->parent())
        if (const auto* const holder = dynamic_cast<LeagueHolder*>(above))
            return holder->shownLeague();
    return nullptr;
}

void VLeagueTeamItem::setData(Ref<Object> item)
{
    _row = dynamic_cast<LeagueTeam*>(item.get());
    VTeamItem::setData(_row ? _row->team : nullptr);
    _rank->setVisible(bool(_row));
    const auto& lang = G::lang();
    for (std::size_t n = 0; n < COLUMNS.size(); ++n)
        _columns[n]->setText(
            _row ? lang.number(COLUMNS[n].figure(*_row)) : lang.t(std::string("league.cols.") + COLUMNS[n].title));
    if (!_row)
        return;
    const auto* const shown = league();
    // Without a known league both colours stay on.
    _rank->firstGreen = !shown || !shown->isTop();
    _rank->firstOrange = !shown || !shown->isNearTop();
    _rank->setRank(_row->ranking + 1);
}

// A title row has a null _row, so this writes the titles again.
void VLeagueTeamItem::update() { setData(_row); }

void VLeagueTeamItem::setW(double w)
{
    VTeamItem::setW(w);
    // Puts the right edge of each text on that of its column: 40 wide in a column of 50, it starts
    // 10 after the column.
    for (unsigned n = 0; n < COLUMNS.size(); ++n)
        _columns[n]->setX(columnX(n) + columnWidth - TEXT_WIDTH);
}

}
