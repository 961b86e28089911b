#include "game/match/VMatches.h"

#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/match/Match.h"
#include "game/match/VMatchItem.h"
#include "game/team/Team.h"
#include "game/view/placeInside.h"
#include "ui/Image.h"

#include <algorithm>
#include <climits>

namespace game {

static bool isMonday(double time) { return TimeUtils::localTime(time).tm_wday == 1; }

static bool isLeague(const Ref<Match>& match) { return match->type == Match::TYPE_LEAGUE; }

VMatches::Matches VMatches::addSeparators(const Matches& matches)
{
    constexpr int NEAR = 2; // days from today that get a title each
    const auto league = std::ranges::find_if(matches, isLeague);
    Matches rows;
    const auto separate = [&](double time, int step) {
        const auto row = make<Match>();
        row->startTime = time;
        row->step = step;
        rows.push_back(row);
    };
    std::optional<int> lastDay;
    int leagueDay = 0;
    for (const auto& match : matches) {
        const int day = match->diffDays();
        if (day != lastDay) {
            const int leagueStart = league == matches.end() ? INT_MAX : (*league)->diffDays();
            if (day >= -1 && day <= NEAR)
                separate(match->startTime, 0);
            else if (day == leagueStart || (day > leagueStart && isMonday(match->startTime)))
                separate(match->startTime, leagueDay);
        }
        rows.push_back(match);
        lastDay = day;
        if (isLeague(match))
            leagueDay = match->step;
    }
    return rows;
}

int VMatches::centerIndex(const Matches& rows)
{
    const auto next
        = std::ranges::find_if(rows, [](const auto& match) { return match->matchId && !match->finished(); });
    return int(std::min(next - rows.begin(), std::ssize(rows) - 1));
}

void VMatches::fillAround(ListOf<Match>& list, const Rectangle& area, int next)
{
    // Before the first layout, the row couldn't be centered yet.
    const bool centers
        = list.h() != area.height && (list.h() < G::theme().listItemHeight || list.getItemRenderer(next));
    fill(list, area);
    if (centers)
        list.centerAt(next);
}

void VMatches::init()
{
    VPage::init();
    auto& theme = G::theme();
    _television = add<Image>(theme.texture("menu_tv", "misc"));
    _none = put(theme.createTextWhite());
    _leagueNote = put(theme.createTextWhite());
    _leagueNote->setText(G::lang().t("league.comingSoon"));
    _list = put(theme.createListOf<VMatchItem>());
    _list->select = [this](const Ref<Match>& match) {
        if (match->matchId)
            _selectFn(match);
    };
    cleanup();
}

void VMatches::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.live.applyTo(_live);
    data.matches.applyTo(_matches);
    data.selectFn.applyTo(_selectFn);
    _none->setText(G::lang().t(_live ? "match.running.none" : "match.schedule.none"));
    _none->setVisible(_matches.empty());
    _television->setVisible(_live && _matches.empty());
    const auto rows = _live ? _matches : addSeparators(_matches);
    _list->refill(rows, centerIndex(rows));
    _leagueNote->setVisible((!_team || _team->me) && !_live && !leagueInProgress());
}

bool VMatches::leagueInProgress() const
{
    return std::ranges::any_of(_matches, [](const auto& match) { return isLeague(match) && !match->finished(); });
}

void VMatches::layOut(Room inner)
{
    Room below = inner;
    spread(*_none, below.takeTop(_none->height()));
    placeInside(*_television, below, GROWN);
    if (_leagueNote->visible())
        spread(*_leagueNote, inner.takeBottom(_leagueNote->height(), G::theme().gap));
    fillAround(*_list, inner, centerIndex(_live ? _matches : addSeparators(_matches)));
}

void VMatches::cleanup()
{
    VPage::cleanup();
    _team = nullptr;
    _live = false;
    _list->show({});
    for (auto* const part : each(_television, _none, _leagueNote))
        part->setVisible(false);
}

}
