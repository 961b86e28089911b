/*
 * Fits the game to the window: it picks one of the design sizes, derives a scale from it and
 * extends one side to the window's shape. updateScreen() does this in init(), again in setup()
 * once the root exists, and whenever the size or orientation changes, and then tells the
 * listeners. The rest follows the program into the background, where the sound is silenced and, on
 * a device that can exit, a timer ends the game unless the return comes first.
 */
#include "framework/MiniGameDisplay.h"

#include "framework/MiniGame.h"
#include "framework/MiniGameAssets.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameSound.h"
#include "runtime/Numbers.h"
#include "runtime/display/Stage.h"
#include "runtime/display/TextBox.h"
#include "runtime/display/Window.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/push/PushAPI.h"
#include "ui/FrameListener.h"

#include <algorithm>
#include <cmath>

namespace framework {

constexpr double TOLERANCE = 0.01; // largest difference between two aspect ratios that count as equal
constexpr Millis RESUME_DELAY = 10ms;

namespace {

    // Shows the frames per second.
    class Stats : public TextBox {
    public:
        Stats()
            : TextBox(120, 24, "", { .size = 16, .color = 0x00ff00, .horizontalAlign = HorizontalAlign::Left })
        {
            setTouchable(false);
        }

    private:
        void construct() override
        {
            _frames = make<FrameListener>(this, [this](double seconds) {
                // Averages over at least one second: 61 frames in 1.02 seconds give 59.8, shown as
                // 60 FPS.
                _passed += seconds;
                ++_count;
                if (_passed < 1)
                    return;
                setText(textOf(std::round(_count / _passed)) + " FPS");
                _passed = _count = 0;
            });
        }

