#pragma once

#include "runtime/Signal.h"
#include "society/guild/MiniGameGuildMember.h"

#include <string_view>

namespace society {

// A club of members.
class MiniGameGuild : public Model {
public:
    static constexpr auto RECRUITING_OPEN = "open";
    static constexpr auto RECRUITING_INVITATION = "invitation";
    static constexpr auto RECRUITING_REQUEST = "request";

    std::string guildId;
    std::string ref; // short, for searches
    std::string name;
    double points = 0;
    std::uint32_t membersTotal = 0;
    std::uint32_t membersMax = 0;
    bool invited = false;
    std::string custom;
    // More than an entry of a list.
    bool complete = false;
    std::string country = "US";
    std::string description;
    bool requiresRequest = false;
    bool requiresInvitation = false;
    double requiresPoints = 0;
    std::vector<Ref<MiniGameGuildMember>> members; // with most points first
    std::vector<Ref<MiniGameGuildMember>> requests; // managers who wait for an answer

    Signal<> signalChanged;

    std::string recruitingMethod() const;
    void setRecruitingMethod(std::string_view method);
    bool isOpen() const { return recruitingMethod() == RECRUITING_OPEN; }

    void rankMembersByScore();
    // From 1; -1 for a stranger.
    int rankOf(std::string_view memberId) const;
    Ref<MiniGameGuildMember> getMember(std::string_view memberId) const;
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
