#include "framework/MiniGamePush.h"

#include "core/Log.h"
#include "framework/Member.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameMember.h"
#include "services/ExternalAPI.h"
#include "services/push/PushAPI.h"

#include <algorithm>

namespace framework {

static const auto& log() { return Log::using_<MiniGamePush>(); }

constexpr Millis TEST_DELAY = 10s;
// Between those that a tester has asked for, as a part of their delay.
constexpr double TEST_STEP = 0.3;

bool MiniGamePush::enabled() const
{
    const auto& me = game.member->me;
    return me && !me->data[disabledKey].flag();
}

void MiniGamePush::setEnabled(bool enabled)
{
    game.member->me->data.set(disabledKey, !enabled);
    game.save().silent();
    if (enabled)
        onEnabled();
    else
        game.external().push->cancelAllLocalNotifications();
}

void MiniGamePush::test()
{
    for (std::size_t i = 0; i < types.size(); ++i)
        send(types[i], TEST_DELAY * (i + 1)).silent();
}

int MiniGamePush::find(const std::string& type) const
{
    const auto found = std::ranges::find(types, type);
    if (found == types.end())
        log().warn(type, "type not supported");
    return found == types.end() ? -1 : int(found - types.begin());
}

Promise<> MiniGamePush::send(std::string type, Millis delay, Value data)
{
    if (!enabled()) {
        log().info("send: disabled", type);
        throw Failure("push.disabled");
    }
    const int id = find(type);
    if (id < 0)
        co_return;
    if (game.testing->pushTesting)
        delay = Millis(game.testing->pushDelay) * (1 + TEST_STEP * id);
    auto& push = *game.external().push;
    // Who refuses is told once; the device itself keeps back what comes later.
    const bool isAnswered = _registration && _registration->completed();
    if (!_registration)
        _registration = push.register_();
    co_await (isAnswered ? _registration->silent() : *_registration);
    const auto key = "push." + textsOf(type);
    const auto title = game.lang.or_(key + ".title", "push.title", data);
    const auto message = game.lang.st("", key + ".description", data);
    log().info("send:", type, delay.count(), title, message);
    push.sendLocalNotification(id, title, message, delay);
}

void MiniGamePush::cancel(const std::string& type)
{
    if (const int id = find(type); id >= 0)
        game.external().push->cancelLocalNotification(id);
}

}
