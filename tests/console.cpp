#include "LocalHub.h"
#include "Scratch.h"
#include "Tap.h"
#include "core/Program.h"
#include "forShell.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameAir.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameUI.h"
#include "framework/Roots.h"
#include "runtime/display/Stage.h"
#include "server/host/Host.h"

#include <algorithm>
#include <cstdio>

// A game without a display. It starts three times on one folder, each time in a process of its own: first it changes
// and saves a value, then it finds that value again, and last it is told that the server is off.

using namespace framework;

namespace {

void print(const std::string& line)
{
    std::printf("  %s\n", line.c_str());
    std::fflush(stdout);
}

struct Screen : MiniGameUI {
    using MiniGameUI::MiniGameUI;
    void showSplash(const std::string& text) override
    {
        print("splash " + text);
        // Without a display nobody can answer this dialog.
        if (text == "Error loading game")
            Loop::current().quit();
    }
    void progressSplash(double progress) override { print(textOf(std::round(progress * 100)) + " %"); }
    void hideSplash(bool) override { print("splash hidden"); }
};

struct Game : MiniGame {
    explicit Game(const Ref<ExternalAPI>& hub)
        : MiniGame(1, hub)
    {
        options.networkRequired = true;
    }
    Ref<MiniGameUI> createUI() override { return make<Screen>(*this); }
    void ready() override
    {
        auto& data = member->me->data;
        print("member " + memberId() + ", team " + data["team"].toText());
        found = data["team"] == Value("Bears");
        data.set("team", "Bears");
        save().then(
            life(),
            [this] {
                print("saved");
                saved = true;
                Loop::current().quit();
            },
            [](const Failure& failure) {
                print("not saved: " + failure.toString());
                Loop::current().quit();
            });
    }
    bool found = false;
    bool saved = false;
};

bool offers(Stage& stage, const std::vector<std::string>& options)
{
    return std::ranges::all_of(options, [&](const std::string& option) {
        print("[" + option + "]");
        return find(stage, option) != nullptr;
    });
}

// Starts the game, and returns whether it went as expected.
bool play(const std::string& start, const Folder& folder)
{
    Program program(folder.folder("storage"), folder.folder("install"));
    std::optional<server::Host> host;
    if (start != "off")
        host.emplace(server::Host::Settings { folder.folder("host"), folder.path() / "clubs.db" });
    const auto address = host ? host->address() : "http://127.0.0.1:1";
    Ref<Game> game;
    Roots::current().boot = [&] {
        const auto hub = localHub(address);
        game = make<Game>(hub);
        MiniGameAir::init(*game, address + "/assets/");
        return game;
    };
    Roots::current().start();
    // The window with the choice opens after the splash has told of the error.
    program.loop.run();
    if (start == "off")
        return offers(game->external().device->system().stage(), { "Help & Support", "Try again" });
    return game->saved && game->found == (start == "again");
}

}

int main(int count, char** arguments)
{
    if (count == 3)
        return !play(arguments[1], Folder(arguments[2]));
    const Scratch scratch;
    bool failed = false;
    for (const std::string start : { "first", "again", "off" }) {
        std::printf("Start: %s\n", start.c_str());
        std::fflush(stdout);
        const auto command = forShell(arguments[0]) + " " + start + " " + forShell(scratch.path().native());
        failed |= std::system(command.c_str()) != 0;
    }
    std::printf("%s\n", failed ? "FAILED" : "ok");
    return failed;
}
