#include "core/ObjectUtils.h"
#include "runtime/DataError.h"
#include "runtime/Json.h"
#include "server/guild/Guilds.h"
#include "server/host/Call.h"
#include "server/host/Graph.h"
#include "server/host/Host.h"
#include "server/host/Incoming.h"
#include "server/office/Office.h"
#include "server/store/Store.h"

#include <algorithm>

namespace server {

// Services whose accounts can be linked.
constexpr std::string_view SERVICES[] { "playstore", "facebook", "appleSignIn" };
// Maximal lengths of a member's data and of one action, as JSON.
constexpr std::size_t MOST_DATA = 1'000'000, LONGEST_ACTION = 4000;
constexpr std::size_t MOST_ACTIONS = 1000;
constexpr std::size_t MOST_TIMES = 1000;
constexpr int GIFT_HEALS = 5;

static Value load(Session& session) { return session.store.load("member", session.memberId); }
static void save(Session& session, const Value& member) { session.store.save("member", session.memberId, member); }

// Converts the registration time to the age of the account, as the game expects.
static Value describe(const Session& session, Value member)
{
    member.set("registrationTime", session.now - member["registrationTime"].number(session.now));
    return member;
}

static void create(Session& session, const Value& fields)
{
    session.memberId = Host::secret();
    auto member = Value::record({
        { "memberId", session.memberId },
        { "c", Host::secret() },
        { "registrationTime", session.now },
        { "premium", session.host.rules()["newClub"]["premium"].number(0) },
        { "data", Value::record() },
    });
    for (const auto* key : { "pseudo", "source" }) {
        if (!fields[key].text().empty())
            member.set(key, fields[key]);
    }
    save(session, member);
    session.store.save("code", member["c"].text(), session.memberId);
}

// Returns the news in the manager's language, each with a picture.
static Value news(const Host& host, const core::Lang& texts)
{
    constexpr int WIDTH = 440, HEIGHT = 320;
    Value list = Value::list();
    for (const auto& [id, picture] : host.rules()["news"].entries()) {
        const std::string key = "news." + id;
        list.push({ { "id", id }, { "title", texts.t(key + ".title") }, { "message", texts.t(key + ".message") },
            { "picture", picture }, { "width", WIDTH }, { "height", HEIGHT } });
    }
    return list;
}

// Returns a notice when changes to the clubs have been lost.
static Value notices(Session& session, const core::Lang& texts)
{
    const auto& damaged = session.store.damaged();
    if (damaged.empty())
        return Value::list();
    const auto file = session.host.hasOnePlayer() ? damaged : damaged.filename();
    return Value::list(
        { { { "id", damaged.filename().string() }, { "views", 1 }, { "title", texts.t("storage.restored.title") },
            { "message",
                texts.t(std::filesystem::exists(damaged) ? "storage.restored.message" : "storage.missing.message",
                    { { "file", file.string() } }) } } });
}

// Logs in by the code, otherwise by the device. A new device creates a new member.
static Value connect(Session& session, const Value& fields)
{
    const auto code = fields["c"].text(), device = fields["deviceId"].text();
    if (!code.empty() || !fields["memberId"].text().empty()) {
        session.memberId = session.store.load("code", code).text();
        if (session.memberId.empty())
            throw Refusal("connect.badLogin");
    } else if (!device.empty()) {
        session.memberId = session.store.load("device", device).text();
    }
    if (session.memberId.empty())
        create(session, fields);
    auto member = load(session);
    // A game that was given up is played again, so nobody else may take its club's name now: see Office::rename().
    if (member.remove("startedOver"))
        save(session, member);
    member = describe(session, member);
    // Other players may know the id of a device. It must not be possible to link that device to another club.
    const Value owner = session.store.load("device", device);
    if (!device.empty() && (session.host.hasOnePlayer() || owner.text().empty()))
        session.store.save("device", device, session.memberId);
    if (fields.has("friends"))
        session.store.save("friends", session.memberId, fields["friends"]);
    if (fields.has("lang"))
        session.store.save("language", session.memberId, fields["lang"]);
    const auto& texts = session.host.texts(fields["lang"].text());
    member.set("news", news(session.host, texts));
    member.set("popups", notices(session, texts));
    member.set("sid", session.host.openSession(session.memberId, fields["sid"].text()));
    return member;
}

static Value receiveHeals(Office& office)
{
    office.club->heals += GIFT_HEALS;
    return {};
}

// Credits a gift that a friend has sent in the social network.
static void takeGift(Session& session, const Value& gift)
{
    if (gift["type"].text() != "confirm_heals")
        return;
    const Value member = load(session);
    if (!Graph(session.store, session.now).takeGift(member["facebookId"].text(), gift["id"].text(), "send_heals"))
        return;
    Office::call("", "", receiveHeals).answer(session, {});
}

// Saves what the manager has done in the game. When saving has failed, the game sends its actions again in another
// call, so actions that are already stored are skipped. Only the latest actions are stored.
static void saveActions(Session& session, const Value& actions)
{
    const auto owner = session.memberId + " ";
    const auto idOf = [&](const Value& action) { return owner + action["_d"].toText() + " " + action["_a"].toText(); };
    const auto items = actions.items();
    for (const auto& action : items.last(std::min(items.size(), MOST_ACTIONS)))
        if (writeJson(action).size() <= LONGEST_ACTION && session.store.load("action", idOf(action)).isUndefined()) {
            session.store.save("action", idOf(action), action);
            if (action["_a"].text() == "/facebook/confirm")
                takeGift(session, action);
        }
    const Value all = session.store.list("action", owner);
    for (std::size_t old = 0; old + MOST_ACTIONS < all.size(); ++old)
        session.store.remove("action", idOf(all[old]));
}

static Value saveData(Session& session, const Value& fields)
{
    try {
        if (fields.has("data")) {
            const auto patch = readData(fields["data"]);
            if (!patch.isRecord())
                throw DataError("A patch that is no record");
            auto member = load(session);
            core::ObjectUtils::applyPatch(member.at("data"), patch);
            if (writeJson(member["data"]).size() > MOST_DATA)
                throw DataError("Too much data");
            save(session, member);
        }
        if (fields.has("actions"))
            saveActions(session, readData(fields["actions"]));
    } catch (const DataError&) {
        throw Refusal("dataMofidied");
    }
    return nullptr;
}

// Returns the milliseconds since each named moment, after saving new ones.
static Value times(Session& session, const Value& fields)
{
    auto dates = session.store.load("times", session.memberId);
    const auto now = session.now;
    if (fields.has("keys")) {
        const auto time = fields["time"].number(0);
        for (const auto& key : parts(fields["keys"]))
            dates.set(key, now + time);
        if (dates.size() > MOST_TIMES)
            throw Refusal("request.invalidData");
        session.store.save("times", session.memberId, dates);
    }
    auto elapsed = Value::record();
    for (const auto& [key, date] : dates.entries())
        elapsed.set(key, now - date.number(now));
    return elapsed;
}

// Returns one of the saved figures of each friend and of the manager, by account in the social network.
static Value loadFriends(Session& session, const Value& fields)
{
    auto scores = Value::record();
    auto accounts = parts(session.store.load("friends", session.memberId));
    accounts.emplace_back(load(session)["facebookId"].text());
    for (const auto& account : accounts) {
        const auto memberId = session.store.load("facebook", account);
        if (!memberId)
            continue;
        const auto score = session.store.load("member", memberId.text())["data"][fields["prefix"].text()];
        if (score.isNumber())
            scores.set(account, score);
    }
    return scores;
}

// Returns the field of a member with his account at that service.
static std::string fieldOf(std::string_view service)
{
    if (!std::ranges::count(SERVICES, service))
        throw Refusal("unknownError");
    return std::string(service) + "Id";
}

// Notes whether a game that its device has left can't come back, since no account leads to it.
static void noteStartedOver(Value& member)
{
    const auto isLinked = [&](std::string_view service) { return member.has(fieldOf(service)); };
    member.set("startedOver", std::ranges::none_of(SERVICES, isLinked));
}

static void unlink(Session& session, Value& member, std::string_view service)
{
    const auto field = fieldOf(service);
    if (!member.has(field))
        return;
    session.store.save(service, member[field].text(), nullptr);
    member.remove(field);
    if (member.has("startedOver"))
        noteStartedOver(member);
    session.store.save("member", member["memberId"].text(), member);
}

// Describes the game linked to an account so that the manager can recognise it: by its club and fans.
static Value describeOwner(Session& session, const Value& member)
{
    const Value teamId = session.store.load("owner", member["memberId"].text());
    const Value club = session.store.load("club", teamId.toText());
    return { { "ok", false }, { "memberId", member["memberId"] }, { "c", member["c"] },
        { "name", club.isRecord() ? club["name"] : member["pseudo"] }, { "value", club["spectators"].number(0) } };
}

// If the account belongs to another game, that game is returned, unless the manager wants to move the account. The
// account can't be verified with the service, so this is only allowed when there is a single player.
static Value linkService(Session& session, const Value& fields)
{
    if (!session.host.hasOnePlayer())
        throw Refusal("login.unchecked");
    const auto service = fields["service"].text(), login = fields["login"].text();
    const auto field = fieldOf(service);
    if (login.empty())
        throw Refusal("unknownError");
    const std::string owner(session.store.load(service, login).text());
    if (!owner.empty() && owner != session.memberId) {
        auto other = session.store.load("member", owner);
        if (!fields["override"].flag())
            return describeOwner(session, other);
        unlink(session, other, service);
    }
    auto member = load(session);
    member.remove("startedOver"); // the manager plays on after all
    unlink(session, member, service);
    member.set(field, login);
    save(session, member);
    session.store.save(service, login, session.memberId);
    return { { "ok", true } };
}

// Call this when the device goes on with another game.
static Value leave(Session& session, const Value&)
{
    auto member = load(session);
    noteStartedOver(member);
    save(session, member);
    if (Office office(session); member["startedOver"].flag() && office.club)
        Guilds(office).noteFarewell();
    return nullptr;
}

static Value unlinkService(Session& session, const Value& fields)
{
    const auto service = fields["service"].text(), device = fields["deviceId"].text();
    if (service != "device") {
        auto member = load(session);
        unlink(session, member, service);
    } else if (session.store.load("device", device).text() == session.memberId) {
        session.store.save("device", device, nullptr);
        leave(session, {});
    }
    return nullptr;
}

// Saves the token for push notifications. The server doesn't send any yet, since the game creates its own.
static Value savePushToken(Session& session, const Value& fields)
{
    const auto device = fields["deviceId"].text();
    if (session.store.load("device", device).text() != session.memberId)
        throw Refusal("request.invalidData");
    session.store.save("pushToken", device,
        Value::record(
            { { "memberId", session.memberId }, { "device", fields["device"] }, { "token", fields["pushToken"] } }));
    return nullptr;
}

std::vector<Call> memberCalls()
{
    return {
        { "POST", "/connect", connect, Call::Anybody,
            { text("c"), text("memberId"), text("deviceId", 200), line("pseudo"), text("source", 4000),
                text("lang", 20), text("friends", 10'000), text("pushToken", 4000), text("version"),
                text("device", 200), text("deviceSubType", 200), text("starlingInfo", 4000), flag("firstConnection"),
                text("facebookId"), text("facebookAuth", 4000), text("facebookRef", 200), text("playstoreId"),
                text("gameCenterId") } },
        { "POST", "/load", [](Session& session, const Value&) { return describe(session, load(session)); } },
        { "POST", "/load/friends", loadFriends, Call::Member, { text("prefix") } },
        { "POST", "/save", saveData, Call::Member,
            { text("data", 500'000), text("actions", 500'000), number("dataTime", 0, 1e15) } },
        { "GET", "/times", times },
        { "POST", "/times", times, Call::Member, { text("keys", 4000), number("time", -1e12, 1e12) } },
        { "POST", "/linkService", linkService, Call::Member,
            { text("service"), text("login", 500), text("verif", 4000), flag("override") } },
        { "POST", "/linkService/reboot", leave },
        { "POST", "/unlinkService", unlinkService, Call::Member, { text("service"), text("deviceId", 200) } },
        { "POST", "/pushToken", savePushToken, Call::Member,
            { text("pushToken", 4000), text("device", 200), text("deviceId", 200) } },
    };
}

}
