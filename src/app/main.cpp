#include "app/Entry.h"
#include "core/Lang.h"
#include "core/Program.h"
#include "runtime/Launches.h"
#include "runtime/display/Window.h"
#include "server/HostThread.h"
#include "services/Settings.h"

#include <algorithm>
#include <cctype>
#include <cstdio>

using namespace runtime;

constexpr auto NAME = "football-club", TITLE = "Football Club";
constexpr Millis LAST_CALLS { 300 };

// Tells the game before it ends, as a phone does: the game sends what it has held back.
struct Desktop : System {
    using System::System;
    void exit() override
    {
        signalDeactivated.dispatch();
        Loop::current().after(LAST_CALLS, [] { Loop::current().quit(); });
    }
};

// What the game keeps belongs to the server that it was started with.
static Folder folderFor(std::string server)
{
    const auto user = Folder::ofUser(NAME);
    if (server.empty())
        return user;
    std::ranges::replace_if(server, [](unsigned char letter) { return !std::isalnum(letter) && letter != '.'; }, '_');
    return user.folder("servers/" + server);
}

// Without a server's address, given here or in the settings, the game has one of its own, which keeps its clubs beside
// what the game stores.
static void play(std::string address, const std::vector<std::string>& launch)
{
    const auto home = Folder::ofProgram();
    if (address.empty())
        address = services::Settings::read(home.file("settings.json"))->serverUrl;
    // As browsers write it.
    while (address.ends_with('/'))
        address.pop_back();
    const auto user = folderFor(address);
    Launches launches(user);
    if (!launches.isFirst(launch))
        return;
    std::optional<server::HostThread> own;
    if (address.empty())
        own.emplace(server::Host::Settings {
            .files = home, .database = user.path() / "clubs.db", .sellsForNothing = true, .hasOnePlayer = true });

    core::Program program(user.folder("storage"), home);
    Window window(TITLE, 1280, 800);
    window.runIn(program.loop);
    const auto system = make<Desktop>(&window);
    Scope scope;
    window.signalClosed.listen(scope, [&] { system->exit(); });
    const auto entry = make<app::Entry>(system, app::Entry::Host { own ? own->address() : address, own.has_value() });
    system->signalInvoked.dispatch(launch);
    launches.listen(scope, [&](const std::vector<std::string>& arguments) {
        window.raise();
        system->signalInvoked.dispatch(arguments);
    });
    program.loop.run();
}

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
    try {
        play(address, launch);
    } catch (const std::exception& error) {
        // Without the tables of its texts: they may be what is missing. The system's box can be without accents, too.
        const std::string text
            = (core::Lang::deviceLanguage() == "fr" ? "Impossible de lancer le jeu.\n" : "The game can't start.\n")
            + std::string(error.what());
        std::fprintf(stderr, "%s\n", text.c_str());
        Window::tell(TITLE, text);
        return 1;
    }
}
