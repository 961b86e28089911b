#pragma once

#include "runtime/gpu/Texture.h"
#include "society/SocietyController.h"
#include "society/guild/MiniGameGuild.h"

namespace society {

// The guilds of the game: the server calls to join, leave, search and edit them, and their dialogs.
class MiniGameGuilds : public SocietyController {
public:
    using Guilds = std::vector<Ref<MiniGameGuild>>;
    using Member = MiniGameGuildMember;

    // A game can pass derived classes for its guilds and members, to store more data.
    explicit MiniGameGuilds(SocietyGame& root, const ModelType& guildClass = ModelType::of<MiniGameGuild>(),
        const ModelType& guildMemberClass = ModelType::of<Member>());

    Ref<MiniGameChats> guildChat; // made by construct()

    // The manager's guild, or null.
    const Ref<MiniGameGuild>& mine() const;

    struct Form {
        std::string name;
        std::string description;
        std::string country;
        bool requiresInvitation = false;
        bool requiresRequest = false;
        int requiresPoints = 0;
    };
    // The calls up to memberKick() show their errors to the manager. The next ones leave that to the caller.
    Promise<Ref<MiniGameGuild>> create(Form form);
    Promise<Ref<MiniGameGuild>> join(std::string guildId);
    Promise<Value> request(std::string guildId);
    Promise<> leave();
    Promise<> memberSetRights(std::string memberId, int rights); // one of Member::RIGHTS_...
    Promise<> memberKick(std::string memberId);

    // Loads a guild into the given record, or into a new one.
    Promise<Ref<MiniGameGuild>> load(std::string guildId, Ref<MiniGameGuild> guild = nullptr);
    Promise<> update(Form form); // changes the manager's own guild
    Promise<Value> memberInvite(std::string memberId);
    Promise<Value> memberAccept(std::string memberId, bool accept);
    // Both append one page to `results` and return them. With a limit of 0, ranking() leaves the size to the server.
    Promise<Guilds> ranking(std::string country = {}, unsigned offset = 0, unsigned limit = 0, Guilds results = {});
    Promise<Guilds> find(std::string refOrName = {}, unsigned offset = 0, unsigned limit = 20, Guilds results = {});

    // Each asks the manager first and then does it, and rejects with "cancelled" when he declines.
    Promise<> showLeaveConfirm();
    Promise<> showJoinConfirm(std::string guildId);
    Promise<> showRequestConfirm(std::string guildId);
    Promise<> showMemberKickConfirm(std::string memberId);
    Promise<> showMemberInviteConfirm(std::string memberId);
    // Both reject with "cancelled" when the manager closes the form. showCreate() returns the new guild.
    Promise<Ref<MiniGameGuild>> showCreate() { return showGuildEdit(nullptr); }
    Promise<> showEdit() { return showGuildEdit(mine()); }
    // Resolves when the member has been changed. Rejects when that fails, or when the manager declines to exclude the
    // member after all. If he just closes the form, the promise never completes.
    Promise<> showMemberEdit(Ref<Member> member);
    // Completes when the list is closed. `showProfile` is called for a member whom the manager taps.
    Promise<> showRequestsList(Ref<MiniGameGuild> guild, Fn<void(const Ref<Member>&)> showProfile = {});

protected:
    void construct() override;

    // Fill the instance, or a new one if it is null.
    Ref<MiniGameGuild> handleGuild(Ref<MiniGameGuild> instance, const Value& json) const;
    Ref<Member> handleGuildMember(Ref<Member> instance, const Value& json) const;

    // Price of creating a guild (null) or editing one, 0 if that is free, and the icon of the price's currency.
    virtual double getEditPrice(const Ref<MiniGameGuild>&) const { return 0; }
    virtual Ref<Texture> getEditCurrency(const Ref<MiniGameGuild>&) const { return nullptr; }

private:
    void setMine(Ref<MiniGameGuild> guild);
    Ref<MiniGameGuild> replaceMine(const Value& reply); // for a guild that the manager enters
    void updateMine(const Value& reply); // for a change to the present guild
    Promise<Guilds> list(std::string path, Value params, Guilds results);
    Promise<Ref<MiniGameGuild>> showGuildEdit(Ref<MiniGameGuild> guild);
    Promise<Ref<MiniGameGuild>> save(Ref<MiniGameGuild> guild, Form form);

    const ModelType& _guildClass;
    const ModelType& _guildMemberClass;
};

}
