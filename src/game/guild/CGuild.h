#pragma once

#include "game/CCache.h"
#include "game/guild/Guild.h"

namespace game {

// Loads guilds, keeping one object per guild, and sends the manager's actions in his own guild.
class CGuild : public CCacheMultiple<Ref<Guild>> {
public:
    using Guilds = std::vector<Ref<Guild>>;

    using CCacheMultiple::CCacheMultiple;

    // Returns whether the guild is cached with its members, which lists of guilds don't contain.
    bool hasCacheItem(int guildId) const;

    Promise<Ref<Guild>> getMyGuild(); // fails if the manager has no guild
    Promise<Ref<Guild>> getGuild(int guildId);
    // Loads the manager's guild if the id is omitted.
    Promise<Ref<Guild>> loadGuild(std::optional<int> guildId = {});

    // Loads guilds ranked by fans, or by the field of Guild that `type` names, such as "warPoints".
    Promise<Guilds> loadRanking(unsigned offset = 0, unsigned limit = 10, std::string type = {});
    Promise<Guilds> searchGuilds(std::string name, unsigned offset = 0, unsigned limit = 20);
    Promise<Guilds> loadRecommended(unsigned limit = 5);

    // Error codes of texts that can't be used.
    static constexpr auto OBSCENE = "obscenity";
    static constexpr auto NAME_TAKEN = "guild.nameTaken";
    // Error code of a call that only members of a guild can make.
    static constexpr auto NO_GUILD = "guild.noGuild";
    // Error code of a guild that has been dissolved.
    static constexpr auto NOT_FOUND = "guild.notFound";
    // Creates the manager's guild and pays for it. Fails if his club can't.
    Promise<Ref<Guild>> createGuild(std::string name);
    // Saves the changes in an edited copy of the guild.
    Promise<Ref<Guild>> saveGuild(Ref<Guild> edited);
    // Returns whether the club has a clubhouse, which it needs to join a guild.
    bool hasClubhouse() const;
    Promise<Ref<Guild>> joinGuild(Ref<Guild> guild); // at once, without anybody's approval
    Promise<> leaveGuild();
    // Clears the guild and title in the record of a club, without a call to the server. The guild's list of members
    // stays as it is.
    static void clearGuild(Team& team);
    // Clears the manager's guild and its chat, once his club has left it or was excluded.
    void clearMyGuild();
    // Invites a club to the manager's guild.
    Promise<> inviteGuild(Ref<Team> team);
    static constexpr int EXCLUDED = -1;
    // Gives a member the title `right`, or excludes him if that is EXCLUDED. The records change at once, and change
    // back if the call fails.
    Promise<Ref<Guild>> saveGuildRights(Ref<GuildTeam> guildTeam, int right);

    // Reads the server's data of a guild into the only object of that guild.
    Ref<Guild> handleGuild(const Value& json, bool dispatchSignal = true);

protected:
    void construct() override;

private:
    Guilds handleGuilds(const Value& json);
    // Links the members' clubs to the guild, and sorts the members by title and fans.
    void handleMembers(const Ref<Guild>& guild);
    // Tells the manager if a text is obscene, and then fails with OBSCENE.
    Promise<> checkTexts(std::vector<std::string> texts);
};

}
