#pragma once

#include "services/device/DeviceIDProvider.h"

namespace services {

// The id that the system gives to this installation: one of its own, made at the first start and kept in the storage.
class DeviceIdProviderAdvertisingId : public DeviceIDProvider {
public:
    using DeviceIDProvider::DeviceIDProvider;

protected:
    Promise<std::string> getId() override;
};

}
