/*
 * Runs rewarded videos across several ad networks. getVideos() asks the providers in turn and
 * keeps the first that has a video in _found; showVideo() plays from it, and completeVideo() or
 * closeVideo() decides on the reward. So a search must succeed before each show, because _found is
 * cleared once a video ends. A step is stored during a search or a show and cleared afterwards, so
 * that a crash in a network can be noticed at the next start.
 */
#include "services/videos/VideosAPI.h"

#include "core/Await.h"
#include "core/Err.h"
#include "core/TimeUtils.h"

#include <algorithm>
#include <cmath>

namespace services {

void VideosAPI::onDispose()
{
    _services.dispose();
    AdNetworksAPI::onDispose();
}

void VideosAPI::init(const std::string& serverId, const std::string& memberId)
{
    _userId = serverId + "-" + memberId;
    for (const auto& service : _services)
        service->setUserId(_userId);
}

void VideosAPI::addService(Ref<VideosService> service)
{
    service->setParentAPI(this);
    providers.push_back(service->name());
    _services.add(std::move(service));
}

bool VideosAPI::isAvailable() const
{
    // The list of names is public and can name a provider that was never added; such names don't
    // count.
    return std::ranges::any_of(providers, [this](const auto& name) { return bool(_services.find(name)); });
}

// abs() covers a device clock that was set back.
bool VideosAPI::isReady() const
{
    // Without a stored completion the time passed is that since 1970, so the first search isn't
    // held back. With a cooldown of 60 s, a search 59 s after a reward is refused.
    return std::abs(TimeUtils::now() - shared().data()["lastCompletion"].number(0)) > cooldown.count();
}

bool VideosAPI::isPreloaded(const std::string& placement) const
{
    try {
        return _found && _found->isPreloaded(placement);
    } catch (...) {
        log<VideosAPI>().error("isPreloaded: failed", Failure::caught());
    }
    return false;
}

Promise<bool> VideosAPI::getVideos(std::string placement)
{
    if (!enabled)
        return rejectedWith(Err::CANCELLED);
    if (!isReady()) {
        log<VideosAPI>().info("getVideos: too early");
        return resolvedWith(false);
    }
    // A video that was found earlier and not yet shown is used again, without a new search.
    if (isPreloaded(placement))
        return resolvedWith(true);
    // Calls during a search share its result, even if they name another placement.
    if (_search)
        return *_search;
    _found = nullptr;
    securitySave("req", placement);
    const auto fail = [](const Failure& failure) {
        log<VideosAPI>().error("getVideos: failed", failure);
        return false;
    };
    // A failed search becomes false before the stored step is cleared, so callers that wait for it
    // needn't handle a rejection.
    _search = searchVideos(placement).otherwise(fail).always(life(), [this] {
        securityClear();
        _search.reset();
    });
    return *_search;
}

// Selects the first provider that has a video.
Promise<bool> VideosAPI::searchVideos(std::string placement)
{
    // Works on a copy, since the public list may change while the coroutine waits for a network.
    for (const auto& name : std::vector(providers)) {
        const auto service = _services.find(name);
        if (!service) {
            log<VideosAPI>().error("getVideos: no provider", name);
            continue;
        }
        const Promise<bool> search = service->getVideos(_userId, placement);
        try {
            if (co_await search) {
                _found = service;
                co_return true;
            }
        } catch (const Failure& failure) {
            // A network whose search rejects, for example by its timeout, is passed over and the
            // next one is asked.
            log<VideosAPI>().warn("getVideos: failed", name, failure);
        }
    }
    co_return false;
}

Promise<bool> VideosAPI::showVideo(std::string placement)
{
    if (!enabled)
        throw Failure(Err::CANCELLED);
    // A reference of its own keeps the provider alive while the video plays, even if _found
    // changes in the meantime.
    const auto service = _found;
    if (!service)
        co_return false;
    trackStep("show", placement);
    securitySave("show", placement, service->name());
    try {
        // If showVideo() throws at once, the stored step stays, and the next start reports it as a crash.
        const Promise<> shown = service->showVideo(placement);
        co_return co_await awaitReward(shown.always(life(), [this] { securityClear(); }), service, placement);
    } catch (...) {
        log<VideosAPI>().error("showVideo: failed", service->name(), Failure::caught());
    }
    co_return false;
}

Promise<bool> VideosAPI::awaitReward(Promise<> shown, Ref<VideosService> service, std::string placement)
{
    try {
        co_await shown;
        co_return completeVideo(placement);
    } catch (const Failure& failure) {
        _found = nullptr;
        // Leaving early isn't yet a failure: the playing time decides. Other failures never earn
        // the reward.
        if (failure.isCancelled())
            co_return closeVideo(service->playbackDuration(), placement);
        log<VideosAPI>().error("showVideo: failed", service->name(), failure);
    }
    trackStep("show_error", placement);
    co_return false;
}

bool VideosAPI::completeVideo(const std::string& placement)
{
    trackStep("show_complete", placement);
    // Forces a new search before the next video. The completion time is saved before the signal,
    // so its listeners already see the cooldown.
    _found = nullptr;
    shared().data().set("lastCompletion", TimeUtils::now());
    shared().save();
    signalVideoCompleted.dispatch();
    return true;
}

// The network doesn't always report a reward, so a manager who has watched long enough gets it anyway.
bool VideosAPI::closeVideo(Millis played, const std::string& placement)
{
    // With the default of 14 s, a video closed after 20 s is rewarded and one closed after 10 s is
    // tracked as hidden. A playing time of 0 means that it never started, which is tracked as an
    // error.
    if (played > 0ms && creditOnCloseAllowed && played >= creditOnCloseMinTime)
        return completeVideo(placement);
    trackStep(played > 0ms ? "show_hidden" : "show_error", placement);
    return false;
}

}
