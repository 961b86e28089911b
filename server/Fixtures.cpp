/*
 * Keeps the matches of the clubs in the store, each under its id, with a calendar of ids for each
 * club. arrange() enters a match for both sides and notes when the next one is due and that there
 * is news. find() works out a match that has started and stores the result once it is over, so all
 * that goes through find() or of() may write to the store. settle() uses the due time to leave the
 * calendar alone until something has begun.
 */
#include "server/Fixtures.h"

#include "runtime/Numbers.h"
#include "server/Contest.h"
#include "server/Office.h"
#include "server/Rivals.h"
#include "server/Store.h"
#include "server/WorldCups.h"

#include <algorithm>

namespace server {

using core::WRITTEN;

constexpr auto MATCH = "match", CALENDAR = "calendar", DUE = "due", NEWS = "matchNews";
constexpr std::size_t KEPT = 60; // of a club

// These names are the keys of stored matches; a renamed one would not be found in those saved
// before.
const Fields& Fixture::fields() const
{
    static const Fields fields {
        { "matchId", &Fixture::matchId, WRITTEN },
        { "type", &Fixture::type, WRITTEN },
        { "step", &Fixture::step, WRITTEN },
        { "startTime", &Fixture::startTime, WRITTEN },
        { "dom", &Fixture::dom, WRITTEN },
        { "ext", &Fixture::ext, WRITTEN },
        { "played", &Fixture::played, WRITTEN },
        { "domScore", &Fixture::domScore, WRITTEN },
        { "extScore", &Fixture::extScore, WRITTEN },
        { "gains", &Fixture::gains, WRITTEN },
        { "money", &Fixture::money, WRITTEN },
        { "spectators", &Fixture::spectators, WRITTEN },
    };
    return fields;
}

void Fixtures::save(const Fixture& match)
{
    _office.store().save(MATCH, std::to_string(match.matchId), match.toJSON());
}

// Others bring something, and nobody misses them because of many friendlies.
bool Fixtures::isForgotten(const Value& matchId) const
{
    // A record that is gone counts as forgotten, too, so its id is among those that may make room
    // in a calendar.
    const Value match = _office.store().load(MATCH, matchId.toText());
    return !match.isRecord() || match["played"].flag() || match["type"] == Value(int(Fixture::Friendly));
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
    // Saved before the calendars are touched, as isForgotten() may load this match from the store
    // below.
    save(*match);
    auto& store = _office.store();
    // The manager knows of a match that he has just asked for, his opponent doesn't.
    const bool isAskedFor = type == Fixture::Challenge || type == Fixture::Friendly;
    for (const int club : { dom, ext }) {
        // Where nobody plays the league itself knows its matches.
        if (type == Fixture::League && !_office.isPlayed(club))
            continue;
        const auto teamId = std::to_string(club);
        const Value calendar = store.load(CALENDAR, teamId);
        std::vector<Value> ids(calendar.items().begin(), calendar.items().end());
        ids.push_back(match->matchId);
        // Only the first id that can be spared goes, and just from the calendar; the match itself
        // stays stored. When none can be spared the calendar grows beyond KEPT.
        if (ids.size() > KEPT)
            if (const auto past = std::ranges::find_if(ids, [&](const Value& id) { return isForgotten(id); });
                past != ids.end())
                ids.erase(past);
        store.save(CALENDAR, teamId, ids);
        // The due time only moves forward to an earlier kick-off here. Without one in the store,
        // that of this match is taken.
        store.save(DUE, teamId, std::min(startTime, store.load(DUE, teamId).number(startTime)));
        if (_office.isPlayed(club) && !(isAskedFor && club == _office.club->teamId))
            store.save(NEWS, teamId, true);
    }
    return match;
}

Ref<Fixture> Fixtures::find(int matchId)
{
    const Value stored = _office.store().load(MATCH, std::to_string(matchId));
    if (!stored.isRecord())
        return nullptr;
    const auto match = core::JSONUtils::fromJSON(make<Fixture>(), stored);
    // A match that has begun but isn't over is returned as not played and nothing is saved, so the
    // next call works it out again.
    if (!match->played && match->startTime <= _office.now) {
        Contest contest(_office, *match);
        if (contest.isOver()) {
            match->played = true;
            match->domScore = contest.score(true);
            match->extScore = contest.score(false);
            match->gains = contest.reward();
            // From now on the stored result is used and no Contest is made for this match.
            save(*match);
        }
    }
    return match;
}

std::vector<Ref<Fixture>> Fixtures::of(int teamId)
{
    std::vector<Ref<Fixture>> matches;
    const Value ids = _office.store().load(CALENDAR, std::to_string(teamId));
    // An id without a stored match is skipped. Those that are due are played on the way.
    for (const Value& id : ids.items())
        if (const auto match = find(whole(id)))
            matches.push_back(match);
    std::ranges::sort(matches, {}, [](const auto& match) { return match->startTime; });
    return matches;
}

void Fixtures::settle()
{
    auto& store = _office.store();
    const auto own = std::to_string(_office.club->teamId);
    const Value due = store.load(DUE, own);
    // Without a due time nothing was arranged, and before it nothing can have begun; both spare
    // loading the calendar.
    if (!due.isNumber() || due.number() > _office.now)
        return;
    double next = NEVER;
    // The call of of() plays what is due. A match still running keeps its kick-off in the past as
    // the due time, so the next call looks at it again.
    for (const auto& match : of(_office.club->teamId))
        if (!match->played)
            next = std::fmin(next, match->startTime);
    store.save(DUE, own, next);
}

void Fixtures::forgetSeason(int teamId)
{
    // Takes only ids off the calendar; the matches can still be found by them. Those of other
    // competitions and of managers stay, now in order of time.
    Value kept = Value::list();
    for (const auto& match : of(teamId))
        if (match->type != Fixture::League && match->type != Fixture::Cup)
            kept.push(match->matchId);
    _office.store().save(CALENDAR, std::to_string(teamId), kept);
}

bool Fixtures::hasNews()
{
    auto& store = _office.store();
    const int own = _office.club->teamId;
    bool hasNews = false;
    // Goes through both the club and its nation even after a hit: a flag left behind would be told
    // as news a second time.
    for (const int team : { own, WorldCups::nationOf(store, own) })
        if (const auto teamId = std::to_string(team); store.load(NEWS, teamId).flag()) {
            store.remove(NEWS, teamId);
            hasNews = true;
        }
    return hasNews;
}

Value Fixtures::describeSide(int teamId, int score, const Value& gains)
{
    Value side = Rivals(_office).describe(teamId);
    side.set("score", score);
    const int own = _office.club->teamId;
    // The matches of the manager's nation count as his own, so he sees what they earned.
    const bool isOwn = teamId == own || (teamId >= NATIONS && teamId == WorldCups::nationOf(_office.store(), own));
    // Both sides' spectators and gear are shown to everybody, the earnings further down only for
    // the own side.
    for (const auto* shown : { "spectatorsStart", "matchGears" })
        if (gains.has(shown))
            side.set(shown, gains[shown]);
    if (isOwn)
        for (const auto* earned : { "spectatorsEarned", "moneyEarned" })
            if (gains.has(earned))
                side.set(earned, gains[earned]);
    return side;
}

Value Fixtures::describe(const Fixture& match)
{
    // Whether it is running is worked out from the clock at each call, not stored.
    return { { "matchId", match.matchId }, { "type", match.type }, { "step", match.step },
        { "startTime", match.startTime }, { "running", match.startTime <= _office.now && !match.played },
        { "dom", describeSide(match.dom, match.domScore, match.gains["dom"]) },
        { "ext", describeSide(match.ext, match.extScore, match.gains["ext"]) } };
}

Value Fixtures::describe(const std::vector<Ref<Fixture>>& matches)
{
    Value list = Value::list();
    for (const auto& match : matches)
        list.push(describe(*match));
    return { { "matches", list } };
}

}
