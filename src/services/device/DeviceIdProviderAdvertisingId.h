#pragma once

#include "services/device/DeviceIDProvider.h"

namespace services {

// A random id for this installation, created at the first start and stored in a file.
class DeviceIdProviderAdvertisingId : public DeviceIDProvider {
public:
    using DeviceIDProvider::DeviceIDProvider;

protected:
    Promise<std::string> getId() override;
};

}
