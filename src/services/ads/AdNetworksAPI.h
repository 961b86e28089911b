#pragma once

#include "core/LocalData.h"
#include "services/ExternalBaseAPI.h"

namespace services {

// What shows advertisements of networks. It tells the analytics of each step, and after a start also of the step in
// which the program had ended before.
class AdNetworksAPI : public ExternalBaseAPI {
protected:
    // The category of its events, and the store that it keeps.
    AdNetworksAPI(std::string category, std::string store);

    void construct() override;

    // The network was at work when the program ended.
    bool crashed() const { return _crashed; }
    // Written at once: the network may end the program.
    void securitySave(const char* type, const std::string& placement, const std::string& name = {});
    void securityClear();

    void tell(const std::string& name, const std::string& placement);
    LocalData& shared() const { return *_shared; }

private:
    const std::string _category;
    const Ref<LocalData> _shared;
    bool _crashed = false;
};

}
