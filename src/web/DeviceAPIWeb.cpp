#include "web/DeviceAPIWeb.h"

namespace web {

void DeviceAPIWeb::construct()
{
    DeviceAPI::construct();
    UIContainer::inPage = true;
    if (_page)
        _page->addCallback(life(), "webViewCloseCallback", [this] { _closed.resolve(); });
}

Promise<> DeviceAPIWeb::showWebView(const std::string& url, Point size)
{
    if (!_page)
        return DeviceAPI::showWebView(url, size);
    // The page doesn't say which view was closed, so the former one counts as closed when the next one opens.
    std::exchange(_closed, {}).resolve();
    _page->asyncCall("ex.utils.dialogs.showWebView", { url, size.x, size.y });
    return _closed.promise();
}

}
