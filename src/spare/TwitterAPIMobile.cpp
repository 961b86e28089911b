/*
 * Prefers the system's share dialog and waits for its outcome. The web page is the fallback, and
 * there the answer is true at once, whatever happens on the page.
 */
#include "spare/TwitterAPIMobile.h"

#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/share/ShareAPI.h"

namespace spare {

Promise<bool> TwitterAPIMobile::showTweetDialog(const Tweet& tweet)
{
    if (external()->share->isSupported())
        return external()->share->share(getTweetTextFromParams(tweet)).using_(true);
    // Doesn't wait for the page to be closed.
    external()->device->showWebView(addressOf(tweet)).silent();
    return resolvedWith(true);
}

}
