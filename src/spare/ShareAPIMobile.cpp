/*
 * Passes a message to the system's dialog and reports the start and the outcome as events. Callers
 * get CANCELLED for a failed share as well as for a closed dialog.
 */
#include "spare/ShareAPIMobile.h"

#include "core/Await.h"

namespace spare {

Promise<> ShareAPIMobile::share(std::string message, std::string url, Ref<Bitmap> picture)
{
    log<ShareAPIMobile>().info("share", message, url, isSupported());
    if (!isSupported()) {
        log<ShareAPIMobile>().error("share: not supported");
        // Leaves before "started", so a device without support sends no events.
        throw Failure(Err::CANCELLED);
    }
    event("share", "started");
    try {
        co_await _extension->share(url.empty() ? message : message + " " + url, picture);
    } catch (const Failure& failure) {
        log<ShareAPIMobile>().warn("share: failed or cancelled", failure);
        event("share", "cancelled");
        throw Failure(Err::CANCELLED);
    }
    log<ShareAPIMobile>().info("share: success");
    event("share", "complete");
}

}
