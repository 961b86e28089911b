#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// Short messages that the player posts through the page of the short-message service.
class TwitterAPI : public ExternalBaseAPI {
public:
    struct Tweet {
        std::string text;
        std::string url;
        std::string via {}; // an account
        std::string hashtags {}; // separated by commas
    };

    // The address of the page, and what a message gets that names no account or tags of its own.
    explicit TwitterAPI(std::string intentUrl = {}, std::string viaDefault = {}, std::string hashtagsDefault = {})
        : _intentUrl(std::move(intentUrl))
        , _viaDefault(std::move(viaDefault))
        , _hashtagsDefault(std::move(hashtagsDefault))
    {
    }

    // Ends when the page is open, whatever the player does there.
    Promise<> tweet(Tweet tweet);

protected:
    virtual Promise<> showTweetDialog(const Tweet& tweet);
    std::string addressOf(const Tweet& tweet) const;

private:
    std::string _intentUrl;
    std::string _viaDefault;
    std::string _hashtagsDefault;
};

}
