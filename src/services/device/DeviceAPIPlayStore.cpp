#include "services/device/DeviceAPIPlayStore.h"

namespace services {

void DeviceAPIPlayStore::goToStore()
{
    if (applicationId().empty()) {
        Log::using_<DeviceAPIPlayStore>().error("goToStore: no playstoreId id");
        return;
    }
    system().openStore(applicationId());
}

}
