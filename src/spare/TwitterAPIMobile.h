#pragma once

#include "services/twitter/TwitterAPI.h"
#include "spare/Forward.h"

namespace spare {

// Posts through an application that the manager chooses, or else through a web page inside the program.
class TwitterAPIMobile : public TwitterAPI {
public:
    using TwitterAPI::TwitterAPI;

protected:
    Promise<bool> showTweetDialog(const Tweet& tweet) override;
};

}
