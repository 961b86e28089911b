#include "services/device/DeviceAPI.h"

#include "core/Deferred.h"
#include "core/Program.h"
#include "core/windows/Banner.h"
#include "core/windows/Palette.h"
#include "runtime/display/Stage.h"
#include "services/device/WebView.h"

#include <cmath>

namespace services {

constexpr double ALERT_WIDTH = 400, ALERT_HEIGHT = 250;

DeviceAPI::DeviceAPI(Ref<System> system, std::string type, std::string subType)
    : _system(std::move(system))
    , _type(std::move(type))
    , _subType(subType.empty() ? _type : std::move(subType))
{
}

void DeviceAPI::construct()
{
    struct LoadTime {
        Millis sinceStart = Program::current().clock.elapsed();
        LoadTime() { log<DeviceAPI>().info("APP_LOAD_TIME:", std::floor(sinceStart.count())); }
    };
    Program::current().shared<LoadTime>();
    if (!_type.empty())
        log<DeviceAPI>().info(deviceInfo());
    _idProvider = make<DeviceIDProvider>();
    watchActivation(true);
    addOrientationChangedHandlers();
}

// Lets go of an open question: who waits for its answer may hold this device, and each would keep the other alive.
void DeviceAPI::onDispose()
{
    _answered = resolvedWith();
    ExternalBaseAPI::onDispose();
}

void DeviceAPI::watchActivation(bool active)
{
    auto& next = active ? _system->signalDeactivated : _system->signalActivated;
    _onActivation = next.listen(life(), [this, active] {
        watchActivation(!active);
        (active ? signalDeactivated : signalActivated).dispatch();
    });
}

std::string DeviceAPI::deviceInfo() const
{
    const auto screen = _system->screen();
    return "type: " + _type + " os: " + _system->name() + " version: " + _system->version()
        + " screen: " + textOf(screen.width) + "x" + textOf(screen.height) + "@" + textOf(screen.dpi) + "dpi";
}

double DeviceAPI::getWidth() const { return _system->stage().size().x; }
double DeviceAPI::getHeight() const { return _system->stage().size().y; }

double DeviceAPI::screenLongest() const
{
    const auto screen = _system->screen();
    return std::max(screen.width, screen.height);
}

double DeviceAPI::screenShortest() const
{
    const auto screen = _system->screen();
    return std::min(screen.width, screen.height);
}

double DeviceAPI::screenInches() const
{
    const auto screen = _system->screen();
    return std::hypot(screen.width, screen.height) / screen.dpi;
}

Ref<LocalData> DeviceAPI::getLocalData(const std::string& name) { return make<LocalData>(name); }

void DeviceAPI::goToStore() { log<DeviceAPI>().warn("goToStore: abstract"); }

void DeviceAPI::openPage(const std::string& url)
{
    if (_system->openAddress(url))
        return;
    // The prompt remains when the game starts again meanwhile, as it does after an error while loading.
    const auto prompt = make<Alert>(ALERT_WIDTH, ALERT_HEIGHT);
    prompt->addTo(_system->stage(), _system->life());
    // The back key closes a prompt, but not an alert.
    prompt->showPrompt({}, url.substr(0, url.find('?')), pageTitle, "", "OK").silent();
}

Alert& DeviceAPI::openAlert(double height)
{
    const auto alert = make<Alert>(ALERT_WIDTH, height);
    alert->addTo(_system->stage(), life());
    return *alert;
}

template <class F> auto DeviceAPI::ask(F question)
{
    const auto answer = _answered.completed() ? question() : _answered.after(life(), question);
    _answered = answer;
    return answer;
}

Promise<> DeviceAPI::showAlert(const std::string& text, const std::string& title, const std::string& button)
{
    log<DeviceAPI>().info("showAlert:", text, title, button);
    return openAlert(ALERT_HEIGHT).show(text, title, { button, Palette::INK, Palette::GRASS });
}

Promise<bool> DeviceAPI::showConfirm(
    const std::string& text, const std::string& title, const std::string& accept, const std::string& reject)
{
    log<DeviceAPI>().info("showConfirm:", text, title, accept, reject);
    return ask([=, this] { return openAlert(ALERT_HEIGHT).showConfirm(text, title, accept, reject); });
}

Promise<AlertOption> DeviceAPI::showSelect(
    const std::vector<AlertOption>& options, const std::string& text, const std::string& title, double height)
{
    log<DeviceAPI>().info("showSelect:", text, title);
    return ask([=, this] { return openAlert(height).showOptions(options, text, title); });
}

Promise<std::vector<std::string>> DeviceAPI::showPrompt(const std::vector<AlertField>& fields, const std::string& text,
    const std::string& title, double height, const std::string& caption, const std::string& cancel)
{
    log<DeviceAPI>().info("showPrompt:", text, title, caption, cancel);
    return openAlert(height).showPrompt(fields, text, title, caption, cancel);
}

Promise<> DeviceAPI::showBanner(const std::string& text, Millis duration)
{
    log<DeviceAPI>().info("showBanner:", text, duration.count());
    const auto banner = make<Banner>();
    banner->addTo(_system->stage(), life());
    return banner->show(text, duration.count() / 1000);
}

Promise<> DeviceAPI::showWebView(const std::string& url, Point)
{
    log<DeviceAPI>().error("showWebView: abstract, opening a browser window");
    openPage(url);
    return resolvedWith();
}

Promise<> DeviceAPI::showPage(const File& page)
{
    log<DeviceAPI>().info("showPage:", page.path().string());
    const auto view = make<WebView>(system(), language);
    view->open(page, life());
    return view->closed();
}

}
