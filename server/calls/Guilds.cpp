#include "server/Guilds.h"
#include "server/Chat.h"

#include "core/StringUtils.h"
#include "runtime/Numbers.h"
#include "runtime/Text.h"
#include "server/Incoming.h"
#include "server/Office.h"

#include <algorithm>

namespace server {

// In gems; the first name is free.
constexpr int RENAME_PRICE = 100;
constexpr int EXCLUDED = -1;

static std::string nameIn(const Value& fields) { return std::string(core::StringUtils::trim(fields["name"].text())); }

static Value load(Office& office, const Value& fields)
{
    const Guilds guilds(office);
    const auto guild = fields.has("guildId") ? guilds.find(whole(fields["guildId"])) : guilds.own();
    if (!guild)
        throw Refusal("guild.notFound");
    return guilds.describe(*guild, true);
}

static Value found(Office& office, const Value& fields)
{
    Guilds guilds(office);
    if (guilds.of(office.club->teamId))
        throw Refusal("guild.hasGuild");
    office.payMoney(office.rules.data("guildPrice"));
    const auto guild = guilds.found(nameIn(fields));
    guild->renamePrice = RENAME_PRICE;
    guilds.save(*guild);
    return guilds.describe(*guild, true);
}

// The manager's title in his guild must be at least this.
static void require(const Office& office, const Guild& guild, int title)
{
    if (guild.memberOf(office.club->teamId)->guildTitle < title)
        throw Refusal("guild.noRight");
}

static Value edit(Office& office, const Value& fields)
{
    Guilds guilds(office);
    const auto guild = guilds.own();
    require(office, *guild, GuildMember::Admin);
    if (const auto name = nameIn(fields); name != guild->name) {
        office.payGems(guild->renamePrice);
        guilds.rename(*guild, name);
    }
    guild->country = fields["country"].text();
    guild->description = fields["description"].text();
    guild->isPublic = fields["isPublic"].text() == "true";
    guild->pointsRequired = toInt(upTo(1e9, fields["pointsRequired"]));
    guilds.save(*guild);
    Value json = guilds.describe(*guild, true);
    json.set("premium", office.gems());
    return json;
}

static Value setRight(Office& office, const Value& fields)
{
    Guilds guilds(office);
    const auto guild = guilds.own();
    require(office, *guild, GuildMember::Admin);
    const int own = guild->memberOf(office.club->teamId)->guildTitle, right = whole(fields["right"]);
    auto* const member = guild->memberOf(whole(fields["teamId"]));
    if (!member || member->teamId == office.club->teamId || member->guildTitle > own || right > own || right < EXCLUDED)
        throw Refusal("guild.noRight");
    if (right == EXCLUDED) {
        guilds.remove(*guild, member->teamId);
    } else {
        guilds.setTitle(*guild, *member, right);
        guilds.save(*guild);
    }
    return guilds.describe(*guild, true);
}

static Value join(Office& office, const Value& fields)
{
    Guilds guilds(office);
    const auto guild = guilds.find(whole(fields["guildId"]));
    if (!guild)
        throw Refusal("guild.notFound");
    const auto& town = office.club->buildings;
    if (std::ranges::none_of(town, [](const auto& each) { return each->type == "guild" && each->level > 0; }))
        throw Refusal("guild.noBuilding");
    guilds.join(*guild);
    return guilds.describe(*guild, true);
}

static Value leave(Office& office, const Value&)
{
    Guilds guilds(office);
    const auto guild = guilds.own();
    guilds.remove(*guild, office.club->teamId);
    return Value::record();
}

static Value invite(Office& office, const Value& fields)
{
    Guilds guilds(office);
    const auto guild = guilds.own();
    require(office, *guild, GuildMember::Member);
    guilds.invite(*guild, whole(fields["teamId"]));
    return Value::record();
}

// Those that fit, with the highest score first.
template <class Fits, class Score>
static Value list(const Guilds& guilds, int offset, int limit, const Fits& fits, const Score& score)
{
    std::vector<std::pair<double, Ref<Guild>>> chosen;
    for (const auto& guild : guilds.all())
        if (fits(*guild))
            chosen.emplace_back(score(*guild), guild);
    std::ranges::stable_sort(chosen, std::greater(), [](const auto& each) { return each.first; });
    Value list = Value::list();
    for (int at = std::max(offset, 0); at < std::ssize(chosen) && limit-- > 0; ++at)
        list.push(guilds.describe(*chosen[std::size_t(at)].second, false));
    return { { "list", list } };
}

static Value rank(Office& office, const Value& fields)
{
    constexpr int PAGE = 20;
    const Guilds guilds(office);
    const std::string name = toLower(nameIn(fields)), type(fields["type"].text());
    const int limit = whole(fields["limit"]);
    return list(
        guilds, whole(fields["offset"]), limit > 0 ? limit : PAGE,
        [&](const Guild& guild) { return toLower(guild.name).find(name) != std::string::npos; },
        [&](const Guild& guild) { return type.empty() ? guilds.fans(guild) : guild.get(type).number(0); });
}

// Those that take the club, the liveliest first.
static Value recommend(Office& office, const Value& fields)
{
    return list(
        Guilds(office), 0, whole(fields["limit"]),
        [&](const Guild& guild) {
            return !guild.isFull() && guild.isPublic && guild.pointsRequired <= office.club->spectators;
        },
        [](const Guild& guild) { return double(guild.members.size()); });
}

static Value readChat(Office& office, const Value& fields)
{
    const auto guild = Guilds(office).own();
    return Chat(office, *guild).read(fields["d"].toNumber());
}

static Value writeChat(Office& office, const Value& fields)
{
    const auto guild = Guilds(office).own();
    Chat chat(office, *guild);
    const std::string type(fields["type"].text()), text(fields["message"].text());
    if (type == Chat::MATCH) {
        const auto match = Fixtures(office).find(whole(readData(fields["message"])["matchId"]));
        if (!match)
            throw Refusal("match.expired");
        chat.tellOf(*match);
    } else if (type == Chat::HEALS) {
        text.empty() ? chat.askForHeals() : chat.giveHeal(whole(text));
    } else if (type.empty() && !text.empty()) {
        chat.write(text);
    } else {
        throw Refusal("chat.malformed");
    }
    return chat.read(fields["d"].toNumber());
}

std::span<const Call> guildCalls()
{
    static const Call CALLS[] {
        { "GET", "/guilds", Office::call(load) },
        { "PUT", "/guilds", Office::call(found) },
        { "POST", "/guilds", Office::call(edit) },
        { "POST", "/guilds/rights", Office::call(setRight) },
        { "POST", "/guilds/join", Office::call(join) },
        { "POST", "/guilds/leave", Office::call(leave) },
        { "POST", "/guilds/invite", Office::call(invite) },
        { "GET", "/chats", Office::call(readChat) },
        { "POST", "/chats", Office::call(writeChat) },
        { "GET", "/guilds/ranking", Office::call(rank) },
        { "GET", "/guilds/recommended", Office::call(recommend) },
    };
    return CALLS;
}

}
