/*
 * Carries out the calls of PushAPI through the notifications extension. Registration reads the
 * authorisation, asks only while it is undecided, then reads it again; the outcome is a fulfilled
 * promise or one of two failure codes.
 */
#include "services/push/PushAPIAndroid.h"

#include "core/Await.h"

namespace services {

void PushAPIAndroid::onDispose()
{
    _extension->dispose();
    PushAPI::onDispose();
}

bool PushAPIAndroid::isRefused() const
{
    return _extension->authorisation() == NotificationsExtension::Authorisation::Refused;
}

// Calls that come while the manager is being asked share the answer.
Promise<> PushAPIAndroid::register_()
{
    // A completed registration isn't reused: the next call reads the authorisation afresh, so a
    // permission that has changed since then counts.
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
        // The state decides, not the result of the request. After an earlier refusal the request
        // is skipped and this goes straight to the rejection below.
        if (_extension->authorisation() == Granted)
            co_return;
    } catch (...) {
        log<PushAPIAndroid>().error("register: failed", Failure::caught());
        throw Failure("push.registration.error");
    }
    log<PushAPIAndroid>().info("register: refused");
    // Thrown outside the try block, or the handler above would turn a refusal into
    // "push.registration.error".
    throw Failure("push.registration.rejected");
}

void PushAPIAndroid::sendLocalNotification(int id, const std::string& title, const std::string& message, Millis delay)
{
    attempt(log<PushAPIAndroid>(), "send:", [&] {
        // Cancelling first keeps the rule that a notification replaces the one with the same id.
        _extension->cancel(id);
        _extension->schedule(id, title, message, delay);
    });
}

void PushAPIAndroid::cancelLocalNotification(int id)
{
    attempt(log<PushAPIAndroid>(), "cancel:", [&] { _extension->cancel(id); });
}

void PushAPIAndroid::cancelAllLocalNotifications()
{
    attempt(log<PushAPIAndroid>(), "cancelAll:", [&] { _extension->cancelAll(); });
}

}
