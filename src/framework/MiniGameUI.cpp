#include "framework/MiniGameUI.h"

#include "core/Err.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameErrors.h"
#include "framework/MiniGameTheme.h"

namespace framework {

static const auto& log() { return Log::using_<MiniGameUI>(); }

Promise<> MiniGameUI::initDisplay()
{
    game.theme().initialize();
    return resolvedWith();
}

void MiniGameUI::initAllAssets() { game.theme().initAllAssets(); }

void MiniGameUI::showSplash(const std::string& text) { log().info("showSplash:", text); }
void MiniGameUI::progressSplash(double progress) { log().info("progressSplash:", progress); }
void MiniGameUI::hideSplash(bool) { log().info("hideSplash"); }

Promise<> MiniGameUI::showPendingPopups(bool) { return resolvedWith(); }
void MiniGameUI::showNetworkError() { log().warn("showNetworkError"); }

Promise<> MiniGameUI::showAlert(std::string text, std::string title, std::string)
{
    log().info("showAlert:", text, title);
    return resolvedWith();
}

Promise<> MiniGameUI::showError(Failure error, std::string text)
{
    log().error("showError:", text, game.errors->formatErrorMessage(error));
    return resolvedWith();
}

Promise<> MiniGameUI::showConfirm(std::string text, std::string title, std::string, std::string)
{
    log().info("showConfirm:", text, title);
    return rejectedWith(Err::CANCELLED);
}

Promise<bool> MiniGameUI::showLink(std::string service, std::string remote, std::string local)
{
    log().info("showLink:", service, remote, local);
    return rejectedWith(Err::CANCELLED);
}

Promise<> MiniGameUI::showSelectDialog(Ref<Select>) { return resolvedWith(); }
Promise<> MiniGameUI::showSelectCallout(Ref<Select>) { return resolvedWith(); }

void MiniGameUI::hideAllDialogs() { log().info("hideAllDialogs"); }

}
