#include "web/TwitterAPIWeb.h"

namespace web {

constexpr int WINDOW_WIDTH = 500, WINDOW_HEIGHT = 400;

void TwitterAPIWeb::construct()
{
    _page->addCallback(life(), "twitterTweetCallback", [this](const Value& tweeted) {
        log<TwitterAPIWeb>().info("twitterTweetCallback:", tweeted);
        _tweeted.resolve(bool(tweeted));
    });
}

Promise<bool> TwitterAPIWeb::showTweetDialog(const Tweet& tweet)
{
    const auto parameters = parametersOf(tweet);
    log<TwitterAPIWeb>().info("showTweetDialog:", parameters, tweet.confirm);
    if (!tweet.confirm) {
        _page->syncCall("ex.utils.openWindow", { addressOf(tweet), WINDOW_WIDTH, WINDOW_HEIGHT, "_blank" });
        return resolvedWith(true);
    }
    // The page reports only the latest message, so the former one counts as not posted.
    std::exchange(_tweeted, {}).resolve(false);
    _page->asyncCall("ex.twitter.tweet", { parameters });
    return _tweeted.promise();
}

}
