#include "services/device/DeviceAPIAir.h"

#include "core/LocalDataDisk.h"

namespace services {

static const auto& log() { return Log::using_<DeviceAPIAir>(); }

void DeviceAPIAir::construct()
{
    DeviceAPI::construct();
    system().signalInvoked.listen(life(), [this](const std::vector<std::string>& arguments) { onInvoke(arguments); });
}

void DeviceAPIAir::onInvoke(const std::vector<std::string>& arguments)
{
    // A shortcut that logs a member in has the login code after a "c".
    auto shown = arguments;
    for (std::size_t i = 1; i < shown.size(); ++i)
        if (arguments[i - 1] == "c")
            shown[i] = "***";
    log().info("onInvoke:", arguments.size(), shown);
    _invokeArguments = arguments;
    try {
        _deeplinking = StringUtils::parseUrl(arguments.empty() ? "" : arguments.front());
    } catch (...) {
        log().error("onInvoke: failed", Failure::caught());
    }
}

Ref<LocalData> DeviceAPIAir::getLocalData(const std::string& name) { return make<LocalDataDisk>(name, _applicationId); }

Promise<> DeviceAPIAir::showWebView(const std::string& url, Point size)
{
    if (!windows())
        return DeviceAPI::showWebView(url, size);
    log().info("showWebView:", url);
    return windows()->webView(url, size);
}

}
