#pragma once

#include "services/device/DeviceAPIAndroid.h"

namespace services {

// An Android program installed from the store.
class DeviceAPIPlayStore : public DeviceAPIAndroid {
public:
    explicit DeviceAPIPlayStore(Ref<System> system, std::string playstoreId, std::string subType = {})
        : DeviceAPIAndroid(std::move(system), "playstore", std::move(subType), std::move(playstoreId))
    {
    }

    void goToStore() override;
};

}
