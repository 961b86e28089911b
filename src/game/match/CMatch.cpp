/*
 * Turns the server's replies into Match objects and keeps the rest of the game in step with them.
 * Replies go through handleMatch(), which updates a known object rather than making a second one,
 * and tells its listeners. loadMatches() replaces the club's schedule, while matches that turn up
 * in other replies are added to it one by one. getMatches() loads through the cache and then
 * updates the timer, the live runners, the push messages and the count of unseen matches, so other
 * methods also call it just for these effects.
 */
#include "game/match/CMatch.h"

#include "core/ArrayUtils.h"
#include "core/Log.h"
#include "core/TimeUtils.h"
#include "framework/MiniGameErrors.h"
#include "framework/MiniGameMember.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CPush.h"
#include "game/CServer.h"
#include "game/CSound.h"
#include "game/CUI.h"
#include "game/G.h"
#include "game/ZKMember.h"
#include "game/facebook/CFacebook.h"
#include "game/field/CField.h"
#include "game/field/CMatchRunner.h"
#include "game/field/Field.h"
#include "game/league/CLeague.h"
#include "game/team/CTeam.h"
#include "game/worldcup/CWorldCup.h"
#include "runtime/Sort.h"

#include <algorithm>
#include <ranges>

namespace game {

constexpr auto SEEN = "lastSeenMatchTime";
constexpr const char* SIDES[] { "dom", "ext" };

void CMatch::construct()
{
    cmain.cteam->mergeBy<Match>(
        [this](const Value& json, const Ref<Match>& known) { return handleMatch(json, known); });
}

void CMatch::onDispose()
{
    CCache::onDispose();
    matches.clear();
    _own.clear();
}

Ref<Match> CMatch::handleMatch(Value json, Ref<Match> match)
{
    // A match given by the caller takes precedence. The map holds weak references, so lock()
    // returns null for a match that nobody uses any more, and a new object takes its place.
    if (const auto known = _own.find(idIn(json, "matchId")); !match && known != _own.end())
        match = known->second.lock();
    if (!match)
        match = make<Match>();
    const Value machine { { "teamId", 0 }, { "name", "BOT" } };
    for (const auto* side : SIDES)
        if (!json[side])
            json.set(side, machine);
    // Lists have the score 0:0 for a running match, which must not replace the known score.
    const auto none = [&](const char* side) { return json[side]["score"] == Value(0); };
    // Only 0:0 is dropped. At 1:0, both sides keep the score of the list.
    if (json["running"] && none("dom") && none("ext"))
        for (const auto* side : SIDES)
            json.at(side).remove("score");
    match->fromJSON(json, cmain.cteam->provider());
    match->readTime = TimeUtils::now();
    // Comes after fromJSON(), which fills in the id. Matches of other clubs aren't kept here, so
    // reading one again without passing its object makes a new one.
    if (match->own())
        _own[match->matchId] = match;
    match->signalUpdated.dispatch();
    return match;
}

CMatch::Matches CMatch::handleMatches(const Value& json, bool isSchedule)
{
    Matches list;
    bool hasNews = false;
    for (const Value& item : json["matches"].items()) {
        // Must be asked before handleMatch(), which enters the id into `_own` itself.
        const bool isKnown = _own.contains(idIn(item, "matchId"));
        const auto& match = list.emplace_back(handleMatch(item));
        if (isSchedule || isKnown || !match->own())
            continue;
        addToMatches(match);
        hasNews = true;
    }
    // Runs once, after all new matches are in the list. The schedule never gets here; otherwise
    // getMatches(), loadMatches() and this method could go on calling each other.
    if (hasNews)
        getMatches().silent();
    return list;
}

// Keeps the list sorted, since findNextMatch() takes the first match without a result.
void CMatch::addToMatches(const Ref<Match>& match)
{
    ArrayUtils::addOnce(matches, match);
    sortMatches(matches);
}

Ref<Match> CMatch::handleNewMatch(const Value& json)
{
    const auto match = handleMatch(json);
    addToMatches(match);
    // Called for its effects only: the new match may be the next one to announce.
    getNextMatch().silent();
    return match;
}

Ref<Match> CMatch::findNextMatch(const Matches& list)
{
    const auto next = std::ranges::find_if(list, [](const auto& match) { return !match->hasResult(); });
    return next == list.end() ? nullptr : *next;
}

CMatch::Matches& CMatch::sortMatches(Matches& list, bool desc)
{
    sortStable(list, [=](const auto& one, const auto& other) {
        return desc ? one->startTime > other->startTime : one->startTime < other->startTime;
    });
    return list;
}

bool CMatch::isPlaying(const Ref<Team>& team) const
{
    return std::ranges::any_of(matches,
        [&](const auto& match) { return match->running && (match->dom->team == team || match->ext->team == team); });
}

Promise<CMatch::Matches> CMatch::getMatches(bool forceReload)
{
    log<CMatch>().info("getMatches");
    co_await getData([this] { return loadMatches(); }, false, forceReload);
    const Matches list = matches; // includes matches that were arranged since the list was loaded
    // If the next match starts at 18:00, those without a result that start before 19:00 get a
    // runner, and one at 19:00 doesn't yet.
    if (const auto next = findNextMatch(list)) {
        cmain.cui->showNextMatch(next);
        // Other matches may begin while the next one is live, which takes less than an hour. Later ones get a runner
        // when it has ended.
        for (const auto& match : list)
            if (!match->hasResult() && match->startTime < next->startTime + C::HOUR)
                cmain.cfield->runLiveMatch(match);
        // The loop has already passed `next` to runLiveMatch(), too. This call fetches its runner
        // for the time of the field.
        cmain.cui->updateNextMatchTimer(*next, cmain.cfield->runLiveMatch(next)->field->time);
    } else {
        cmain.cui->showNextLeague().silent();
    }
    cmain.cpush->matches(list);
    checkUnseenMatches();
    co_return list;
}

Promise<Ref<Match>> CMatch::getNextMatch() { co_return findNextMatch(co_await getMatches()); }

Promise<CMatch::Matches> CMatch::loadMatches(Ref<Team> team)
{
    log<CMatch>().info("loadMatches");
    const bool isOwn = !team || team == cmain.team;
    if (isOwn)
        resetUpdateTime();
    const Value json = co_await server().loadMatches(isOwn ? CServer::Id() : team->teamId);
    // Matches of the manager's national team can only be read once that team is known.
    const auto isWorldCup = [](const Value& match) { return match["type"] == Value(Match::TYPE_WORLDCUP); };
    if (isOwn && !cmain.cworldcup->team && std::ranges::any_of(json["matches"].items(), isWorldCup))
        co_await cmain.cworldcup->getWorldCup();
    Matches list = handleMatches(json, isOwn);
    sortMatches(list);
    // Another club's matches stop here: `matches`, the cache and the league's duration are about
    // the manager's club.
    if (!isOwn)
        co_return list;
    const auto isLeague = [](const auto& match) { return match->type == Match::TYPE_LEAGUE; };
    int days = int(std::ranges::count_if(list, isLeague));
    // The schedule may lack the first league matches of a busy club, so the last day counts, too.
    for (const auto& match : list | std::views::filter(isLeague))
        days = std::max(days, match->step);
    // If the list has 12 league matches and the last one is step 14, `days` is 14 for all of them.
    for (const auto& match : list | std::views::filter(isLeague))
        match->stepMax = days;
    cmain.cleague->league->duration = days;
    matches = list;
    setCache(list);
    co_return list;
}

Promise<CMatch::Matches> CMatch::loadRunningMatches()
{
    log<CMatch>().info("loadRunningMatches");
    // Isn't marked as a schedule, so a match of the club that was unknown until now also enters
    // `matches` and is announced.
    Matches list = handleMatches(co_await server().loadRunningMatches());
    co_return sortMatches(list, true);
}

Promise<Ref<Match>> CMatch::playMatch(Ref<Team> team)
{
    log<CMatch>().info("playMatch");
    const Value json = co_await server().playMatch(team ? CServer::Id(team->teamId) : CServer::Id());
    // Reached only when the server has arranged the match, since a failure throws above. The
    // challenge isn't awaited, so it doesn't delay the match.
    if (team && team->facebookFriend)
        cmain.cfacebook->challengeFriend(team->facebookFriend).silent();
    co_return handleNewMatch(json);
}

// Returns the clubs' data after the last phase. Their `players` are positions on the field, not the squad, and are left
// out.
static Value endOf(const Value& replay)
{
    const Value& phases = replay["phases"];
    Value end = Value::record();
    for (const auto* side : SIDES) {
        Value club = phases.size() ? phases[phases.size() - 1][side] : Value();
        // Without phases, both sides are left out and the result is an empty record.
        if (!club["teamId"])
            continue;
        club.remove("players");
        end.set(side, club);
    }
    return end;
}

Promise<Value> CMatch::loadReplay(Ref<Match> match)
{
    log<CMatch>().info("loadReplay", match->matchId);
    try {
        const Value replay = co_await server().loadReplay(match->matchId);
        // The clubs' final data goes in first, so that the replay's own data, merged next, has the
        // last word.
        match->fromJSON(endOf(replay), cmain.cteam->provider());
        handleMatch(replay, match);
        co_return replay;
    } catch (const Failure& failure) {
        // A match that is still being played has no replay yet. That is no error to show, but news
        // about the match. The failure is thrown on in either case, as the caller gets no replay.
        if (failure.code() == Match::ERROR_RUNNING) {
            match->running = true;
            match->signalUpdated.dispatch();
        } else {
            cmain.errors->handleError(failure);
        }
        throw;
    }
}

void CMatch::checkUnseenMatches()
{
    const double now = TimeUtils::now(), seen = G::member().data[SEEN].number();
    // Without a saved time, or with one in the future, counting starts now, so matches that began
    // earlier aren't unseen.
    const double since = isSet(seen) ? std::min(seen, now) : now;
    // A new club has missed nothing yet, and its first results will be news.
    if (!isSet(seen) && std::ranges::none_of(matches, [](const auto& match) { return match->finished(); }))
        G::member().data.set(SEEN, now);
    // With a saved time of 100 and finished matches that began at 90, 110 and 120, two are unseen.
    const int unseen = int(std::ranges::count_if(
        matches, [=](const auto& match) { return match->finished() && match->startTime > since; }));
    if (cmain.team) {
        cmain.team->nbUnseenMatches = unseen;
        cmain.team->signalNewMessage.dispatch();
    }
    cmain.csounds->notification("match", unseen);
}

// Needs `cmain.team`. Returns early if nothing is unseen and the saved time is valid, which spares
// a save at each call.
void CMatch::saveSeenMatchTime()
{
    auto& data = G::member().data;
    const double now = TimeUtils::now(), seen = data[SEEN].number();
    // A time in the future was saved when the device's clock was wrong.
    if (!cmain.team->nbUnseenMatches && isSet(seen) && seen <= now)
        return;
    cmain.team->nbUnseenMatches = 0;
    cmain.team->signalNewMessage.dispatch();
    data.set(SEEN, now);
    cmain.member->save().silent();
}

}
