#pragma once

#include "runtime/gpu/Texture.h"
#include "society/SocietyController.h"
#include "society/guild/MiniGameGuild.h"

namespace society {

// The guilds of a game that has no others: who belongs to which, what he may do there, and the dialogs for all that.
class MiniGameGuilds : public SocietyController {
public:
    using Guilds = std::vector<Ref<MiniGameGuild>>;
    using Member = MiniGameGuildMember;

    // A game may have more to tell of a guild and its members than the framework's records do.
    explicit MiniGameGuilds(SocietyGame& root, const ModelType& guildClass = ModelType::of<MiniGameGuild>(),
        const ModelType& guildMemberClass = ModelType::of<Member>());

    Ref<MiniGameChats> guildChat;

    // Null without one.
    const Ref<MiniGameGuild>& mine() const;

    struct Form {
        std::string name;
        std::string description;
        std::string country;
        bool requiresInvitation = false;
        bool requiresRequest = false;
        int requiresPoints = 0;
    };
    // Those that change who belongs where tell the manager what goes wrong.
    Promise<Ref<MiniGameGuild>> create(Form form);
    Promise<Ref<MiniGameGuild>> join(std::string guildId);
    Promise<> request(std::string guildId);
    Promise<> leave();
    Promise<> memberSetRights(std::string memberId, int rights);
    Promise<> memberKick(std::string memberId);

    // Into the given record, if there is one.
    Promise<Ref<MiniGameGuild>> load(std::string guildId, Ref<MiniGameGuild> guild = nullptr);
    Promise<> update(Form form);
    Promise<> memberInvite(std::string memberId);
    Promise<> memberAccept(std::string memberId, bool accept);
    // Behind the results of the pages before.
    Promise<Guilds> ranking(std::string country = {}, unsigned offset = 0, unsigned limit = 0, Guilds results = {});
    Promise<Guilds> find(std::string refOrName = {}, unsigned offset = 0, unsigned limit = 20, Guilds results = {});

    // Each fails with "cancelled" when the manager does not want to.
    Promise<> showLeaveConfirm();
    Promise<> showJoinConfirm(std::string guildId);
    Promise<> showRequestConfirm(std::string guildId);
    Promise<> showMemberKickConfirm(std::string memberId);
    Promise<> showMemberInviteConfirm(std::string memberId);
    // Gives the new one.
    Promise<Ref<MiniGameGuild>> showCreate() { return showGuildEdit(nullptr); }
    Promise<> showEdit() { return showGuildEdit(mine()); }
    // Ends only when something has changed.
    Promise<> showMemberEdit(Ref<Member> member);
    Promise<> showRequestsList(Ref<MiniGameGuild> guild, Fn<void(const Ref<Member>&)> showProfile = {});

protected:
    void construct() override;

    Ref<MiniGameGuild> handleGuild(Ref<MiniGameGuild> instance, const Value& json) const;
    Ref<Member> handleGuildMember(Ref<Member> instance, const Value& json) const;

    // Of founding or editing one.
    virtual double getEditPrice(const Ref<MiniGameGuild>&) const { return 0; }
    virtual Ref<Texture> getEditCurrency(const Ref<MiniGameGuild>&) const { return nullptr; }

private:
    Ref<MiniGameGuild> enter(const Value& reply);
    void setMine(Ref<MiniGameGuild> guild);
    void refill(const Value& reply);
    Promise<Guilds> list(std::string path, Value params, Guilds results);
    Promise<Ref<MiniGameGuild>> showGuildEdit(Ref<MiniGameGuild> guild);
    Promise<Ref<MiniGameGuild>> save(Ref<MiniGameGuild> guild, Form form);

    const ModelType& _guildClass;
    const ModelType& _guildMemberClass;
};

}
