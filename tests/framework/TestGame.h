#pragma once

#include "LocalHub.h"
#include "Tap.h"
#include "TestProgram.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameAir.h"
#include "framework/Roots.h"
#include "runtime/Amf.h"
#include "runtime/display/Stage.h"
#include "runtime/display/Window.h"
#include "server/host/Host.h"

#include <gtest/gtest.h>

using namespace framework;

// The windows that open above the game, such as errors and questions. They stay open until a test chooses an answer.
struct Windows {
    // Returns all texts of the topmost window, such as "title|question|answer|answer". Empty if no window is open.
    std::string last() const
    {
        std::vector<std::string> texts;
        if (const auto& open = system->stage().children(); !open.empty())
            read(*open.back(), texts);
        std::string shown;
        for (const auto& text : texts)
            shown += (&text == &texts.front() ? "" : "|") + text;
        return shown;
    }
    // Taps the answer in a window.
    void choose(const std::string& option) { tap(system->stage(), option); }

    static void read(const DisplayObject& object, std::vector<std::string>& texts)
    {
        if (const auto* box = dynamic_cast<const TextBox*>(&object))
            texts.push_back(box->text());
        else if (const auto* group = dynamic_cast<const Group*>(&object))
            for (const auto& child : group->children())
                read(*child, texts);
    }

    Ref<System> system;
};

// The device's connection, which is there while the test's variable says so.
struct Network : NetworkAPI {
    explicit Network(const bool& isOn)
        : on(isOn)
    {
    }
    bool isConnected() const override { return on; }
    const bool& on;
};

// A game and its server. The server goes on when the game starts again.
struct GameTest : testing::Test {
    // The server offers these files. By default it has none.
    explicit GameTest(Folder files = Folder("/nowhere"))
        : host({ .files = std::move(files), .sellsForNothing = true, .hasOnePlayer = true })
    {
        program.files.install().file("assets/lang/en.amf").write(writeAmf({ { "error.club.full", "{name} is full" } }));
        Roots::current().boot = [this] {
            const auto hub = localHub(host.address(), screen);
            windows.system = &hub->device->system();
            hub->network = make<Network>(online);
            const auto made = create(hub);
            started = MiniGameAir::init(*made, host.address() + "/assets/");
            return made;
        };
    }
    // Makes the game, at each start and each reboot.
    virtual Ref<MiniGame> create(const Ref<ExternalAPI>& hub) { return make<MiniGame>(BUILD, hub); }
    void start()
    {
        Roots::current().start();
        program.loop.advance(1s);
    }
    // Lets the server forget each session at once, since tests that measure the memory of this process would count
    // them.
    void keepNoSessions()
    {
        const server::Call calls[] { { "POST", "/connect",
            [](server::Session&, const Value&) { return Value::record({ { "memberId", "1" }, { "sid", "s" } }); },
            server::Call::Anybody } };
        host.add(calls);
    }
    // The program survives the use of an object that isn't there, so a test may not notice it.
    void TearDown() override { EXPECT_FALSE(logged(Object::NOT_THERE)); }
    MiniGame& game() { return *Roots::current().running(); }
    bool isReady() const { return started->resolved(); }
    // Returns whether the log has the text.
    static bool logged(std::string_view text) { return Log::traces().find(text) != std::string::npos; }

    static constexpr double BUILD = 7.41; // the game's version
    TestProgram program { 1'700'000'000'000 };
    server::Host host;
    Windows windows;
    Window* screen = nullptr; // without one, nothing shows
    bool online = true;
    std::optional<Promise<>> started; // resolved once the game is ready
};

// A game in a window off screen.
struct ShownGameTest : GameTest {
    ShownGameTest() { screen = &window; }
    ~ShownGameTest() override
    {
        Roots::current().shutdown();
        program.loop.advance(1s);
    }

    Window window { "test", 960, 640, Gpu::Target::Memory };
};
