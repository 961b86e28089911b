#include "services/push/Banners.h"

#include "core/Await.h"
#include "core/TimeUtils.h"
#include "services/device/DeviceAPI.h"

#include <algorithm>

namespace services {

constexpr Millis SHOWN = 6s;
// A notification that fell due longer ago, while the computer slept, may no longer be true: its match may be over.
constexpr Millis LATE = 5min;
constexpr auto ALLOWED = "allowed", FIRST_ASKED = "firstAsked";
// New managers are not asked about notifications before this time has passed.
constexpr Millis NEW = 15min;

Banners::Banners(Ref<DeviceAPI> device, Fn<Question()> question)
    : _device(std::move(device))
    , _question(std::move(question))
{
    update(false);
}

Banners::Authorisation Banners::authorisation() const
{
    const Value& answer = _answer->data()[ALLOWED];
    return answer.isNothing() ? Authorisation::Undecided
        : answer.flag()       ? Authorisation::Granted
                              : Authorisation::Refused;
}

// A new manager is not asked in this run, but after a later start, unless he uses the game's own switch before.
Promise<> Banners::requestAuthorisation()
{
    const double now = TimeUtils::now();
    const double first = std::min(_answer->data()[FIRST_ASKED].number(now), now);
    if (now - first < NEW.count()) {
        _answer->data().set(FIRST_ASKED, first);
        _answer->save().silent();
        co_return co_await _allowed.promise();
    }
    const auto [text, title, accept, reject] = _question();
    saveAnswer(co_await _device->showConfirm(text, title, accept, reject));
}

void Banners::saveAnswer(bool isAllowed)
{
    _answer->data().set(ALLOWED, isAllowed);
    _answer->save().silent();
}

void Banners::schedule(int id, const std::string& title, const std::string& message, Millis delay)
{
    if (authorisation() != Authorisation::Granted)
        return;
    _scheduled->data().set(std::to_string(id),
        Value::record({ { "title", title }, { "message", message }, { "date", TimeUtils::now() + delay.count() } }));
    update(true);
}

void Banners::cancel(int id)
{
    _scheduled->data().remove(std::to_string(id));
    update(true);
}

// Also allows notifications again: a desktop has no settings in which to take back a refusal, only the game's own
// switch.
void Banners::cancelAll()
{
    _scheduled->data() = Value::record();
    saveAnswer(true);
    _allowed.resolve();
    update(true);
}

// Banners show one after another, as several can be due at once.
void Banners::show(const std::string& title, const std::string& message)
{
    if (!_device->system().isInFront() && _device->system().notify(title, message))
        return;
    const auto text = title + "\n" + message;
    _shown = _shown.after(life(), [this, text] { return _device->showBanner(text, SHOWN); });
}

void Banners::update(bool shows)
{
    const double now = TimeUtils::now();
    double next = std::numeric_limits<double>::infinity();
    auto left = Value::record();
    for (const auto& [id, notification] : _scheduled->data().entries()) {
        const double date = notification["date"].number(0);
        if (date > now) {
            left.set(id, notification);
            next = std::min(next, date);
        } else if (shows && now - date < LATE.count()) {
            show(notification["title"].toText(), notification["message"].toText());
        }
    }
    _scheduled->data() = left;
    _scheduled->save().silent();
    _next = next < std::numeric_limits<double>::infinity() ? Loop::current().after(
                                                                 life(), Millis(next - now), [this] { update(true); })
                                                           : Handle();
}

}
