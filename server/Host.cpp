/*
 * Answers HTTP requests on the loopback address. Each request passes through receive, which looks
 * for a trouble to cause, and answer, which sends it by its path to the payment, a registered call
 * or a file; the reply then leaves at once, late or not at all. Calls run inside the store's
 * atomically, with the session that their "sid" names. A Refusal becomes an error within a reply
 * of status 200, while other exceptions become status 400 or 500. Sessions, their last answers and
 * the troubles are held in memory only.
 */
#include "server/Host.h"

#include "runtime/Amf.h"
#include "runtime/DataError.h"
#include "runtime/Form.h"
#include "runtime/Json.h"
#include "server/Messages.h"

#include <algorithm>
#include <random>

namespace server {

constexpr std::string_view REST = "/rest/", PAYMENT = "/rest/action/payment", CONFIG = "/config/config.json",
                           VERSIONS = "/config/versions_light.json", TABLES = "/config/data.amf";
// Sessions since which an ended one can still be continued.
constexpr long ENDED_KEPT = 100;
constexpr auto JSON = "application/json; charset=utf-8", TEXT = "text/plain";

Host::Host(Settings settings)
    : config(Value::record())
    , _loop(Loop::current())
    , _files(std::move(settings.files))
    , _rules(tables())
    , _store(settings.database)
    , _port(settings.port)
    , _sellsForNothing(settings.sellsForNothing)
    , _started(_loop.clock().now())
{
    // Where two lists share a verb and path, the later one wins. All calls stand before goUp
    // starts to listen.
    for (const auto calls : { memberCalls(), reportCalls(), teamCalls(), playerCalls(), buildingCalls(), marketCalls(),
             guildCalls(), warCalls(), worldCupCalls(), messageCalls(), competitionCalls(), challengeCalls(),
             tournamentCalls(), matchCalls(), strategyCalls() })
        add(calls);
    goUp();
}

void Host::goUp()
{
    if (_web)
        return;
    _web = std::make_unique<Web>(
        _port, [this](const Asked& asked, Web::Reply reply) { receive(asked, std::move(reply)); });
    // Port 0 leaves the choice to the system. Keeping the real port lets goUp after goDown listen
    // at the address that settings has already given out.
    _port = _web->port();
    _address = "http://127.0.0.1:" + std::to_string(_port);
}

void Host::goDown()
{
    // Waiting replies are let go before the web that they would answer through is destroyed.
    _late.end();
    _never.clear();
    _web = nullptr;
}

void Host::add(std::span<const Call> calls)
{
    for (const auto& call : calls)
        _calls.insert_or_assign(std::string(call.verb) + " " + std::string(call.path), call);
}

std::string Host::secret()
{
    static std::random_device random;
    std::string text;
    for (int i = 0; i < 32; ++i)
        text += "0123456789abcdef"[random() % 16];
    return text;
}

std::string Host::openSession(std::string memberId, std::string_view continued)
{
    Known opened { { *this, _store, _loop.clock(), memberId }, ++_opened };
    // The former one keeps it, too: the reply with the new id may get lost.
    const auto former = _sessions.find(continued);
    // The last call and answer pass on only within one member; the id of somebody else's session
    // brings nothing over.
    if (former != _sessions.end() && former->second.session.memberId == memberId) {
        opened.lastCall = former->second.lastCall;
        opened.lastAnswer = former->second.lastAnswer;
    }
    // The new session is not in the map yet, so this ends only the earlier ones of the member.
    for (auto& [id, known] : _sessions)
        known.ended |= known.session.memberId == memberId;
    // When session 150 opens, ended ones numbered below 50 go; those that have not ended stay,
    // however old. This must come after the use of former, which may point to one of them.
    std::erase_if(
        _sessions, [&](const auto& known) { return known.second.ended && known.second.opened < _opened - ENDED_KEPT; });
    auto id = secret();
    _sessions.emplace(id, std::move(opened));
    return id;
}

void Host::endSessions()
{
    // They stay in the map, so that openSession can still take over their last answer, while run
    // refuses them.
    for (auto& [id, known] : _sessions)
        known.ended = true;
}

void Host::endTroubles()
{
    _troubles.clear();
    _never.clear();
}

std::optional<Trouble> Host::meet(std::string_view path)
{
    // The first trouble that fits is used up by one, and later ones wait for another request. An
    // empty path fits every request; a spent trouble stays in the list but no longer fits.
    for (auto& trouble : _troubles) {
        if (trouble.times > 0 && (trouble.path.empty() || path.ends_with(trouble.path))) {
            --trouble.times;
            return trouble;
        }
    }
    return {};
}

void Host::receive(const Asked& asked, Web::Reply reply)
{
    const auto trouble = meet(asked.path).value_or(Trouble {});
    // The call is not run here, so it changes nothing. The reply is kept together with what
    // letTimePass returned until goDown or endTroubles drops both.
    if (trouble.reply == Trouble::None) {
        _never.emplace_back(std::move(reply), _loop.letTimePass());
        return;
    }
    // The answer is worked out before any delay, so a late reply tells of changes that the store
    // has already made.
    const auto given = answer(asked, trouble);
    if (trouble.late > 0ms)
        _loop.after(_late, trouble.late, [reply, given, waiting = _loop.letTimePass()] { reply(given); });
    else
        reply(given);
}

Answer Host::answer(const Asked& asked, const Trouble& trouble)
{
    Answer given;
    try {
        // The payment path also begins with "/rest/", so it has to be tested before the calls. A
        // call's path keeps its slash: "/rest/teams/heals" is looked up as "/teams/heals". A
        // demanded status other than 200 skips the work altogether.
        if (trouble.status != 200)
            given = { trouble.status, TEXT, "Trouble on demand." };
        else if (asked.path == PAYMENT)
            given = answerPayment(asked, trouble);
        else if (asked.path.starts_with(REST))
            given = answerCall(asked.path.substr(REST.size() - 1), readForm(asked.body), trouble);
        else
            given = answerFile(asked.path);
    } catch (const DataError& error) {
        given = { 400, TEXT, error.what() };
    } catch (const std::exception& error) {
        given = { 500, TEXT, error.what() };
    }
    // Spoiling the reply comes after the work: the call has taken effect although the client can't
    // read its answer, which lets a repeat with the same number be tried.
    if (trouble.reply == Trouble::Malformed)
        given.body = "<html>";
    given.cut = trouble.reply == Trouble::Cut;
    return given;
}

// It has no session, and a plain reply.
Answer Host::answerPayment(const Asked& asked, const Trouble& trouble)
{
    Value reply;
    try {
        if (!trouble.code.empty())
            throw Refusal(trouble.code);
        if (!_sellsForNothing)
            throw Refusal("payment.invalidReceipt");
        Session session { *this, _store, _loop.clock() };
        reply = _store.atomically([&] {
            return verifyPayment(session, settings()["items"]["prices"], readForm(asked.query), readForm(asked.body));
        });
    } catch (const Refusal& refusal) {
        // Here the error is the bare code, not a record with message and params as in envelope.
        reply = { { "error", refusal.code() } };
    }
    return { 200, JSON, writeJson(reply) };
}

Answer Host::answerCall(std::string_view path, const Value& fields, const Trouble& trouble)
{
    // A demanded code takes the shape of a real refusal, but the call is not run.
    auto reply = Value::record();
    if (!trouble.code.empty())
        reply.set("error", Value::record({ { "message", trouble.code }, { "params", trouble.params } }));
    else
        reply = envelope(path, fields);
    if (fields["amf"].text() != "1")
        return { 200, JSON, writeJson(reply) };
    const auto bytes = writeAmf(reply);
    return { 200, "application/x-amf", std::string(bytes.begin(), bytes.end()) };
}

Value Host::envelope(std::string_view path, const Value& fields)
{
    const auto found = _calls.find(std::string(fields["method"].text()) + " " + std::string(path));
    // This is thrown outside the try below, so an unknown call ends as status 400 and not as an
    // error within the reply.
    if (found == _calls.end())
        throw DataError("There is no call " + std::string(fields["method"].text()) + " " + std::string(path) + ".");
    auto reply = Value::record();
    try {
        // Messages are added outside run, so a repeated call that gets its kept answer passes
        // through this step again.
        auto data = run(found->second, fields);
        addMessages(data, fields);
        reply.set("data", data.isUndefined() ? Value(nullptr) : std::move(data));
    } catch (const Refusal& refusal) {
        reply.set("error", Value::record({ { "message", refusal.code() }, { "params", refusal.params() } }));
    }
    return reply;
}

void Host::addMessages(Value& reply, const Value& fields)
{
    // A reply that carries a "sid" has just opened that session, so it counts before the one in
    // the request, which may be missing or ended.
    const bool isConnected = reply.has("sid");
    const auto found = _sessions.find((isConnected ? reply : fields)["sid"].text());
    if (found == _sessions.end())
        return;
    Messages(_store, found->second.session.memberId).ride(reply, fields);
    if (isConnected && reply.has("polling"))
        reply.set("connect", true);
}

Value Host::run(const Call& call, const Value& fields)
{
    // Such calls get a passing session without a member. Their "qid" is not looked at, so a repeat
    // runs again.
    if (call.caller == Call::Anybody) {
        Session session { *this, _store, _loop.clock() };
        return _store.atomically([&] { return call.answer(session, fields); });
    }
    const auto found = _sessions.find(fields["sid"].text());
    if (found == _sessions.end() || found->second.ended)
        throw Refusal("session_expired");
    auto& known = found->second;
    const auto number = fields["qid"].text();
    // Only the latest number is remembered: 7 sent twice runs once, but 7 after 8 runs anew. Calls
    // without a number always run.
    if (!number.empty() && number == known.lastCall)
        return known.lastAnswer;
    auto data = _store.atomically([&] { return call.answer(known.session, fields); });
    // Reached only when the call has succeeded. After a refusal the former number and answer stay,
    // and a repeat is tried afresh.
    known.lastCall = number;
    known.lastAnswer = data;
    return data;
}

Answer Host::answerFile(std::string_view name)
{
    // The versions and the configuration are put together for each request, so they are caught
    // before the search for files, which would give the stored ones.
    if (name == VERSIONS)
        return { 200, JSON, writeJson(versions()) };
    if (VersionedName::read(name).plain == CONFIG)
        return { 200, JSON, writeJson(settings()) };
    if (const auto page = _files.page(name.substr(1)))
        return { .type = "text/html; charset=utf-8", .body = page->readText() };
    const auto file = _files.find(name.substr(1));
    if (!file)
        return { 404, TEXT, "There is no such file." };
    return { .body = file->readText() };
}

Value Host::versions() const
{
    auto versions = _files.versions();
    // That of the files that came with the program is none to fetch.
    versions.at("config").remove("versions_light.json");
    // It tells this server's address, which may be another one after each start.
    auto& version = versions.at("config").at("config.json");
    // The later of the two counts: a start at 7000 beats a file version of 5, which becomes 5000.
    // So a later start raises the version, but never below that of the file.
    version = std::max(_started, version.number(0) * 1000);
    return versions;
}

Value Host::tables() const
{
    // The constructor calls this to make the rules, so it may use _files but no member that is
    // declared after the rules. Without the file the tables are empty.
    const auto file = _files.find(TABLES.substr(1));
    return file ? readAmf(file->read()) : Value::record();
}

Value Host::texts(std::string_view language) const
{
    for (const auto name : { language, std::string_view("en") })
        if (const auto file = _files.find("assets/lang/" + std::string(name) + ".json"))
            return readJson(file->readText());
    return Value::record();
}

Value Host::settings() const
{
    auto settings = Value::record({
        { "restUrl", _address + "/rest" },
        { "staticUrl", _address + "/assets/" },
        { "paymentUrl", _address + std::string(PAYMENT) },
        { "supportUrl", _address + "/support.php" },
    });
    // Later sources replace whole fields of earlier ones: first this server's addresses, then the
    // file, then config. A "restUrl" in the file therefore hides the server's own, and one in
    // config hides both.
    const auto merge = [&](const Value& from) {
        for (const auto& [key, value] : from.entries())
            settings.set(key, value);
    };
    if (const auto file = _files.find(CONFIG.substr(1)))
        merge(readJson(file->readText()));
    merge(config);
    return settings;
}

}
