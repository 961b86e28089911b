/*
 * Answers questions about a guild's recruiting, ranks and rights from its plain data. Ranks are
 * positions in `members`, so rankMembersByScore() has to run after points or members change.
 * getMember() and getRights() build on rankOf() and depend on the same list.
 */
#include "society/guild/MiniGameGuild.h"

#include "runtime/Sort.h"

#include <algorithm>

namespace society {

std::string MiniGameGuild::recruitingMethod() const
{
    // The request flag is tested first, because such a guild has the invitation flag set as well.
    return requiresRequest ? RECRUITING_REQUEST : requiresInvitation ? RECRUITING_INVITATION : RECRUITING_OPEN;
}

// Guilds that require a request also require an invitation.
void MiniGameGuild::setRecruitingMethod(std::string_view method)
{
    requiresRequest = method == RECRUITING_REQUEST;
    requiresInvitation = requiresRequest || method == RECRUITING_INVITATION;
}

void MiniGameGuild::rankMembersByScore()
{
    // Members with equal points keep their former order, and still get different ranks.
    sortStable(members, [](const auto& one, const auto& other) { return one->points > other->points; });
}

int MiniGameGuild::rankOf(std::string_view memberId) const
{
    const auto found = std::ranges::find(members, memberId, &MiniGameGuildMember::memberId);
    // The first member has index 0 and rank 1; getMember() takes the 1 off again.
    return found == members.end() ? -1 : int(found - members.begin()) + 1;
}

Ref<MiniGameGuildMember> MiniGameGuild::getMember(std::string_view memberId) const
{
    const int rank = rankOf(memberId);
    return rank < 0 ? nullptr : members[std::size_t(rank) - 1];
}

std::uint32_t MiniGameGuild::getRights(std::string_view memberId) const
{
    const auto member = getMember(memberId);
    return member ? member->rights : MiniGameGuildMember::RIGHTS_MEMBER;
}

const Fields& MiniGameGuild::fields() const
{
    // `complete` is not in this table; MiniGameGuilds sets it after a full load.
    static const Fields fields {
        { "guildId", &MiniGameGuild::guildId },
        { "ref", &MiniGameGuild::ref },
        { "name", &MiniGameGuild::name },
        { "points", &MiniGameGuild::points },
        { "membersTotal", &MiniGameGuild::membersTotal },
        { "membersMax", &MiniGameGuild::membersMax },
        { "invited", &MiniGameGuild::invited },
        { "custom", &MiniGameGuild::custom },
        { "country", &MiniGameGuild::country },
        { "description", &MiniGameGuild::description },
        { "requiresRequest", &MiniGameGuild::requiresRequest },
        { "requiresInvitation", &MiniGameGuild::requiresInvitation },
        { "requiresPoints", &MiniGameGuild::requiresPoints },
        { "members", &MiniGameGuild::members },
        { "requests", &MiniGameGuild::requests },
    };
    return fields;
}

}
