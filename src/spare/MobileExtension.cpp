/*
 * Creates one native context for the program and passes its status signals on as events, with
 * their text parsed as JSON where possible.
 */
#include "spare/MobileExtension.h"

#include "core/Failure.h"
#include "core/Program.h"
#include "runtime/DataError.h"
#include "runtime/Json.h"

namespace spare {

// Outlives a reboot of the game.
static Ref<MobileContext>& extContext() { return Program::current().shared<Ref<MobileContext>>(); }

static Value dataOf(const std::string& level)
{
    try {
        return readJson(level);
    } catch (const DataError&) {
        // Plain text is a normal case here, not a failure.
        return level;
    }
}

MobileExtension::MobileExtension(const Fn<Ref<MobileContext>(std::string)>& createContext)
{
    // A later instance leaves before it listens, so its signalEvent stays silent, but its init()
    // still reaches the shared context.
    if (extContext())
        return;
    extContext() = createContext("com.tarvonic.fadependencies");
    // The shared slot is still null after this throw, so the next instance calls createContext()
    // again.
    if (!extContext())
        throw Failure(Failure::Kind::Outside, "Mobile extension is not supported on this platform.");
    extContext()->signalStatus.listen(life(),
        [this](const std::string& code, const std::string& level) { signalEvent.dispatch({ code, dataOf(level) }); });
}

void MobileExtension::init() { extContext()->call("init"); }

}
