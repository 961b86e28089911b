#include "server/host/Host.h"

#include "core/ObjectUtils.h"
#include "runtime/Amf.h"
#include "runtime/DataError.h"
#include "runtime/Json.h"
#include "server/host/Graph.h"
#include "server/host/Incoming.h"
#include "server/host/Messages.h"

#include <algorithm>
#include <cerrno>
#include <cmath>
#include <ranges>
#include <system_error>
#include <unistd.h>

namespace server {

constexpr std::string_view REST = "/rest/", PAYMENT = "/rest/action/payment", GRAPH = "/graph/",
                           CONFIG = "/config/config.json", VERSIONS = "/config/versions_light.json",
                           TABLES = "/config/data.amf";
// An ended session can be continued until this many new ones have started.
constexpr long ENDED_KEPT = 100;
// A manager can be logged in on this many devices at once.
constexpr std::ptrdiff_t MOST_OPEN = 10;
// Kind of the records with the last answer of each member to a call that may have changed something. The same call gets
// it again when it is repeated.
constexpr auto ANSWER = "answer";
// Length of the longest answer to a GET call that is stored. Some answers tell news only once, but longer ones, such as
// replays, never do.
constexpr std::size_t LONGEST_NEWS = 100'000;
constexpr auto JSON = "application/json; charset=utf-8", TEXT = "text/plain";

Host::Host(Settings settings)
    : config(Value::record())
    , _loop(Loop::current())
    , _settings(std::move(settings))
    , _files(_settings.files)
    , _rules(tables())
    , _store(_settings.database, _settings.notify)
    , _key(_settings.hasOnePlayer ? "/" + secret() : "")
    , _port(_settings.port)
    , _started(_loop.clock().now())
{
    for (const auto& calls : { memberCalls(), reportCalls(), teamCalls(), playerCalls(), buildingCalls(), marketCalls(),
             guildCalls(), warCalls(), worldCupCalls(), messageCalls(), competitionCalls(), challengeCalls(),
             tournamentCalls(), matchCalls(), strategyCalls() })
        add(calls);
    try {
        // The time of this start must be later than that of any former one, even if the device's clock has been set
        // back.
        _started = std::max(_started, _store.load("count", "start").number(0) + 1);
        _store.save("count", "start", _started);
    } catch (const StorageError&) {
        // The file can't be used now. Calls try it again.
    }
    _lengths = this->settings()["maxLengths"];
    goUp();
    copyHourly();
    removeUnreached();
}

void Host::copyHourly()
{
    _loop.after(_life, 1h, [this] {
        _store.copyInBackground([done = _loop.expect()] { done([] { }); });
        removeUnreached();
        copyHourly();
    });
}

// Removes only a few records at a time, so that no call has to wait for long.
void Host::removeUnreached()
{
    _loop.after(_life, 100ms, [this] {
        if (_store.removeUnreached())
            removeUnreached();
    });
}

// The time continues evenly from the last one told, or after a start from the last one stored, which is at most a
// minute old. `ahead` makes up for a device clock that was set back. When the clock changes, it was either corrected or
// set wrong: the time that is closer to the last one is used, so that players don't age by mistake.
double Host::now()
{
    constexpr auto KIND = "time";
    const double device = _loop.clock().now();
    const Millis elapsed = _loop.clock().elapsed();
    const Value kept = _store.load(KIND, "");
    const double stored = kept["last"].number(0), ahead = kept["ahead"].number(0);
    const double last = std::max(stored, _told + std::floor((elapsed - _toldAt).count()));
    const double age = _told > 0 ? 0 : Time::MINUTE; // of `last`, at most
    const double same = device + ahead;
    // Even a small `ahead` ends with the next start, since the device would show what begins at 18:00 at 17:59.
    const bool isRight = device >= last + age || std::abs(device - last) + age < std::abs(same - last);
    const double now = std::max(isRight ? device : same, last);
    if (now - device != ahead || now >= stored + Time::MINUTE)
        _store.save(KIND, "", { { "last", now }, { "ahead", now - device } });
    _toldAt = elapsed;
    return _told = now;
}

void Host::goUp()
{
    if (_web)
        return;
    _web = std::make_unique<Web>(
        _port, [this](const Asked& asked, Web::Reply reply) { receive(asked, std::move(reply)); });
    _port = _web->port();
    _site = "http://127.0.0.1:" + std::to_string(_port);
    _address = _site + _key;
}

void Host::goDown()
{
    _late.end();
    _never.clear();
    _web = nullptr;
}

void Host::add(std::span<const Call> calls)
{
    for (const auto& call : calls) {
        auto& known = _calls[std::string(call.verb) + " " + std::string(call.path)];
        const auto former = std::exchange(known, call);
        if (call.fields.empty())
            known.fields = former.fields;
    }
}

Value Host::callAs(const std::string& memberId, const std::string& call, const Value& fields)
{
    const auto& asked = _calls.at(call);
    Value form = Value::record();
    for (const auto& [name, value] : fields.entries())
        form.set(name, value.toText());
    return _store.atomically([&] {
        Session session { *this, _store, now(), memberId };
        return asked.answer(session, checked(asked.fields, form, _lengths));
    });
}

std::string Host::secret()
{
    // On some processors std::random_device takes far longer.
    std::uint8_t random[32];
    if (getentropy(random, sizeof random))
        throw std::system_error(errno, std::generic_category(), "getentropy");
    std::string text;
    for (const auto byte : random)
        text += "0123456789abcdef"[byte % 16];
    return text;
}

std::string Host::openSession(std::string memberId, std::string_view continued)
{
    KnownSession opened { { .host = *this, .store = _store, .memberId = memberId }, ++_opened, _store.era() };
    // The former session keeps its last answer, too, since the reply with the id of the new one may get lost.
    const auto former = _sessions.find(continued);
    if (former != _sessions.end() && former->second.session.memberId == memberId) {
        opened.last = former->second.last;
        end(former->second);
    }
    auto id = secret();
    if (Value kept = _store.load(ANSWER, memberId); kept["sessions"].has(continued)) {
        kept.set("sessions", Value::record({ { std::string(continued), true }, { id, true } }));
        _store.save(ANSWER, memberId, kept);
    }
    auto open = _sessions | std::views::values | std::views::filter([&](const KnownSession& known) {
        return !known.ended && known.session.memberId == memberId;
    });
    if (std::ranges::distance(open) >= MOST_OPEN)
        end(*std::ranges::min_element(open, {}, &KnownSession::since));
    std::erase_if(
        _sessions, [&](const auto& known) { return known.second.ended && known.second.since < _opened - ENDED_KEPT; });
    _sessions.emplace(id, std::move(opened));
    return id;
}

void Host::endOthers(const KnownSession& changing)
{
    for (auto& [id, known] : _sessions)
        if (known.used && &known != &changing && known.session.memberId == changing.session.memberId)
            end(known);
}

void Host::end(KnownSession& known) const
{
    if (!std::exchange(known.ended, true))
        known.since = _opened;
}

void Host::endSessions()
{
    for (auto& [id, known] : _sessions)
        end(known);
}

void Host::endTroubles()
{
    _troubles.clear();
    _never.clear();
}

std::optional<Trouble> Host::troubleFor(std::string_view path)
{
    for (auto& trouble : _troubles) {
        if (trouble.times > 0 && (trouble.path.empty() || path.ends_with(trouble.path))) {
            --trouble.times;
            return trouble;
        }
    }
    return {};
}

bool Host::isStranger(const Asked& asked) const
{
    const std::string port = ":" + std::to_string(_port);
    const auto isOwn = [&](std::string_view host) { return host == "127.0.0.1" + port || host == "localhost" + port; };
    constexpr std::string_view HTTP = "http://";
    const std::string_view origin = asked.origin;
    return !isOwn(asked.host) || (!origin.empty() && !(origin.starts_with(HTTP) && isOwn(origin.substr(HTTP.size()))));
}

void Host::receive(Asked asked, Web::Reply reply)
try {
    const bool isKnown = asked.path.starts_with(_key + "/");
    if (isKnown)
        asked.path.erase(0, _key.size());
    if (isStranger(asked)
        || (!isKnown && !_files.page(std::string_view(asked.path).substr(asked.path.starts_with('/')))))
        return reply({ 403, TEXT, "This server is for its own players." });
    const auto trouble = troubleFor(asked.path).value_or(Trouble {});
    if (trouble.reply == Trouble::None) {
        _never.emplace_back(std::move(reply), _loop.letTimePass());
        return;
    }
    const auto given = answer(asked, trouble);
    if (trouble.late > 0ms)
        _loop.after(_late, trouble.late, [reply, given, waiting = _loop.letTimePass()] { reply(given); });
    else
        reply(given);
} catch (const std::exception& error) {
    // Such as a path that leads out of the folder of the pages.
    reply({ 400, TEXT, error.what() });
}

Answer Host::answer(const Asked& asked, const Trouble& trouble)
{
    Answer given;
    try {
        if (trouble.status != 200)
            given = { trouble.status, TEXT, "Trouble on demand." };
        else if (asked.path == PAYMENT)
            given = answerPayment(asked, trouble);
        else if (asked.path.starts_with(GRAPH) && hasOnePlayer())
            given = answerGraph(asked, trouble);
        else if (asked.path.starts_with(REST))
            given = answerCall(asked.path.substr(REST.size() - 1), readFields(asked.body), trouble);
        else
            given = answerFile(asked.path);
    } catch (const DataError& error) {
        given = { 400, TEXT, error.what() };
    } catch (const std::exception& error) {
        given = { 500, TEXT, error.what() };
    }
    if (trouble.reply == Trouble::Malformed) {
        given.body = "<html>";
        given.file.reset();
    }
    given.cut = trouble.reply == Trouble::Cut;
    return given;
}

static void refuseFor(const Trouble& trouble)
{
    if (!trouble.code.empty())
        throw Refusal(trouble.code, trouble.params);
}

// Payments have no session, and a simpler reply.
Answer Host::answerPayment(const Asked& asked, const Trouble& trouble)
{
    Value reply;
    try {
        refuseFor(trouble);
        if (!_settings.sellsForNothing)
            throw Refusal("payment.invalidReceipt");
        reply = _store.atomically([&] {
            Session session { *this, _store, now() };
            return verifyPayment(session, settings()["items"]["prices"], readFields(asked.query),
                checked(RECEIPT, readFields(asked.body), _lengths));
        });
    } catch (const Refusal& refusal) {
        reply = { { "error", refusal.code() } };
    }
    return { 200, JSON, writeJson(reply) };
}

// Refusals are sent with HTTP status 400.
Answer Host::answerGraph(const Asked& asked, const Trouble& trouble)
{
    const auto path = asked.path.substr(GRAPH.size() - 1);
    if (const auto picture = Graph::pictureAt(path); !picture.empty())
        return answerFile(picture);
    try {
        refuseFor(trouble);
        // Other web sites can make a browser send a GET request, so a login must be a POST.
        const bool isPosted = asked.verb == "POST";
        if (path == "/login" && !isPosted)
            throw Refusal("Nobody logs in.");
        const Value fields = checked(Graph::FIELDS, readFields(isPosted ? asked.body : asked.query), _lengths);
        const Value reply = _store.atomically([&] { return Graph(_store, now()).answer(path, fields); });
        return { 200, JSON, writeJson(reply) };
    } catch (const Refusal& refusal) {
        return { 400, JSON, writeJson({ { "error", Value::record({ { "message", refusal.code() } }) } }) };
    }
}

Answer Host::answerCall(std::string_view path, const Value& fields, const Trouble& trouble)
{
    auto reply = Value::record();
    const auto refuse = [&](const Refusal& refusal) {
        reply.set("error", { { "message", refusal.code() }, { "params", refusal.params() } });
    };
    try {
        refuseFor(trouble);
        const auto found = _calls.find(std::string(fields["method"].text()) + " " + std::string(path));
        if (found == _calls.end())
            throw DataError("There is no such call.");
        auto data = run(found->second, checked(found->second.fields, fields, _lengths));
        reply.set("data", data.isUndefined() ? Value(nullptr) : std::move(data));
    } catch (const Refusal& refusal) {
        refuse(refusal);
    } catch (const StorageError& error) {
        refuse(refusalOf(error));
    }
    if (fields["amf"].text() != "1")
        return { 200, JSON, writeJson(reply) };
    const auto bytes = writeAmf(reply);
    return { 200, "application/x-amf", std::string(bytes.begin(), bytes.end()) };
}

Refusal Host::refusalOf(const StorageError& error) const
{
    if (error.kind == StorageError::DiskFull)
        return { "storage.full" };
    const auto& file = _store.file();
    return { error.kind == StorageError::Damaged ? "storage.damaged"
            : error.kind == StorageError::Newer  ? "storage.newer"
                                                 : "storage.failed",
        Value::record({ { "file", (hasOnePlayer() ? file : file.filename()).string() } }) };
}

Value Host::run(const Call& call, const Value& fields)
{
    if (call.caller == Call::Anybody)
        return _store.atomically([&] {
            Session session { *this, _store, now() };
            auto data = call.answer(session, fields);
            Messages(_store, session.memberId).addTo(data, fields);
            if (data.has("polling"))
                data.set("connect", true);
            return data;
        });
    const auto found = _sessions.find(fields["sid"].text());
    // After a loss, running games still show what is gone, and their members may be gone, too.
    if (found == _sessions.end() || found->second.ended || found->second.era != _store.era())
        throw Refusal("session_expired");
    return runOnce(call, found->second, fields);
}

Value Host::runOnce(const Call& call, KnownSession& known, const Value& fields)
{
    known.used = true;
    const double number = fields["qid"].toNumber();
    auto& last = known.last;
    if (!last.call)
        if (const Value kept = _store.load(ANSWER, known.session.memberId); kept["sessions"].has(fields["sid"].text()))
            last = { kept["call"].toNumber(), true };
    // The game numbers its calls. An older number belongs to a call that was repeated since or given up.
    if (number < last.call)
        throw Refusal("request.invalidData");
    const bool isRepeated = number == last.call;
    if (isRepeated && last.refusal)
        throw Refusal(*last.refusal);
    // The transaction may run twice, so it must not take its own answer for a former one.
    const bool wasStored = isRepeated && last.isStored;
    Answered answered { number, wasStored };
    bool changes = false;
    try {
        const auto data = _store.atomically([&] {
            known.session.now = now();
            Value reply;
            if (wasStored) {
                const Value kept = _store.load(ANSWER, known.session.memberId);
                // Another session of the member may have replaced the answer. The call counts only once all the same.
                if (kept["call"].toNumber() != number || !kept["sessions"].has(fields["sid"].text()))
                    throw Refusal("request.invalidData");
                reply = kept["answer"];
            } else {
                reply = call.answer(known.session, fields);
                // A match that somebody else has arranged is told only once, so the other devices have to load it.
                changes = _store.hasChanged() && (call.verb != "GET" || reply["matches"].flag());
                answered.isStored = number > 0
                    && (call.verb != "GET" || (_store.hasChanged() && writeJson(reply).size() <= LONGEST_NEWS));
                if (answered.isStored)
                    _store.save(ANSWER, known.session.memberId,
                        { { "call", fields["qid"] }, { "answer", reply }, { "time", known.session.now },
                            { "sessions", Value::record({ { std::string(fields["sid"].text()), true } }) } });
            }
            Messages(_store, known.session.memberId).addTo(reply, fields);
            return reply;
        });
        if (number > 0)
            last = answered;
        if (changes)
            endOthers(known);
        return data;
    } catch (const Refusal& refusal) {
        if (number > 0)
            last = { number, false, refusal };
        throw;
    }
}

Answer Host::answerFile(std::string_view name)
{
    if (name == VERSIONS)
        return { 200, JSON, writeJson(versions()) };
    if (VersionedName::read(name).plain == CONFIG)
        return { 200, JSON, writeJson(settings()) };
    if (const auto page = _files.page(name.substr(1)))
        return { .type = "text/html; charset=utf-8", .file = page };
    const auto file = _files.find(name.substr(1));
    if (!file)
        return { 404, TEXT, "There is no such file." };
    return { .file = file };
}

Value Host::versions() const
{
    auto versions = _files.versions();
    // The file that comes with the program lists versions that aren't served here.
    versions.at("config").remove("versions_light.json");
    // config.json has the address of the server, which may change at each start.
    auto& version = versions.at("config").at("config.json");
    version = std::max(_started, version.number(0) * 1000);
    return versions;
}

Value Host::tables() const
{
    const auto file = _files.find(TABLES.substr(1));
    return file ? readAmf(file->read()) : Value::record();
}

const core::Lang& Host::texts(std::string_view language)
{
    // Other names, such as paths, could lead to the same file again and again, and each result would be cached.
    const bool isName = std::ranges::all_of(language, [](char letter) { return letter >= 'a' && letter <= 'z'; });
    for (const auto name : { isName ? language : "en", std::string_view("en") }) {
        if (const auto known = _texts.find(name); known != _texts.end())
            return known->second;
        const std::string text(name);
        if (const auto file = _files.find("assets/lang/" + text + ".json"))
            return _texts.try_emplace(text, text, readJson(file->readText())).first->second;
    }
    return _texts.try_emplace("", "").first->second;
}

Value Host::settings() const
{
    const auto settings = Value::record({
        { "restUrl", _address + "/rest" },
        { "staticUrl", _address + "/assets/" },
        { "paymentUrl", _address + std::string(PAYMENT) },
        { "supportUrl", _site + "/support.php" },
    });
    const auto file = _files.find(CONFIG.substr(1));
    return core::ObjectUtils::extend(settings, file ? readJson(file->readText()) : Value(), config);
}

}
