/*
 * Gives ad networks two promises to work with, one for the search and one for the video. Each
 * start function replaces the promise, so it must run before the function that ends it.
 */
#include "services/videos/VideosService.h"

#include "core/Err.h"
#include "core/Promises.h"
#include "core/TimeUtils.h"
#include "services/ads/AdNetworksAPI.h"

namespace services {

std::string VideosService::getPlacement(const std::string& placement) const
{
    return withPrefix(placementPrefix, placement);
}

Promise<bool> VideosService::searchStart()
{
    _videosAvailable = false;
    _search = {};
    // The limit applies to the returned promise only: a late searchComplete() still updates
    // _videosAvailable.
    return searchTimeout > 0ms ? timeout(_search.promise(), searchTimeout) : _search.promise();
}

void VideosService::searchComplete(bool available)
{
    _videosAvailable = available;
    _search.resolve(available);
}

Promise<> VideosService::videoStart()
{
    videoPlay();
    _video = {};
    return _video.promise();
}

void VideosService::videoPlay() { _start = TimeUtils::now(); }
void VideosService::videoCancelled() { _video.reject(Err::CANCELLED); }

// Measured up to now, not to the end of the video, so it must be read soon after the video closes.
Millis VideosService::playbackDuration() const { return Millis(_start ? TimeUtils::now() - *_start : 0); }

}
