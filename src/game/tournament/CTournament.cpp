/*
 * Keeps the tournament of the manager's club in one lasting object and merges each reply into it,
 * so that views which hold it or listen to it see the change. Replies go through
 * handleTournament(), which reads the fields, turns the rounds into matches and has
 * fillTournament() add the rounds to come. The tournament of another club gets a new object and
 * stays out of the cache. Joining and leaving also keep Team::inTournament in step.
 */
#include "game/tournament/CTournament.h"

#include "core/Log.h"
#include "core/TimeUtils.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/match/CMatch.h"
#include "game/team/CTeam.h"

#include <bit>

namespace game {

constexpr auto NO_TOURNAMENT = "tournament.noTournament";

CTournament::CTournament(CMain& root)
    : CCache(root)
    , tournament(make<Tournament>())
{
    tournament->own = true;
}

Promise<Ref<Tournament>> CTournament::getMyTournament()
{
    log<CTournament>().info("getMyTournament");
    // If the start has passed and there are no rounds yet, the cached state is from before the
    // draw and mustn't be returned.
    if (tournament->startTime < TimeUtils::now() && tournament->steps.empty())
        resetCache();
    return getData([this] { return loadTournament(); }, true);
}

Promise<Ref<Tournament>> CTournament::loadTournament(Ref<Team> team)
{
    log<CTournament>().info("loadTournament", team ? team->toString() : "");
    const bool isMine = !team || team == cmain.team;
    if (isMine)
        resetUpdateTime();
    try {
        const Value json = co_await server().loadTournament(team ? CServer::Id(team->teamId) : CServer::Id());
        if (isMine) {
            setCache(tournament);
            co_return handleTournament(json, tournament);
        }
        const auto other = handleTournament(json);
        // The fields of a tournament don't include a level, so it takes that of the club. The team
        // can't be null here, as a null counts as the manager's.
        other->level = unsigned(team->level);
        co_return other;
    } catch (const Failure& failure) {
        // This code is an answer and becomes null. Any other failure goes on to the caller.
        if (failure.code() != NO_TOURNAMENT)
            throw;
        if (isMine && cmain.team) {
            resetCache(); // otherwise the former tournament would still be shown
            cmain.team->inTournament = false;
        }
    }
    co_return nullptr;
}

Ref<Tournament> CTournament::setJoined(const Value& json)
{
    // Must come before handleTournament(), whose signal reaches listeners that check this flag.
    cmain.team->inTournament = true;
    setCache(tournament);
    return handleTournament(json, tournament);
}

Promise<Ref<Tournament>> CTournament::joinTournament(std::string code)
{
    log<CTournament>().info("joinTournament", code);
    const Value json = co_await server().joinTournament(code);
    setJoined(json);
    // An event may have cost premium currency.
    if (!code.empty())
        reload(Area::Team);
    co_return tournament;
}

Promise<Ref<Tournament>> CTournament::createTournament(int maxTeams, double preparationDuration)
{
    log<CTournament>().info("createTournament", maxTeams, preparationDuration);
    const Value json = co_await server().createTournament(maxTeams, preparationDuration);
    // Paid only after the reply, so a failed request leaves the club's premium currency as it was.
    cmain.team->pay({ .premium = C::TOURNAMENT_CREATE_PRICE() });
    co_return setJoined(json);
}

Promise<> CTournament::leaveTournament()
{
    log<CTournament>().info("leaveTournament");
    co_await server().leaveTournament();
    cmain.team->inTournament = false;
    // The object is emptied, not replaced, because others hold it. A step of -1 stands for no
    // round.
    tournament->steps.clear();
    tournament->step = -1;
    setCache(tournament);
    // Before the start of an event, its price is given back.
    if (tournament->event)
        reload(Area::Team);
}

Ref<Tournament> CTournament::handleTournament(Value json, Ref<Tournament> merged)
{
    if (!merged)
        merged = make<Tournament>();
    // The rounds are taken out first, since CMatch has to turn them into matches.
    const Value rounds = json["steps"];
    json.remove("steps");
    json.set("event", bool(json["event"]));
    JSONUtils::fromJSON(merged, json);
    merged->steps.clear();
    for (const Value& round : rounds.items())
        merged->steps.push_back(cmain.cmatch->handleMatches(round));
    // The last round received is the current one. This must be counted before fillTournament()
    // appends later rounds; without any rounds it gives -1.
    merged->step = int(merged->steps.size()) - 1;
    fillTournament(*merged);
    // Only a start time that has just been read lacks the time of the draw. Without this check, a
    // reply without one would move the merged time again.
    if (json.has("startTime"))
        merged->startTime += Tournament::DRAW_TIME;
    // Comes last, so that listeners find the rounds and times complete.
    merged->signalUpdated.dispatch();
    return merged;
}

void CTournament::fillTournament(Tournament& filled)
{
    auto& steps = filled.steps;
    if (steps.empty())
        return;
    auto slots = steps.back().size();
    // A round of 5 matches is filled up to 8, and the loop below then adds rounds of 4, 2 and 1.
    // An empty round must be left out, as bit_ceil(0) is 1 and would add a match.
    if (slots > 1)
        steps.back().resize(slots = std::bit_ceil(slots));
    while (slots /= 2)
        steps.emplace_back(slots);
    // Each round removed from the front shifts the others, so the step moves along. Sizes of 0 and
    // 2 with step 1 have become 0, 2, 1 here, and end as 2, 1 with step 0.
    while (!steps.empty() && steps.front().empty()) {
        steps.erase(steps.begin());
        --filled.step;
    }
}

}
