#include "Bench.h"
#include "Scratch.h"
#include "Worlds.h"
#include "app/Entry.h"
#include "core/Program.h"
#include "forShell.h"
#include "framework/Roots.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "runtime/display/Window.h"
#include "server/host/HostThread.h"

#include <GLES3/gl32.h>
#include <SDL.h>
#include <fstream>
#include <malloc.h>
#include <unistd.h>

using namespace framework;

static game::CMain& running() { return static_cast<game::CMain&>(*Roots::current().running()); }

// Runs in a process of its own, as a manager's game does, up to the first picture or until the game can be played.
static int play(const std::string& address, const Folder& storage, bool onlySplash)
{
    Program program(storage, Folder::ofProgram());
    Window window("bench", 1280, 800, Gpu::Target::Memory);
    window.runIn(program.loop);
    const auto entry = make<app::Entry>(make<System>(&window), app::Entry::Host { address, true });
    Scope scope;
    program.loop.eachFrame(scope, [&] {
        if (onlySplash || running().loadCompleted)
            program.loop.quit();
    });
    program.loop.after(scope, 20s, [&] { program.loop.quit(); });
    program.loop.run();
    glFinish();
    // Skips the clean-up, which takes time, too.
    std::_Exit(!onlySplash && !running().loadCompleted);
}

static void minimise()
{
    SDL_Event event {};
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_MINIMIZED;
    SDL_PushEvent(&event);
}

// Prints how much of a core the game and its own server take while nobody touches them, in percent.
static int printIdleWork(const Folder& storage, bool minimised)
{
    constexpr Millis LOADS = 15s, SETTLES = 5s, RESTS = 10s;
    Program program(storage, Folder::ofProgram());
    Window window("bench", 1280, 800, Gpu::Target::Memory);
    window.runIn(program.loop);
    server::Host own({ .files = Folder::ofProgram(), .hasOnePlayer = true });
    own.world = played("city");
    const auto entry = make<app::Entry>(make<System>(&window), app::Entry::Host { own.address(), true });
    program.loop.after(LOADS, [&] {
        // Closes what a new manager is asked.
        running().cui->hideAllDialogs();
        minimised ? minimise() : running().cui->showSchedule().done();
    });
    program.loop.after(LOADS + SETTLES, [&] { program.loop.quit(); });
    program.loop.run();
    program.loop.after(RESTS, [&] { program.loop.quit(); });
    const double work = Bench::work([&] { program.loop.run(); });
    std::printf("%g\n", 100 * work / RESTS.count());
    std::fflush(stdout);
    std::_Exit(!running().loadCompleted);
}

// Prints how much memory the game takes with its own server while only the town shows, in MB.
static int printMemory(const Folder& storage, int width, int height)
{
    constexpr Millis STAYS = 45s;
    // The game's main() limits the allocator in the same way.
    mallopt(M_ARENA_MAX, 1);
    Program program(storage, Folder::ofProgram());
    Window window("bench", width, height, Gpu::Target::Memory);
    window.runIn(program.loop);
    server::Host own({ .files = Folder::ofProgram(), .hasOnePlayer = true });
    const auto entry = make<app::Entry>(make<System>(&window), app::Entry::Host { own.address(), true });
    // In a window, drawing lets the driver free what it no longer needs. Off screen, only glFinish() does.
    Scope scope;
    program.loop.eachFrame(scope, [] { glFinish(); });
    program.loop.after(STAYS, [&] { program.loop.quit(); });
    program.loop.run();
    long pages = 0;
    std::ifstream("/proc/self/statm") >> pages >> pages;
    std::printf("%g\n", double(pages) * double(sysconf(_SC_PAGESIZE)) / 1e6);
    std::fflush(stdout);
    std::_Exit(!running().loadCompleted);
}

int main(int argc, char** argv)
{
    const std::string_view until = argc > 2 ? argv[1] : "";
    if (until == "--until")
        return play(argv[3], Folder(argv[4]), argv[2] == std::string_view("splash"));
    if (until == "--rest")
        return printIdleWork(Folder(argv[3]), argv[2] == std::string_view("minimised"));
    if (until == "--memory")
        return printMemory(Folder(argv[4]), std::atoi(argv[2]), std::atoi(argv[3]));

    const Bench bench(argc, argv);
    const Scratch storage;
    // Returns the last line that the process prints.
    const auto run = [&](const std::string& arguments) {
        const auto command
            = forShell(argv[0]) + " " + arguments + " " + forShell(storage.path().native()) + " 2>/dev/null";
        FILE* const output = popen(command.c_str(), "r");
        double number = 0;
        for (std::array<char, 1000> line; output && std::fgets(line.data(), int(line.size()), output);)
            number = std::strtod(line.data(), nullptr);
        if (!output || pclose(output) != 0)
            throw std::runtime_error("The game did not start.");
        return number;
    };
    {
        const server::HostThread host({ Folder::ofProgram() });
        const auto start = [&](const std::string& place) { run("--until " + place + " " + host.address()); };
        start("boot"); // the first start stores files for the next ones
        for (const char* place : { "splash", "boot" })
            bench.measure(place, [&] { return Bench::median(9, [&] { start(place); }); });
    }
    bench.measure("rest", [&] { return run("--rest page"); });
    bench.measure("rest-minimised", [&] { return run("--rest minimised"); });
    bench.measure("memory", [&] { return run("--memory 1280 800"); });
    bench.measure("memory-1920", [&] { return run("--memory 1920 1080"); });
}