        Ref<FrameListener> _frames;
        double _passed = 0;
        double _count = 0;
    };

}

Window* MiniGameDisplay::window() const { return game.external().device->system().stage().window(); }

// The game's stage, which is below the stage of the device's dialogs.
Stage* MiniGameDisplay::stage() const { return window() ? &window()->stage() : nullptr; }

std::string MiniGameDisplay::driver() const { return _root ? Gpu::driver() : ""; }

void MiniGameDisplay::init()
{
    auto& device = *game.external().device;
    device.system().stage().signalResized.listen(life(), [this] { updateScreen(); });
    device.signalOrientationChanged.listen(life(), [this] { updateScreen(); });
    updateScreen();
}

Promise<> MiniGameDisplay::setup()
{
    auto& device = *game.external().device;
    if (device.isAir()) {
        device.signalDeactivated.listen(life(), [this] { onDeactivate(); });
        device.signalActivated.listen(life(), [this] { onActivate(); });
        // A game that starts while the window is minimised gets no signal for that from the system.
        if (window() && !window()->active())
            device.system().signalDeactivated.dispatch();
    }
    // Without a window the setup still succeeds, and root() stays null.
    if (!stage())
        return resolvedWith();
    window()->simulateMultitouch = simulateMultitouch;
    window()->enableErrorCheck = enableErrorCheck;
    _root = stage()->add<VMiniGameDisplayRoot>();
    log<MiniGameDisplay>().info("setup:", driver());
    // init() has already found the scale, but only now is there a root to apply it to.
    updateScreen();
    return resolvedWith();
}

// Returns the size whose area is nearest to the window's, among the smallest size and those with the best fitting
// aspect ratio.
MiniGameDisplay::Size MiniGameDisplay::choose(double w, double h)
{
    // The conversion comes before the arithmetic, so large areas can't overflow and ratios keep
    // their fraction.
    const auto area = [](const Size& size) { return double(size.width) * size.height; };
    const auto ratio = [](const Size& size) { return double(size.width) / size.height; };
    // Reorders the public list itself, smallest area first. It must not be empty, which both
    // callers check.
    std::ranges::stable_sort(sizes, {}, area);

    const Size* shaped = &sizes.front();
    const auto strays = [&](const Size& size) { return std::abs(ratio(size) - w / h); };
    // Finds the best shape first; the second loop then compares areas. With 800x600, 1280x720 and
    // 1920x1080 in a window of 1600x900, 1280x720 has the right shape and ends the search. Its
    // area is 518400 away from the window's, that of 1920x1080 is 633600 away, so 1280x720 is
    // chosen.
    for (const auto& size : sizes) {
        if (strays(size) < std::max(TOLERANCE, strays(*shaped)))
            shaped = &size;
        if (strays(*shaped) < TOLERANCE)
            break;
    }

    Size chosen = sizes.front();
    const auto misses = [&](const Size& size) { return std::abs(area(size) - w * h); };
    for (const auto& size : sizes)
        if (std::abs(ratio(size) - ratio(*shaped)) < TOLERANCE && misses(size) < misses(chosen))
            chosen = size;
    return chosen;
}

double MiniGameDisplay::scaleFor(double w, double h)
{
    if (sizes.empty())
        return 1;
    const auto [width, height] = choose(w, h);
    return std::min(w / width, h / height);
}

void MiniGameDisplay::updateScreen()
{
    const auto& device = *game.external().device;
    const double w = toInt(device.getWidth()), h = toInt(device.getHeight());
    // If the device reports no area, the last values stay, and the divisions below never meet a
    // zero.
    if (!(w > 0 && h > 0))
        return;
    _scale = 1;
    _width = unsigned(w);
    _height = unsigned(h);
    if (!sizes.empty()) {
        const auto [width, height] = choose(w, h);
        // The smaller factor becomes the scale, so that the whole design size fits, and the other
        // side grows. For 1280x720 in 1600x1000 the factors are 1.25 and 1.39: the scale is 1.25,
        // the width stays 1280 and the height becomes 1000 / 1.25 = 800.
        const double across = w / width, down = h / height;
        _scale = std::min(across, down);
        _width = down < across ? unsigned(std::ceil(w / down)) : width;
        _height = down < across ? height : unsigned(std::ceil(h / across));
    }
    const auto& hidden = device.getSpacing();
    _spacing.paddingL = toInt(hidden.paddingL / _scale);
    _spacing.paddingR = toInt(hidden.paddingR / _scale);
    _spacing.paddingT = toInt(hidden.paddingT / _scale);
    _spacing.paddingB = toInt(hidden.paddingB / _scale);
    log<MiniGameDisplay>().info(
        "updateScreen:", textOf(w) + "x" + textOf(h), textOf(_width) + "x" + textOf(_height), "scale", _scale);

    // What a listener throws is logged here, because from init() or setup() it would make the boot
    // fail. The new size is already stored by then.
    try {
        if (_root)
            _root->setScale(_scale);
        signalResized.dispatch(_width, _height);
        signalResizedStage.dispatch(w, h);
    } catch (...) {
        log<MiniGameDisplay>().error("updateScreen: failed", Failure::caught());
    }
}

bool MiniGameDisplay::fullscreenAllowed() const { return window() && window()->isOnScreen(); }
bool MiniGameDisplay::fullscreen() const { return fullscreenAllowed() && window()->isFullscreen(); }

void MiniGameDisplay::setFullscreen(bool fullscreen)
{
    if (!fullscreenAllowed())
        return;
    try {
        window()->setFullscreen(fullscreen);
    } catch (...) {
        log<MiniGameDisplay>().error("fullscreen:", Failure::caught());
    }
}

void MiniGameDisplay::setShowStats(bool shown)
{
    // The old counter goes in either case, so showing it twice doesn't leave two.
    if (_stats)
        std::exchange(_stats, nullptr)->dispose();
    if (!shown || !_root)
        return;
    _stats = stage()->add<Stats>();
}

// Silences the game in the background. The window stops drawing by itself.
void MiniGameDisplay::onDeactivate()
{
    // A return that was just beginning is cancelled, or the sound would come on in the background.
    // In that case the game is still silenced, and the flag keeps silence() from being called
    // twice for one unsilence().
    _resuming.end();
    if (!std::exchange(_silenced, true))
        game.sounds->silence();
    if (game.external().device->canExit())
        exitLater();
}

void MiniGameDisplay::exitLater()
{
    // Looks again after another exitTime as long as something would be lost: with 10 minutes, the
    // game quits after 10, 20 or 30 minutes, at the first check that finds nothing.
    _exitTimeout = Loop::current().after(life(), exitTime, [this] { losesOnExit() ? exitLater() : exit(); });
}

bool MiniGameDisplay::losesOnExit() const { return game.external().push->hasNotificationsLostOnExit(); }

void MiniGameDisplay::onActivate()
{
    _exitTimeout.end();
    _resuming = Loop::current().after(life(), RESUME_DELAY, [this] {
        _silenced = false;
        game.sounds->unsilence();
    });
}

void MiniGameDisplay::exit()
{
    log<MiniGameDisplay>().info("exit");
    // Holds its own reference to the device, since the display may be gone when the shutdown
    // completes.
    game.booter->shutdown().after([device = Ref<DeviceAPI>(&*game.external().device)] {
        if (device->canExit())
            device->exit();
    });
}

Promise<> MiniGameDisplay::stop()
{
    // The counter lies on the stage beside the root, so disposing the root wouldn't remove it.
    setShowStats(false);
    if (_root)
        std::exchange(_root, nullptr)->dispose();
    return game.assets->purge();
}

}
