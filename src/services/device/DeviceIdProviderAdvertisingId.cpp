#include "services/device/DeviceIdProviderAdvertisingId.h"

#include "core/Deferred.h"
#include "core/Program.h"

#include <random>

namespace services {

// Returns a random UUID.
static std::string newId()
{
    std::random_device random;
    std::string id;
    for (const char letter : std::string_view("xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx")) {
        const auto digit = random() % 16;
        if (letter == 'x' || letter == 'y')
            id += "0123456789abcdef"[letter == 'x' ? digit : 8 + digit % 4];
        else
            id += letter;
    }
    return id;
}

Promise<std::string> DeviceIdProviderAdvertisingId::getId()
{
    const auto file = Program::current().files.storage().file("device.id");
    auto id = file.isMissing() ? std::string() : file.readText();
    if (id.size() != 36) {
        id = newId();
        file.write(id);
    }
    Log::hide(id); // the server accepts the id as a log-in
    log<DeviceIdProviderAdvertisingId>().info("getId: device ID:", id);
    return resolvedWith(id);
}

}
