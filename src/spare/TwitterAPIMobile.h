#pragma once

#include "services/twitter/TwitterAPI.h"
#include "spare/Forward.h"

namespace spare {

// Lets the manager choose the application, where the system can, and else shows the page inside the program.
class TwitterAPIMobile : public TwitterAPI {
public:
    using TwitterAPI::TwitterAPI;

protected:
    Promise<bool> showTweetDialog(const Tweet& tweet) override;
};

}
