#pragma once

#include "services/device/DeviceAPIAir.h"

namespace services {

// A phone or a tablet.
class DeviceAPIMobile : public DeviceAPIAir {
public:
    using DeviceAPIAir::DeviceAPIAir;

    bool isTactile() const override { return true; }
    void preventSystemIdle() override { system().keepAwake(); }

protected:
    void addOrientationChangedHandlers() override
    {
        system().signalOrientationChanged.listen(life(), [this] { signalOrientationChanged.dispatch(); });
    }
};

}
