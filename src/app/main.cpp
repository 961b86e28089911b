#include "app/Entry.h"
#include "core/Program.h"
#include "runtime/display/Window.h"
#include "server/HostThread.h"

#include <cstdio>

constexpr auto NAME = "football-club";

// Without a server's address the game has one of its own, which keeps its clubs beside what the game stores.
int main(int count, char** arguments)
{
    std::vector<std::string> launch(arguments + 1, arguments + count);
    std::string address;
    if (launch.size() >= 2 && launch[0] == "--server") {
        address = launch[1];
        launch.erase(launch.begin(), launch.begin() + 2);
    }
    if (!launch.empty() && launch[0].starts_with("-")) {
        std::fprintf(stderr, "Usage: %s [--server ADDRESS] [game://match?matchId=ID]\n", arguments[0]);
        return 2;
    }
    const auto user = runtime::Folder::ofUser(NAME), home = runtime::Folder::ofProgram();
    std::optional<server::HostThread> own;
    if (address.empty())
        own.emplace(
            server::Host::Settings { .files = home, .database = user.path() / "clubs.db", .sellsForNothing = true });

    core::Program program(user.folder("storage"), home);
    runtime::Window window("Football Club", 1280, 800);
    window.runIn(program.loop);
    const auto system = runtime::make<runtime::System>(&window);
    runtime::Scope scope;
    window.signalClosed.listen(scope, [&] { program.loop.quit(); });
    const auto entry
        = runtime::make<app::Entry>(system, app::Entry::Host { own ? own->address() : address, own.has_value() });
    system->signalInvoked.dispatch(launch);
    program.loop.run();
}
