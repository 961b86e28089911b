#pragma once

#include "services/device/DeviceIDProvider.h"

namespace services {

// The advertising id from the attribution service, or else the installation's own id.
class DeviceIdProviderPlayStoreAdjust : public DeviceIDProvider {
public:
    // Requests the id from the attribution service, which calls back with it.
    using Source = Fn<void(Fn<void(std::string)> answer)>;
    explicit DeviceIdProviderPlayStoreAdjust(Source source);

protected:
    // Resolves with the service's answer, even if that is no valid id.
    Promise<std::string> getId() override;
    // "limited", or only zeros, means that the manager has restricted the use of the id.
    bool isValidId(const std::string& id) const override
    {
        return id != "limited" && id.find_first_not_of("0-") != id.npos;
    }

private:
    Source _source;
};

}
