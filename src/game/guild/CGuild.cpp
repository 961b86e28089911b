/*
 * Keeps one shared object per guild and turns the server's replies into it, for the guild screens
 * and the clubs that refer to it. Replies that describe guilds end in handleGuild(), which finds
 * or creates the cached object, reads the JSON into it and, if members came along, has
 * handleMembers() link and sort them. Actions check what they can locally, then call the server,
 * and mostly change local records only after it has accepted. saveGuildRights() is the exception:
 * it changes them first and restores them on failure.
 */
#include "game/guild/CGuild.h"

#include "core/ArrayUtils.h"
#include "core/Log.h"
#include "framework/MiniGameErrors.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/guild/CChat.h"
#include "game/team/CTeam.h"
#include "runtime/Sort.h"

namespace game {

void CGuild::construct()
{
    // Guilds nested in the data of clubs are read by the same handleGuild(), so they end up in the
    // same cached objects. They arrive without a signal of their own.
    cmain.cteam->mergeBy<Guild>([this](const Value& json) { return handleGuild(json, false); });
}

void CGuild::clearGuild(Team& team)
{
    team.guild = nullptr;
    team.guildTitle = GuildTeam::NEWCOMER;
}

bool CGuild::hasCacheItem(int guildId) const
{
    // Some replies contain the number of members, but not the members.
    return CCacheMultiple::hasCacheItem(guildId) && getCacheItem(guildId)->nbTeams > 0
        && int(getCacheItem(guildId)->teams.size()) == getCacheItem(guildId)->nbTeams;
}

Promise<Ref<Guild>> CGuild::getMyGuild()
{
    const auto& team = cmain.team;
    // Without a known club or guild there is no id to look up in the cache, so the server is asked
    // which guild is the manager's.
    return team && team->guild ? getGuild(team->guild->guildId) : loadGuild();
}

Promise<Ref<Guild>> CGuild::getGuild(int guildId)
{
    // The last argument is true for a guild without its full list of members, for example one from
    // a ranking with nbTeams 30 and no teams.
    return getItem(guildId, [this](int id) { return loadGuild(id); }, true, !hasCacheItem(guildId));
}

Promise<Ref<Guild>> CGuild::loadGuild(std::optional<int> guildId)
{
    log<CGuild>().info("loadGuild", guildId ? std::to_string(*guildId) : "");
    // Without an id, the guild is known only once the reply has come, so there is no cache entry
    // to reset here.
    if (guildId)
        resetUpdateTimeItem(*guildId);
    co_return handleGuild(co_await server().loadGuild(guildId));
}

Promise<CGuild::Guilds> CGuild::loadRanking(unsigned offset, unsigned limit, std::string type)
{
    co_return handleGuilds(co_await server().loadGuildsRanking({}, int(offset), int(limit), type));
}

Promise<CGuild::Guilds> CGuild::searchGuilds(std::string name, unsigned offset, unsigned limit)
{
    co_return handleGuilds(co_await server().loadGuildsRanking(name, int(offset), int(limit)));
}

Promise<CGuild::Guilds> CGuild::loadRecommended(unsigned limit)
{
    co_return handleGuilds(co_await server().loadRecommendedGuilds(int(limit)));
}

CGuild::Guilds CGuild::handleGuilds(const Value& json)
{
    Guilds guilds;
    for (const Value& item : json["list"].items())
        guilds.push_back(handleGuild(item));
    return guilds;
}

Ref<Guild> CGuild::handleGuild(const Value& json, bool dispatchSignal)
{
    const int guildId = idIn(json, "guildId");
    // Cached before reading the JSON, because the data of the members may refer to the guild.
    if (!CCacheMultiple::hasCacheItem(guildId))
        setCacheItem(guildId, make<Guild>(), false);
    const Ref<Guild> guild = getCacheItem(guildId);
    JSONUtils::fromJSON(guild, json, cmain.cteam->provider());
    if (json["teams"]) {
        handleMembers(guild);
        setCacheItem(guildId, guild);
    }
    // Dispatched last, so that listeners find the members already linked and sorted.
    if (dispatchSignal)
        guild->signalUpdated.dispatch();
    return guild;
}

void CGuild::handleMembers(const Ref<Guild>& guild)
{
    // Computed anew from the list below: it becomes true if one of the members is the manager's
    // club.
    guild->own = false;
    ArrayUtils::removeNull(guild->teams);
    // Unlinks the known clubs first, since the list names only present members, not those who
    // left. The manager's own club is skipped and keeps its guild even if the list lacks it.
    cmain.cteam->forEach([&](const Ref<Team>& team) {
        if (team && !team->me && team->guild == guild)
            clearGuild(*team); // those who are still members get it back
    });
    for (const auto& member : guild->teams) {
        const auto team = member->team();
        team->guild = guild;
        team->guildTitle = member->guildTitle;
        guild->own |= team->me;
    }
    // Higher titles come first, then more spectators, then the name. Of two members with the same
    // title, one with 500 spectators precedes one with 300.
    sortStable(guild->teams, [](const auto& one, const auto& other) {
        const auto first = one->team(), second = other->team();
        if (one->guildTitle != other->guildTitle)
            return one->guildTitle > other->guildTitle;
        if (first->spectators() != second->spectators())
            return first->spectators() > second->spectators();
        return CTeam::compareTeamNames(first, second) < 0;
    });
}

Promise<> CGuild::checkTexts(std::vector<std::string> texts)
{
    const auto isFit = [this](const std::string& text) { return cmain.obscenity.check(text, true); };
    // Also true for an empty list, which therefore passes.
    if (std::ranges::all_of(texts, isFit))
        co_return;
    co_await cmain.ui->showAlert(cmain.lang.t("error.obscenity"));
    throw Failure(Failure::Kind::Refused, OBSCENE);
}

Promise<Ref<Guild>> CGuild::createGuild(std::string name)
{
    log<CGuild>().info("createGuild", name);
    co_await checkTexts({ name });
    const double price = C::GUILD_CREATION_PRICE();
    // Throws before the request if the club can't pay, so no guild is created.
    co_await cmain.cteam->hasMoney(toInt(price));
    const auto guild = handleGuild(co_await cmain.ui->withLoadingModal(server().createGuild(name), 0ms));
    // Paid locally only after the server has created the guild; a failed call leaves the balance
    // alone.
    cmain.team->pay({ .money = price });
    cmain.team->guild = guild;
    cmain.team->signalUpdated.dispatch();
    co_return guild;
}

Promise<Ref<Guild>> CGuild::saveGuild(Ref<Guild> edited)
{
    log<CGuild>().info("saveGuild", edited->toString());
    co_await checkTexts({ edited->name, edited->description });
    const auto known = cmain.team->guild;
    // With a renamePrice of 50, a new name costs 50 and a new description alone costs 0. This
    // needs `edited` to be a copy: in the cached object itself, both names would be equal.
    const int price = known && edited->name != known->name ? known->renamePrice : 0;
    const Value json = co_await server().saveGuild(*edited, price);
    cmain.team->updateBalances(json);
    co_return handleGuild(json);
}

bool CGuild::hasClubhouse() const
{
    const auto clubhouses = cmain.cbuilding->getBuildingsPerType("guild");
    // Only the first building of this type counts, and level 0 is not enough.
    return !clubhouses.empty() && clubhouses.front()->level > 0;
}

Promise<Ref<Guild>> CGuild::joinGuild(Ref<Guild> guild)
{
    log<CGuild>().info("joinGuild", guild->toString());
    if (!hasClubhouse()) {
        cmain.errors->handleError("guild.noBuilding");
        throw Failure(Failure::Kind::Refused);
    }
    const auto joined = handleGuild(co_await server().joinGuild(guild->guildId));
    cmain.team->signalUpdated.dispatch();
    co_return joined;
}

Promise<> CGuild::leaveGuild()
{
    log<CGuild>().info("leaveGuild");
    // A failure throws here, and the manager's guild and chat stay as they are.
    co_await server().leaveGuild();
    clearMyGuild();
}

void CGuild::clearMyGuild()
{
    auto& team = *cmain.team;
    if (const auto guild = team.guild) {
        // Lowers the count by the number of entries removed, so that both still agree: 12 of 12
        // members become 11 of 11, and hasCacheItem() still accepts the guild.
        guild->nbTeams -= int(
            std::erase_if(guild->teams, [](const auto& member) { return member->team() && member->team()->me; }));
        guild->own = false;
        // The local `guild` still holds the object after this has emptied the club's reference, so
        // its listeners can be told.
        clearGuild(team);
        guild->signalUpdated.dispatch();
        team.signalUpdated.dispatch();
    }
    cmain.cchat->clear();
}

Promise<> CGuild::inviteGuild(Ref<Team> team)
{
    co_await server().inviteGuild(team->teamId);
    // The invited club may have joined immediately.
    co_await loadGuild().silent();
    team->signalUpdated.dispatch();
}

Promise<Ref<Guild>> CGuild::saveGuildRights(Ref<GuildTeam> guildTeam, int right)
{
    const auto team = guildTeam->team();
    log<CGuild>().info("saveGuildRights", team->toString(), right);
    const auto guild = team->guild;
    const unsigned title = guildTeam->guildTitle;
    // EXCLUDED must not reach the cast below, where -1 would become a huge title that ranks above
    // all others.
    if (right == EXCLUDED)
        clearGuild(*team);
    else
        guildTeam->guildTitle = team->guildTitle = unsigned(right);
    try {
        // Awaited inside the try block, so that a refusal is caught here and the old title and
        // guild return.
        co_return handleGuild(co_await server().saveGuildRights(team->teamId, right));
    } catch (const Failure&) {
        guildTeam->guildTitle = team->guildTitle = title;
        team->guild = guild;
        if (guild)
            guild->signalUpdated.dispatch();
        throw;
    }
}

}
