/*
 * Plays a second manager on the device's own server, who joins guilds, bids, chats and fights
 * around the played club. He has no game: act() finds the name in a table, connects as the
 * neighbour, builds the fields from the played game and his own club, and hands the call straight
 * to the host. What the server refuses is dropped, since a random act often doesn't fit the
 * moment.
 */
#include "Neighbour.h"

#include "game/guild/Guild.h"
#include "game/market/Auction.h"
#include "game/market/CAuction.h"
#include "game/team/Team.h"

using namespace runtime;

namespace {

// What the fields of a call can be made of. It is put together anew for each act.
struct Meeting {
    game::CMain& game;
    Value own; // the neighbour's club
    std::size_t which;

    int rival() const { return game.team->teamId; }
    // Without a guild this is 0, and the call is sent all the same.
    int guild() const { return game.team->guild ? game.team->guild->guildId : 0; }
    // With 24 players, 30 leads to position 6. The club must have at least one player.
    Value player() const { return own["players"][which % own["players"].size()]["playerId"]; }
    // Returns a bid in an auction that the played manager follows, or in any other one.
    Value bid() const
    {
        const auto& auctions = game.cauction->auctions;
        // The list is the one the game has loaded. While it is empty, the bid goes out without
        // fields.
        if (auctions.empty())
            return Value::record();
        // Prefers an auction that the manager follows, to bid against him. A value of 100 and the
        // number 120 give 121.
        const auto followed = std::ranges::find_if(auctions, [](const auto& each) { return each->followed; });
        const auto& auction = followed == auctions.end() ? auctions[which % auctions.size()] : *followed;
        return { { "playerId", auction->player->playerId }, { "value", auction->value + 1 + double(which % 50) } };
    }
};

struct Act {
    std::string_view name;
    const char* call;
    Value (*fields)(const Meeting& meeting);
};

// Entries may share a call and differ only in their fields, as the three for "POST /chats" do.
const Act ACTS[] {
    { "join", "POST /guilds/join", [](auto& m) -> Value { return { { "guildId", m.guild() } }; } },
    { "leave", "POST /guilds/leave", [](auto&) { return Value::record(); } },
    { "found", "PUT /guilds", [](auto& m) -> Value { return { { "name", "Others " + std::to_string(m.which) } }; } },
    { "invite", "POST /guilds/invite", [](auto& m) -> Value { return { { "teamId", m.rival() } }; } },
    { "title", "POST /guilds/rights",
        [](auto& m) -> Value { return { { "teamId", m.rival() }, { "right", int(m.which % 5) - 1 } }; } },
    { "chat", "POST /chats", [](auto& m) -> Value { return { { "message", "Hi " + std::to_string(m.which) } }; } },
    { "ask-heals", "POST /chats", [](auto&) -> Value { return { { "type", "heals" } }; } },
    { "give-heal", "POST /chats", [](auto& m) -> Value { return { { "type", "heals" }, { "message", m.rival() } }; } },
    { "letter", "POST /messages",
        [](auto& m) -> Value { return { { "message", "Hello" }, { "teamIds", m.rival() } }; } },
    { "match", "POST /matches", [](auto& m) -> Value { return { { "teamId", m.rival() } }; } },
    { "sell", "PUT /auctions", [](auto& m) -> Value { return { { "playerId", m.player() }, { "value", 1 } }; } },
    { "bid", "POST /auctions", [](auto& m) { return m.bid(); } },
    { "war", "POST /guilds/war", [](auto&) { return Value::record(); } },
    { "substitute", "POST /guilds/war/swap",
        [](auto& m) -> Value { return { { "teamId1", m.rival() }, { "teamId2", m.own["teamId"] } }; } },
};

}

std::string Neighbour::choose(Dice& dice)
{
    return "neighbour " + std::string(dice.oneOf(ACTS).name) + " " + std::to_string(dice.below(1000));
}

void Neighbour::act(const std::string& name, std::size_t which)
{
    auto* const game = _device.game();
    // rival() relies on the team that game() guarantees. An unknown name is only noticed once the
    // game can be played.
    if (!game)
        return;
    const auto act = std::ranges::find(ACTS, name, &Act::name);
    if (act == std::end(ACTS))
        throw std::runtime_error("there is no " + name);
    // A guest has no host, so this must not be reached on one.
    auto& host = _device.host();
    try {
        // The member isn't known before connecting, hence the empty id. The device id is fixed, so
        // that each act comes from the same device.
        const Value member = host.callAs("", "POST /connect", { { "deviceId", "neighbour" } });
        const std::string memberId(member["memberId"].text());
        host.callAs(memberId, act->call, act->fields({ *game, host.callAs(memberId, "GET /teams"), which }));
    } catch (const server::Refusal&) {
    }
}
