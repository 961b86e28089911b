#include "services/twitter/TwitterAPI.h"

#include "core/Deferred.h"
#include "runtime/Form.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"

namespace services {

Promise<> TwitterAPI::tweet(Tweet tweet)
{
    if (tweet.via.empty())
        tweet.via = _viaDefault;
    if (tweet.hashtags.empty())
        tweet.hashtags = _hashtagsDefault;
    return showTweetDialog(tweet);
}

std::string TwitterAPI::addressOf(const Tweet& tweet) const
{
    auto address = _intentUrl + "?text=" + encodeUri(tweet.text) + "&url=" + encodeUri(tweet.url);
    if (!tweet.via.empty())
        address += "&via=" + encodeUri(tweet.via);
    if (!tweet.hashtags.empty())
        address += "&hashtags=" + encodeUri(tweet.hashtags);
    return address;
}

Promise<> TwitterAPI::showTweetDialog(const Tweet& tweet)
{
    external()->device->system().openAddress(addressOf(tweet));
    return resolvedWith();
}

}
