/*
 * Starts the mediation at the first setUserId() or instance() call and keeps the outcome in a
 * Network record that the whole program shares. Later objects of this class find that record and
 * don't start again, even when they were built with another extension. A failed start is
 * remembered too: `started` is true while `instance` stays null, and instance() then throws at
 * each call.
 */
#include "services/ads/IronSourceInstance.h"

#include "core/Program.h"
#include "runtime/Json.h"
#include "services/ExternalBaseAPI.h"

namespace services {

namespace {

    // Outlives a reboot of the game: the network can be started only once.
    struct Network {
        // Means that a start was tried, not that it succeeded; `instance` tells that.
        bool started = false;
        Ref<AdMediationExtension> instance; // null when the start has failed
    };

}

static Network& sharedNetwork() { return Program::current().shared<Network>(); }

IronSourceInstance::IronSourceInstance(Ref<AdMediationExtension> network, Ref<System> system, std::string appKey,
    std::string placementPrefix, std::vector<std::string> adKinds)
    : _network(std::move(network))
    , _system(std::move(system))
    , _appKey(std::move(appKey))
    , _placementPrefix(std::move(placementPrefix))
    , _adKinds(std::move(adKinds))
{
}

void IronSourceInstance::setUserId(const std::string& userId)
{
    // The id reaches the network only through initialize(), so it has to be set before the first
    // instance() call. After the start it is merely stored.
    _userId = userId;
    if (!sharedNetwork().started)
        initialize();
}

AdMediationExtension& IronSourceInstance::instance()
{
    if (!sharedNetwork().started)
        initialize();
    if (!sharedNetwork().instance)
        throw Failure(Failure::Kind::Outside, "The ad network did not start.");
    return *sharedNetwork().instance;
}

void IronSourceInstance::initialize()
{
    // Set before the attempt, so that a failure below isn't followed by another start.
    sharedNetwork().started = true;
    try {
        // The user id goes to the network before start(); without one, the network starts with no
        // id from the game.
        if (!_userId.empty())
            _network->setDynamicUserId(_userId);
        _network->start(_appKey, _adKinds);
        // The listeners are tied to the network's life and not to this object's, since the network
        // goes on after a reboot of the game. They hold a plain pointer, so they don't keep the
        // network alive themselves.
        _system->signalActivated.listen(_network->life(), [started = _network.get()] {
            attempt(log<IronSourceInstance>(), "resume:", [started] { started->resume(); });
        });
        _system->signalDeactivated.listen(_network->life(), [started = _network.get()] {
            attempt(log<IronSourceInstance>(), "pause:", [started] { started->pause(); });
        });
        _network->checkIntegration();
        // Comes last, so that an exception in any step above leaves `instance` null.
        sharedNetwork().instance = _network;
    } catch (...) {
        log<IronSourceInstance>().error("initialize: failed", Failure::caught());
    }
}

void IronSourceInstance::logError(const Log& log, const char* what, const std::string& json)
{
    // Text that can't be read as JSON is logged as a parse error instead of throwing into the
    // signal handler that called this.
    try {
        const Value error = readJson(json);
        log.error(what, error["errorCode"], error["errorDescription"]);
    } catch (...) {
        log.error(what, "event.data parse error");
    }
}

}
