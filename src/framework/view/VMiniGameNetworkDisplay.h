#pragma once

#include "core/Promises.h"
#include "framework/Forward.h"
#include "ui/Container.h"

namespace framework {

// A sign that blinks when there is no network.
class VMiniGameNetworkDisplay : public Container {
public:
    // Places the sign on a screen of this size.
    void position(double width, double height);
    // Completes when the sign has blinked and is invisible again.
    Promise<> play();

protected:
    void construct() override;
};

}
