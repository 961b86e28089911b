/*
 * Plays a small social network whose people come from a fixed list, so that the game finds
 * friends, scores and requests. A login gives a token, and answer() needs it to find the account
 * for the other paths, which it then tells apart by path and method. Each account is one record
 * with its permissions, join dates, gifts and requests, which is changed and saved as a whole.
 * Friends react by entries dated a little ahead, which stay hidden until that time has come. The
 * game server itself uses account ids instead of tokens to look up friends and take gifts.
 */
#include "server/host/Graph.h"

#include "runtime/Numbers.h"
#include "runtime/Text.h"
#include "server/club/NewClub.h"
#include "server/host/Host.h"
#include "server/store/Store.h"

#include <algorithm>

namespace server {

namespace {

    // Accounts are stored by id. The records of NAME and TOKEN lead from a name or a token to that
    // id.
    constexpr auto ACCOUNT = "account", NAME = "accountName", TOKEN = "accountToken";
    constexpr auto FRIENDS = "user_friends"; // permission to see the manager's friends

    // The friends of the manager; their ids start at 1. The first FOUNDERS have clubs from the beginning.
    constexpr std::string_view PEOPLE[] { "Maya Brooks", "Jonas Berg", "Chloe Dubois", "Sam Ortiz", "Priya Nair",
        "Marcus Hill", "Lena Novak", "Theo Laurent" };
    constexpr int FOUNDERS = 3, LEVELS = 4;

    // Time until a friend answers a request, and time between two gifts of the same friend.
    constexpr double ANSWER_TIME = 3 * Time::SECOND, GIFT_PAUSE = Time::DAY;

    // The id must be from 1 to the number of PEOPLE, as it serves as an index. Ids from requests
    // have to pass personOf() first.
    Value describe(int person) { return { { "id", std::to_string(person) }, { "name", PEOPLE[person - 1] } }; }

