#include "services/device/DeviceIdProviderPlayStoreAdjust.h"

#include "core/Deferred.h"
#include "services/device/DeviceIdProviderAdvertisingId.h"

namespace services {

DeviceIdProviderPlayStoreAdjust::DeviceIdProviderPlayStoreAdjust(Source source)
    : DeviceIDProvider(make<DeviceIdProviderAdvertisingId>(), 60s)
    , _source(std::move(source))
{
}

Promise<std::string> DeviceIdProviderPlayStoreAdjust::getId()
{
    const Deferred<std::string> deferred;
    _source([self = Ref(this), deferred](std::string id) {
        if (self->isValidId(id))
            Log::hide(id);
        log<DeviceIdProviderPlayStoreAdjust>().info("getId: Google ADID", id);
        deferred.resolve(std::move(id));
    });
    return deferred.promise();
}

}
