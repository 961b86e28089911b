#pragma once

#include "edition/US.h"
#include "edition/USCMain.h"
#include "framework/TestGame.h"

using namespace edition;

// The real game with its real files.
struct StartTest : GameTest {
    StartTest()
        : GameTest(Folder(FILES))
    {
        program.files.install().folder("assets").remove();
    }
    Ref<MiniGame> create(const Ref<ExternalAPI>& hub) override
    {
        US::init();
        return make<USCMain>(hub);
    }
    void start()
    {
        GameTest::start();
        program.loop.advance(1s);
    }
};

// The real game in a window off screen.
struct ShownStartTest : StartTest {
    ShownStartTest()
    {
        window.runIn(program.loop);
        program.loop.draw = nullptr;
        screen = &window;
    }
    CMain& main() { return static_cast<CMain&>(game()); }

    Window window { "test", 960, 640, Gpu::Target::Memory };
};
