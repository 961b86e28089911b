#pragma once

#include "runtime/System.h"
#include "services/rating/RatingExtension.h"

namespace services {

// Asks for a rating in the store's own way. Where that isn't supported, asks in a dialog that leads to the game's page
// in the store.
class RatingAPIPlayStore : public RatingAPI {
public:
    // An `appId` that contains "air." is taken for one of Android, any other for one of iOS.
    RatingAPIPlayStore(Ref<RatingExtension> extension, Ref<System> system, std::string appId)
        : _extension(std::move(extension))
        , _system(std::move(system))
        , _appId(std::move(appId))
    {
    }

    // Returns the manager's choice, such as CHOICE_RATE; always CHOICE_LATER if the store doesn't tell it.
    Promise<std::string> show(Texts texts) override;

protected:
    void construct() override;

private:
    const Ref<RatingExtension> _extension;
    const Ref<System> _system;
    const std::string _appId;
};

}
