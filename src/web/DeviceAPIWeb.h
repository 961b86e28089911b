#pragma once

#include "core/Deferred.h"
#include "services/device/DeviceAPI.h"
#include "web/JSBridge.h"

namespace web {

// A browser whose page contains the game.
class DeviceAPIWeb : public DeviceAPI {
public:
    // `parameters` are those of the page's address. Without a bridge to the page, web views open in the browser.
    DeviceAPIWeb(Ref<System> system, Ref<JSBridge> page, Value parameters)
        : DeviceAPI(std::move(system), "browser")
        , _page(std::move(page))
    {
        _deeplinking.params = std::move(parameters);
    }

    Promise<> showWebView(const std::string& url, Point size = {}) override;

protected:
    void construct() override;

private:
    const Ref<JSBridge> _page;
    Deferred<> _closed; // resolved when the web view closes or another one opens
};

}
