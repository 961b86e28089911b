/*
 * Connects the program with the system around it: passes on window signals, tells facts about the
 * system and opens web pages. Without a window, the object still works, with a stage of its own
 * and no signals from a window. The facts are read anew at each call from uname, the environment
 * and files. Addresses go through the checks in openAddress() before another program gets them.
 */
#include "runtime/System.h"

#include "runtime/display/Stage.h"
#include "runtime/display/Window.h"

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>
#include <unistd.h>

namespace runtime {

System::System(Window* window)
    : _window(window)
    , _stage(window ? Ref<Stage>(&window->overlay()) : make<Stage>())
{
}

Stage& System::stage() const { return *_stage; }
bool System::isInFront() const { return !_window || _window->isInFront(); }

// Must run once after the constructor, which doesn't connect the signals. The listeners are bound
// to life().
void System::construct()
{
    if (!_window)
        return;
    _window->signalActivated.listen(life(), [this] { signalActivated.dispatch(); });
    _window->signalDeactivated.listen(life(), [this] { signalDeactivated.dispatch(); });
    _window->signalOrientationChanged.listen(life(), [this] { signalOrientationChanged.dispatch(); });
    // The game's own listeners have a higher priority.
    _window->stage().signalKeyDown.listen(life(), [this](const KeyEvent& event) {
        if (!event.stopped() && (event.code == Key::BACK || event.code == Key::ESCAPE))
            signalBack.dispatch();
    });
}

static utsname facts()
{
    // Starts zeroed, so that the texts are empty if uname fails.
    utsname found {};
    uname(&found);
    return found;
}

std::string System::name() const { return facts().sysname; }
std::string System::version() const { return facts().release; }

bool System::isDebugged()
{
    // Linux lists here the process that traces this one, with 0 for none. Where the file is
    // missing, the answer is false.
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("TracerPid:"))
            return line != "TracerPid:\t0";
    return false;
}

static std::string variable(const char* name)
{
    const char* value = std::getenv(name);
    // A std::string can't be made from null, so a missing variable counts as an empty one.
    return value ? value : "";
}

Folder System::desktop() const
{
    const auto home = variable("HOME");
    const auto settings = variable("XDG_CONFIG_HOME");
    // The file has a line such as XDG_DESKTOP_DIR="$HOME/Desktop", in the language of the user.
    std::ifstream folders((settings.empty() ? home + "/.config" : settings) + "/user-dirs.dirs");
    constexpr std::string_view START = "XDG_DESKTOP_DIR=\"$HOME/";
    // Takes what lies between START and the closing quote: a line of 31 characters, less 23 and 1,
    // leaves the 7 of "Desktop". Paths outside $HOME don't match and lead to the default below.
    for (std::string line; std::getline(folders, line);)
        if (line.starts_with(START) && line.ends_with('"'))
            return Folder(home + "/" + line.substr(START.size(), line.size() - START.size() - 1));
    return Folder(home + "/Desktop");
}

// Opens an address without a shell, so that nothing in it is run as a command. Does not wait for the opener to end.
static bool open(const std::string& address)
{
    static std::vector<pid_t> opened;
    // Collects openers that have ended, which would otherwise stay as zombies. waitpid returns 0
    // for one that still runs, which keeps it in the list.
    std::erase_if(opened, [](pid_t opener) { return waitpid(opener, nullptr, WNOHANG); });

    // The arguments have to be writable characters, hence the copies.
    std::string opener = "xdg-open", given = address;
    char* const arguments[] = { opener.data(), given.data(), nullptr };
    pid_t started = 0;
    // Returns 0 on success, so true from open() means that the opener has started, not that it
    // found a page.
    if (posix_spawnp(&started, arguments[0], nullptr, nullptr, arguments, environ))
        return false;
    opened.push_back(started);
    return true;
}

bool System::openAddress(const std::string& address)
{
    // Refuses spaces and control characters. As unsigned char, bytes beyond ASCII count as large
    // and pass.
    const auto plain = [](unsigned char letter) { return letter > ' ' && letter != 127; };
    const bool web = address.starts_with("https://") || address.starts_with("http://");
    return web && std::ranges::all_of(address, plain) && open(address);
}

// Opens the store's web page, since only phones have a program for the store.
bool System::openStore(const std::string& applicationId)
{
    // std::isalnum is undefined for negative values, hence unsigned char. Characters such as "&"
    // are refused, so the id can't add parameters to the address.
    const auto plain = [](unsigned char letter) { return std::isalnum(letter) || letter == '.' || letter == '_'; };
    return std::ranges::all_of(applicationId, plain)
        && openAddress("https://play.google.com/store/apps/details?id=" + applicationId);
}

}
