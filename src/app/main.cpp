#include "app/Entry.h"
#include "core/Program.h"
#include "runtime/display/Window.h"
#include "server/HostThread.h"

#include <cstdio>

constexpr auto NAME = "football-club";

// Without an address the game has a server of its own, which keeps its clubs beside what the game stores.
int main(int count, char** arguments)
{
    if (count != 1 && !(count == 3 && arguments[1] == std::string_view("--server"))) {
        std::fprintf(stderr, "Usage: %s [--server ADDRESS]\n", arguments[0]);
        return 2;
    }
    const auto user = runtime::Folder::ofUser(NAME), home = runtime::Folder::ofProgram();
    std::optional<server::HostThread> own;
    if (count == 1)
        own.emplace(
            server::Host::Settings { .files = home, .database = user.path() / "clubs.db", .sellsForNothing = true });

    core::Program program(user.folder("storage"), home);
    runtime::Window window("Football Club", 1280, 800);
    window.runIn(program.loop);
    const auto system = runtime::make<runtime::System>(&window);
    runtime::Scope scope;
    window.signalClosed.listen(scope, [&] { program.loop.quit(); });
    const auto entry
        = runtime::make<app::Entry>(system, app::Entry::Host { own ? own->address() : arguments[2], own.has_value() });
    program.loop.run();
}
