// The game itself, against a server of its own, with more commands:
//   language fr                                 of the device; before boot
//   look buttons                                a page or dialog of tests/looks, over the game
#include "ServerCommand.h"
#include "app/Entry.h"
#include "framework/Member.h"
#include "framework/MiniGameDisplay.h"
#include "framework/Roots.h"
#include "game/CMain.h"
#include "looks/Looks.h"
#include "ui/Button.h"

using namespace framework;

namespace {

struct Club {
    Club(Window& window, const server::Host& host)
        : system(make<System>(&window))
        , entry(make<app::Entry>(system, app::Entry::Host { host.address(), true }))
    {
    }
    ~Club()
    {
        // As the program does when its window closes.
        system->signalDeactivated.dispatch();
        Loop::current().settle();
        Roots::current().shutdown();
        Loop::current().advance(1s);
    }
    static game::CMain& game() { return static_cast<game::CMain&>(*Roots::current().running()); }

    Ref<System> system;
    Ref<app::Entry> entry;
};

}

static std::unique_ptr<Walk> create()
{
    Member::DEFAULT_LANGUAGE.clear(); // of the walk before
    // Made when the walk has its clock, and gone before that.
    const auto host = std::make_shared<std::unique_ptr<server::Host>>();
    auto walk = std::make_unique<Walk>([host](Window& window) {
        return Walk::Started {
            .program = std::make_shared<Club>(window, **host),
            .ready = [] { return Club::game().loadCompleted; },
            .root = [] { return Club::game().display->root(); },
        };
    });
    *host = std::make_unique<server::Host>(
        server::Host::Settings { .files = Folder::ofProgram(), .sellsForNothing = true, .hasOnePlayer = true });
    // Only a walk that wants to is asked for a rating.
    (*host)->config.set("ratingLevel", 99);
    walk->add("language", [](const Walk::Words& words) { Member::DEFAULT_LANGUAGE = words.at(0); });
    walk->add("look", [](const Walk::Words& words) { looks::show(words.at(0)); });
    walk->add("server", [host](const Walk::Words& words) { serverCommand(**host, words); });
    return walk;
}

int main(int argc, char** argv) { return Walk::main(argc, argv, create); }
