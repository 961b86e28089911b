// Walks through the game, which has a server of its own. More commands:
//   language fr                                 the language of the device; before boot
//   device asks                                 the manager is asked whether he wants notifications; before boot
//   setting socialFriends true                  a setting of the program, such as a key; before boot
//   forget                                      removes all that the device has stored; at the next boot
//   launch game://match?matchId=7               starts the program once more, while it runs
//   close                                       closes the window, as the desktop does
//   expect-end | expect-end none                the program has ended, or goes on
//   look buttons                                shows a page or dialog of tests/looks above the game
//   server at http://127.0.0.1:8080             plays at that server instead, in real time; before boot
#include "Club.h"
#include "ServerCommand.h"
#include "app/WindowSystem.h"
#include "core/LocalData.h"
#include "framework/Member.h"
#include "looks/Looks.h"

#include <SDL.h>

using namespace runtime;

static void allowNotifications(bool isAllowed)
{
    const auto notifications = make<core::LocalData>("notificationsAllowed");
    notifications->data() = Value::record();
    if (isAllowed)
        notifications->data().set("allowed", true);
    notifications->saveNow();
}

static std::unique_ptr<Walk> create()
{
    framework::Member::DEFAULT_LANGUAGE.clear(); // may be left from the walk before
    // The server is made when the walk has its clock, and must end before that clock.
    const auto own = std::make_shared<std::unique_ptr<server::Host>>();
    const auto elsewhere = std::make_shared<std::string>();
    const auto settings = std::make_shared<Value>(Value::record());
    const auto forgets = std::make_shared<bool>(false);
    const auto hasEnded = std::make_shared<bool>(false);
    const auto system = std::make_shared<WeakRef<System>>();
    auto walk = std::make_unique<Walk>([=](Window& window) {
        if (std::exchange(*forgets, false)) {
            Files::current().storage().remove();
            allowNotifications(true);
        }
        const auto installed = app::Entry::installed();
        installed->fromJSON(*settings, {});
        const auto started = make<app::WindowSystem>(window);
        *hasEnded = false;
        started->signalExit.listen(started->life(), [hasEnded] { *hasEnded = true; });
        *system = started;
        return Club::start(
            started, { elsewhere->empty() ? (*own)->address() : *elsewhere, elsewhere->empty() }, installed);
    });
    *own = std::make_unique<server::Host>(
        server::Host::Settings { .files = Folder::ofProgram(), .sellsForNothing = true, .hasOnePlayer = true });
    // Only walks about ratings are asked for one.
    (*own)->config.set("ratingLevel", 99);
    walk->add("language", [](const Walk::Words& words) { framework::Member::DEFAULT_LANGUAGE = words.at(0); });
    // Only walks about notifications are asked to allow them.
    allowNotifications(true);
    walk->add("device", [](const Walk::Words&) { allowNotifications(false); });
    walk->add("setting", [settings](const Walk::Words& words) { settings->set(words.at(0), words.at(1)); });
    walk->add("forget", [forgets](const Walk::Words&) { *forgets = true; });
    walk->add("launch", [system](const Walk::Words& words) { system->lock()->signalInvoked.dispatch(words); });
    walk->add("close", [](const Walk::Words&) {
        SDL_Event closed {};
        closed.type = SDL_QUIT;
        SDL_PushEvent(&closed);
        Walk::pass(Millis(500)); // for the program's last calls
    });
    walk->add("expect-end", [hasEnded](const Walk::Words& words) {
        if (*hasEnded != words.empty())
            throw std::runtime_error(words.empty() ? "it goes on" : "it has ended");
    });
    walk->add("look", [](const Walk::Words& words) { looks::show(words.at(0)); });
    walk->add("server", [own, elsewhere, &clock = walk->program().clock](const Walk::Words& words) {
        if (words.at(0) != "at")
            return serverCommand(**own, words);
        *elsewhere = words.at(1);
        clock = Clock();
    });
    return walk;
}

int main(int argc, char** argv) { return Walk::main(argc, argv, create); }
