#include "runtime/notifyDesktop.h"

#include <memory>
#include <systemd/sd-bus.h>

namespace runtime {

// The longest time to wait for an answer of the desktop, in microseconds.
constexpr std::uint64_t LONGEST_CALL = 1'000'000;

// The desktop reads the text as markup.
static std::string escaped(const std::string& text)
{
    std::string plain;
    for (const char letter : text)
        plain += letter == '&' ? "&amp;" : letter == '<' ? "&lt;" : std::string(1, letter);
    return plain;
}

bool notifyDesktop(const Notice& notice)
{
    constexpr auto SERVICE = "org.freedesktop.Notifications", PATH = "/org/freedesktop/Notifications";
    sd_bus* connection = nullptr;
    if (sd_bus_open_user(&connection) < 0)
        return false;
    const std::unique_ptr<sd_bus, sd_bus* (*)(sd_bus*)> bus(connection, sd_bus_flush_close_unref);
    sd_bus_set_method_call_timeout(bus.get(), LONGEST_CALL);
    // The arguments ask for a new notification, without buttons or hints, that stays for the usual time.
    return sd_bus_call_method(bus.get(), SERVICE, PATH, SERVICE, "Notify", nullptr, nullptr, "susssasa{sv}i",
               notice.program.c_str(), 0, notice.icon.c_str(), notice.title.c_str(), escaped(notice.text).c_str(), 0, 0,
               -1)
        >= 0;
}

}
