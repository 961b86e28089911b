#include "services/push/PushAPIAndroid.h"

#include "core/TimeUtils.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"

#include <algorithm>

namespace services {

constexpr Millis SHOWN = 6s;

void PushAPIAndroid::construct()
{
    _scheduled = make<LocalData>("notifications");
    update(false);
}

void PushAPIAndroid::sendLocalNotification(int id, const std::string& title, const std::string& message, Millis delay)
{
    _scheduled->data().set(std::to_string(id),
        Value::record({ { "title", title }, { "message", message }, { "date", TimeUtils::now() + delay.count() } }));
    update(true);
}

void PushAPIAndroid::cancelLocalNotification(int id)
{
    _scheduled->data().remove(std::to_string(id));
    update(true);
}

void PushAPIAndroid::cancelAllLocalNotifications()
{
    _scheduled->data() = Value::record();
    update(true);
}

void PushAPIAndroid::update(bool shows)
{
    const double now = TimeUtils::now();
    double next = std::numeric_limits<double>::infinity();
    auto left = Value::record();
    for (const auto& [id, notification] : _scheduled->data().entries()) {
        const double date = notification["date"].number(0);
        if (date > now) {
            left.set(id, notification);
            next = std::min(next, date);
        } else if (shows) {
            const auto text = notification["title"].toText() + "\n" + notification["message"].toText();
            external()->device->showBanner(text, SHOWN);
        }
    }
    _scheduled->data() = left;
    _scheduled->save().silent();
    _next = next < std::numeric_limits<double>::infinity() ? Loop::current().after(
                                                                 life(), Millis(next - now), [this] { update(true); })
                                                           : Handle();
}

}
