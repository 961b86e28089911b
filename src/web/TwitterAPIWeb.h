#pragma once

#include "core/Deferred.h"
#include "services/twitter/TwitterAPI.h"
#include "web/JSBridge.h"

namespace web {

// Posts through the page around the game, which can report whether the manager has posted.
class TwitterAPIWeb : public TwitterAPI {
public:
    template <class... Defaults>
    explicit TwitterAPIWeb(Ref<JSBridge> page, Defaults&&... defaults)
        : TwitterAPI(std::forward<Defaults>(defaults)...)
        , _page(std::move(page))
    {
    }

protected:
    void construct() override;
    // Returns true at once unless the tweet asks to wait until the manager has posted it.
    Promise<bool> showTweetDialog(const Tweet& tweet) override;

private:
    const Ref<JSBridge> _page;
    Deferred<bool> _tweeted;
};

}
