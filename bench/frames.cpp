// Frames of the game as it is played, with all that the driver does for them, as the processor's time in milliseconds.
#include "Bench.h"
#include "TestProgram.h"
#include "Worlds.h"
#include "app/Entry.h"
#include "framework/MiniGameUI.h"
#include "framework/Roots.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "looks/Looks.h"
#include "runtime/display/Window.h"
#include "server/host/Host.h"
#include "ui/Button.h"

#include <GLES3/gl32.h>

using namespace framework;

namespace {

constexpr Millis FRAME { 1000.0 / 60 };

// A club with a building on every slot, once the game has shown its loading picture for the last time.
class Game {
public:
    Game(int width, int height)
        : _window("frames", width, height, Gpu::Target::Memory)
    {
        _host.world = played("city");
        // No question may open while frames are measured.
        _host.config.set("ratingLevel", 99);
        _window.runIn(_program.loop);
        _entry = make<app::Entry>(make<System>(&_window), app::Entry::Host { _host.address(), true });
        while (!game().loadCompleted)
            frame();
    }
    ~Game()
    {
        Roots::current().shutdown();
        _program.loop.advance(1s);
    }

    void play(Millis span) { _program.loop.advance(span); }
    // Closes what a new manager is asked, since cars stand still behind questions.
    void closeQuestions()
    {
        play(5s);
        game().ui->hideAllDialogs();
        play(1s);
    }
    void frame()
    {
        play(FRAME);
        glFinish();
    }
    // Returns what a frame costs on average. A few frames are far dearer than the others.
    double mean(Millis span)
    {
        const double count = span / FRAME;
        return Bench::work([&] {
            for (int i = 0; i < count; ++i)
                frame();
        }) / count;
    }
    // Returns how long the slowest frame keeps the manager waiting. What other threads do meanwhile doesn't count.
    double slowest(Millis span)
    {
        double slowest = 0;
        for (int i = 0; i < span / FRAME; ++i)
            slowest = std::max(slowest, Bench::ownWork([&] { frame(); }));
        return slowest;
    }

private:
    static game::CMain& game() { return static_cast<game::CMain&>(*Roots::current().running()); }

    TestProgram _program { 1'750'000'000'000 };
    Window _window;
    server::Host _host { { Folder::ofProgram() } };
    Ref<app::Entry> _entry;
};

double map(int width, int height)
{
    Game game(width, height);
    game.closeQuestions();
    return game.mean(5s);
}

// Returns the slowest frame after something is shown for the first time. What it needs, such as a shader or a text,
// must not hold up the game.
double slowestAfter(void (*show)())
{
    Game game(1280, 800);
    game.closeQuestions();
    const double opening = Bench::ownWork(show);
    return std::max(opening, game.slowest(2s));
}

double match()
{
    Game game(1280, 800);
    game.closeQuestions();
    looks::watchMatch();
    game.play(500ms);
    return game.mean(5s);
}

}

int main(int argc, char** argv)
{
    const Bench bench(argc, argv);
    bench.measure("first-map", [] { return Game(1280, 800).slowest(3s); });
    bench.measure("first-page", [] {
        return slowestAfter([] { static_cast<game::CMain&>(*Roots::current().running()).cui->showSchedule().done(); });
    });
    bench.measure("first-match", [] { return slowestAfter(looks::watchMatch); });
    bench.measure("frame-map", [] { return map(1280, 800); });
    bench.measure("frame-map-1920", [] { return map(1920, 1080); });
    bench.measure("frame-match", match);
}
