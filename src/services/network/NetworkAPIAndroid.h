#pragma once

#include "services/network/NetworkAPI.h"

namespace services {

// Follows the network interfaces of the device.
class NetworkAPIAndroid : public NetworkAPI {
public:
    // A game server on this machine is reached without any network.
    enum class Server { Remote, OnThisMachine };
    explicit NetworkAPIAndroid(Server server = Server::Remote)
        : _server(server)
    {
    }

    // As it is now: the signal may come a little later.
    bool isConnected() const override;
    bool isConnectedWifi() const override { return isConnected(); }

protected:
    void construct() override;

private:
    void watch();

    Server _server;
    bool _wasConnected = true; // when it last looked
};

}
