#include "server/competition/League.h"

#include "runtime/Numbers.h"
#include "server/competition/History.h"
#include "server/office/Inbox.h"
#include "server/office/Office.h"
#include "server/office/Rivals.h"
#include "server/store/Store.h"

#include <algorithm>
#include <map>
#include <tuple>

namespace server {

using core::WRITTEN;

constexpr auto SEASON = "league", MEMBER = "leagueOf";
constexpr std::size_t CLUBS = 14, COMPANIONS = 6;
// Time between the start of a season and its first matches.
constexpr double FIRST_MATCH = 2 * Time::HOUR;
constexpr int WIN = 3, DRAW = 1;
constexpr int YOUNGEST = 18;

const Fields& Season::fields() const
{
    static const Fields fields {
        { "leagueId", &Season::leagueId, WRITTEN },
        { "level", &Season::level, WRITTEN },
        { "startTime", &Season::startTime, WRITTEN },
        { "teams", &Season::teams, WRITTEN },
        { "matches", &Season::matches, WRITTEN },
    };
    return fields;
}

double Season::endTime() const { return startTime + days() * Time::DAY; }

Ref<Season> League::last(int teamId) const
{
    const Value leagueId = _office.store().load(MEMBER, teamId);
    return _office.store().read<Season>(SEASON, leagueId.toText());
}

Ref<Season> League::of(int teamId)
{
    // Clubs that nobody plays can be in the leagues of several managers. Each manager sees them in his own.
    if (const auto own = last(_office.club->teamId); own && std::ranges::count(own->teams, teamId))
        return own;
    const auto season = last(teamId);
    const bool isOn = season && season->endTime() > _office.now;
    // The manager's own call ends his season, and pays what it has earned.
    return isOn || (season && _office.isPlayed(teamId)) ? season : startSeason(teamId, _office.now);
}

std::vector<int> League::companions(int teamId, int level)
{
    std::vector<int> companions;
    if (const auto season = last(teamId))
        for (const int club : season->teams)
            if (!_office.isPlayed(club) && _office.levelOf(club) == level && companions.size() < COMPANIONS)
                companions.push_back(club);
    return companions;
}

Ref<Season> League::startSeason(int teamId, double startTime)
{
    auto& store = _office.store();
    const auto season = make<Season>();
    season->leagueId = _office.count("leagues");
    season->level = _office.levelOf(teamId);
    season->startTime = startTime;
    season->teams = companions(teamId, season->level);
    season->teams.push_back(teamId);
    const auto others
        = Rivals(_office).find(season->level, CLUBS - season->teams.size(), season->teams, season->leagueId);
    season->teams.insert(season->teams.begin(), others.begin(), others.end());
    for (const int club : season->teams) {
        // Looking at a club that nobody plays must not take others out of a running season.
        if (club != teamId && !_office.isPlayed(teamId) && isBusy(club))
            continue;
        if (_office.isPlayed(club))
            Fixtures(_office).forgetSeason(club);
        store.save(MEMBER, club, season->leagueId);
    }
    draw(*season, Fixture::League, startTime + FIRST_MATCH);
    store.save(SEASON, season->leagueId, *season);
    return season;
}

// Round-robin: the last club keeps its place, and the others rotate.
void League::draw(Season& season, Fixture::Type type, double firstMatch)
{
    Fixtures fixtures(_office);
    const auto& teams = season.teams;
    const int days = season.days();
    for (int day = 0; day < days; ++day)
        for (int pair = 0; pair <= days / 2; ++pair) {
            int dom = teams[std::size_t(pair ? (day + pair) % days : days)];
            int ext = teams[std::size_t((day - pair + days) % days)];
            if ((pair ? pair : day) % 2)
                std::swap(dom, ext);
            season.matches.push_back(fixtures.arrange(type, day + 1, firstMatch + day * Time::DAY, dom, ext)->matchId);
        }
}

std::vector<League::Row> League::table(const Season& season)
{
    std::map<int, Row> rows;
    for (const int teamId : season.teams)
        rows[teamId].teamId = teamId;
    for (const auto& match : Fixtures(_office).current(season.matches)) {
        if (!match->played)
            continue;
        const int lead = match->domScore - match->extScore;
        for (const auto& [teamId, goals] : { std::pair(match->dom, lead), std::pair(match->ext, -lead) }) {
            Row& row = rows[teamId];
            ++(goals > 0 ? row.wins : goals < 0 ? row.losses : row.draws);
            row.goals += goals;
            row.points += goals > 0 ? WIN : goals < 0 ? 0 : DRAW;
        }
    }
    std::vector<Row> table;
    for (const auto& [teamId, row] : rows)
        table.push_back(row);
    std::ranges::sort(
        table, {}, [](const Row& row) { return std::tuple(-row.points, -row.goals, -row.wins, row.teamId); });
    return table;
}

Value League::describe(const Season& season)
{
    Rivals rivals(_office);
    Value teams = Value::list();
    for (const Row& row : table(season))
        teams.push({ { "team", rivals.describe(row.teamId) }, { "wins", row.wins }, { "draws", row.draws },
            { "losses", row.losses }, { "goals", row.goals }, { "points", row.points } });
    const int day = std::clamp(int((_office.now - season.startTime) / Time::DAY), 0, season.days() - 1);
    return { { "leagueId", season.leagueId }, { "day", day }, { "duration", season.days() }, { "level", season.level },
        { "maxLevel", _office.rules["leagueRewards"].size() }, { "endTime", std::max(season.endTime(), _office.now) },
        { "teams", teams } };
}

void League::advance()
{
    const int own = _office.club->teamId;
    const auto season = last(own);
    if (!season) {
        startSeason(own, _office.now);
    } else if (season->endTime() <= _office.now) {
        conclude(*season);
        // After a long absence, the new season has begun at most a day ago.
        ageSquad(*season, startSeason(own, std::max(season->endTime(), _office.timeOfCall() - Time::DAY))->startTime);
    } else {
        ageSquad(*season, season->startTime);
    }
}

double League::prize(const Rules& rules, int level, int place)
{
    return (int(CLUBS) + 1 - place) * rules["leagueRewards"][level - 1].number(0);
}

// False for a club that has joined the league of another manager since this season. It rises with that league.
bool League::isLatest(const Season& season, int teamId) const
{
    return _office.store().load(MEMBER, teamId) == Value(season.leagueId);
}

bool League::isBusy(int teamId) const
{
    const auto season = last(teamId);
    return season && season->endTime() > _office.now;
}

// Clubs that are in no running season are preferred.
int League::substitute(const Season& season, int level, int seed) const
{
    constexpr std::size_t ASKED = 8;
    const auto clubs = Rivals(_office).find(level, ASKED, season.teams, seed);
    const auto idle = std::ranges::find_if_not(clubs, [this](int club) { return isBusy(club); });
    return idle == clubs.end() ? clubs.front() : *idle;
}

void League::conclude(const Season& season)
{
    auto& club = *_office.club;
    const auto& rules = _office.rules;
    const int top = int(rules["leagueRewards"].size()), level = std::clamp(season.level, 1, top);
    int place = 0, last = 0;
    for (const Row& row : table(season)) {
        History(_office).add(row.teamId, History::League, season.level, ++last, season.endTime());
        if (row.teamId == club.teamId)
            place = last;
        else if (const int next = rules.nextLevel(level, last);
            next > _office.levelOf(row.teamId) && isLatest(season, row.teamId))
            Rivals(_office).promote(row.teamId, next, substitute(season, next, row.teamId));
    }
    const double money = prize(rules, level, place);
    club.money += money;
    club.level = std::min(rules.nextLevel(level, place) + std::exchange(club.specialLevels, 0), top);

    auto inbox = _office.inbox();
    inbox.send("league.rewards", { { "position", place }, { "money", money } }, season.endTime());
    // The game expects the level below the new one.
    if (club.level > level)
        inbox.send("league.up", { { "position", place }, { "level", club.level - 1 } }, season.endTime());
    club.wearOut(season.endTime());
}

// With each year, players learn more slowly and get a new contract. The oldest ones retire, and young players replace
// them. A player who was on the market at the end of a season grows older when he joins a club.
void League::ageSquad(const Season& season, double latestStart)
{
    constexpr double LEARNS_ON = 0.97;
    for (const auto& player : std::vector(_office.club->players)) {
        if (!(player->birthday > 0))
            player->birthday = season.startTime;
        if (latestStart - player->birthday < season.days() * Time::DAY / 2)
            continue;
        player->birthday = latestStart;
        player->renewContract(_office.rules);
        player->trainingSpeed = nearest(100 * LEARNS_ON * player->trainingSpeed) / 100;
        if (++player->age < _office.rules.data("playerMaxAge"))
            continue;
        _office.hire(player->post, YOUNGEST);
        _office.release(player);
        _office.inbox().send("player.retire", { { "name", player->name } }, latestStart);
    }
}

}
