#include "services/videos/VideosAPI.h"

#include "core/Deferred.h"
#include "core/Err.h"

namespace services {

Promise<bool> VideosAPI::getVideos(const std::string&)
{
    if (!enabled)
        return rejectedWith(Err::CANCELLED);
    return resolvedWith(false);
}

Promise<bool> VideosAPI::showVideo(const std::string&)
{
    if (!enabled)
        return rejectedWith(Err::CANCELLED);
    return resolvedWith(false);
}

void VideosAPI::onDispose()
{
    signalVideoCompleted.removeAll();
    ExternalBaseAPI::onDispose();
}

}
