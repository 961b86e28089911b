/*
 * Handles the calls about guilds, letters and guild chat. societyCalls() maps method and path to
 * the handlers, and most of these work through a Society, which finds guilds and checks the
 * caller's rights. A handler loads a guild, changes its own Value and has to save() it, or the
 * change is lost; refusals are thrown before that. The talk is a separate record under the guild's
 * id, and each letter box one under its member's id.
 */
#include "society/Calls.h"

#include "core/StringUtils.h"
#include "runtime/Numbers.h"
#include "runtime/Text.h"
#include "server/host/Host.h"
#include "server/host/Messages.h"
#include "server/office/Office.h"

#include <algorithm>

namespace server {

namespace {

    // The server only stores kinds of records that it knows.
    constexpr auto GUILD = "contest", LETTERS = "inbox", TALK = "history";
    // The order matters: mineWith() compares these as numbers, so a higher one includes the rights
    // of those below. KICKED is never stored; it tells setRights() to remove the member.
    constexpr int KICKED = -1, NEWCOMER = 0, CONFIRMED = 1, RIGHT_HAND = 2, CHIEF = 3;

    // The members by their ids, in the form in which guilds and letters name them.
    class Society {
    public:
        explicit Society(Session& session)
            : id(session.memberId)
            , _session(session)
        {
        }

        // Refers to the session's own string, so a Society must not outlive its Session.
        const std::string& id; // the id of the manager

        // Takes the name and points as they are at this moment. Guilds store the result, so later
        // changes to the member do not reach it. Without a name it says Anonymous, without points
        // 0.
        Value describe(std::string_view memberId) const
        {
            const Value member = _session.store.load("member", memberId);
            return { { "memberId", memberId }, { "pseudo", member["pseudo"].text("Anonymous") },
                { "points", member["data"]["points"].number(0) }, { "rights", NEWCOMER } };
        }
        Value find(std::string_view guildId) const
        {
            const Value guild = _session.store.load(GUILD, guildId);
            return guild.isRecord() ? guild : throw Refusal("guild.notFound");
        }
        // Goes through all guilds and takes the first that lists the caller. placeOf() gives the
        // size of the list for someone who is not in it.
        Value mine() const
        {
            const Value guilds = _session.store.list(GUILD);
            for (const Value& guild : guilds.items())
                if (placeOf(guild["members"], id) < guild["members"].size())
                    return guild;
            throw Refusal("guild.noGuild");
        }
        Value mineWith(int least) const
        {
            const Value guild = mine();
            if (guild["members"][placeOf(guild["members"], id)]["rights"].number() < least)
                throw Refusal("guild.noRight");
            return guild;
        }
        // Also serves the requests, whose entries carry a memberId too. If nobody matches, the
        // result equals the size, which callers must rule out before they use it as an index.
        static std::size_t placeOf(const Value& members, std::string_view memberId)
        {
            return std::size_t(std::ranges::find(members.items(), memberId, [](const Value& each) {
                return each["memberId"].text();
            }) - members.items().begin());
        }

        const Value& save(const Value& guild) const
        {
            _session.store.save(GUILD, guild["guildId"].text(), guild);
            return guild;
        }
        // Builds the list anew in the same order. A place past the end removes nothing.
        static void remove(Value& members, std::size_t place)
        {
            Value left = Value::list();
            for (std::size_t at = 0; at < members.size(); ++at)
                if (at != place)
                    left.push(members[at]);
            members = left;
        }

        void say(const Value& guild, const char* type, const Value& content) const
        {
            Value talk = _session.store.load(TALK, guild["guildId"].text());
            const Value me = describe(id);
            // The ids count up from 1: after four entries the next one is 5. talk() relies on this
            // to tell what is new to a reader, so entries must not be taken out of the record.
            talk.push({ { "id", talk.size() + 1 }, { "i", id }, { "p", me["pseudo"] }, { "m", content },
                { "type", type }, { "date", _session.now } });
            _session.store.save(TALK, guild["guildId"].text(), talk);
        }

