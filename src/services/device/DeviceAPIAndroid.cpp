#include "services/device/DeviceAPIAndroid.h"

#include "services/device/DeviceIdProviderAdvertisingId.h"

namespace services {

void DeviceAPIAndroid::construct()
{
    DeviceAPIMobile::construct();
    setIdProvider(make<DeviceIdProviderAdvertisingId>());
    system().signalBack.listen(life(), [this] { onBack(); });
}

void DeviceAPIAndroid::exit()
{
    Loop::current().after(100ms, [this, kept = Ref(this)] { system().exit(); });
}

void DeviceAPIAndroid::onBack()
{
    if (_tapAgainToExit == TapExit::Ready) {
        _tapAgainToExit = TapExit::Exiting;
        exit();
    }
    if (_tapAgainToExit != TapExit::None)
        return;

    _tapAgainToExit = TapExit::Shown;
    showBanner(exitNotice, 3s).after(life(), [this] {
        if (_tapAgainToExit != TapExit::Exiting)
            _tapAgainToExit = TapExit::None;
    });
    // Ignores a second press within this time, so that one long press doesn't count twice.
    Loop::current().after(life(), 300ms, [this] {
        if (_tapAgainToExit == TapExit::Shown)
            _tapAgainToExit = TapExit::Ready;
    });
}

}
