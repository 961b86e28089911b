#include "game/CMain.h"
#include "game/guild/CGuild.h"
#include "game/team/CTeam.h"

#include <unordered_map>
#include <unordered_set>

namespace game {

constexpr Millis DROP_INTERVAL = 5min;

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

void CTeam::keepDroppingUnneeded()
{
    _nextDrop = Loop::current().after(life(), DROP_INTERVAL, [this] {
        dropUnneeded();
        keepDroppingUnneeded();
    });
}

void CTeam::dropUnneeded()
{
    auto& guilds = *cmain.cguild;
    // How many Refs the caches and the clubs have to each record.
    std::unordered_map<const Object*, int> known;
    forEach([&](const Ref<Team>& club) {
        ++known[club.get()];
        ++known[club->guild.get()];
        for (const auto& player : club->players)
            ++known[player.get()];
    });
    guilds.forEach([&](const Ref<Guild>& guild) { ++known[guild.get()]; });
    for (const auto& [id, player] : players)
        ++known[player.get()];

    Needed needed;
    const auto addHeld = [&](const auto& record, bool isNew = false) {
        if (isNew || record->holders() > known[record.get()])
            needed.add(record);
    };
    forEach([&](const Ref<Team>& club) { addHeld(club, cacheItemUpToDate(club->teamId)); });
    guilds.forEach([&](const Ref<Guild>& guild) { addHeld(guild, guilds.cacheItemUpToDate(guild->guildId)); });
    for (const auto& [id, player] : players)
        addHeld(player);

    const auto isUnneeded = [&](const Ref<Object>& record) { return !needed.has(record); };
    dropIf(isUnneeded);
    guilds.dropIf(isUnneeded);
    std::erase_if(players, [&](const auto& entry) { return isUnneeded(entry.second); });
}

}
