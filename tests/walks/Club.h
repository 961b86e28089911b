#pragma once

#include "Walk.h"
#include "app/Entry.h"
#include "framework/MiniGameDisplay.h"
#include "framework/Roots.h"
#include "game/CMain.h"

// The running club manager, with all that the program itself sets up and ends.
class Club {
public:
    using Settings = runtime::Ref<services::Settings>;

    Club(runtime::Ref<runtime::System> system, const app::Entry::Host& host, const Settings& settings)
        : _system(std::move(system))
        , _entry(runtime::make<app::Entry>(_system, host, settings))
    {
    }
    ~Club()
    {
        // The program does this when its window closes.
        _system->signalDeactivated.dispatch();
        runtime::Loop::current().runUntilIdle();
        framework::Roots::current().shutdown();
        Walk::pass(runtime::Millis(1000));
    }

    // Returns the running game, or null between two games when the game reboots.
    static game::CMain* game() { return static_cast<game::CMain*>(framework::Roots::current().running().get()); }

    // Starts the game for a walk.
    static Walk::Started start(const runtime::Ref<runtime::System>& system, const app::Entry::Host& host,
        const Settings& settings = app::Entry::installed())
    {
        return {
            .program = std::make_shared<Club>(system, host, settings),
            .ready = [] { return game() && game()->loadCompleted; },
            .root = []() -> runtime::DisplayObject* { return game() ? game()->display->root() : nullptr; },
        };
    }

private:
    const runtime::Ref<runtime::System> _system;
    const runtime::Ref<app::Entry> _entry;
};
