/*
 * Builds the request with which a manager connects, and links or unlinks his accounts at other
 * services. Each linking signs in at the service, lets link() settle the matter with the server,
 * and only then puts the account's id into the member's record; a failure in the first two steps
 * signs out again. Unlinking goes through unlink(), and when that completes, the service is signed
 * out and the id emptied, whether or not the server still has the link.
 */
#include "framework/MiniGameAuthentificator.h"

#include "core/Err.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameServer.h"
#include "framework/MiniGameUI.h"
#include "framework/facebook/MiniGameFacebook.h"
#include "services/ExternalAPI.h"
#include "services/apple/AppleSignInAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/facebook/FacebookAPI.h"
#include "services/gamecenter/GameCenterAPI.h"

namespace framework {

// Turns an empty text into null, so that a request marks a value as unknown instead of passing an
// empty text.
static Value orNone(const std::string& text) { return text.empty() ? Value() : Value(text); }

Promise<> MiniGameAuthentificator::login()
{
    // The code is used only once, since a reconnection must not reset the manager's unsaved changes.
    if (const auto code = std::exchange(game.options.loginC, ""); !code.empty()) {
        game.member->reset();
        // Set after the reset, so that the reset can't drop the new code.
        game.member->me->c = code;
    }
    return resolvedWith();
}

Value MiniGameAuthentificator::getConnectParameters(bool isFirstConnection)
{
    const auto& me = *game.member->me;
    const auto& device = *game.external().device;
    std::string friends;
    // Joins the ids of friends who use the game, so "12" and "34" become "12,34". Without such
    // friends the text stays empty and is sent as null.
    for (const auto& each : me.facebookFriends) {
        if (each->isAppUser && !each->id.empty())
            friends += (friends.empty() ? "" : ",") + each->id;
    }
    return {
        { "c", orNone(me.c) },
        { "memberId", orNone(me.memberId) },
        { "version", game.build },
        { "device", device.type() },
        { "deviceSubType", device.subType() },
        { "pushToken", game.config["pushToken"] },
        { "lang", orNone(game.booter->getMemberLanguage()) },
        { "source", source() },
        { "firstConnection", isFirstConnection ? Value(true) : Value() },
        { "friends", orNone(friends) },
    };
}

// The address that opened the program takes precedence over the configuration.
Value MiniGameAuthentificator::source() const
{
    // With the prefix "x_", a "ref" of "abc" and a "subid" of "7" this gives "x_abc_7", and
    // without "subid" it gives "x_abc".
    const auto referrer = [&](const Value& query) {
        return game.options.trackingSourcePrefix + query["ref"].toText()
            + (query["subid"] ? "_" + query["subid"].toText() : "");
    };
    auto query = game.config["query"];
    // "gameref" replaces "ref". Inside Facebook a "ref" without "gameref" is dropped, so it can't
    // be taken for the source.
    if (query["gameref"])
        query.set("ref", query["gameref"]);
    else if (game.config["inFacebook"])
        query.remove("ref");
    // From here on each later assignment overrides the earlier ones. The order from weakest to
    // strongest is the configured source, "s" and "ref" of the query, then "s" and "ref" of the
    // link. A link with both "s" and "ref" therefore counts by its "ref".
    Value source = query["s"] ? query["s"] : game.config["source"];
    if (query["ref"])
        source = referrer(query);

    const auto& link = game.external().device->deeplinking().params;
    if (link["s"])
        source = link["s"];
    if (link["ref"])
        source = referrer(link);
    return source;
}

// The texts are taken by value because the coroutine still needs them after it has been suspended,
// when a caller's temporaries may be gone.
Promise<> MiniGameAuthentificator::link(std::string service, std::string login, std::string verif)
{
    auto fields = Value::record(
        { { "service", service }, { "login", login }, { "verif", orNone(verif) }, { "override", false } });
    // The first request never overrides. The reply has "ok" if the account is linked, or
    // "memberId" and "c" if it already has a game; a reply with neither is an error.
    const auto reply = co_await game.server->post("/linkService", fields);
    const bool hasGame = reply["memberId"] && reply["c"];
    if (!reply["ok"] && !hasGame)
        throw Failure(Err::UNKNOWN_ERROR);
    if (!reply["ok"]) {
        const auto& member = *game.member;
        const bool loads = co_await game.ui->showLink(service, member.getAccountDisplay(member.getRemoteAccount(reply)),
            member.getAccountDisplay(member.getLocalAccount()));
        if (!loads) {
            // The manager keeps the game on this device, so the same request is repeated with
            // "override", and the return below skips the change of account.
            fields.set("override", true);
            if (!(co_await game.server->post("/linkService", fields))["ok"])
                throw Failure(Err::UNKNOWN_ERROR);
            co_return;
        }
        // Nobody waits for this reply, so it doesn't delay the change of account.
        game.server->post("/linkService/reboot");
    }
    // Reached when the server has linked at once or the manager has chosen the other game. An "ok"
    // without an account to change to ends here with the present game kept.
    if (hasGame)
        co_await game.member->changeAccount(reply["memberId"].toText(), reply["c"].toText());
}

// The first question offers to sign out on this device only; if the manager declines, the second one offers to remove
// the link on the server.
Promise<> MiniGameAuthentificator::unlink(std::string service)
{
    // Closes other dialogs first, so that the question doesn't compete with them.
    game.ui->hideAllDialogs();
    const auto& lang = game.lang;
    try {
        // Confirming means signing out on this device only: the coroutine completes without
        // telling the server, and the caller goes on to clear its local data. A rejection leads to
        // the second question.
        co_await game.ui->showConfirm(
            lang.t("lib.gamecenter.unlink.confirm"), { .title = lang.t("lib.gamecenter.unlink.title") });
        co_return;
    } catch (const Failure&) {
    }
    // A rejection here leaves the coroutine, so the caller neither signs out nor empties the id.
    co_await game.ui->showConfirm(lang.t("lib.gamecenter.unlink.warning"));
    co_await game.server->post("/unlinkService", { { "service", service } });
}

Promise<> MiniGameAuthentificator::linkGamecenter(bool force)
{
    return linkGamecenter(game.external().gamecenter->login(force));
}

// Takes a sign-in that is already under way, so that a derived class can supply one that it has
// started itself.
Promise<> MiniGameAuthentificator::linkGamecenter(Promise<GameCenterPlayer> signingIn)
{
    auto& service = *game.external().gamecenter;
    GameCenterPlayer player;
    try {
        player = co_await signingIn;
        // Game Center gives no token here, so link() sends "verif" as null.
        co_await link(service.type(), player.gameCenterId);
    } catch (const Failure&) {
        // This also covers a failure of link(). Otherwise the device would stay signed in to an
        // account that the server hasn't linked.
        service.logout();
        throw;
    }
    game.member->setAccount(player.idName, player.gameCenterId);
}

Promise<> MiniGameAuthentificator::unlinkGamecenter()
{
    auto& service = *game.external().gamecenter;
    co_await unlink(service.type());
    service.logout();
    // An empty id marks the account as not linked, and the save below makes that lasting.
    game.member->setAccount(service.idName(), "");
    co_await game.member->save();
}

Promise<> MiniGameAuthentificator::linkFacebook(bool force)
{
    auto& service = *game.external().facebook;
    FacebookAPI::Login login;
    try {
        login = co_await service.login(force);
        co_await link("facebook", login.id, login.token);
    } catch (const Failure&) {
        service.logout();
        throw;
    }
    game.member->setAccount("facebookId", login.id);
    co_await game.facebook->updateFriends();
    // Dispatched after the id and the friends are both updated, so that listeners don't see one
    // without the other.
    game.member->me->signalChanged.dispatch();
    co_await game.member->save();
}

Promise<> MiniGameAuthentificator::unlinkFacebook()
{
    co_await unlink("facebook");
    game.external().facebook->logout();
    game.member->setAccount("facebookId", "");
    // The friends came with the account. If they stayed, getConnectParameters() would go on
    // sending their ids.
    game.member->me->facebookFriends.clear();
    game.member->me->signalChanged.dispatch();
    co_await game.member->save();
}

Promise<> MiniGameAuthentificator::appleSignIn(bool force)
{
    auto& service = *game.external().appleSignIn;
    AppleSignInAPI::Login login;
    try {
        login = co_await service.login(force);
        // Awaited inside the try block, so that a refusal by the server or the manager also signs
        // out.
        co_await link("appleSignIn", login.id, login.token);
    } catch (const Failure&) {
        service.logout();
        throw;
    }
    game.member->setAccount("appleSignInId", login.id);
    co_await game.member->save();
}

Promise<> MiniGameAuthentificator::appleSignOut()
{
    // If the manager declines both questions, this rejects and nothing below it runs.
    co_await unlink("appleSignIn");
    game.external().appleSignIn->logout();
    game.member->setAccount("appleSignInId", "");
    co_await game.member->save();
}

// Unlike unlink(), this asks no question and leaves the member's record as it is. The server finds
// the link by the device's id, which is sent as null if it is empty.
Promise<> MiniGameAuthentificator::unlinkDevice()
{
    const auto deviceId = co_await game.external().device->getDeviceId();
    co_await game.server->post("/unlinkService", { { "service", "device" }, { "deviceId", orNone(deviceId) } });
}

}
