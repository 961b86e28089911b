#include "services/push/PushAPIAndroid.h"

#include "core/Await.h"

namespace services {

static const auto& log() { return Log::using_<PushAPIAndroid>(); }

void PushAPIAndroid::onDispose()
{
    _extension->dispose();
    PushAPI::onDispose();
}

// The manager is asked once, whoever waits for his answer.
Promise<> PushAPIAndroid::register_()
{
    if (!_registration || _registration->completed())
        _registration = authorise();
    return *_registration;
}

Promise<> PushAPIAndroid::authorise()
{
    using enum NotificationsExtension::Authorisation;
    try {
        if (_extension->authorisation() == Undecided)
            co_await _extension->requestAuthorisation();
        if (_extension->authorisation() == Granted)
            co_return;
    } catch (...) {
        log().error("register: failed", Failure::caught());
        throw Failure("push.registration.error");
    }
    log().info("register: refused");
    throw Failure("push.registration.rejected");
}

void PushAPIAndroid::sendLocalNotification(int id, const std::string& title, const std::string& message, Millis delay)
{
    attempt(log(), "send:", [&] {
        _extension->cancel(id);
        _extension->schedule(id, title, message, delay);
    });
}

void PushAPIAndroid::cancelLocalNotification(int id)
{
    attempt(log(), "cancel:", [&] { _extension->cancel(id); });
}

void PushAPIAndroid::cancelAllLocalNotifications()
{
    attempt(log(), "cancelAll:", [&] { _extension->cancelAll(); });
}

}
