#include "services/device/DeviceIDProvider.h"

#include "core/Promises.h"

namespace services {

Promise<std::string> DeviceIDProvider::getId() { return resolvedWith(std::string()); }

Promise<std::string> DeviceIDProvider::useFallback(const std::string& otherwise)
{
    if (!_fallback)
        return resolvedWith(otherwise);
    log<DeviceIDProvider>().info("id: using fallback");
    return _fallback->id();
}

Promise<std::string> DeviceIDProvider::id()
{
    if (_promise)
        return *_promise;
    const Ref<DeviceIDProvider> self(this);
    const auto ask = [this]() -> Promise<std::string> {
        try {
            return getId();
        } catch (...) {
            return rejectedWith(Failure::caught());
        }
    };
    const auto check = [self](const std::string& found) {
        if (self->isValidId(found))
            return resolvedWith(found);
        log<DeviceIDProvider>().warn("id: invalid", found);
        return self->useFallback(found);
    };
    _promise = (_timeout > 0ms ? timeout(ask(), _timeout) : ask()).then(check, [self](const Failure& failure) {
        log<DeviceIDProvider>().warn("id: failed", failure);
        return self->useFallback({});
    });
    return *_promise;
}

}
