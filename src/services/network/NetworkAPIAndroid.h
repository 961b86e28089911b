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

    bool isConnected() const override { return _isConnected; }
    bool isConnectedWifi() const override { return _isConnected; }

protected:
    void construct() override;

private:
    bool reachable() const;
    void watch();

    Server _server;
    bool _isConnected = true;
};

}
