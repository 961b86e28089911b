#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// Posts short messages through the web page of the short-message service, which opens in the manager's browser.
class TwitterAPI : public ExternalBaseAPI {
public:
    struct Tweet {
        std::string text;
        std::string url;
        std::string via {}; // account to mention, without "@"
        std::vector<std::string> hashtags {};
        bool confirm = false; // wait for the manager to post, where the platform reports it
    };

    // intentUrl is the page for new messages. The defaults are for messages that name no account or tags.
    explicit TwitterAPI(
        std::string intentUrl = {}, std::string viaDefault = {}, std::vector<std::string> hashtagsDefault = {})
        : _intentUrl(std::move(intentUrl))
        , _viaDefault(std::move(viaDefault))
        , _hashtagsDefault(std::move(hashtagsDefault))
    {
    }

    // Returns false when the message is known not to be posted.
    Promise<bool> tweet(Tweet tweet);

protected:
    virtual Promise<bool> showTweetDialog(const Tweet& tweet);

    // The message as parameters of the page.
    static Value parametersOf(const Tweet& tweet);
    std::string addressOf(const Tweet& tweet) const;
    // The whole message as one text.
    static std::string getTweetTextFromParams(const Tweet& tweet);

private:
    std::string _intentUrl;
    std::string _viaDefault;
    std::vector<std::string> _hashtagsDefault;
};

}
