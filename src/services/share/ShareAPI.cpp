/*
 * Logs the text and the address and rejects as cancelled; the picture is ignored.
 */
#include "services/share/ShareAPI.h"

#include "core/Err.h"
#include "runtime/gpu/Bitmap.h"

namespace services {

Promise<> ShareAPI::share(std::string message, std::string url, Ref<Bitmap>)
{
    log<ShareAPI>().info("share:", message, url);
    return rejectedWith(Err::CANCELLED);
}

}
