/*
 * Signs the manager in to the store's game services and passes leaderboards, achievements and
 * scores on to the extension. construct() starts the setup at most once per program; login() waits
 * for it, signs in, loads the player and keeps it in _player. A refusal is stored as
 * "loginRejected" and blocks unforced logins, also in later runs, until a login succeeds. Showing,
 * unlocking and submitting need isConnected(), and unlocks and scores each have a queue of their
 * own.
 */
#include "services/gamecenter/GameCenterAPIMobile.h"

#include "core/Await.h"
#include "core/Program.h"
#include "core/StringUtils.h"
#include "core/windows/Alert.h"
#include "runtime/display/Stage.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"

namespace services {

constexpr Millis SIGN_IN_LIMIT = 30s;

// The setup of the game services, also while it runs and after it has failed. The result outlives a reboot of the game.
static std::optional<Promise<>>& created()
{
    struct SetUp {
        std::optional<Promise<>> created;
    };
    return Program::current().shared<SetUp>().created;
}

void GameCenterAPIMobile::construct()
{
    const auto name = "GameCenterAPI" + StringUtils::ucfirst(type());
    _shared = make<LocalData>(name);
    // Even a rejected create() fills created(), so a later object doesn't repeat a failed setup.
    // The failure shows only when login() waits for it.
    if (!_extension->isSupported())
        log<GameCenterAPIMobile>().info(name + " not supported on this platform");
    else if (!created())
        created() = create();
}

bool GameCenterAPIMobile::isAvailable() const { return created().has_value(); }

Promise<> GameCenterAPIMobile::create()
{
    using enum GameCenterExtension::Service;
    // The first supported service wins, Google Play before Apple. The callback captures nothing,
    // so it can run after this object is gone.
    for (const auto service : { GooglePlay, Apple })
        if (_extension->isSupported(service))
            return _extension->setUp(service).then([] { log<GameCenterAPIMobile>().info("gamecenter initialised"); });
    return rejectedWith(Err::GAMECENTER_NOTSUPPORTED);
}

void GameCenterAPIMobile::setAccepted(bool accepted)
{
    // A missing entry means accepted, so a first run counts as accepted and saves nothing here.
    if (accepted == isAccepted())
        return;
    if (accepted)
        _shared->data().remove("loginRejected");
    else
        _shared->data().set("loginRejected", true);
    _shared->save();
}

Promise<GameCenterPlayer> GameCenterAPIMobile::login(bool force)
{
    log<GameCenterAPIMobile>().info("login");
    if (!isAvailable())
        throw Failure(Err::GAMECENTER_NOTSUPPORTED);
    if (_player && !force && isConnected())
        co_return *_player;
    if (!force && !isAccepted())
        throw Failure(Err::GAMECENTER_REJECTED);
    try {
        // The setup may have failed long ago. That failure also ends in the handler below and is
        // stored as a refusal.
        co_await *created();
        _player = co_await signIn();
    } catch (const Failure& failure) {
        // A cancelled login is no error: while the game starts, a manager who isn't signed in yet is not asked.
        if (failure.isCancelled())
            log<GameCenterAPIMobile>().info("login: cancelled");
        else
            log<GameCenterAPIMobile>().error("login: failed", failure);
        _player.reset();
        setAccepted(false);
        signalLoginChanged.dispatch();
        throw;
    }
    // Copied before the signal, since a listener may call logout(), which empties _player.
    const auto player = *_player;
    log<GameCenterAPIMobile>().info("login:", player, isConnected());
    setAccepted(true);
    signalLoginChanged.dispatch();
    co_return player;
}

// Offers to abort the sign-in when it takes long.
Promise<GameCenterPlayer> GameCenterAPIMobile::signIn()
{
    if (_extension->signsInOverGame())
        co_return co_await loadPlayer();
    // Ends with this coroutine, and the timer and the alert with it, so a sign-in that finishes
    // after 10 seconds never shows the alert.
    Scope waiting;
    const Deferred<GameCenterPlayer> signedIn;
    // The wait ends with the loaded player or with the manager's abort, which is possible after 30
    // seconds at the earliest. An abort ends only this wait and doesn't stop the extension's
    // sign-in; login() then stores it as a refusal.
    signedIn.resolve(loadPlayer());
    Loop::current().after(waiting, SIGN_IN_LIMIT, [&] {
        const auto alert = make<Alert>(400, 200);
        alert->addTo(external()->device->system().stage(), waiting);
        alert->show(longSignIn.text, longSignIn.title, longSignIn.abort).then(waiting, [signedIn] {
            log<GameCenterAPIMobile>().error("signIn: onLoginAbort");
            signedIn.reject(Err::CANCELLED);
        });
    });
    co_return co_await signedIn.promise();
}

Promise<GameCenterPlayer> GameCenterAPIMobile::loadPlayer()
{
    co_await _extension->signIn();
    log<GameCenterAPIMobile>().info("onLogin", isConnected());
    try {
        const auto player = co_await _extension->loadPlayer();
        log<GameCenterAPIMobile>().info("signIn: onLogin: " + player.id + "[" + player.displayName + "]");
        co_return GameCenterPlayer { idName(), player.id, player.displayName };
    } catch (const Failure& failure) {
        log<GameCenterAPIMobile>().error("loadPlayer_errorHandler():", failure);
        // The reason is logged above, and login() doesn't log a cancelled login as an error again.
        // A failure of the sign-in itself passes through unchanged.
        throw Failure(Err::CANCELLED);
    }
}

Promise<> GameCenterAPIMobile::logout()
{
    log<GameCenterAPIMobile>().info("logout");
    setAccepted(false);
    _player.reset();
    // Listeners hear of the logout before signOut() runs, so isConnected() may still be true for
    // them.
    signalLoginChanged.dispatch();
    return signOut();
}

Promise<> GameCenterAPIMobile::signOut()
{
    log<GameCenterAPIMobile>().info("signOut");
    // disconnect() is called only while connected, and signOut() only if that wasn't enough.
    if (!isConnected() || _extension->disconnect())
        return resolvedWith();
    return _extension->signOut().then([] { log<GameCenterAPIMobile>().info("signOut: ok"); });
}

// Returns the store's id, or throws the given failure when it is empty.
static std::string known(const std::string& operation, const std::string& id, std::string storeId, const char* unknown)
{
    log<GameCenterAPIMobile>().info(operation + ": " + id + " (" + storeId + ")");
    if (!storeId.empty())
        return storeId;
    log<GameCenterAPIMobile>().error(operation + ": id missing");
    throw Failure(unknown);
}

Promise<> GameCenterAPIMobile::showLeaderboard(std::string id)
{
    log<GameCenterAPIMobile>().info("showLeaderboard:", id);
    if (!isConnected())
        throw Failure(Err::GAMECENTER_NOTCONNECTED);
    co_await _extension->showLeaderboard(
        known("displayLeaderboard", id, getLeaderboardId(id), Err::GAMECENTER_LEADERBOARD_UNKNOWN));
    log<GameCenterAPIMobile>().info("onShowLeaderboardsDismissed");
}

Promise<> GameCenterAPIMobile::showAchievements()
{
    if (!isConnected())
        throw Failure(Err::GAMECENTER_NOTCONNECTED);
    log<GameCenterAPIMobile>().info("displayAchievements");
    co_await _extension->showAchievements();
    log<GameCenterAPIMobile>().info("onShowAchievementsDismissed");
}

Promise<> GameCenterAPIMobile::unlockAchievement(const std::string& id)
{
    log<GameCenterAPIMobile>().info("unlockAchievement:", id, isConnected(), _extension->hasAchievements());
    // This method is no coroutine, so it returns a rejection where showLeaderboard() throws.
    if (!isConnected() || !_extension->hasAchievements())
        return rejectedWith(Err::GAMECENTER_NOTCONNECTED);
    // The new end of the queue is both stored and returned, so the caller's promise covers his own
    // call. The id is copied because the caller's string may be gone when the call's turn comes.
    return _unlocks = _unlocks.after(life(), [this, id] { return doUnlockAchievement(id); });
}

Promise<> GameCenterAPIMobile::doUnlockAchievement(const std::string& id)
{
    _extension->unlockAchievement(
        known("doUnlockAchievement", id, getAchievementId(id), Err::GAMECENTER_ACHIEVEMENT_UNKNOWN));
    return resolvedWith();
}

Promise<> GameCenterAPIMobile::submitScore(const std::string& id, int score)
{
    log<GameCenterAPIMobile>().info("submitScore:", id, score, isConnected());
    if (!isConnected())
        return rejectedWith(Err::GAMECENTER_NOTCONNECTED);
    return _scores = _scores.after(life(), [this, id, score] { return doSubmitScore(id, score); });
}

Promise<> GameCenterAPIMobile::doSubmitScore(const std::string& id, int score)
{
    const auto storeId = known("doSubmitScore", id, getLeaderboardId(id), Err::GAMECENTER_LEADERBOARD_UNKNOWN);
    // Unlike an unlock, a score holds up its queue until the store has answered.
    return _extension->submitScore(storeId, score);
}

}
