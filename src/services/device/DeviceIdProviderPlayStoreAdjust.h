#pragma once

#include "services/device/DeviceIDProvider.h"

namespace services {

// The advertising id that the attribution service reports, or else the system's own answer.
class DeviceIdProviderPlayStoreAdjust : public DeviceIDProvider {
public:
    // Asks the service, which calls back with the id.
    using Source = Fn<void(Fn<void(std::string)> answer)>;
    explicit DeviceIdProviderPlayStoreAdjust(Source source);

protected:
    Promise<std::string> getId() override;
    // The manager may have limited the use of the id.
    bool isValidId(const std::string& id) const override { return !id.empty() && id != "limited"; }

private:
    Source _source;
};

}