    private:
        Session& _session;
    };

}

// Writes what a player may edit and leaves members, requests and ids alone. Each field is set
// without asking whether it was sent.
static void fill(Value& guild, const Value& fields)
{
    for (const auto* text : { "name", "description", "country" })
        guild.set(text, fields[text].text());
    for (const auto* flag : { "requiresInvitation", "requiresRequest" })
        guild.set(flag, fields[flag].flag());
    guild.set("requiresPoints", whole(fields["requiresPoints"]));
}

static Value create(Session& session, const Value& fields)
{
    const Society society(session);
    Value founder = society.describe(society.id);
    founder.set("rights", CHIEF);
    const auto guildId = Host::secret();
    // The ref is the start of the id, and list() also finds a guild by it.
    Value guild { { "guildId", guildId }, { "ref", guildId.substr(0, 6) }, { "members", Value::list({ founder }) },
        { "requests", Value::list() }, { "membersMax", 30 } };
    fill(guild, fields);
    return society.save(guild);
}

static Value update(Session& session, const Value& fields)
{
    const Society society(session);
    Value guild = society.mineWith(RIGHT_HAND);
    fill(guild, fields);
    society.say(guild, "guild.edit", {});
    return society.save(guild);
}

static Value join(Session& session, const Value& fields)
{
    const Society society(session);
    Value guild = society.find(fields["guildId"].text());
    // create() writes no invitations, so this entry may be missing until invite() adds to it.
    const auto invited = guild["invitations"].items();
    if (guild["requiresInvitation"].flag() && std::ranges::find(invited, Value(society.id)) == invited.end())
        throw Refusal("guild.private");
    guild.at("members").push(society.describe(society.id));
    society.say(guild, "guild.join", {});
    return society.save(guild);
}

static Value request(Session& session, const Value& fields)
{
    const Society society(session);
    Value guild = society.find(fields["guildId"].text());
    // The entry has the form of a member with a newcomer's rights, so accept() can move it over
    // unchanged.
    guild.at("requests").push(society.describe(society.id));
    society.save(guild);
    return Value::record();
}

static Value leave(Session& session, const Value&)
{
    const Society society(session);
    Value guild = society.mine();
    Value& members = guild.at("members");
    // members refers into guild, so the removal changes what save() writes.
    Society::remove(members, Society::placeOf(members, society.id));
    society.say(guild, "guild.leave", {});
    society.save(guild);
    return Value::record();
}

static Value setRights(Session& session, const Value& fields)
{
    const Society society(session);
    Value guild = society.mineWith(RIGHT_HAND);
    Value& members = guild.at("members");
    const auto place = Society::placeOf(members, fields["memberId"].text());
    if (place == members.size())
        throw Refusal("guild.notMember");
    const int rights = whole(fields["rights"]);
    // Comes before the removal, after which this place would hold another member or none.
    society.say(guild, "guild.rights", { { "rights", rights }, { "pseudo", members[place]["pseudo"] } });
    if (rights == KICKED)
        Society::remove(members, place);
    else
        members.at(place).set("rights", rights);
    return society.save(guild);
}

static Value invite(Session& session, const Value& fields)
{
    const Society society(session);
    Value guild = society.mineWith(CONFIRMED);
    guild.at("invitations").push(fields["memberId"]);
    society.save(guild);
    return Value::record();
}

static Value accept(Session& session, const Value& fields)
{
    const Society society(session);
    Value guild = society.mineWith(RIGHT_HAND);
    Value& requests = guild.at("requests");
    const auto place = Society::placeOf(requests, fields["memberId"].text());
    if (place == requests.size())
        throw Refusal("guild.notFound");
    // Accepted or not, the request goes. It is added to the members first, since after remove()
    // another entry may stand at this place.
    if (fields["accept"].flag())
        guild.at("members").push(requests[place]);
    Society::remove(requests, place);
    society.save(guild);
    return Value::record();
}

// Returns the guilds whose name or short name contains the text.
static Value list(Session& session, const Value& fields)
{
    // The text may stand anywhere in the name, whatever the case, while the ref must equal its
    // lower-case form. An empty text is found in every name and so lists all guilds.
    const std::string searched = toLower(fields["search"].text());
    const int offset = whole(fields["offset"]), limit = whole(fields["limit"]);
    Value found = Value::list(), page = Value::list();
    const Value guilds = session.store.list(GUILD);
    for (const Value& guild : guilds.items())
        if (toLower(guild["name"].text()).find(searched) != std::string::npos || guild["ref"].text() == searched)
            found.push(guild);
    // With 25 guilds found, offset 20 and limit 10 give the places 20 to 24. A limit of 0 means no
    // limit, and an offset past the end gives an empty page.
    for (int at = offset; at < int(found.size()) && (limit <= 0 || at < offset + limit); ++at)
        page.push(found[at]);
    return { { "list", page } };
}

static Value readLetters(Session& session, const Value&)
{
    return { { "messages", session.store.load(LETTERS, session.memberId) } };
}

// Sends a letter to members or to all of the sender's guild. A letter that nobody gets is undelivered.
static Value write(Session& session, const Value& fields)
{
    const Society society(session);
    Value to = Value::list();
    // The word "guild" stands for all members of the sender's guild, the sender included. A sender
    // without a guild is refused before any letter is stored. Unknown ids are passed over.
    for (const auto& memberId : parts(fields["memberIds"])) {
        if (memberId == "guild")
            to = society.mine()["members"];
        else if (session.store.load("member", memberId).isRecord())
            to.push(society.describe(memberId));
    }
    const Value letter { { "id", Host::secret() }, { "type", "message" }, { "date", session.now }, { "isNew", true },
        { "from", society.describe(society.id) }, { "to", to },
        { "data", Value::record({ { "title", fields["title"] }, { "message", fields["message"] } }) } };
    // All receivers get the same letter, with one id and the full list of names: once into the box
    // that readLetters() returns, and once through Messages.
    for (const Value& member : to.items()) {
        const auto memberId = member["memberId"].text();
        Value box = session.store.load(LETTERS, memberId);
        box.push(letter);
        session.store.save(LETTERS, memberId, box);
        Messages(session.store, memberId).send("message", letter);
    }
    return { { "ok", to.size() > 0 } };
}

static Value talk(Session& session, const Value& fields)
{
    const Society society(session);
    const Value guild = society.mine();
    // Speaking comes before loading, so the reply already holds the caller's own line.
    if (fields.has("m"))
        society.say(guild, "", fields["m"]);
    const Value all = session.store.load(TALK, guild["guildId"].text());
    Value news = Value::list();
    for (Value item : all.items()) {
        // The caller names the last id it knows: 3 brings the entries from 4 on, and 0 brings all.
        if (item["id"].number() <= fields["id"].toNumber())
            continue;
        // Turns the date into a distance from now: a date of 400 at a now of 1000 becomes -600.
        // The loop copies each item because it is changed here.
        item.set("t", item["date"].number() - session.now);
        item.remove("date");
        news.push(item);
    }
    return { { "list", news } };
}

std::span<const Call> societyCalls()
{
    constexpr auto MEMBER = Call::Member;
    const std::vector<Field> guild { text("name"), text("description", 255), text("country"),
        flag("requiresInvitation"), flag("requiresRequest"), number("requiresPoints", 0, 1e9) };
    const std::vector<Field> search { text("search"), number("offset", 0, 1e6), number("limit", 0, 100) };
    // Built at the first call and then kept, so the returned span stays valid. One path can lead
    // to several handlers by its method: PUT /guilds creates, POST changes and GET reads.
    static const Call CALLS[] {
        { "GET", "/guilds",
            [](Session& session, const Value& fields) { return Society(session).find(fields["guildId"].text()); },
            MEMBER, { text("guildId") } },
        { "PUT", "/guilds", create, MEMBER, guild },
        { "POST", "/guilds", update, MEMBER, guild },
        { "POST", "/guilds/join", join, MEMBER, { text("guildId") } },
        { "POST", "/guilds/request", request, MEMBER, { text("guildId") } },
        { "POST", "/guilds/leave", leave },
        { "POST", "/guilds/rights", setRights, MEMBER, { text("memberId"), number("rights", KICKED, CHIEF) } },
        { "POST", "/guilds/invite", invite, MEMBER, { text("memberId") } },
        { "POST", "/guilds/accept", accept, MEMBER, { text("memberId"), flag("accept") } },
        { "GET", "/guilds/ranking", list, MEMBER, search },
        { "GET", "/guilds/find", list, MEMBER, search },
        { "GET", "/messages", readLetters },
        { "PUT", "/messages", write, MEMBER, { several("memberIds"), text("title"), text("message", 4000) } },
        { "POST", "/chats", talk, MEMBER, { text("m", 500), id("id") } },
    };
    return CALLS;
}

}
