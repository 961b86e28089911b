/*
 * Keeps the war of the manager's guild and sends the manager's actions in it to the server.
 * Replies with war data go through handleWar(), which fills the lasting `war` object, or a new one
 * for another guild. It signals the update at the end, as swapTeams() does after changing the list
 * itself.
 */
#include "game/war/CWar.h"

#include "core/ArrayUtils.h"
#include "core/Log.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/match/CMatch.h"
#include "game/team/CTeam.h"
#include "runtime/Sort.h"

namespace game {

CWar::CWar(CMain& root)
    : CCache(root)
    , war(make<War>())
{
}

// Sorts clubs by fans, most first.
static void sortTeams(std::vector<Ref<WarTeam>>& teams)
{
    ArrayUtils::removeNull(teams);
    // Nulls have to be gone by now, since the comparison reads both clubs. Clubs with equally many
    // fans are ordered by name.
    sortStable(teams, [](const auto& one, const auto& other) {
        const auto &first = one->team, &second = other->team;
        if (first->spectators() != second->spectators())
            return first->spectators() > second->spectators();
        return CTeam::compareTeamNames(first, second) < 0;
    });
}

Ref<War> CWar::handleWar(const Value& json, Ref<War> target)
{
    if (!target)
        target = make<War>();
    JSONUtils::fromJSON(target, json, cmain.cteam->provider());
    ArrayUtils::removeNull(target->matches);
    CMatch::sortMatches(target->matches);
    sortTeams(target->teams);
    sortTeams(target->opponentTeams);
    // Data without clubs or matches leaves those of the former war, some of whose clubs may have left the guild since.
    if (json.has("teams") || json.has("matches"))
        target->parseMatches();
    // Marks the guild as the manager's own, by which loadWar() recognises it when given a guild.
    if (target == war && war->guild)
        war->guild->own = true;
    // Comes last, so that listeners find the lists cleaned and sorted.
    target->signalUpdated.dispatch();
    return target;
}

Promise<Ref<War>> CWar::getMyWar(bool forceReload)
{
    return getData([this] { return loadWar(); }, true, forceReload);
}

Promise<Ref<War>> CWar::loadWar(Ref<Guild> guild)
{
    log<CWar>().info("loadWar", guild ? guild->toString() : "");
    const bool isMine = !guild || guild->own;
    if (isMine)
        resetUpdateTime();
    const Value json = co_await server().loadWar(guild ? CServer::Id(guild->guildId) : CServer::Id());
    if (isMine)
        setCache(war);
    co_return handleWar(json, isMine ? war : nullptr);
}

Promise<Ref<War>> CWar::joinWar()
{
    log<CWar>().info("joinWar");
    const Value json = co_await server().joinWar();
    setCache(war);
    co_return handleWar(json, war);
}

Promise<> CWar::swapTeams(Ref<WarTeam> warTeam, Ref<Team> team)
{
    log<CWar>().info("swapTeams", warTeam->teamId(), team->teamId);
    co_await server().swapWarTeams(warTeam->teamId(), team->teamId);
    // The war may have been loaded anew while the manager chose.
    if (const auto present = war->getWarTeam(warTeam->team))
        present->team = team;
    // The substitute has its own number of fans, so its place may differ.
    sortTeams(war->teams);
    war->signalUpdated.dispatch();
}

Promise<Ref<Match>> CWar::playWarMatch(Ref<Team> team)
{
    log<CWar>().info("playWarMatch", team->toString());
    const auto match = cmain.cmatch->handleNewMatch(co_await server().playWarMatch(team->teamId));
    // Isn't awaited, so the match is returned without waiting for the new data.
    reload(Area::War); // counts the attack
    co_return match;
}

// No attacks remain once all opponents are beaten.
unsigned CWar::remainingMatches() const
{
    const bool isMember = war->own() && cmain.team->guild == war->guild; // the club may have been excluded since
    // Stays null unless the club is still in the guild and the war is running. isOurs() has to
    // turn null away, since `own` is read below.
    const auto own = isMember && war->state == War::STATE_RUNNING ? war->getWarTeam(cmain.team) : nullptr;
    if (!war->isOurs(own))
        return 0;
    // The smaller limit counts: with 3 attacks allowed and 1 made, 10 clubs and a score of 9,
    // min(2, 1) leaves 1. As doubles, the differences can drop below 0 and are then raised to 0,
    // where unsigned numbers would wrap.
    const double left = std::min(C::WAR_MAX_MATCHES() - own->attacksMade(), double(war->teams.size()) - war->score);
    return toUint(std::max(left, 0.0));
}

bool CWar::canAttack(const Ref<Team>& team) const
{
    // A defeated opponent can't be attacked again, even while attacks remain.
    const auto isOpen = [&](const auto& opponent) { return opponent->team == team && !opponent->defeated(); };
    return remainingMatches() > 0 && std::ranges::any_of(war->opponentTeams, isOpen);
}

}
