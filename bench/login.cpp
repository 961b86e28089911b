/*
 * Times a whole log-in, from the start of a process until the game in it is connected. The program
 * calls itself with "player", the address of the host and a folder, and that second process tells
 * by its exit status whether it was connected. One host, on a thread of the measuring process,
 * serves all runs.
 */
#include "Bench.h"
#include "LocalHub.h"
#include "Scratch.h"
#include "core/Program.h"
#include "forShell.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameAir.h"
#include "framework/Roots.h"
#include "server/host/HostThread.h"

#include <unistd.h>

using namespace framework;

// A game that ends as soon as the member is connected.
struct Game : MiniGame {
    explicit Game(const Ref<ExternalAPI>& hub)
        : MiniGame(1, hub)
    {
        options.networkRequired = true;
    }
    Promise<> loadConnected() override
    {
        connected = !memberId().empty();
        Loop::current().quit();
        return resolvedWith();
    }
    bool connected = false;
};

// Runs in a process of its own, as a manager's game does.
static int logIn(const std::string& address, const Folder& folder)
{
    Program program(folder.folder("storage"), folder.folder("install"));
    Ref<Game> game;
    Roots::current().boot = [&] {
        const auto hub = localHub(address);
        game = make<Game>(hub);
        MiniGameAir::init(*game, address + "/assets/");
        return game;
    };
    Roots::current().start();
    // A log-in that hangs ends here with `connected` still false, so it counts as failed.
    program.loop.after(10s, [] { Loop::current().quit(); });
    program.loop.run();
    // This becomes the exit status, so a connected game gives 0, as the check of std::system()
    // expects.
    return !game->connected;
}

int main(int argc, char** argv)
{
    // Comes before Bench, which would take these arguments for names of measures.
    if (argc == 4 && argv[1] == std::string_view("player"))
        return logIn(argv[2], Folder(argv[3]));

    const Bench bench(argc, argv);
    const Scratch scratch;
    // The players use this same folder as their "install" folder, because they are given the path
    // of `scratch`.
    scratch.file("install/assets/lang/en.json").write("{}");
    const server::HostThread host({ scratch.folder("host") });
    bench.measure("login", [&] {
        const auto command = forShell(argv[0]) + " player " + host.address() + " " + forShell(scratch.path().native());
        return Bench::median(9, [&] {
            if (std::system((command + " >/dev/null 2>&1").c_str()) != 0)
                throw std::runtime_error("The log-in failed.");
        });
    });
}
