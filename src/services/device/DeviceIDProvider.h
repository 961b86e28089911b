#pragma once

#include "core/Log.h"
#include "core/Promise.h"
#include "services/Forward.h"

namespace services {

// Provides an id for this installation, for the game server and the analytics. The id is requested once, on creation.
// When the request fails, takes too long or returns an invalid id, the fallback provider is used. Without one, an
// invalid id is returned all the same.
class DeviceIDProvider : public Object {
public:
    // With a limit of 0, the request may take as long as it needs.
    explicit DeviceIDProvider(Ref<DeviceIDProvider> fallback = nullptr, Millis limit = 30s)
        : _timeout(limit)
        , _fallback(std::move(fallback))
    {
    }

    // Returns an empty text when there is no id; never fails.
    Promise<std::string> id();

protected:
    void construct() override { id(); }

    // Requests the id. By default there is none.
    virtual Promise<std::string> getId();
    virtual bool isValidId(const std::string&) const { return true; }

private:
    // Returns `otherwise` if there is no fallback provider.
    Promise<std::string> useFallback(const std::string& otherwise);

    std::optional<Promise<std::string>> _promise;
    Millis _timeout;
    Ref<DeviceIDProvider> _fallback;
};

}
