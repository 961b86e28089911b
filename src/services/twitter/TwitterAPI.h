#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// Short messages that the manager posts through the page of the short-message service, which opens in his browser.
class TwitterAPI : public ExternalBaseAPI {
public:
    struct Tweet {
        std::string text;
        std::string url;
        std::string via {}; // an account
        std::vector<std::string> hashtags {};
        bool confirm = false; // wait for what the manager does, where that is told
    };

    // The address of the page, and what a message gets that names no account or tags of its own.
    explicit TwitterAPI(
        std::string intentUrl = {}, std::string viaDefault = {}, std::vector<std::string> hashtagsDefault = {})
        : _intentUrl(std::move(intentUrl))
        , _viaDefault(std::move(viaDefault))
        , _hashtagsDefault(std::move(hashtagsDefault))
    {
    }

    // False when it is known that nothing was posted.
    Promise<bool> tweet(Tweet tweet);

protected:
    virtual Promise<bool> showTweetDialog(const Tweet& tweet);

    // What the page is given.
    static Value parametersOf(const Tweet& tweet);
    std::string addressOf(const Tweet& tweet) const;
    // All of it as one text.
    static std::string getTweetTextFromParams(const Tweet& tweet);

private:
    std::string _intentUrl;
    std::string _viaDefault;
    std::vector<std::string> _hashtagsDefault;
};

}
