#pragma once

#include "LocalHub.h"
#include "TestProgram.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameAir.h"
#include "framework/Roots.h"
#include "server/Host.h"

#include <gtest/gtest.h>

using namespace framework;

// Writes down each window and keeps it open until the test chooses.
struct Windows : DeviceWindows {
    Promise<AlertOption> select(Question question, std::vector<AlertOption> options) override
    {
        shown.push_back(question.title + "|" + question.text);
        for (const auto& option : options)
            shown.back() += "|" + option.text;
        return (open = Deferred<AlertOption>()).promise();
    }
    Promise<std::vector<std::string>> prompt(Question, std::vector<PromptField>, std::string, std::string) override
    {
        return rejectedWith("cancelled");
    }
    Promise<> banner(std::string, std::optional<Millis>) override { return resolvedWith(); }

    // What was shown last, with its choices.
    std::string last() const { return shown.empty() ? "" : shown.back(); }
    void choose(const std::string& option) { open.resolve(AlertOption(option)); }

    std::vector<std::string> shown;
    Deferred<AlertOption> open;
};

struct Network : NetworkAPI {
    explicit Network(const bool& isOn)
        : on(isOn)
    {
    }
    bool isConnected() const override { return on; }
    const bool& on;
};

// A game that starts against a server of its own, as often as the test wants.
struct GameTest : testing::Test {
    GameTest()
    {
        program.files.install().file("assets/lang/en.json").write(R"({"error.club.full":"{name} is full"})");
        Roots::current().boot = [this] {
            const auto hub = localHub(host.address());
            hub->device->setWindows(windows);
            hub->network = make<Network>(online);
            const auto made = create(hub);
            ended = MiniGameAir::init(*made, host.address() + "/assets/");
            return made;
        };
    }
    virtual Ref<MiniGame> create(const Ref<ExternalAPI>& hub) { return make<MiniGame>(BUILD, hub); }
    void start()
    {
        Roots::current().start();
        program.loop.advance(1s);
    }
    MiniGame& game() { return *Roots::current().running(); }
    bool isReady() const { return ended->resolved(); }
    static bool logged(std::string_view text) { return Log::traces().find(text) != std::string::npos; }

    static constexpr double BUILD = 7.41;
    TestProgram program { 1'700'000'000'000 };
    server::Host host { { Folder("/nowhere") } };
    Ref<Windows> windows = make<Windows>();
    bool online = true;
    std::optional<Promise<>> ended;
};
