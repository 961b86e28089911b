#include "Bench.h"
#include "app/Entry.h"
#include "core/Program.h"
#include "framework/Roots.h"
#include "game/CMain.h"
#include "runtime/display/Window.h"
#include "server/HostThread.h"

#include <GLES3/gl32.h>
#include <unistd.h>

using namespace framework;

// What a player's process does, up to the first picture or until the game can be played.
static int play(const std::string& address, const Folder& storage, bool onlySplash)
{
    Program program(storage, Folder::ofProgram());
    Window window("bench", 1280, 800, Gpu::Target::Memory);
    window.runIn(program.loop);
    const auto entry = make<app::Entry>(make<System>(&window), app::Entry::Host { address, true });
    const auto isReady = [] { return static_cast<game::CMain&>(*Roots::current().running()).loadCompleted; };
    Scope scope;
    program.loop.eachFrame(scope, [&] {
        if (onlySplash || isReady())
            program.loop.quit();
    });
    program.loop.after(scope, 20s, [&] { program.loop.quit(); });
    program.loop.run();
    glFinish();
    // Leaving takes its time, too.
    std::_Exit(!onlySplash && !isReady());
}

int main(int argc, char** argv)
{
    if (argc == 4)
        return play(argv[2], Folder(argv[3]), argv[1] == std::string_view("splash"));

    const Bench bench(argc, argv);
    const Folder storage(std::filesystem::temp_directory_path() / ("bench-start-" + std::to_string(getpid())));
    const server::HostThread host({ Folder::ofProgram() });
    const auto start = [&](const std::string& until) {
        const auto command = argv[0] + (" " + until + " ") + host.address() + " " + storage.path().string();
        if (std::system((command + " >/dev/null 2>&1").c_str()) != 0)
            throw std::runtime_error("The game did not start.");
    };
    start("boot"); // whatever it keeps for the next time
    for (const char* until : { "splash", "boot" })
        bench.measure(until, [&] { return Bench::median(9, [&] { start(until); }); });
    storage.remove();
}
