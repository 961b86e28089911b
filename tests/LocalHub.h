#pragma once

#include "services/ExternalAPI.h"
#include "services/config/ConfigAPIAir.h"
#include "services/device/DeviceAPIPlayStore.h"
#include "services/network/NetworkAPIAndroid.h"

// Returns the services of a game that plays on the local server at that address. Without a window, nothing shows.
inline runtime::Ref<services::ExternalAPI> localHub(const std::string& address, runtime::Window* window = nullptr)
{
    const auto system = runtime::make<runtime::System>(window);
    const auto hub = runtime::make<services::ExternalAPI>(system);
    hub->device = runtime::make<services::DeviceAPIPlayStore>(system, "a.game");
    hub->network = runtime::make<services::NetworkAPIAndroid>(services::NetworkAPIAndroid::Server::OnThisMachine);
    hub->config = runtime::make<services::ConfigAPIAir>(1, address + "/config/");
    return hub;
}
