#pragma once

#include "edition/US.h"
#include "edition/USCMain.h"
#include "framework/TestGame.h"

using namespace edition;

// The whole club manager, which loads all its pictures, tables and texts from the server.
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

// The whole club manager in a window off screen.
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
