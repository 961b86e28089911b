#pragma once

#include "game/CCache.h"
#include "game/guild/Guild.h"

namespace game {

// All guilds, one object each whatever reply brings them, and what the manager does in his own.
class CGuild : public CCacheMultiple<Ref<Guild>> {
public:
    using Guilds = std::vector<Ref<Guild>>;

    using CCacheMultiple::CCacheMultiple;

    // With its members: lists of guilds come without them.
    bool hasCacheItem(int guildId) const;

    Promise<Ref<Guild>> getMyGuild();
    Promise<Ref<Guild>> getGuild(int guildId);
    Promise<Ref<Guild>> loadGuild(std::optional<int> guildId = {});

    // By fans, or by another field of theirs.
    Promise<Guilds> loadRanking(unsigned offset = 0, unsigned limit = 10, std::string type = {});
    Promise<Guilds> searchGuilds(std::string name, unsigned offset = 0, unsigned limit = 20);
    Promise<Guilds> loadRecommended(unsigned limit = 5);

    // Refused, because others would read it.
    static constexpr auto OBSCENE = "obscenity";
    static constexpr auto NAME_TAKEN = "guild.nameTaken";
    Promise<Ref<Guild>> createGuild(std::string name);
    // From a copy of the guild.
    Promise<Ref<Guild>> saveGuild(Ref<Guild> edited);
    // Without one the club can't join a guild.
    bool hasClubhouse() const;
    Promise<Ref<Guild>> joinGuild(Ref<Guild> guild);
    Promise<> leaveGuild();
    // Its title goes with its guild.
    static void leave(Team& team);
    Promise<> inviteGuild(Ref<Team> team);
    // The member's new title. Shows at once, and is taken back when the server refuses.
    static constexpr int EXCLUDED = -1;
    Promise<Ref<Guild>> saveGuildRights(Ref<GuildTeam> guildTeam, int right);

    Ref<Guild> handleGuild(const Value& json, bool dispatchSignal = true);

protected:
    void construct() override;

private:
    Guilds handleGuilds(const Value& json);
    void handleMembers(const Ref<Guild>& guild);
    Promise<> checkTexts(std::vector<std::string> texts);
};

}
