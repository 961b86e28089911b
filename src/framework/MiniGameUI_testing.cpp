#include "core/Promises.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameAssets.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameErrors.h"
#include "framework/MiniGamePush.h"
#include "framework/MiniGameTheme.h"
#include "framework/MiniGameUI.h"
#include "framework/view/VMiniGameOptionsDialog.h"
#include "runtime/display/Clipboard.h"
#include "runtime/display/Stage.h"
#include "runtime/display/Window.h"
#include "services/ExternalAPI.h"
#include "services/ads/AdsAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/videos/VideosAPI.h"
#include "ui/Select.h"

// What testers find in the options.
namespace framework {

void MiniGameUI::addTestingOptions(VMiniGameOptionsDialog& dialog)
{
    auto& group = groupOf(dialog, dialog.testingGroup);
    const auto add
        = [&](const char* text, Action click) { group.addOption(theme().createOptionsButton(text), std::move(click)); };
    const auto run = [this](Promise<> (MiniGameUI::*test)()) { return [this, test] { return (this->*test)(); }; };
    add("Show Log", [this, shown = &dialog] {
        hideDialog(shown, true);
        showLog();
    });
    add("Toggle FPS", [this] { game.display->setShowStats(!game.display->showStats()); });
    add("Test rating", [this, shown = &dialog] {
        hideDialog(shown, true);
        testRating().silent();
    });
    add("Test Interstitial", run(&MiniGameUI::testAd));
    add("Test Video", run(&MiniGameUI::testVideo));
    add("Get ADID/IDFA", run(&MiniGameUI::copyDeviceId));
    add("Test notifications", [this] {
        game.testing->pushTesting = true;
        game.push->test();
    });
    group.addRow(createDefinitionSelect());
    auto& device = *game.external().device;
    add("Test device alert", [&device] { return device.showAlert("Test alert", "Title"); });
    add("Test device confirm", run(&MiniGameUI::testDeviceConfirm));
    add("Test device select", run(&MiniGameUI::testDeviceSelect));
    add("Test Context Loss", run(&MiniGameUI::testContextLoss));
}

Promise<> MiniGameUI::testRating()
{
    bool ignoresCooldowns = true;
    try {
        co_await showConfirm("Ignore cooldowns?");
    } catch (const Failure&) {
        ignoresCooldowns = false;
    }
    const auto choice = co_await (ignoresCooldowns ? showRatingTest() : showRating());
    co_await showAlert("Choice: " + (choice.empty() ? "false" : choice));
}

Promise<> MiniGameUI::testAd()
{
    auto& ads = *game.external().ads;
    ads.testing = true;
    try {
        if (co_await ads.getAd())
            co_await ads.showAd();
        else
            co_await showAlert("No ads available");
    } catch (const Failure& failure) {
        game.errors->handleWarning(failure, "Error with ads");
    }
}

Promise<> MiniGameUI::testVideo()
{
    auto& videos = *game.external().videos;
    const char* step = "Error with videos";
    try {
        if (!co_await videos.getVideos())
            co_return co_await showAlert("No videos available");
        step = "Video error";
        const bool completed = co_await videos.showVideo();
        co_await showAlert(std::string("View completed: ") + (completed ? "true" : "false"));
    } catch (const Failure& failure) {
        game.errors->handleWarning(failure, step);
    }
}

Promise<> MiniGameUI::copyDeviceId()
{
    try {
        const auto id = co_await game.external().device->getDeviceId();
        Clipboard::setText(id);
        co_await showAlert("Copied to clipboard: " + id);
    } catch (const Failure& failure) {
        game.errors->handleWarning(failure, "Error with deviceId");
    }
}

Ref<Select> MiniGameUI::createDefinitionSelect()
{
    Select::Values values;
    for (const auto& [name, scale] : AssetsDefinitions::definitionScales())
        values.push_back(boxed(name));
    values.push_back(boxed(""));
    const auto select = theme().createSelect();
    select->setValues(values);
    select->setValue(boxed(game.assets->definition()));
    select->signalChanged.listen(select->life(), [this, chosen = select.get()] {
        const auto definition = unboxed(chosen->value());
        if (definition == Value(game.assets->definition()))
            return;
        MiniGameTesting::setForNextBoot("assetsDefinition", definition);
        showAlert("Kill & reboot app now").silent();
    });
    return select;
}

Promise<> MiniGameUI::testDeviceConfirm()
{
    const bool confirmed = co_await game.external().device->showConfirm("Test confirm", "Title");
    co_await showAlert(std::string("Confirmed: ") + (confirmed ? "true" : "false"));
}

Promise<> MiniGameUI::testDeviceSelect()
{
    const auto choice
        = co_await game.external().device->showSelect({ "Option A", "Option B", "Option C" }, "Test select", "Title");
    co_await showAlert("Choice: " + choice.text);
}

Promise<> MiniGameUI::testContextLoss()
{
    co_await showConfirm("Test context loss?");
    game.external().device->system().stage().window()->restoreContext();
}

}
