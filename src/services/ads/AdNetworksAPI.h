#pragma once

#include "core/LocalData.h"
#include "services/ExternalBaseAPI.h"

namespace services {

// Returns an ad network's name for a placement in the game. A prefix is followed by a point.
std::string withPrefix(const std::string& prefix, const std::string& placement);

// Base class of the services that show ads. Each step is reported to the analytics. A network can crash the program, so
// the step under way is stored, and reported as a crash after the next start.
class AdNetworksAPI : public ExternalBaseAPI {
protected:
    // Takes the category of the analytics events, and the name of the local store.
    AdNetworksAPI(std::string category, std::string store);

    void construct() override;

    // True when the program ended last time while a network was searching for an ad or showing one.
    bool crashed() const { return _crashed; }
    // Stores the step that begins, at once, since the network may crash the program.
    void securitySave(const char* type, const std::string& placement, const std::string& name = {});
    void securityClear();

    void trackStep(const std::string& name, const std::string& placement);
    LocalData& shared() const { return *_shared; }

private:
    const std::string _category;
    const Ref<LocalData> _shared;
    bool _crashed = false;
};

}
