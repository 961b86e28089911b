#include "app/Entry.h"
#include "app/WindowSystem.h"
#include "core/Lang.h"
#include "core/Program.h"
#include "runtime/Json.h"
#include "runtime/Launches.h"
#include "runtime/Numbers.h"
#include "runtime/display/Window.h"
#include "runtime/notifyDesktop.h"
#include "server/host/HostThread.h"
#include "services/Settings.h"

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <malloc.h>

using namespace runtime;

constexpr auto NAME = "football-club", TITLE = "Football Club";

// The icon of the title bar and of notifications.
static File icon() { return Folder::ofProgram().file("assets/pictures/icon.png"); }

struct Desktop : app::WindowSystem {
    using WindowSystem::WindowSystem;

    bool notify(const std::string& title, const std::string& text) override
    {
        return notifyDesktop({ TITLE, icon().path(), title, text });
    }
};

// Returns the folder for stored data. Each server has its own, since the data belongs to that server.
static Folder folderFor(std::string server)
{
    const auto user = Folder::ofUser(NAME);
    if (server.empty())
        return user;
    std::ranges::replace_if(server, [](unsigned char letter) { return !std::isalnum(letter) && letter != '.'; }, '_');
    return user.folder("servers/" + server);
}

// Restores the window's last position and size.
class WindowPlace {
public:
    WindowPlace(Window& window, File file)
        : _window(window)
        , _file(std::move(file))
    {
        try {
            const auto left = readJson(_file.readText());
            const auto length = [&](const char* name) { return toInt(left[name].number(0)); };
            if (length("width") > 0 && length("height") > 0)
                _window.moveTo(
                    { length("x"), length("y"), length("width"), length("height"), left["isMaximized"].flag() });
            if (left["isFullscreen"].flag())
                _window.setFullscreen(true);
        } catch (const std::exception&) {
            // The file doesn't exist at the first start, and the desktop may refuse the full screen.
        }
    }
    void save() const
    {
        const auto& place = _window.place();
        const Value left { { "x", place.x }, { "y", place.y }, { "width", place.width }, { "height", place.height },
            { "isMaximized", place.isMaximized }, { "isFullscreen", _window.isFullscreen() } };
        try {
            _file.write(writeJson(left));
        } catch (const std::exception&) {
            // A lost window position isn't worth a message.
        }
    }

private:
    Window& _window;
    const File _file;
};

// Runs the game. If neither the arguments nor the settings name a server, the program runs its own, with the database
// next to the game's stored data.
static void play(std::string address, const std::vector<std::string>& launch)
{
    const auto home = Folder::ofProgram();
    if (address.empty())
        address = services::Settings::read(home.file("settings.json"))->serverUrl;
    // Browsers append a slash to addresses.
    while (address.ends_with('/'))
        address.pop_back();
    // "host:8080" means "http://host:8080", with the same stored data, unless data was stored under the short address.
    if (!address.empty() && address.find("://") == std::string::npos && !folderFor(address).exists())
        address = "http://" + address;
    const auto user = folderFor(address);
    Launches launches(user);
    if (!launches.isFirst(launch))
        return;
    std::optional<server::HostThread> own;
    if (address.empty())
        own.emplace(server::Host::Settings {
            .files = home, .database = user.path() / "clubs.db", .sellsForNothing = true, .hasOnePlayer = true });

    core::Program program(user.folder("storage"), home);
    Window window(TITLE, 1280, 800);
    if (icon().exists())
        window.setIcon(icon().read());
    const WindowPlace place(window, user.file("window.json"));
    window.runIn(program.loop);
    const auto system = make<Desktop>(window);
    Scope scope, open;
    // After the exit signal, this process no longer accepts launches. A program that is started then waits for this one
    // to end, and starts itself.
    system->signalExit.listen(scope, [&] {
        open.end();
        place.save();
    });
    const auto entry = make<app::Entry>(system, app::Entry::Host { own ? own->address() : address, own.has_value() });
    system->signalInvoked.dispatch(launch);
    launches.listen(open, [&](const std::vector<std::string>& arguments) {
        window.raise();
        system->signalInvoked.dispatch(arguments);
    });
    program.loop.run();
}

// The text is not from the tables of texts, which may be what is missing.
static std::string failureText(const std::string& why)
{
    if (core::Lang::deviceLanguage() != "fr")
        return "The game can't start.\n" + why;
    return "Impossible de lancer le jeu.\n"
        + (why == Launches::NO_ANSWER ? "Il est déjà ouvert, mais ne répond pas." : why);
}

int main(int count, char** arguments)
{
    // Limits the C library to one memory arena. Otherwise each thread gets its own, which keeps the memory that
    // decoding pictures took.
    mallopt(M_ARENA_MAX, 1);
    std::vector<std::string> launch(arguments + 1, arguments + count);
    std::string address;
    if (launch.size() >= 2 && launch[0] == "--server") {
        address = launch[1];
        launch.erase(launch.begin(), launch.begin() + 2);
    }
    if (!launch.empty() && launch[0].starts_with("-")) {
        const bool isAsked = launch[0] == "--help" || launch[0] == "-h";
        std::fprintf(isAsked ? stdout : stderr,
            "Usage: %s [--server ADDRESS] [game://match?matchId=ID]\nPlays on that server, or else on this computer "
            "alone, and shows that match.\n",
            arguments[0]);
        return isAsked ? 0 : 2;
    }
    try {
        play(address, launch);
    } catch (const std::exception& error) {
        const auto text = failureText(error.what());
        std::fprintf(stderr, "%s\n", text.c_str());
        Window::showError(TITLE, text);
        return 1;
    }
}
