#pragma once

#include "runtime/Signal.h"
#include "society/guild/MiniGameGuildMember.h"

#include <string_view>

namespace society {

// A group of managers.
class MiniGameGuild : public Model {
public:
    static constexpr auto RECRUITING_OPEN = "open";
    static constexpr auto RECRUITING_INVITATION = "invitation";
    static constexpr auto RECRUITING_REQUEST = "request";

    std::string guildId;
    std::string ref; // short id for searches
    std::string name;
    double points = 0;
    std::uint32_t membersTotal = 0;
    std::uint32_t membersMax = 0;
    bool invited = false; // whether this game's manager is
    std::string custom; // for the game's own use
    // True when all data is loaded, not only that of a list.
    bool complete = false;
    std::string country = "US";
    std::string description;
    bool requiresRequest = false;
    bool requiresInvitation = false; // also set if `requiresRequest` is
    double requiresPoints = 0; // what a new member must have at least
    std::vector<Ref<MiniGameGuildMember>> members; // sorted by points, highest first
    std::vector<Ref<MiniGameGuildMember>> requests; // managers who have asked to join

    Signal<> signalChanged; // only dispatched for the manager's own guild

    std::string recruitingMethod() const;
    void setRecruitingMethod(std::string_view method);
    bool isOpen() const { return recruitingMethod() == RECRUITING_OPEN; }

    void rankMembersByScore(); // sorts `members` by their points
    // Returns the member's rank, starting with 1, or -1 for anybody else.
    int rankOf(std::string_view memberId) const;
    Ref<MiniGameGuildMember> getMember(std::string_view memberId) const;
    // Returns RIGHTS_MEMBER, the lowest, also for somebody who is no member.
    std::uint32_t getRights(std::string_view memberId) const;
    bool hasRights(std::string_view memberId, std::uint32_t rights) const { return getRights(memberId) >= rights; }
    bool isAdmin(std::string_view memberId) const { return hasRights(memberId, MiniGameGuildMember::RIGHTS_RIGHTHAND); }
    bool canInvite(std::string_view memberId) const
    {
        return hasRights(memberId, MiniGameGuildMember::RIGHTS_CONFIRMED);
    }

    const Fields& fields() const override;
};

}
