#pragma once

#include "core/Promises.h"
#include "framework/Forward.h"
#include "ui/Container.h"

namespace framework {

// The sign that there is no network.
class VMiniGameNetworkDisplay : public Container {
public:
    // On a screen of this size.
    void position(double width, double height);
    // Blinks, and ends out of sight.
    Promise<> play();

protected:
    void construct() override;
};

}
