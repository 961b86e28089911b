#include "services/share/ShareAPI.h"

#include "core/Err.h"
#include "runtime/gpu/Bitmap.h"

namespace services {

Promise<> ShareAPI::share(const std::string& message, const std::string& url, const Ref<Bitmap>&)
{
    Log::using_<ShareAPI>().info("share:", message, url);
    return rejectedWith(Err::CANCELLED);
}

}
