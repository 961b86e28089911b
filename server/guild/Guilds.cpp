/*
 * Creates and stores the guilds, and moves clubs in and out of them. Membership is kept twice, as
 * a member list in each guild and as an index from club to guild, which addMember(), remove() and
 * dissolve() keep in step. Reading builds a fresh copy, in which due promotions and expired war
 * points are already settled, and changes to it reach the store only with save(). The index and
 * the chat are written at once, though, so a change of members must be followed by save(). When a
 * member leaves or a manager visits, chooseCreator() checks who leads.
 */
#include "server/guild/Guilds.h"

#include "core/Lang.h"
#include "core/ObjectUtils.h"
#include "runtime/Numbers.h"
#include "server/club/Dice.h"
#include "server/club/Names.h"
#include "server/club/NewClub.h"
#include "server/guild/Chat.h"
#include "server/guild/Wars.h"
#include "server/office/Inbox.h"
#include "server/office/Office.h"
#include "server/office/Rivals.h"
#include "server/store/Store.h"

#include <algorithm>
#include <map>
#include <ranges>
#include <set>
#include <tuple>

namespace server {

using core::WRITTEN;

constexpr double TRIAL = 10 * Time::MINUTE; // time until a newcomer becomes a member
constexpr auto GUILDS = "guild", MEMBERS = "guildOf";

const Fields& GuildMember::fields() const
{
    static const Fields fields {
        { "teamId", &GuildMember::teamId, WRITTEN },
        { "guildTitle", &GuildMember::guildTitle, WRITTEN },
        { "healsSent", &GuildMember::healsSent, WRITTEN },
        { "healsReceived", &GuildMember::healsReceived, WRITTEN },
        { "promotionTime", &GuildMember::promotionTime, WRITTEN },
        { "seenTime", &GuildMember::seenTime, WRITTEN },
    };
    return fields;
}

const Fields& Guild::fields() const
{
    static const Fields fields {
        { "guildId", &Guild::guildId, WRITTEN },
        { "name", &Guild::name, WRITTEN },
        { "country", &Guild::country, WRITTEN },
        { "description", &Guild::description, WRITTEN },
        { "isPublic", &Guild::isPublic, WRITTEN },
        { "pointsRequired", &Guild::pointsRequired, WRITTEN },
        { "renamePrice", &Guild::renamePrice, WRITTEN },
        { "warWins", &Guild::warWins, WRITTEN },
        { "warPoints", &Guild::warPoints, WRITTEN },
        { "warDraws", &Guild::warDraws, WRITTEN },
        { "warLosses", &Guild::warLosses, WRITTEN },
        { "warGains", &Guild::warGains, WRITTEN },
        { "members", &Guild::members, WRITTEN },
        { "invited", &Guild::invited, WRITTEN },
    };
    return fields;
}

GuildMember* Guild::memberOf(int teamId) const
{
    const auto found = std::ranges::find(members, teamId, &GuildMember::teamId);
    return found == members.end() ? nullptr : found->get();
}

void Guild::countWar(int lead, double time)
{
    ++(lead > 0 ? warWins : lead < 0 ? warLosses : warDraws);
    const int points = lead > 0 ? 3 : lead < 0 ? 0 : 1;
    warPoints += points;
    // Each gain is noted with its time, so that read() can take the same points off later. The
    // tallies of wins, draws and losses stay.
    warGains.push_back({ { "time", time }, { "points", points } });
}

Guilds::Guilds(Office& office)
    : Desk(office)
{
    if (_office.store().load(GUILDS, "1").isUndefined())
        create();
}

// Number of neighbouring levels in a guild of clubs that nobody plays.
constexpr int LEVELS = 3;

// Adds clubs with different names from that level on, until there are enough. `taken` counts the clubs of each level
// that already have a guild.
static void fill(std::vector<int>& clubs, std::size_t count, int level, std::map<int, int>& taken)
{
    std::set<std::string> names;
    for (const int club : clubs)
        names.insert(clubName(club));
    while (clubs.size() < count) {
        // Goes round three levels: with `level` 4 and 6 clubs in the list, the next ones come from
        // levels 4, 5, 6 and 4 again. A club whose name is already used is passed over, but
        // `taken` has moved on, so the next try at this level gets another club.
        const int own = level + int(clubs.size()) % LEVELS;
        const int club = clubOfLevel(own, taken[own]++);
        if (names.insert(clubName(club)).second)
            clubs.push_back(club);
    }
}

// Creates guilds of clubs that nobody plays, with enough of them for a war.
void Guilds::create()
{
    static constexpr const char* FIRST[] { "Golden", "Iron", "Midnight", "Northern", "Silent", "Thunder", "Wild",
        "United" };
    static constexpr const char* SECOND[] { "Alliance", "Huddle", "Circle", "Coaches", "Legends" };
    constexpr int TEXTS = 5;
    // Number of top clubs in each guild of the last group.
    constexpr int BEST = 6;
    constexpr auto LAST = int(std::size(FIRST));
    std::map<int, int> taken;
    for (const auto* second : SECOND)
        for (const auto* first : FIRST) {
            const auto guild = make<Guild>();
            guild->guildId = _office.count("guilds");
            Dice dice(guild->guildId);
            // Runs from 0 for guild 1 to 39/40 for guild 40. Its square keeps the levels low for
            // long: guild 21 is halfway, at 0.5, but only a quarter of the way up. As it stays
            // below 1, the highest of the guild's three levels doesn't exceed OTHERS_LEVELS.
            const double part = double(guild->guildId - 1) / double(std::size(FIRST) * std::size(SECOND));
            // Most guilds are for beginners.
            const int level = 1 + int(part * part * (OTHERS_LEVELS - LEVELS + 1));
            guild->name = std::string(first) + " " + second;
            guild->country = "us";
            // The key of a text, so that each reader sees it in his language.
            guild->description = "others.guild." + std::to_string(1 + dice.number(TEXTS));
            guild->isPublic = dice.number(4) > 0;
            guild->pointsRequired = level > 1 ? 100 * level * level : 0;
            guild->warWins = dice.number(30);
            guild->warDraws = dice.number(5);
            guild->warLosses = dice.number(30);
            // These points have no entries in warGains, so they don't expire: 10 wins and 2 draws
            // give a lasting 32.
            guild->warPoints = 3 * guild->warWins + guild->warDraws;
            std::vector<int> clubs;
            // The last group shares out the top 48 places of the ranking. Guild 39 gets places 8 -
            // 7 = 1, 9, 17 and so on up to 41, and guild 40 gets 8, 16 and so on up to 48, so no
            // place is used twice.
            if (second == std::end(SECOND)[-1])
                for (int place = 1; place <= BEST; ++place)
                    clubs.push_back(Ranking::clubAt(place * LAST - guild->guildId % LAST));
            fill(clubs, std::size_t(20 + dice.number(Guild::MOST_TEAMS - 19)), level, taken);
            // Starts with the club added last, which becomes the Creator. The others roll 0 to 4,
            // halved and rounded down: on average, two in five are Newcomers, two in five Members,
            // and one in five is an Admin.
            for (const int club : clubs | std::views::reverse) {
                addMember(*guild, club, guild->members.empty() ? GuildMember::Creator : dice.number(5) / 2);
                guild->members.back()->healsSent = dice.number(60);
                guild->members.back()->healsReceived = dice.number(60);
            }
            Names(_office.store(), Names::GUILDS).add(guild->name, guild->guildId);
            save(*guild);
        }
}

Ref<Guild> Guilds::read(const Value& stored) const
{
    if (!stored.isRecord())
        return nullptr;
    const auto guild = core::JSONUtils::fromJSON(make<Guild>(), stored);
    for (const auto& member : guild->members) {
        if (member->promotionTime <= _office.now) {
            // Promotion happens on reading. max() lifts a Newcomer to Member, but leaves a higher
            // title alone.
            member->guildTitle = std::max<int>(member->guildTitle, GuildMember::Member);
            member->promotionTime = NEVER;
        }
        // Older servers didn't store the time of the last visit. noteVisit() stores one that is a day ago.
        if (!member->seenTime && _office.isPlayed(member->teamId))
            member->seenTime = _office.now - Time::DAY;
    }
    // Expired gains are subtracted and then erased, so that a saved guild doesn't lose them twice:
    // 10 points with an expired win become 7. If the copy isn't saved, the next read starts from
    // the stored numbers and does the same again.
    const double oldest = _office.now - _office.rules.data("guildWarPointDays") * Time::DAY;
    const auto isPast = [oldest](const Value& gain) { return gain["time"].number(0) <= oldest; };
    for (const Value& gain : guild->warGains)
        if (isPast(gain))
            guild->warPoints -= whole(gain["points"]);
    std::erase_if(guild->warGains, isPast);
    return guild;
}

std::vector<Ref<Guild>> Guilds::all() const
{
    std::vector<Ref<Guild>> guilds;
    for (const Value stored = _office.store().list(GUILDS); const Value& each : stored.items())
        guilds.push_back(read(each));
    return guilds;
}

Ref<Guild> Guilds::find(int guildId) const { return read(_office.store().load(GUILDS, guildId)); }

int Guilds::idOf(Store& store, int teamId) { return toInt(store.load(MEMBERS, teamId).number(0)); }

Ref<Guild> Guilds::of(int teamId) const { return find(idOf(_office.store(), teamId)); }

Ref<Guild> Guilds::own(int title) const
{
    const auto guild = of(_office.club->teamId);
    if (!guild)
        throw Refusal("guild.noGuild");
    // Titles are compared as numbers, from Newcomer at 0 to Creator at 3. The member is found as
    // long as the index and the guild's list agree.
    if (guild->memberOf(_office.club->teamId)->guildTitle < title)
        throw Refusal("guild.noRight");
    return guild;
}

Ref<Guild> Guilds::named(const Value& guildId) const
{
    const auto guild = guildId.isUndefined() ? own() : find(whole(guildId));
    if (!guild)
        throw Refusal("guild.notFound");
    return guild;
}

void Guilds::save(const Guild& guild) { _office.store().save(GUILDS, guild.guildId, guild); }

// The index is stored at once, but the member is only added to the guild in memory. Without a
// later save(), the index would name a guild that doesn't list the club, and memberOf() would
// return null where own() expects a member.
void Guilds::addMember(Guild& guild, int teamId, int title)
{
    const auto member = make<GuildMember>();
    member->teamId = teamId;
    member->guildTitle = title;
    member->seenTime = _office.isPlayed(teamId) ? _office.now : 0;
    guild.members.push_back(member);
    std::erase(guild.invited, teamId);
    _office.store().save(MEMBERS, teamId, guild.guildId);
}

Ref<Guild> Guilds::found(const std::string& name)
{
    const auto guild = make<Guild>();
    guild->guildId = _office.count("guilds");
    guild->country = _office.club->country;
    // Throws before the club is entered anywhere, so a refused name only uses up a guild id.
    rename(*guild, name);
    addMember(*guild, _office.club->teamId, GuildMember::Creator);
    save(*guild);
    // Creates the chat with its first lines now, so that no later member appears in them.
    Chat(_office, *guild);
    return guild;
}

void Guilds::rename(Guild& guild, const std::string& name)
{
    if (name.empty())
        throw Refusal("guild.nameEmpty");
    Names names(_office.store(), Names::GUILDS);
    if (names.ownerOf(name, guild.guildId))
        throw Refusal("guild.nameTaken");
    // Removing first matters when a guild keeps its name: the other way round, the entry just
    // added would be lost.
    names.remove(guild.name, guild.guildId);
    names.add(name, guild.guildId);
    guild.name = name;
}

void Guilds::admit(Guild& guild, int teamId)
{
    addMember(guild, teamId, GuildMember::Newcomer);
    // This time and the second chat line both lie ten minutes ahead, so the announcement appears
    // just when read() starts to grant the title.
    guild.members.back()->promotionTime = _office.now + TRIAL;
    Chat chat(_office, guild);
    chat.add(teamId, Chat::JOIN, std::to_string(GuildMember::Newcomer), _office.now);
    chat.add(teamId, Chat::RIGHT, std::to_string(GuildMember::Member), _office.now + TRIAL);
}

void Guilds::join(Guild& guild)
{
    const int teamId = _office.club->teamId;
    if (of(teamId))
        throw Refusal("guild.hasGuild");
    if (guild.isFull())
        throw Refusal("guild.full");
    // An invitation replaces both the public access and the required fans, but not the free place.
    if (!std::ranges::count(guild.invited, teamId)) {
        if (!guild.isPublic)
            throw Refusal("guild.private");
        if (_office.club->spectators < guild.pointsRequired)
            throw Refusal("guild.lackPoints");
    }
    makeRoom(guild);
    admit(guild, teamId);
    save(guild);
}

// In a guild that nobody leads, no manager can exclude inactive members. Before the last place is taken, one of them is
// removed.
void Guilds::makeRoom(Guild& guild)
{
    // Acts from 29 members on, when 29 + 1 < 30 fails; with 28 it returns.
    if (guild.isFounded() || guild.members.size() + 1 < Guild::MOST_TEAMS)
        return;
    // Picks the member seen longest ago, with Creators last. Unplayed clubs have the time 0 and
    // managers who started over have 1, so they go before others, in this order. If even this
    // member is active, nobody has to leave.
    const auto last = std::ranges::min_element(guild.members, {},
        [](const auto& each) { return std::pair(each->guildTitle == GuildMember::Creator, each->seenTime); });
    if (!(*last)->isActive(_office.now))
        remove(guild, (*last)->teamId);
}

void Guilds::invite(Guild& guild, int teamId)
{
    if (_office.clubOf(teamId)->teamId >= NATIONS)
        throw Refusal("team.notFound");
    // A second invitation ends here without an error or another message.
    if (std::ranges::count(guild.invited, teamId))
        return;
    if (of(teamId))
        throw Refusal("guild.invitedHasGuild");
    if (guild.isFull())
        throw Refusal("guild.full");
    if (_office.isPlayed(teamId)) {
        guild.invited.push_back(teamId);
        Inbox(_office.store(), teamId).send("guild.invite", describe(guild, false), _office.now);
    } else {
        admit(guild, teamId);
    }
    save(guild);
}

void Guilds::remove(Guild& guild, int teamId)
{
    const int title = guild.memberOf(teamId)->guildTitle;
    Chat chat(_office, guild);
    // Pays out the heals that the club was given while it is still a member, since countHeal()
    // only finds members.
    if (_office.isPlayed(teamId)) {
        const auto club = _office.clubOf(teamId);
        club->heals += chat.takeHeals(teamId);
        _office.save(*club);
    }
    std::erase_if(guild.members, [teamId](const auto& each) { return each->teamId == teamId; });
    _office.store().remove(MEMBERS, teamId);
    // Managers who have started over count here, too, as LONG_AGO is above 0.
    const bool isPlayed = std::ranges::any_of(guild.members, [](const auto& each) { return each->seenTime > 0; });
    if (guild.members.empty() || (guild.isFounded() && !isPlayed))
        return dissolve(guild);
    chat.removePendingTitle(teamId);
    chat.add(teamId, Chat::LEAVE, std::to_string(title), _office.now);
    chooseCreator(guild);
    save(guild);
}

void Guilds::setTitle(Guild& guild, GuildMember& member, int title)
{
    member.guildTitle = title;
    // Ends a running trial. Its announcement goes as well, or the chat would later show the title
    // of Member over the one set here.
    member.promotionTime = NEVER;
    Chat chat(_office, guild);
    chat.removePendingTitle(member.teamId);
    chat.add(member.teamId, Chat::RIGHT, std::to_string(title), _office.now);
}

// Makes the active member with the highest title the Creator, unless a Creator is active.
bool Guilds::chooseCreator(Guild& guild)
{
    // Being active counts more than being played, and that more than the title: an active Member
    // beats a Creator who has been away. Among equals, max_element() takes the first in the list.
    // There must be at least one member, which remove() ensures by dissolving an empty guild
    // first.
    const auto rank = [this](const auto& each) {
        return std::tuple(each->isActive(_office.now), each->seenTime > 0, each->guildTitle);
    };
    const auto heir = std::ranges::max_element(guild.members, {}, rank);
    if (!guild.isFounded() || (*heir)->guildTitle == GuildMember::Creator)
        return false;
    for (const auto& member : guild.members)
        if (member->guildTitle == GuildMember::Creator)
            setTitle(guild, *member, GuildMember::Admin);
    setTitle(guild, **heir, GuildMember::Creator);
    return true;
}

void Guilds::dissolve(const Guild& guild)
{
    auto& store = _office.store();
    for (const auto& member : guild.members)
        store.remove(MEMBERS, member->teamId);
    Names(store, Names::GUILDS).remove(guild.name, guild.guildId);
    store.remove(GUILDS, guild.guildId);
}

void Guilds::noteVisit()
{
    const auto guild = of(_office.club->teamId);
    // The game may still make some calls after the manager has started over.
    if (!guild || _office.isGivenUp(*_office.club))
        return;
    auto& seenTime = guild->memberOf(_office.club->teamId)->seenTime;
    // The time is renewed only when it is at least a day old, which saves writing the guild on
    // each call.
    const bool isFirst = seenTime <= _office.now - Time::DAY;
    if (isFirst) {
        seenTime = _office.now;
        // Older servers didn't note who had started over.
        for (const auto& member : guild->members)
            if (member->isActive(_office.now) && _office.isGivenUp(*_office.recordOf(member->teamId)))
                member->seenTime = GuildMember::LONG_AGO;
    }
    // chooseCreator() comes first, because behind `isFirst ||` it would be skipped on the first
    // visit of a day.
    if (chooseCreator(*guild) || isFirst)
        save(*guild);
}

void Guilds::noteFarewell()
{
    const int own = _office.club->teamId;
    const auto guild = of(own);
    if (!guild)
        return;
    // Still above 0, so the club counts as played, but far too old for isActive().
    guild->memberOf(own)->seenTime = GuildMember::LONG_AGO;
    save(*guild);
}

int Guilds::fans(const Guild& guild) const
{
    // A double takes the sum over all members without integer overflow before toInt() converts it.
    double sum = 0;
    for (const auto& member : guild.members)
        sum += _office.describeBriefly(member->teamId)["spectators"].number(0);
    return toInt(sum);
}

Value Guilds::describe(const Guild& guild, bool withTeams) const
{
    Value json = pick(guild,
        { "guildId", "name", "country", "isPublic", "pointsRequired", "renamePrice", "warWins", "warPoints", "warDraws",
            "warLosses", "invited" });
    json.set("description", _office.texts().st(guild.description, guild.description));
    json.set("nbTeams", guild.members.size());
    json.set("maxTeams", Guild::MOST_TEAMS);
    json.set("spectators", fans(guild));
    if (!withTeams)
        return json;
    Value teams = Value::list();
    for (const auto& member : guild.members) {
        const Value place = pick(*member, { "guildTitle", "healsSent", "healsReceived" });
        teams.push(core::ObjectUtils::extend(_office.describeBriefly(member->teamId), place));
    }
    json.set("teams", teams);
    return json;
}

void Guilds::addTo(Value& club, int teamId) const
{
    const auto guild = of(teamId);
    // A club without a guild gets null and the title 0. That is also the number of Newcomer, so
    // only "guild" tells the two apart.
    Value json = guild ? describe(*guild, false) : Value(nullptr);
    if (guild)
        json.set("loadWar", bool(Wars(_office).of(guild->guildId)));
    club.set("guild", json);
    club.set("guildTitle", guild ? guild->memberOf(teamId)->guildTitle : 0);
}

}
