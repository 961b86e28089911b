/*
 * Fits the mediation's signals to the promises of VideosService. A search only checks whether a
 * video is loaded, so it is answered at once. A show listens to the signals within the scope
 * _showing, notes a reward in _isRewarded and finishes in end(), which turns that flag into a
 * completed or a cancelled video.
 */
#include "services/videos/VideosServiceIronSource.h"

#include "core/Err.h"
#include "runtime/Tween.h"

namespace services {

// Waits after a video is closed, since the reward may be reported late.
constexpr Millis REWARDED_DELAY = 400ms, CLOSED_DELAY = 1500ms;

VideosServiceIronSource::VideosServiceIronSource(Ref<IronSourceInstance> ironSource)
    : VideosService("IronSource")
    , _ironSource(std::move(ironSource))
{
    placementPrefix = _ironSource->placementPrefix();
}

std::string VideosServiceIronSource::getPlacement(const std::string& placement) const
{
    // The default name replaces an empty one before the prefix is added, so it gets the prefix
    // too.
    return VideosService::getPlacement(placement.empty() ? "DefaultRewardedVideo" : placement);
}

bool VideosServiceIronSource::isPreloaded(const std::string& placement) const
{
    const auto& network = _ironSource->instance();
    // A loaded video isn't enough: the placement must also be below the network's cap.
    return network.isVideoAvailable() && !network.isPlacementCapped(getPlacement(placement));
}

Promise<bool> VideosServiceIronSource::getVideos(const std::string& userId, const std::string& placement)
{
    _ironSource->instance().setDynamicUserId(userId);
    // Must come before searchComplete(), since it creates the promise that is resolved there and
    // resets the last result.
    const auto found = searchStart();
    try {
        searchComplete(isPreloaded(placement));
    } catch (...) {
        searchFailed(Failure::caught());
    }
    return found;
}

Promise<> VideosServiceIronSource::showVideo(const std::string& placement)
{
    try {
        // Checked again, because time may have passed since the search and the video may be gone.
        if (!isPreloaded(placement)) {
            log<VideosServiceIronSource>().error("showVideo: not ready");
            return rejectedWith(Err::NOT_READY);
        }
        auto& network = _ironSource->instance();
        const auto shown = videoStart();
        _isRewarded = false;
        // Drops the listeners of an earlier show, which would otherwise react to the signals of
        // this one.
        _showing.end();
        network.signalVideoClicked.listen(_showing, [] { log<VideosServiceIronSource>().info("showVideo: clicked"); });
        network.signalVideoRewarded.listen(_showing, [this] { _isRewarded = true; });
        // The flag chooses the wait, but end() reads it again: a reward reported 1 s after closing
        // comes within the 1500 ms and still counts. If the reward came first, 400 ms is enough.
        network.signalVideoClosed.listen(_showing,
            [this] { delayedCall(_showing, _isRewarded ? REWARDED_DELAY : CLOSED_DELAY, [this] { end(); }); });
        network.signalVideoShowFailed.listen(_showing, [this](const std::string& error) {
            IronSourceInstance::logError(log<VideosServiceIronSource>(), "showVideo: failed", error);
            _isRewarded = false;
            end();
        });
        // Comes last, so that the listeners and the promise are in place before the network can
        // send a signal.
        network.showVideo(getPlacement(placement));
        return shown;
    } catch (...) {
        return rejectedWith(Failure::caught());
    }
}

void VideosServiceIronSource::end()
{
    // Stops listening before the promise ends, so that a further signal can't finish the same
    // video twice.
    _showing.end();
    if (_isRewarded)
        videoComplete();
    else
        videoCancelled();
}

}
