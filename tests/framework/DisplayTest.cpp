/*
 * Checks how the display fits a design to the window, and when a game in the background ends. Time
 * behind other windows is simulated by the system's signals, or by real SDL window events where
 * the window itself has to notice it. The loop is then advanced by minutes, and a test looks
 * whether a game is still running.
 */
#include "TestGame.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameDisplay.h"
#include "services/ExternalAPI.h"
#include "services/push/PushAPI.h"

#include <SDL2/SDL_events.h>

namespace {

struct DisplayTest : GameTest {
    MiniGameDisplay& display() { return *game().display; }
};

// The stretched design has the shape of the window, and is never smaller than the design itself.
TEST_F(DisplayTest, StretchesTheDesignThatFitsTheScreenBest)
{
    start();
    display().sizes = { { 960, 640 }, { 1136, 640 }, { 1280, 800 }, { 1024, 768 } };
    struct Case {
        Point screen;
        unsigned width;
        unsigned height;
        double scale;
    };
    // For 1920x1080 the design 1136x640 allows the largest scale: 1080 / 640 = 1.6875, and 1920 /
    // 1.6875 gives a width of 1138. For 800x600 the width decides: 800 / 960, and 600 divided by
    // that makes the height 720.
    const Case cases[] {
        { { 1920, 1080 }, 1138, 640, 1080 / 640.0 },
        { { 2048, 1536 }, 1024, 768, 2 },
        { { 1280, 800 }, 1280, 800, 1 },
        { { 800, 480 }, 1067, 640, 0.75 },
        { { 800, 600 }, 960, 720, 800 / 960.0 },
        { { 480, 320 }, 960, 640, 0.5 },
        { { 1, 1 }, 960, 960, 1 / 960.0 },
    };
    for (const auto& expected : cases) {
        std::vector<double> told;
        // Ends with each round, so that only the listener of the current case is told.
        Scope scope;
        display().signalResized.listen(scope, [&](double width, double height) { told = { width, height }; });
        windows.system->stage().resize(expected.screen);
        EXPECT_EQ(told, std::vector<double>({ double(expected.width), double(expected.height) }))
            << expected.screen.x << "x" << expected.screen.y;
        EXPECT_DOUBLE_EQ(display().scale(), expected.scale);
    }
}

TEST_F(DisplayTest, QuitsOnlyAfterTenMinutesBehindOthers)
{
    start();
    auto& system = *windows.system;
    system.signalDeactivated.dispatch();
    program.loop.advance(9min);
    system.signalActivated.dispatch();
    // Nine minutes behind and nine in front exceed ten together, but coming back has to stop the
    // countdown.
    program.loop.advance(9min);
    ASSERT_TRUE(Roots::current().running());
    system.signalDeactivated.dispatch();
    program.loop.advance(10min + 1s);
    EXPECT_FALSE(Roots::current().running());
}

TEST_F(ShownGameTest, AGameThatStartsBehindAMinimisedWindowIsBehindOthers)
{
    const auto tell = [&](SDL_WindowEventID what) {
        SDL_Event event {};
        event.type = SDL_WINDOWEVENT;
        event.window.event = std::uint8_t(what);
        SDL_PushEvent(&event);
        window.readInput();
    };
    const auto reboot = [&] {
        game().booter->reboot();
        program.loop.advance(1s);
        // Set on the new game, as options don't outlast a reboot. Otherwise the return after nine
        // minutes could start another game and spoil the comparison.
        game().options.rebootAfterInactivity = 1h;
    };
    start();
    tell(SDL_WINDOWEVENT_MINIMIZED);
    // The new game gets no event about the window, as it was minimised before. It has to find that
    // out by itself.
    reboot();
    program.loop.advance(9min);
    const WeakRef<MiniGame> minimised = Roots::current().running();
    tell(SDL_WINDOWEVENT_RESTORED);
    program.loop.advance(9min);
    ASSERT_EQ(Roots::current().running(), minimised.lock());
    tell(SDL_WINDOWEVENT_MINIMIZED);
    reboot();
    // The second that passes within the reboot counts too, so ten minutes are enough here.
    program.loop.advance(10min);
    EXPECT_FALSE(Roots::current().running());
}

TEST_F(DisplayTest, KeepsRunningBehindOthersWhileNotificationsNeedIt)
{
    struct Telling : services::PushAPI {
        bool hasNotificationsLostOnExit() const override { return hasMore; }
        bool hasMore = true;
    };
    start();
    const auto push = make<Telling>();
    game().external().push = push;
    windows.system->signalDeactivated.dispatch();
    program.loop.advance(3h);
    ASSERT_TRUE(Roots::current().running());
    // No new signal follows. The game has to ask again by itself while it waits, and end within
    // the next ten minutes.
    push->hasMore = false;
    program.loop.advance(10min + 1s);
    EXPECT_FALSE(Roots::current().running());
}

}
