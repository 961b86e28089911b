#include "server/competition/Fixtures.h"

#include "core/ObjectUtils.h"
#include "server/club/NewClub.h"
#include "server/competition/Contest.h"
#include "server/competition/WorldCups.h"
#include "server/office/Office.h"
#include "server/office/Rivals.h"
#include "server/store/Store.h"

#include <algorithm>
#include <limits>
#include <map>

namespace server {

using core::WRITTEN;

constexpr auto MATCH = "match", CALENDAR = "calendar", DUE = "due", NEWS = "matchNews";
constexpr std::size_t KEPT = 60; // matches in the calendar of a club
constexpr double NEVER_DUE = 1e15;

const Fields& Fixture::fields() const
{
    static const Fields fields {
        { "matchId", &Fixture::matchId, WRITTEN },
        { "type", &Fixture::type, WRITTEN },
        { "step", &Fixture::step, WRITTEN },
        { "startTime", &Fixture::startTime, WRITTEN },
        { "dom", &Fixture::dom, WRITTEN },
        { "ext", &Fixture::ext, WRITTEN },
        { "endTime", &Fixture::endTime, WRITTEN },
        { "played", &Fixture::played, WRITTEN },
        { "domScore", &Fixture::domScore, WRITTEN },
        { "extScore", &Fixture::extScore, WRITTEN },
        { "gains", &Fixture::gains, WRITTEN },
        { "money", &Fixture::money, WRITTEN },
        { "spectators", &Fixture::spectators, WRITTEN },
    };
    return fields;
}

void Fixtures::save(const Fixture& match) { _office.store().save(MATCH, match.matchId, match); }

// True for matches that stay in the calendar until the next season begins.
static bool isOfSeason(int type) { return type == Fixture::League || type == Fixture::Cup; }

// True for friendlies, and for finished matches that don't belong to the season. They are dropped from a full calendar.
bool Fixtures::canLeaveCalendar(const Value& matchId) const
{
    const auto match = load(matchId);
    return !match || match->type == Fixture::Friendly || (match->played && !isOfSeason(match->type));
}

Ref<Fixture> Fixtures::arrange(Fixture::Type type, int step, double startTime, int dom, int ext)
{
    const auto match = make<Fixture>();
    match->matchId = _office.count("matches");
    match->type = type;
    match->step = step;
    match->startTime = startTime;
    match->dom = dom;
    match->ext = ext;
    save(*match);
    noteDue(*match);
    auto& store = _office.store();
    // The manager who arranges such a match knows about it, but his opponent has to be told.
    const bool isAskedFor = type == Fixture::Challenge || type == Fixture::Friendly;
    for (const int club : { dom, ext }) {
        // A club that nobody plays needs no calendar for league matches, since the season lists them.
        const bool isPlayed = _office.isPlayed(club);
        if (type == Fixture::League && !isPlayed)
            continue;
        const Value calendar = store.load(CALENDAR, club);
        std::vector<Value> ids(calendar.items().begin(), calendar.items().end());
        ids.push_back(match->matchId);
        if (ids.size() > KEPT)
            if (const auto past
                = std::ranges::find_if(ids, [&](const Value& id) { return !isPlayed || canLeaveCalendar(id); });
                past != ids.end())
                ids.erase(past);
        store.save(CALENDAR, club, ids);
        if (isPlayed && !(isAskedFor && club == _office.club->teamId))
            store.save(NEWS, club, true);
    }
    return match;
}

Ref<Fixture> Fixtures::load(const Value& matchId) const
{
    return _office.store().read<Fixture>(MATCH, matchId.toText());
}

std::vector<Ref<Fixture>> Fixtures::calendarOf(int teamId) const
{
    std::vector<Ref<Fixture>> matches;
    const Value ids = _office.store().load(CALENDAR, teamId);
    for (const Value& id : ids.items())
        if (const auto match = load(id))
            matches.push_back(match);
    return matches;
}

Ref<Fixture> Fixtures::current(int matchId)
{
    const auto match = load(matchId);
    if (!match || match->played || match->nextTime() > _office.now)
        return match;
    playDue(match->dom);
    playDue(match->ext);
    // Clubs that nobody plays have no due matches, and the other club may have dropped this one from its calendar.
    const auto found = load(matchId);
    while (!found->played && found->nextTime() <= _office.now)
        advance(*found);
    return found;
}

std::vector<Ref<Fixture>> Fixtures::current(const std::vector<int>& matchIds)
{
    std::vector<Ref<Fixture>> matches;
    for (const int id : matchIds)
        if (const auto match = current(id))
            matches.push_back(match);
    return matches;
}

std::vector<Ref<Fixture>> Fixtures::of(int teamId)
{
    playDue(teamId);
    std::vector<Ref<Fixture>> matches;
    for (const auto& match : calendarOf(teamId))
        matches.push_back(current(match->matchId));
    std::ranges::sort(matches, {}, &Fixture::startTime);
    return matches;
}

// Saves the time of the match's next event for its clubs, so that playDue() needn't read their calendars before.
void Fixtures::noteDue(const Fixture& match)
{
    auto& store = _office.store();
    for (const int club : { match.dom, match.ext })
        if (_office.isPlayed(club))
            store.save(DUE, club, std::min(match.nextTime(), store.load(DUE, club).number(NEVER_DUE)));
}

void Fixtures::playDue(int teamId)
{
    if (_office.isPlayed(teamId))
        playUntil(teamId, { _office.now, std::numeric_limits<int>::max() });
}

// Plays the matches of a club in the order of time, since each one changes the clubs for the next. Before a match, the
// opponent plays everything up to that time.
void Fixtures::playUntil(int teamId, Event end)
{
    auto& store = _office.store();
    if (store.load(DUE, teamId).number(NEVER_DUE) > end.first)
        return;
    std::map<Event, Ref<Fixture>> coming;
    for (const auto& match : calendarOf(teamId))
        if (!match->played)
            coming.emplace(nextOf(*match), match);
    while (!coming.empty() && coming.begin()->first <= end) {
        const auto [event, match] = *coming.begin();
        coming.erase(coming.begin());
        for (const int club : { match->dom, match->ext }) {
            if (!_office.isPlayed(club))
                continue;
            if (club != teamId)
                playUntil(club, { event.first, event.second - 1 });
            _office.recordOf(club)->advance(_office.rules, event.first);
        }
        advance(*match);
        if (!match->played)
            coming.emplace(nextOf(*match), match);
    }
    store.save(DUE, teamId, coming.empty() ? NEVER_DUE : coming.begin()->first.first);
}

// Starts or ends a match. A match between two clubs that nobody plays does both at once.
void Fixtures::advance(Fixture& match)
{
    Contest contest(_office, match);
    const bool hasBegun = std::exchange(match.endTime, contest.endTime()) > 0;
    if (!hasBegun)
        contest.serveCards();
    const bool isSeen = _office.isPlayed(match.dom) || _office.isPlayed(match.ext);
    if (contest.isOver() && (hasBegun || !isSeen)) {
        match.played = true;
        match.domScore = contest.score(true);
        match.extScore = contest.score(false);
        match.gains = contest.payOut();
        if (isSeen)
            contest.savePlays();
    }
    save(match);
}

void Fixtures::choose(Fixture& match, int teamId, const Value& strategy)
{
    Contest(_office, match).choose(teamId, strategy);
    match.endTime = Contest(_office, match).endTime();
    save(match);
    noteDue(match);
}

void Fixtures::forgetSeason(int teamId)
{
    Value kept = Value::list();
    for (const auto& match : calendarOf(teamId))
        if (!isOfSeason(match->type))
            kept.push(match->matchId);
    _office.store().save(CALENDAR, teamId, kept);
}

bool Fixtures::takeNews()
{
    auto& store = _office.store();
    const int own = _office.club->teamId;
    bool hasNews = false;
    for (const int team : { own, WorldCups::nationOf(store, own) })
        if (store.load(NEWS, team).flag()) {
            store.remove(NEWS, team);
            hasNews = true;
        }
    return hasNews;
}

Value Fixtures::describeSide(int teamId, int score, const Value& gains)
{
    Value side = core::ObjectUtils::extend(Rivals(_office).describe(teamId), gains);
    side.set("score", score);
    const int own = _office.club->teamId;
    const bool isOwn = teamId == own || (teamId >= NATIONS && teamId == WorldCups::nationOf(_office.store(), own));
    if (!isOwn)
        for (const auto* earned : { "spectatorsEarned", "moneyEarned" })
            side.remove(earned);
    return side;
}

Value Fixtures::describe(const Fixture& match)
{
    return { { "matchId", match.matchId }, { "type", match.type }, { "step", match.step },
        { "startTime", match.startTime }, { "running", match.isRunning(_office.now) },
        { "dom", describeSide(match.dom, match.domScore, match.gains["dom"]) },
        { "ext", describeSide(match.ext, match.extScore, match.gains["ext"]) } };
}

Value Fixtures::describe(const std::vector<Ref<Fixture>>& matches)
{
    return { { "matches", listOf(matches, [&](const auto& match) { return describe(*match); }) } };
}

}
