/*
 * Handles guilds and their chat: founding, editing, joining and leaving, the titles of members,
 * invitations, rankings and lines of the chat. `Guilds` finds the guild, either by its id or as
 * the one the manager's club belongs to, and takes the title that an action demands. The handlers
 * add what a single request needs, such as prices, the rules for titles and the choice of a page.
 * The ranking and the recommendations share `list`, and differ in the guilds they let through and
 * in the score.
 */
#include "server/guild/Guilds.h"
#include "server/guild/Chat.h"

#include "runtime/Text.h"
#include "server/office/Inbox.h"
#include "server/office/Office.h"

#include <algorithm>

namespace server {

constexpr int RENAME_PRICE = 100; // in gems
constexpr int EXCLUDED = -1; // sent in place of a title to exclude a member
constexpr std::size_t LONGEST_LINE = 500; // characters in a line of the chat

static Value load(Office& office, const Value& guildId)
{
    const Guilds guilds(office);
    return guilds.describe(*guilds.named(guildId), true);
}

static Value found(Office& office, std::string name)
{
    Guilds guilds(office);
    // Checked before the payment, so that a club that has a guild already isn't charged.
    if (guilds.of(office.club->teamId))
        throw Refusal("guild.hasGuild");
    office.payMoney(office.rules.data("guildPrice"));
    const auto guild = guilds.found(name);
    // The price is kept in the guild itself. The first name comes with the founding, and `edit`
    // charges this price for a later one.
    guild->renamePrice = RENAME_PRICE;
    guilds.save(*guild);
    return guilds.describe(*guild, true);
}

static Value edit(
    Office& office, std::string name, std::string country, std::string description, bool isPublic, int pointsRequired)
{
    Guilds guilds(office);
    const auto guild = guilds.own(GuildMember::Admin);
    // Only a new name costs gems. The form sends all settings together, so without this comparison
    // each edit of the description would be charged.
    if (name != guild->name) {
        office.payGems(guild->renamePrice);
        guilds.rename(*guild, name);
    }
    guild->country = country;
    guild->description = description;
    guild->isPublic = isPublic;
    guild->pointsRequired = pointsRequired;
    guilds.save(*guild);
    Value json = guilds.describe(*guild, true);
    json.set("premium", office.gems());
    return json;
}

static Value setRight(Office& office, int teamId, int right)
{
    Guilds guilds(office);
    const auto guild = guilds.own(GuildMember::Admin);
    const int own = guild->memberOf(office.club->teamId)->guildTitle;
    auto* const member = guild->memberOf(teamId);
    if (!member)
        throw Refusal("guild.notMember");
    // Managers can't change their own title, touch a member above them or give a title above their
    // own. With title 2, a member of title 2 may be raised no further or excluded, but a member of
    // title 3 is out of reach. The last test stops numbers below the one for excluding.
    if (member->teamId == office.club->teamId || member->guildTitle > own || right > own || right < EXCLUDED)
        throw Refusal("guild.noRight");
    if (right == EXCLUDED) {
        // Only a club that is played gets the message.
        if (office.isPlayed(teamId))
            Inbox(office.store(), teamId).send("guild.excluded", pick(*guild, { "name" }), office.now);
        guilds.remove(*guild, teamId);
    } else {
        guilds.setTitle(*guild, *member, right);
        guilds.save(*guild);
    }
    return guilds.describe(*guild, true);
}

static Value join(Office& office, const Value& guildId)
{
    Guilds guilds(office);
    const auto guild = guilds.named(guildId);
    const auto& town = office.club->buildings;
    // A guild building in its first construction has level 0 and doesn't count yet.
    if (std::ranges::none_of(town, [](const auto& each) { return each->type == "guild" && each->level > 0; }))
        throw Refusal("guild.noBuilding");
    guilds.join(*guild);
    return guilds.describe(*guild, true);
}

static void leave(Office& office)
{
    Guilds guilds(office);
    guilds.remove(*guilds.own(), office.club->teamId);
}

static void invite(Office& office, int teamId)
{
    Guilds guilds(office);
    guilds.invite(*guilds.own(GuildMember::Member), teamId);
}

// Returns one page of the guilds that fit, the one with the highest score first.
template <class Fits, class Score>
static Value list(const Guilds& guilds, int offset, int limit, const Fits& fits, const Score& score)
{
    std::vector<std::pair<double, Ref<Guild>>> chosen;
    // The score is worked out once for each guild and kept beside it, so that sorting doesn't
    // compute it again for each comparison.
    for (const auto& guild : guilds.all())
        if (fits(*guild))
            chosen.emplace_back(score(*guild), guild);
    // Guilds with equal scores keep the order they came in. Otherwise one could show up on two
    // pages and another on none.
    std::ranges::stable_sort(chosen, std::greater(), [](const auto& each) { return each.first; });
    Value list = Value::list();
    // With 25 guilds, an offset of 20 and a limit of 20, the page has the last 5. An offset past
    // the end gives an empty list.
    for (int at = offset; at < std::ssize(chosen) && limit-- > 0; ++at)
        list.push(guilds.describe(*chosen[std::size_t(at)].second, false));
    return { { "list", list } };
}

static Value rank(Office& office, std::string name, int offset, int limit, std::string type)
{
    constexpr int PAGE = 20;
    const Guilds guilds(office);
    // Both sides are compared in lower case. An empty name is found in every name, so it lets all
    // guilds through.
    name = toLower(trim(name));
    return list(
        guilds, offset, limit > 0 ? limit : PAGE,
        [&](const Guild& guild) { return toLower(guild.name).find(name) != std::string::npos; },
        [&](const Guild& guild) { return type.empty() ? guilds.fans(guild) : guild.get(type).number(0); });
}

// Returns the guilds that the club can join, the largest first.
static Value recommend(Office& office, int limit)
{
    return list(
        Guilds(office), 0, limit,
        [&](const Guild& guild) {
            // The club needs at least as many spectators as the guild requires points.
            return !guild.isFull() && guild.isPublic && guild.pointsRequired <= office.club->spectators;
        },
        [](const Guild& guild) { return double(guild.members.size()); });
}

static Value readChat(Office& office, double since)
{
    const auto guild = Guilds(office).own();
    return Chat(office, *guild).read(since);
}

// What `text` holds depends on `type`: for a match it is data with a `matchId`; for heals it is
// empty to ask for some, or the number of the request to give to; without a type it is the line
// itself. Other types are refused.
static Value writeChat(Office& office, double since, std::string text, std::string type)
{
    const auto guild = Guilds(office).own();
    Chat chat(office, *guild);
    if (type == Chat::MATCH) {
        // Only a match that is still current can be shared, so an older id counts as expired.
        const auto match = Fixtures(office).current(whole(readData(text)["matchId"]));
        if (!match)
            throw Refusal("match.expired");
        chat.shareMatch(*match);
    } else if (type == Chat::HEALS) {
        text.empty() ? chat.askForHeals() : chat.giveHeal(whole(text));
    } else if (!type.empty()) {
        throw Refusal("chat.malformed");
    } else if (text.empty()) {
        throw Refusal("message.empty");
    } else {
        // The call lets up to 4000 characters in, but a plain line is cut at 500 instead of being
        // refused.
        chat.write(std::string(slice16(text, 0, LONGEST_LINE)));
    }
    // The manager may have asked for heals, or shared a match, without opening the chat.
    return chat.linesAfter(since);
}

std::vector<Call> guildCalls()
{
    return {
        Office::call("GET", "/guilds", load, id("guildId")),
        Office::call("PUT", "/guilds", found, line("name", LONGEST_NAME, "guildName")),
        Office::call("POST", "/guilds", edit, line("name", LONGEST_NAME, "guildName"), text("country", 10),
            text("description", 255, "guildDescription"), flag("isPublic"), number("pointsRequired", 0, 1e9),
            id("guildId")),
        Office::call("POST", "/guilds/rights", setRight, club("teamId"), number("right", EXCLUDED, 100)),
        Office::call("POST", "/guilds/join", join, id("guildId")),
        Office::call("POST", "/guilds/leave", leave),
        Office::call("POST", "/guilds/invite", invite, club("teamId")),
        Office::call("GET", "/chats", readChat, number("d", 0, 1e15)),
        Office::call("POST", "/chats", writeChat, number("d", 0, 1e15), line("message", 4000), text("type")),
        Office::call("GET", "/guilds/ranking", rank, text("name"), number("offset", 0, 1e6), number("limit", 0, 100),
            text("type")),
        Office::call("GET", "/guilds/recommended", recommend, number("limit", 0, 100)),
    };
}

}
