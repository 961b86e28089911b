/*
 * Sends requests and decides what follows a failure: which areas are loaded anew through CReload,
 * and whether the manager sees an error. A request names the areas that it changes; none means
 * that no change has to be reloaded or recovered. Failures are passed on to the caller in the end,
 * so that it can undo what it has already shown.
 */
#include "game/CServer.h"

#include "core/Err.h"
#include "core/Log.h"
#include "core/Model.h"
#include "core/Program.h"
#include "core/ServerTimes.h"
#include "game/CErrors.h"
#include "game/CMain.h"
#include "game/CReload.h"
#include "game/guild/CGuild.h"
#include "game/team/Side.h"
#include "runtime/Json.h"

#include <algorithm>

namespace game {

Value CServer::text(const Model& model) { return writeJson(model.toJSON()); }

// Returns whether the answer got lost: the server may have made the change all the same.
static bool isUnanswered(const Failure& failure)
{
    static constexpr std::string_view CODES[] { Err::REQUEST_FAILED, Err::REQUEST_INVALID_DATA,
        Err::REQUEST_NODATA_NOERROR };
    return std::ranges::find(CODES, failure.code()) != std::end(CODES);
}

// The destructor restores the mark even if calls() throws, and to its former value, so that nested
// calls stay in the background. Requests that start after calls() has returned no longer count as
// background.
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

Promise<Value> CServer::request(
    CallKind kind, Areas changes, std::string method, std::string path, Value params, int flags)
{
    auto& root = static_cast<CMain&>(game);
    // Read before the first co_await, because the mark may have changed by the time the reply
    // arrives.
    const bool isAskedFor = !_isInBackground;
    if (changes && isAskedFor && root.creload->isStale()) {
        root.creload->recover(changes, Side::ofCall(root, params)); // the caller may have shown or half made the change
        throw Failure(Failure::Kind::Refused);
    }
    const auto args = flags & FLAG_ARGS ? params : Value("");
    if (flags & FLAG_LOG)
        log<CServer>().info("request:", method, path, args);
    try {
        const Value reply = co_await httpRequest(method, path, params, { .kind = kind, .silent = true });
        if (!reply.isRecord())
            co_return reply;
        if (flags & FLAG_LOG)
            log<CServer>().info("request complete:", method, path, args, flags & FLAG_JSON ? reply : Value(""));
        co_return withTimesMoved(reply, Program::current().clock.now());
    } catch (const Failure& failure) {
        const auto side = Side::ofCall(root, params);
        if (changes && isUnanswered(failure)) {
            // If the same failure reaches this point again, it doesn't start a second recovery.
            if (failure.reportOnce())
                root.creload->recover(changes, side);
            throw;
        }
        // The change failed, so what the game shows may be outdated. load() first waits for a
        // moment, which lets the caller undo its change before new data arrives.
        if (changes)
            root.creload->reload(changes | Area::Team, side);
        // Another member may have excluded the club. Calls that show no errors are the first to learn of that.
        if (failure.code() == CGuild::NO_GUILD && !(isAskedFor && flags & FLAG_ERROR_DIALOG))
            root.cerrors->reloadOutdated(side, failure);
        if (!isAskedFor) {
            log<CServer>().info("request error:", method, path, failure);
        } else if (failure.kind() == Failure::Kind::Server && failure.reportOnce()) {
            log<CServer>().info("request error:", method, path, failure);
            // Unanswered changes have left above, so the second condition concerns calls without
            // changes: while a loss is being dealt with, the message of the recovery takes the
            // place of their dialog.
            if (flags & FLAG_ERROR_DIALOG && !(isUnanswered(failure) && root.creload->isNotifyingOfLoss()))
                root.cerrors->handleErrorOf(side, failure);
        }
        throw;
    }
}

}
