#pragma once

#include "services/device/DeviceAPIMobile.h"

namespace services {

// A device with a back key: pressed twice, it ends the program.
class DeviceAPIAndroid : public DeviceAPIMobile {
public:
    using DeviceAPIMobile::DeviceAPIMobile;

    bool isAndroid() const override { return true; }
    bool canLoseContextOnOrientationChange() const override { return true; }
    bool canExit() const override { return true; }
    void exit() override;

protected:
    void construct() override;
    void addOrientationChangedHandlers() override { } // the window's new size tells enough

private:
    void onBack();

    enum class TapExit { None, Shown, Ready, Exiting };
    // Shown: the notice has just appeared, and another press is ignored. Ready: the next press ends the program.
    TapExit _tapAgainToExit = TapExit::None;
};

}
