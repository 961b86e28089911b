/*
 * Schedules local notifications by type, and registers the device for those from a server.
 * update() turns reminder types into delays and hands them to send(), which checks the manager's
 * switch and approval, waits for the system's answer and then schedules. A type's position in
 * `types` is its notification id. `_latest` connects send() with the cancel methods, so that a
 * call still waiting for the answer notices that it was cancelled or replaced.
 */
#include "framework/MiniGamePush.h"

#include "core/Err.h"
#include "core/Log.h"
#include "framework/Member.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameServer.h"
#include "framework/MiniGameUI.h"
#include "runtime/Numbers.h"
#include "services/ExternalAPI.h"
#include "services/analytics/AnalyticsAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/push/PushAPI.h"

#include <algorithm>
#include <regex>

namespace framework {

constexpr Millis TEST_DELAY = 10s;
// When testing, time between two notifications as a part of their delay.
constexpr double TEST_STEP = 0.3;
constexpr auto TEST_TOKEN = "TESTING_TOKEN"; // a token for tests, not sent to the server

void MiniGamePush::construct()
{
    const auto& push = *game.external().push;
    _approved = !push.isApprovalRequired() || !push.token().empty();
}

bool MiniGamePush::enabled() const
{
    const auto& me = game.member->me;
    return !me || !me->data[disabledKey].flag();
}

void MiniGamePush::setEnabled(bool enabled)
{
    // Stored as the opposite, so that a member without this entry has notifications switched on.
    game.member->me->data.set(disabledKey, !enabled);
    game.save().silent();
    cancelAll(); // also takes back a refusal
    if (enabled)
        onEnabled();
}

void MiniGamePush::test()
{
    for (std::size_t i = 0; i < types.size(); ++i)
        send(types[i], TEST_DELAY * (i + 1)).silent();
}

Promise<> MiniGamePush::request()
{
    auto& analytics = *game.external().analytics;
    try {
        co_await game.ui->showConfirm(
            game.lang.t("lib.push.request.text"), { .title = game.lang.t("lib.push.request.title") });
    } catch (const Failure&) {
        analytics.event("push", "decline");
        throw;
    }
    analytics.event("push", "accept");
    // If the system refuses, this throws and `_approved` stays as it was. The flag must be set
    // before update(), as send() checks it.
    co_await register_();
    _approved = true;
    update();
}

void MiniGamePush::update()
{
    static const std::regex REMINDER("r([0-9]+)([mhd])");
    for (const auto& type : types) {
        std::smatch found;
        if (!std::regex_search(type, found, REMINDER) || getMessage(type).empty())
            continue;
        const char unit = *found[2].first;
        // "r3d" gives 3 * 24 hours, thus 72 hours, and "r90m" gives 90 minutes. A count of zero
        // schedules nothing.
        const Millis delay = parseFloat(found[1].str()) * (unit == 'm' ? 1min : unit == 'h' ? 1h : 24h);
        if (delay > 0ms)
            send(type, delay).silent();
    }
}

// Asks the manager only once, as the device remembers his answer.
Promise<> MiniGamePush::register_()
{
    // Once the system has answered, the token alone decides, so a past refusal is not reported
    // again as such.
    if (isRegistered())
        return _token.empty() ? rejectedWith("push.registration.notoken") : resolvedWith();
    if (!_registration) {
        log<MiniGamePush>().info("register");
        _registration = game.external().push->register_();
        // Runs only after permission is given. Callers of register_() don't wait for it, so local
        // notifications work even when the token can't be fetched or sent.
        _registration->then(life(), [this] { return registerRemote(); }).silent();
    }
    return *_registration;
}

Promise<> MiniGamePush::registerRemote()
{
    auto& push = *game.external().push;
    // Read before the registration, which may change it, to send only a new token to the server.
    const auto known = push.token();
    _token = co_await push.registerRemote();
    if (_token != known && _token != TEST_TOKEN)
        co_await updateToken(_token);
}

Promise<> MiniGamePush::updateToken(std::string token)
{
    log<MiniGamePush>().info("updateToken"); // without the token, which is secret
    auto& server = *game.server;
    if (!server.http)
        throw Failure(Err::NETWORK_NOT_CONNECTED);
    auto& device = *game.external().device;
    const auto id = co_await device.getDeviceId();
    if (id.empty()) {
        log<MiniGamePush>().warn("updateToken: no deviceId");
        throw Failure("push.registration.error");
    }
    // Uses `http` directly, so that the game's queued calls don't wait for this one.
    co_await server.http->request(
        "POST", "/pushToken", { { "pushToken", token }, { "device", device.type() }, { "deviceId", id } });
}

std::string MiniGamePush::getMessage(const std::string& type, const Value& data) const
{
    return game.lang.st("", "push." + textsOf(type) + ".description", data);
}

int MiniGamePush::idOf(const std::string& type) const
{
    // Since ids are positions, changing the order of `types` makes ids of notifications scheduled
    // in an earlier run stand for other types.
    const auto found = std::ranges::find(types, type);
    if (found == types.end())
        log<MiniGamePush>().warn(type, "type not supported");
    return found == types.end() ? -1 : int(found - types.begin());
}

Promise<> MiniGamePush::send(std::string type, Millis delay, Value data)
{
    if (!enabled()) {
        log<MiniGamePush>().info("send: disabled", type);
        throw Failure("push.disabled");
    }
    const int id = idOf(type);
    if (id < 0)
        co_return;
    // Spreads the test notifications: with a pushDelay of 10000, id 0 comes after 10 seconds and
    // id 2 after 10 * 1.6 = 16 seconds.
    if (game.testing->pushTesting)
        delay = Millis(game.testing->pushDelay) * (1 + TEST_STEP * id);
    if (!isApproved())
        throw Failure(Err::CANCELLED);
    // Numbered before the wait. If two calls for one type wait with numbers 1 and 2, `_latest`
    // holds 2 after the answer, so the first gives up and only the second schedules. A cancelled
    // id reads as 0, which isn't given out because counting starts at 1.
    const auto request = _latest[id] = ++_requests;
    // Notifications sent before a refusal reject. The device itself blocks the later ones.
    co_await (isRegistered() ? _registration->silent() : register_());
    if (_latest[id] != request)
        co_return; // cancelled meanwhile, or replaced
    // The general title serves as the default for a type without its own.
    const auto title = game.lang.st(game.lang.st("", "push.title", data), "push." + textsOf(type) + ".title", data);
    const auto message = getMessage(type, data);
    log<MiniGamePush>().info("send:", type, delay.count(), title, message);
    game.external().push->sendLocalNotification(id, title, message, delay);
}

void MiniGamePush::cancel(const std::string& type)
{
    const int id = idOf(type);
    if (id < 0)
        return;
    // Stops a send() that is still waiting; the call below removes a notification that is already
    // scheduled.
    _latest.erase(id);
    game.external().push->cancelLocalNotification(id);
}

void MiniGamePush::forget()
{
    // Cancels one by one, because cancelAll() would also take back a refusal.
    for (const auto& type : types)
        cancel(type);
}

void MiniGamePush::cancelAll()
{
    _latest.clear();
    game.external().push->cancelAllLocalNotifications();
}

}