    // Returns 0 for an unknown id.
    int personOf(std::string_view id)
    {
        const int person = toInt(Value(id).toNumber());
        return person > 0 && person <= int(std::size(PEOPLE)) ? person : 0;
    }

}

// Turns "/v3.2/me" into "/me".
static std::string_view withoutVersion(std::string_view path)
{
    // In "/v3.2/me" the second slash is at 5, so "/me" remains. Without a second slash, as in
    // "/v3.2", the result is empty.
    return path.starts_with("/v") ? path.substr(std::min(path.find('/', 1), path.size())) : path;
}

std::string Graph::pictureAt(std::string_view path)
{
    constexpr std::string_view PICTURE = "/picture";
    // For "/3/picture", the part between the first slash and the ending is one character long:
    // "3".
    const int person = path.ends_with(PICTURE) ? personOf(path.substr(1, path.size() - PICTURE.size() - 1)) : 0;
    return person ? "/assets/SD/friend_" + std::to_string(person) + ".png" : "";
}

Value Graph::answer(std::string_view path, const Value& fields)
{
    path = withoutVersion(path);
    // The login has to come before accountOf(), since nobody has a token yet.
    if (path == "/login")
        return logIn(fields["name"].text());
    const Value account = accountOf(fields["access_token"].text());
    // The method is a field of the request; without it, the call counts as a get.
    const auto verb = fields["method"].text("get");
    if (path == "/me")
        return { { "id", account["id"] }, { "name", account["name"] } };
    if (path == "/")
        return namesOf(fields["ids"]);
    if (path == "/scores")
        return { { "data", listScores(account) } };
    if (path == "/me/permissions" && verb == "post")
        return grant(account, fields["permissions"]);
    if (path == "/me/friends" || path == "/me/invitable_friends")
        return { { "data", listFriends(account, path == "/me/friends") } };
    if (path == "/me/apprequests")
        return verb == "post" ? send(account, fields) : Value { { "data", listRequests(account) } };
    // Here the rest of the path is the id of a request. This has to follow the fixed paths, or
    // their names would be taken for ids.
    if (verb == "delete")
        return remove(account, path.substr(1));
    throw Refusal("There is no such path.");
}

// Creates an account for a new name. Capitals don't matter, as nobody remembers them. Earlier versions did distinguish
// them, so there may be two accounts whose names differ only in capitals: the name as it was typed comes first.
Value Graph::logIn(std::string_view name)
{
    if (name.empty())
        throw Refusal("Nobody logs in.");
    std::string id(_store.load(NAME, name).text());
    // Searches all accounts only if the name isn't known as typed. If several match, the last one
    // listed is taken.
    if (id.empty())
        for (const Value all = _store.list(ACCOUNT); const Value& known : all.items())
            if (toLower(known["name"].text()) == toLower(name))
                id = known["id"].text();
    if (id.empty()) {
        id = Host::secret();
        const auto token = Host::secret();
        save({ { "id", id }, { "name", name }, { "token", token } });
        _store.save(NAME, name, id);
        _store.save(TOKEN, token, id);
    }
    // A later login returns the token that was stored at first, so sessions that already run go
    // on.
    const Value account = _store.load(ACCOUNT, id);
    return { { "id", id }, { "token", account["token"] } };
}

Value Graph::grant(Value account, const Value& permissions)
{
    // Replaces the former permissions instead of adding to them.
    account.set("permissions", permissions);
    save(account);
    return { { "success", true } };
}

Value Graph::accountOf(std::string_view token) const
{
    const Value id = _store.load(TOKEN, token);
    if (id.text().empty())
        throw Refusal("The session has expired.");
    return _store.load(ACCOUNT, id.text());
}

void Graph::save(const Value& account) { _store.save(ACCOUNT, account["id"].text(), account); }

Value Graph::namesOf(const Value& ids) const
{
    Value people = Value::record();
    // Unknown ids are left out of the reply without an error.
    for (const auto& id : parts(ids))
        if (const int person = personOf(id))
            people.set(id, describe(person));
    return people;
}

int Graph::clubOf(std::string_view person)
{
    const int number = personOf(person);
    // Spreads the friends over the levels 1 to 4: friend 1 gets level 2, friend 3 level 4, and
    // friend 4 level 1. An unknown person has club 0.
    return number ? clubOfLevel(1 + number % LEVELS, number) : 0;
}

bool Graph::plays(const Value& account, int person) const
{
    // An invited friend has a join date three seconds ahead, and doesn't play until then.
    return person <= FOUNDERS || account["joined"][std::to_string(person)].number() <= _now;
}

static bool mayListFriends(const Value& account)
{
    return std::ranges::count(parts(account["permissions"]), FRIENDS) > 0;
}

Value Graph::listFriends(const Value& account, bool withClubs) const
{
    Value list = Value::list();
    // Without the permission the list is empty, which isn't an error.
    if (!mayListFriends(account))
        return list;
    // Each friend is in exactly one of the two lists: among those who play, or among those who can
    // be invited.
    for (int person = 1; person <= int(std::size(PEOPLE)); ++person)
        if (plays(account, person) == withClubs)
            list.push(describe(person));
    return list;
}

std::vector<std::string> Graph::playersAmong(std::string_view account) const
{
    std::vector<std::string> ids;
    // Goes through listFriends(), so the manager's permission is needed here, too.
    const Value list = listFriends(_store.load(ACCOUNT, account), true);
    for (const Value& person : list.items())
        ids.emplace_back(person["id"].text());
    return ids;
}

Value Graph::listRequests(const Value& account) const
{
    Value list = Value::list();
    // Answers are stored at once but dated ahead, so they appear only when their time has come.
    for (const Value& request : account["requests"].items())
        if (request["date"].number() <= _now)
            list.push(request);
    return list;
}

// Lists the fans of the friends who play. The game adds the manager's own.
Value Graph::listScores(const Value& account) const
{
    Value list = Value::list();
    for (int person = 1; person <= int(std::size(PEOPLE)); ++person)
        if (plays(account, person))
            list.push({ { "name", PEOPLE[person - 1] }, { "score", fansOf(clubOf(std::to_string(person))) } });
    return list;
}

// A friend who is invited founds a club and asks for help. Each friend who gets a request also sends heals, at most
// once a day.
Value Graph::send(Value account, const Value& fields)
{
    const auto kind = fields["data"].text();
    bool isAnswered = false;
    // Adds a request from the friend to the manager's own list. It works on `account` in memory;
    // the save at the end stores all answers together.
    const auto answer = [&](int person, const char* data) {
        isAnswered = true;
        account.at("requests")
            .push({ { "id", Host::secret() }, { "data", data }, { "from", describe(person) },
                { "date", _now + ANSWER_TIME } });
    };
    for (const auto& id : parts(fields["to"])) {
        const int person = personOf(id);
        if (!person || (kind != "ask_invite" && kind != "ask_heals"))
            continue;
        // The second test covers the seconds between invitation and joining. Without it, another
        // invitation would postpone the date and add a second request for help.
        if (!plays(account, person) && !account["joined"].has(id)) {
            account.at("joined").set(id, _now + ANSWER_TIME);
            answer(person, "ask_heals");
        }
        // The negated comparison also lets a friend through who hasn't sent a gift yet. A newly
        // invited friend therefore sends two requests: one for help and one with heals.
        if (!(account["gifts"][id].number() > _now - GIFT_PAUSE)) {
            account.at("gifts").set(id, _now);
            answer(person, "send_heals");
        }
    }
    // Only the latest requests of friends are stored.
    constexpr std::ptrdiff_t KEPT = 50;
    // New requests are added at the end, so of 53 the first three are dropped.
    if (const auto requests = account["requests"].items(); std::ssize(requests) > KEPT)
        account.set("requests", std::vector<Value>(requests.end() - KEPT, requests.end()));
    save(account);
    return { { "request", Host::secret() }, { "isAnswered", isAnswered } };
}

Value Graph::remove(Value account, std::string_view request)
{
    Value left = Value::list();
    // Keeps all requests but the named one. An unknown id changes nothing and is still reported as
    // a success.
    for (const Value& each : account["requests"].items())
        if (each["id"].text() != request)
            left.push(each);
    account.set("requests", left);
    save(account);
    return { { "success", true } };
}

bool Graph::takeGift(std::string_view account, std::string_view request, std::string_view kind)
{
    const Value known = _store.load(ACCOUNT, account);
    // Uses the visible requests, so a gift can't be taken before its time. Removing it afterwards
    // means that it can be taken just once.
    const Value requests = listRequests(known);
    const bool isThere = std::ranges::any_of(requests.items(),
        [&](const Value& each) { return each["id"].text() == request && each["data"].text() == kind; });
    if (isThere)
        remove(known, request);
    return isThere;
}

}
