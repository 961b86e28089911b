#pragma once

#include "services/network/NetworkAPI.h"

namespace services {

// Watches the network interfaces of the device.
class NetworkAPIAndroid : public NetworkAPI {
public:
    // A game server on this machine is reached without a network, so the device always counts as connected then.
    enum class Server { Remote, OnThisMachine };
    explicit NetworkAPIAndroid(Server server = Server::Remote)
        : _server(server)
    {
    }

    // Reads the current state, which may change a little before signalChanged is dispatched.
    bool isConnected() const override;
    // Every connection counts as Wi-Fi.
    bool isConnectedWifi() const override { return isConnected(); }

protected:
    void construct() override;

private:
    void watch();

    Server _server;
    bool _wasConnected = true; // result of the latest regular check
};

}
