#include "services/device/DeviceAPIPlayStore.h"

namespace services {

void DeviceAPIPlayStore::goToStore()
{
    if (applicationId().empty()) {
        log<DeviceAPIPlayStore>().error("goToStore: no playstoreId id");
        return;
    }
    system().openStore(applicationId());
}

}
