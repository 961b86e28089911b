#include "game/CServer.h"

#include "core/Err.h"
#include "core/Log.h"
#include "core/Model.h"
#include "core/Program.h"
#include "game/CErrors.h"
#include "game/CMain.h"
#include "game/LostAnswers.h"
#include "game/team/Side.h"
#include "runtime/Json.h"

#include <algorithm>

namespace game {

static const auto& log() { return Log::using_<CServer>(); }

static bool isRelativeTime(std::string_view key) { return key.size() > 4 && key.ends_with("Time"); }

// The server counts every time from the moment of its reply.
static Value withDates(const Value& json, double now)
{
    if (json.isList()) {
        std::vector<Value> items;
        for (const Value& item : json.items())
            items.push_back(withDates(item, now));
        return items;
    }
    if (!json.isRecord())
        return json;
    std::vector<Value::Entry> entries;
    for (const auto& [key, value] : json.entries())
        entries.push_back(
            { key, value.isNumber() && isRelativeTime(key) ? value.number() + now : withDates(value, now) });
    return entries;
}

Value CServer::text(const Model& model) { return writeJson(model.toJSON()); }

void CServer::construct()
{
    MiniGameServer::construct();
    _lost = make<LostAnswers>(static_cast<CMain&>(game));
}

void CServer::onDispose()
{
    _lost->dispose();
    MiniGameServer::onDispose();
}

// Whether the server may have done it all the same.
static bool isUnanswered(const Failure& failure)
{
    static constexpr std::string_view CODES[] { Err::REQUEST_FAILED, Err::REQUEST_INVALID_DATA,
        Err::REQUEST_NODATA_NOERROR };
    return std::ranges::find(CODES, failure.code()) != std::end(CODES);
}

void CServer::inBackground(const Fn<void()>& calls)
{
    struct Background {
        explicit Background(bool& mark)
            : flag(mark)
            , former(std::exchange(mark, true))
        {
        }
        ~Background() { flag = former; }
        bool& flag;
        const bool former;
    } background(_isInBackground);
    calls();
}

Promise<Value> CServer::request(CallKind kind, std::string method, std::string path, Value params, int flags)
{
    auto& root = static_cast<CMain&>(game);
    const bool changes = kind != CallKind::Reads && LostAnswers::concerns(path);
    if (changes && _lost->isStale()) {
        _lost->tell();
        throw Failure(Failure::Kind::Refused);
    }
    const bool isAskedFor = !_isInBackground;
    const auto args = flags & FLAG_ARGS ? params : Value("");
    if (flags & FLAG_LOG)
        log().info("request:", method, path, args);
    try {
        const Value reply = co_await httpRequest(method, path, params, { .kind = kind, .silent = true });
        if (!reply.isRecord())
            co_return reply;
        if (flags & FLAG_LOG)
            log().info("request complete:", method, path, args, flags & FLAG_JSON ? reply : Value(""));
        co_return withDates(reply, Program::current().clock.now());
    } catch (const Failure& failure) {
        if (changes && isUnanswered(failure)) {
            if (failure.reportOnce())
                _lost->add(path, params);
        } else if (!isAskedFor) {
            log().info("request error:", method, path, failure);
        } else if (failure.kind() == Failure::Kind::Server && failure.reportOnce()) {
            log().info("request error:", method, path, failure);
            if (flags & FLAG_ERROR_DIALOG && !(_lost->tellsOfSilence() && isUnanswered(failure)))
                root.cerrors->handleErrorOf(Side::ofCall(root, params), failure);
        }
        throw;
    }
}

}
