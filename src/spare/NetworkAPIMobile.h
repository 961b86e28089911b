#pragma once

#include "services/network/NetworkAPI.h"
#include "services/network/NetworkExtension.h"
#include "spare/Forward.h"

namespace spare {

// Follows what the system reports about the connection. Without such reports, the device counts as connected by Wi-Fi.
class NetworkAPIMobile : public NetworkAPI {
public:
    explicit NetworkAPIMobile(Ref<NetworkExtension> extension)
        : _extension(std::move(extension))
    {
    }

    bool isConnected() const override { return _isConnected; }
    bool isConnectedWifi() const override { return _isConnectedWifi; }

protected:
    void construct() override;

private:
    void update(); // keeps the former answers if the system fails

    const Ref<NetworkExtension> _extension;
    bool _isConnected = true;
    bool _isConnectedWifi = true;
};

}
