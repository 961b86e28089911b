#include "services/device/DeviceAPIAir.h"

#include "core/Err.h"
#include "core/LocalDataDisk.h"
#include "services/device/WebView.h"

namespace services {

void DeviceAPIAir::construct()
{
    DeviceAPI::construct();
    system().signalInvoked.listen(life(), [this](const std::vector<std::string>& arguments) { onInvoke(arguments); });
}

void DeviceAPIAir::onInvoke(const std::vector<std::string>& arguments)
{
    // A shortcut that logs a member in has the login code after a "c".
    auto shown = arguments;
    for (std::size_t i = 1; i < shown.size(); ++i)
        if (arguments[i - 1] == "c")
            shown[i] = "***";
    log<DeviceAPIAir>().info("onInvoke:", arguments.size(), shown);
    _invokeArguments = arguments;
    try {
        _deeplinking = StringUtils::parseUrl(arguments.empty() ? "" : arguments.front());
    } catch (...) {
        log<DeviceAPIAir>().error("onInvoke: failed", Failure::caught());
    }
}

Ref<LocalData> DeviceAPIAir::getLocalData(const std::string& name) { return make<LocalDataDisk>(name, _applicationId); }

Promise<> DeviceAPIAir::showWebView(const std::string& url, Point size)
{
    log<DeviceAPIAir>().info("showWebView:", url);
    const auto view = make<WebView>(system(), language);
    view->open(url, size, life());
    return view->closed();
}

// Quotes an argument for the Exec line of a .desktop file. Within the quotes, some characters need a backslash before
// them, and the file has two backslashes for each one.
static std::string quoted(const std::string& argument)
{
    std::string quoted;
    for (const char letter : argument) {
        if (letter == '\\')
            quoted += "\\\\\\";
        if (letter == '"' || letter == '`' || letter == '$')
            quoted += "\\\\";
        if (letter == '%')
            quoted += '%';
        quoted += letter;
    }
    return '"' + quoted + '"';
}

// The manager chose the pseudo freely, so it may contain characters that a file name can't.
static std::string fileNameOf(const std::string& pseudo)
{
    std::string name = pseudo;
    std::erase_if(
        name, [](unsigned char letter) { return letter < ' ' || letter == 127 || letter == '/' || letter == '\\'; });
    return name.substr(std::min(name.find_first_not_of('.'), name.size()));
}

Promise<> DeviceAPIAir::createLoginShortcut(
    const std::string& pseudo, const std::string& memberId, const std::string& code)
{
    try {
        const auto program = std::filesystem::read_symlink("/proc/self/exe");
        const auto name = fileNameOf(pseudo);
        const auto file = system().desktop().file(name + " (" + program.filename().string() + ").desktop");
        log<DeviceAPIAir>().info("createLoginShortcut:", file.path().filename().string());
        std::string launch = quoted(program.string());
        for (const auto& argument : { std::string("m"), memberId, std::string("c"), code })
            launch += " " + quoted(argument);
        file.write("[Desktop Entry]\nType=Application\nName=" + name + "\nComment=" + name + "\nExec=" + launch + "\n");
        // The shortcut contains the login code, so nobody else may read it.
        std::filesystem::permissions(file.path(), std::filesystem::perms::owner_all);
        return resolvedWith();
    } catch (...) {
        log<DeviceAPIAir>().error("createLoginShortcut: failed", Failure::caught());
        return rejectedWith(Err::UNKNOWN_ERROR);
    }
}

}
