/*
 * Adds the testers' group to the options dialog. addTestingOptions() connects its buttons to short
 * coroutines that receive the UI, call a service and usually show the outcome in an alert. The ad,
 * video and device id tests turn failures into warnings. The two selects work through
 * MiniGameTesting: a definition is kept for the next boot, while a resolution is applied at once.
 */
#include "core/StringUtils.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameAssets.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameErrors.h"
#include "framework/MiniGamePush.h"
#include "framework/MiniGameTheme.h"
#include "framework/MiniGameUI.h"
#include "framework/view/VMiniGameOptionsDialog.h"
#include "framework/view/VMiniGameOptionsGroup.h"
#include "runtime/display/Clipboard.h"
#include "runtime/display/Stage.h"
#include "runtime/display/Window.h"
#include "services/ExternalAPI.h"
#include "services/ads/AdsAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/videos/VideosAPI.h"
#include "ui/Select.h"

// The options for testers.
namespace framework {

// Here a declined confirmation is an answer, not a cancellation: the failure is caught and the
// rating runs with its usual cooldowns.
static Promise<> testRating(MiniGameUI& ui)
{
    bool ignoresCooldowns = true;
    try {
        co_await ui.showConfirm("Ignore cooldowns?");
    } catch (const Failure&) {
        ignoresCooldowns = false;
    }
    const auto choice = co_await (ignoresCooldowns ? ui.showRatingTest() : ui.showRating());
    // An empty choice is displayed as "false", since the alert would otherwise end after the
    // colon.
    co_await ui.showAlert("Choice: " + (choice.empty() ? "false" : choice));
}

static Promise<> testAd(MiniGameUI& ui)
{
    auto& ads = *ui.game.external().ads;
    // Not set back afterwards, so later ads from this service object are requested with the flag
    // on as well.
    ads.testing = true;
    try {
        if (co_await ads.getAd())
            co_await ads.showAd();
        else
            co_await ui.showAlert("No ads available");
    } catch (const Failure& failure) {
        ui.game.errors->handleWarning(failure, "Error with ads");
    }
}

static Promise<> testVideo(MiniGameUI& ui)
{
    auto& videos = *ui.game.external().videos;
    // Tells the handler below which stage failed. It is declared outside the try block to be
    // visible there, and changes once a video is available.
    const char* step = "Error with videos";
    try {
        if (!co_await videos.getVideos())
            co_return co_await ui.showAlert("No videos available");
        step = "Video error";
        const bool completed = co_await videos.showVideo();
        co_await ui.showAlert(std::string("View completed: ") + (completed ? "true" : "false"));
    } catch (const Failure& failure) {
        ui.game.errors->handleWarning(failure, step);
    }
}

static Promise<> copyDeviceId(MiniGameUI& ui)
{
    try {
        const auto id = co_await ui.game.external().device->getDeviceId();
        Clipboard::setText(id);
        co_await ui.showAlert("Copied to clipboard: " + id);
    } catch (const Failure& failure) {
        ui.game.errors->handleWarning(failure, "Error with deviceId");
    }
}

// Lists the known definitions and an empty entry, with the one in use selected.
static Ref<Select> createDefinitionSelect(MiniGameUI& ui)
{
    Select::Values values;
    for (const auto& [name, scale] : AssetsDefinitions::definitionScales())
        values.emplace_back(name);
    values.emplace_back("");
    const auto select = ui.game.theme().createSelect();
    select->setValues(values);
    select->setValue(ui.game.assets->definition());
    select->signalChanged.listen(select->life(), [&ui, chosen = select.get()] {
        const Value definition = chosen->value();
        if (definition == Value(ui.game.assets->definition()))
            return;
        // The running game keeps its present assets. The choice takes effect only at the next
        // boot, hence the alert.
        MiniGameTesting::setForNextBoot("assetsDefinition", definition);
        ui.showAlert("Kill & reboot app now").silent();
    });
    return select;
}

// Offers the sizes, and none for the present one.
static Ref<Select> createResolutionSelect(MiniGameUI& ui)
{
    Select::Values values;
    for (const auto& size : MiniGameTesting::RESOLUTIONS)
        values.push_back(Value::list({ size.x, size.y }));
    // The empty value is what the formatter shows as "Current", and it is selected at first.
    values.emplace_back("");
    const auto select = ui.game.theme().createSelect();
    select->setFormatText([](const Value& size) -> std::string {
        if (!size)
            return "Current";
        // A size is a list of width and height. The number in brackets is height divided by width,
        // so 400 by 800 has the ratio 2.
        const double width = size[0].number(), height = size[1].number();
        return textOf(width) + "x" + textOf(height) + " (" + StringUtils::roundNumber(height / width) + ")";
    });
    select->setValues(values);
    select->setValue("");
    select->signalChanged.listen(select->life(), [chosen = select.get()] {
        // The empty value counts as false, so choosing "Current" leaves the size as it is.
        if (const auto& size = chosen->value()) {
            // Stored first, because the handler is given the stored value.
            MiniGameTesting::RESOLUTION = { size[0].number(), size[1].number() };
            MiniGameTesting::RESIZE_HANDLER(*MiniGameTesting::RESOLUTION);
        }
    });
    return select;
}

// The device's dialog reports a refusal as false, whereas the UI's showConfirm() fails.
static Promise<> testDeviceConfirm(MiniGameUI& ui)
{
    const bool confirmed = co_await ui.game.external().device->showConfirm("Test confirm", "Title");
    co_await ui.showAlert(std::string("Confirmed: ") + (confirmed ? "true" : "false"));
}

static Promise<> testDeviceSelect(MiniGameUI& ui)
{
    const auto choice = co_await ui.game.external().device->showSelect(
        { "Option A", "Option B", "Option C" }, "Test select", "Title");
    co_await ui.showAlert("Choice: " + choice.text);
}

// Declining the confirmation ends the test before the window's context is touched.
static Promise<> testContextLoss(MiniGameUI& ui)
{
    co_await ui.showConfirm("Test context loss?");
    ui.game.external().device->system().stage().window()->restoreContext();
}

void MiniGameUI::addTestingOptions(VMiniGameOptionsDialog& dialog)
{
    auto& group = dialog.groupOf(dialog.testingGroup);
    const auto add
        = [&](const char* text, Action click) { group.addOption(theme().createOptionsButton(text), std::move(click)); };
    // Turns a test into a click action that returns the test's promise, so whoever runs the action
    // can follow it.
    const auto run = [this](Promise<> (*test)(MiniGameUI&)) { return [this, test] { return test(*this); }; };
    add("Show Log", [this, shown = &dialog] {
        hideDialog(shown, true);
        showLog();
    });
    add("Toggle FPS", [this] { game.display->setShowStats(!game.display->showStats()); });
    add("Test rating", [this, shown = &dialog] {
        // The options dialog is hidden first, so that it doesn't compete with the rating's own
        // dialogs.
        hideDialog(shown, true);
        testRating(*this).silent();
    });
    add("Test Interstitial", run(testAd));
    add("Test Video", run(testVideo));
    add("Get ADID/IDFA", run(copyDeviceId));
    add("Test notifications", [this] {
        // Must be set before test() is called, so that it is already on when the test begins.
        game.testing->pushTesting = true;
        game.push->test();
    });
    group.addRow(createDefinitionSelect(*this));
    auto& device = *game.external().device;
    add("Test device alert", [&device] { return device.showAlert("Test alert", "Title"); });
    add("Test device confirm", run(testDeviceConfirm));
    add("Test device select", run(testDeviceSelect));
    // The select calls the handler without checking it, so it may be added only when one is set.
    if (MiniGameTesting::RESIZE_HANDLER)
        group.addRow(createResolutionSelect(*this));
    add("Test Context Loss", run(testContextLoss));
}

}
