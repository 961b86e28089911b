#pragma once

#include "services/device/DeviceAPIMobile.h"

namespace services {

// One with a back key, which leaves the program when it is pressed twice.
class DeviceAPIAndroid : public DeviceAPIMobile {
public:
    using DeviceAPIMobile::DeviceAPIMobile;

    bool isAndroid() const override { return true; }
    bool canExit() const override { return true; }
    void exit() override;

protected:
    void construct() override;

private:
    void onBack();

    enum class TapExit { None, Shown, Ready, Exiting };
    TapExit _tapAgainToExit = TapExit::None;
};

}
