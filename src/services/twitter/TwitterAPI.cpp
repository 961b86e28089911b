/*
 * Fills a message's gaps with the defaults, encodes it into the address of the page for new
 * messages and opens that page. Derived classes can replace the last step by overriding
 * showTweetDialog(), and still get the completed message.
 */
#include "services/twitter/TwitterAPI.h"

#include "core/StringUtils.h"
#include "runtime/Form.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"

namespace services {

Promise<bool> TwitterAPI::tweet(Tweet tweet)
{
    if (tweet.via.empty())
        tweet.via = _viaDefault;
    // Default tags replace an empty list only; they aren't added to the message's own tags.
    if (tweet.hashtags.empty())
        tweet.hashtags = _hashtagsDefault;
    return showTweetDialog(tweet);
}

Promise<bool> TwitterAPI::showTweetDialog(const Tweet& tweet)
{
    external()->device->openPage(addressOf(tweet));
    // Opening the page tells nothing about what the manager does there, so this counts as posted.
    return resolvedWith(true);
}

Value TwitterAPI::parametersOf(const Tweet& tweet)
{
    Value parameters { { "text", tweet.text }, { "url", tweet.url } };
    if (!tweet.via.empty())
        parameters.set("via", tweet.via);
    if (!tweet.hashtags.empty())
        parameters.set("hashtags", StringUtils::join(tweet.hashtags, ","));
    return parameters;
}

std::string TwitterAPI::addressOf(const Tweet& tweet) const
{
    return StringUtils::addParametersToUrl(_intentUrl, parametersOf(tweet), encodeUri);
}

std::string TwitterAPI::getTweetTextFromParams(const Tweet& tweet)
{
    // Text "Hi", url "u", tag "a" and via "b" give "Hi u #a via @b"; empty parts leave no extra
    // space.
    std::string text = tweet.text;
    if (!tweet.url.empty())
        text += " " + tweet.url;
    for (const auto& tag : tweet.hashtags)
        text += " #" + tag;
    if (!tweet.via.empty())
        text += " via @" + tweet.via;
    return text;
}

}
