#include "services/videos/VideosService.h"

#include "core/Err.h"
#include "core/Promises.h"
#include "core/TimeUtils.h"

namespace services {

std::string VideosService::getPlacement(const std::string& placement) const
{
    return placementPrefix.empty() ? placement : placementPrefix + "." + placement;
}

Promise<bool> VideosService::searchStart()
{
    _search = {};
    return searchTimeout > 0ms ? timeout(_search.promise(), searchTimeout) : _search.promise();
}

Promise<> VideosService::videoStart()
{
    _start = TimeUtils::now();
    _video = {};
    return _video.promise();
}

void VideosService::videoCancelled() { _video.reject(Err::CANCELLED); }

Millis VideosService::playbackDuration() const { return Millis(_start ? TimeUtils::now() - *_start : 0); }

}
