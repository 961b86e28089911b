#include "services/ads/AdsAPI.h"

#include "core/Deferred.h"
#include "core/Err.h"

namespace services {

Promise<bool> AdsAPI::getAd(const std::string&) { return resolvedWith(false); }

Promise<bool> AdsAPI::showAd(const std::string&)
{
    Log::using_<AdsAPI>().warn("showAd: no service");
    return rejectedWith(Err::NOT_FOUND);
}

}
