#pragma once

#include "LocalHub.h"
#include "TestProgram.h"
#include "framework/Roots.h"
#include "game/CMain.h"
#include "game/G.h"
#include "runtime/Json.h"

#include <gtest/gtest.h>

using namespace game;

// A game with the real configuration and texts, for tests of records and figures. It never starts and has no server.
struct ClubTest : testing::Test {
    ClubTest()
    {
        const Folder data(DATA);
        Value config = readJson(data.file("config.json").readText());
        const Value tables = readJson(data.file("data.json").readText());
        for (const auto& [key, value] : tables.entries())
            config.set(key, value);
        main->config = std::move(config);
        main->lang.change("en", readJson(data.file("lang/en.json").readText()));
        main->lang.setFilters(main->options.langFilters);
        G::setGame(*main);
    }
    ~ClubTest() override { main->dispose(); }

    TestProgram program { 1'700'000'000'000 };
    Ref<CMain> main = create();

private:
    static Ref<CMain> create()
    {
        Roots::current().boot = [] { return nullptr; };
        return make<CMain>(localHub("http://127.0.0.1:1"));
    }
};
