#pragma once

#include "core/Log.h"
#include "core/Promise.h"
#include "services/Forward.h"

namespace services {

// Tells this installation from others, for the game server and the analytics. It asks its source once, at its creation,
// and hands over to its fallback when the answer fails, is late or no good.
class DeviceIDProvider : public Object {
public:
    explicit DeviceIDProvider(Ref<DeviceIDProvider> fallback = nullptr, Millis limit = 30s)
        : _timeout(limit)
        , _fallback(std::move(fallback))
    {
    }

    // Empty when there is none; never fails.
    Promise<std::string> id();

protected:
    void construct() override { id(); }

    virtual Promise<std::string> getId();
    virtual bool isValidId(const std::string&) const { return true; }

private:
    Promise<std::string> useFallback(const std::string& otherwise);

    std::optional<Promise<std::string>> _promise;
    Millis _timeout;
    Ref<DeviceIDProvider> _fallback;
};

}
