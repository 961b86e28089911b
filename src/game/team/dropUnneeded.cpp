#include "game/team/dropUnneeded.h"

#include "game/guild/CGuild.h"
#include "game/team/CTeam.h"

#include <unordered_map>
#include <unordered_set>

namespace game {

namespace {

    // Follows the records from those that a screen, a match or another part of the game holds to all that these need.
    // That includes what they hold weakly: the members of a guild, and the club of a player.
    class Needed {
    public:
        void add(const Ref<Team>& club)
        {
            if (!club || !_found.insert(club.get()).second)
                return;
            add(club->guild);
            for (const auto& player : club->players)
                add(player);
        }
        void add(const Ref<Guild>& guild)
        {
            if (!guild || !_found.insert(guild.get()).second)
                return;
            for (const auto& member : guild->teams)
                add(member->team());
        }
        void add(const Ref<Player>& player)
        {
            if (player && _found.insert(player.get()).second)
                add(player->team());
        }
        bool has(const Ref<Object>& record) const { return _found.contains(record.get()); }

    private:
        std::unordered_set<const Object*> _found;
    };

}

void dropUnneeded(CTeam& clubs, CGuild& guilds)
{
    // How many Refs the caches and the clubs have to each record.
    std::unordered_map<const Object*, int> known;
    clubs.forEach([&](const Ref<Team>& club) {
        ++known[club.get()];
        ++known[club->guild.get()];
        for (const auto& player : club->players)
            ++known[player.get()];
    });
    guilds.forEach([&](const Ref<Guild>& guild) { ++known[guild.get()]; });
    for (const auto& [id, player] : clubs.players)
        ++known[player.get()];

    Needed needed;
    const auto addHeld = [&](const auto& record, bool isNew = false) {
        if (isNew || record->holders() > known[record.get()])
            needed.add(record);
    };
    clubs.forEach([&](const Ref<Team>& club) { addHeld(club, clubs.cacheItemUpToDate(club->teamId)); });
    guilds.forEach([&](const Ref<Guild>& guild) { addHeld(guild, guilds.cacheItemUpToDate(guild->guildId)); });
    for (const auto& [id, player] : clubs.players)
        addHeld(player);

    const auto isUnneeded = [&](const Ref<Object>& record) { return !needed.has(record); };
    clubs.dropIf(isUnneeded);
    guilds.dropIf(isUnneeded);
    std::erase_if(clubs.players, [&](const auto& entry) { return isUnneeded(entry.second); });
}

}
