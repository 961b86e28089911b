#include "TestProgram.h"
#include "core/Err.h"
#include "core/loading/VersionedFolder.h"
#include "framework/AssetsLoad.h"
#include "runtime/text/Fonts.h"
#include "server/host/Host.h"

#include <gtest/gtest.h>

using namespace framework;

namespace {

struct AssetsTest : testing::Test {
    AssetsTest()
    {
        // The same online folder is used twice: as the last resort of the stack, and on its own
        // for fetching a file again when the stored copy is damaged.
        const auto online = make<OnlineFolder>("", host.address() + "/assets/");
        assets->folder = make<StorageFolder>("assets/", make<ApplicationFolder>("assets/", online));
        assets->folderOnline = online;
        // The atlas "main" is 8 pixels wide and holds two parts of 4, so a part's width shows the
        // scale: 4 means unscaled, 2 would mean halved.
        picture("SD/main", 8);
        install("SD/main.xml",
            R"(<TextureAtlas><SubTexture name="ball.png" x="0" y="0" width="4" height="4"/>)"
            R"(<SubTexture name="cup" x="4" y="0" width="4" height="4"/></TextureAtlas>)");
    }
    void install(const std::string& name, std::string_view text)
    {
        program.files.install().file("assets/" + name).write(text);
    }
    void picture(const std::string& name, int size, const std::string& folder = "install/assets/")
    {
        install("lock", ""); // makes the folder
        const auto file = program.files.install().path().parent_path() / (folder + name + ".png");
        std::filesystem::create_directories(file.parent_path());
        make<Bitmap>(size, size, 0xffffffff)->savePng(file);
    }
    // Runs the loop first and hands the same promise back, so that a caller can read its value or
    // failure in one expression. A test of something slower or faster passes its own span.
    template <class T> Promise<T> wait(Promise<T> promise, Millis span = 100ms)
    {
        program.loop.advance(span);
        return promise;
    }

    TestProgram program;
    // Declared after the program because its folder is derived from the program's files, and
    // members are initialised in this order.
    server::Host host { { Folder(program.files.install().path().parent_path() / "host") } };
    Ref<AssetsLoad> assets = make<AssetsLoad>();
};

TEST_F(AssetsTest, AValueThatIsCachedAgainStaysWhole)
{
    struct Cache : AssetsCache {
        using AssetsCache::cache;
    };
    const auto cache = make<Cache>();
    const auto ball = make<Bitmap>(4, 4);
    // Caching the very same bitmap twice must not count as a replacement, or the cache would
    // dispose of the value it is about to keep. Another bitmap under that name does dispose of the
    // old one.
    for (int i = 0; i < 2; ++i)
        cache->cache("ball", ball);
    EXPECT_FALSE(ball->disposed());
    cache->cache("ball", make<Bitmap>(4, 4));
    EXPECT_TRUE(ball->disposed());
}

TEST_F(AssetsTest, AnAtlasTakesItsTextureAlong)
{
    EXPECT_FALSE(assets->getAtlasTexture("main", "cup"));
    // Both loads begin before the loop runs, so the second joins the first, and a single wait
    // settles both with the same atlas.
    const auto first = assets->loadAtlas("main"), second = assets->loadAtlas("main");
    const auto atlas = wait(second).value();
    EXPECT_EQ(first.value(), atlas);
    EXPECT_EQ(wait(assets->loadAtlas("main")).value(), atlas);
    // The extension is dropped from "ball.png", so "ball" finds it, while the mere beginning "bal"
    // finds nothing.
    EXPECT_TRUE(assets->getAtlasTexture("main", "cup"));
    EXPECT_TRUE(assets->getAtlasTexture("main", "ball"));
    EXPECT_FALSE(assets->getAtlasTexture("main", "bal"));

    const auto texture = assets->getTexture("main");
    assets->unloadAtlas("main");
    EXPECT_TRUE(texture->disposed() && texture->bitmap()->disposed());
    EXPECT_FALSE(assets->getTexture("main"));
    // The old atlas is still held here, so its address can't be reused and a different pointer
    // proves a new load.
    EXPECT_NE(wait(assets->loadAtlas("main")).value(), atlas);
}

TEST_F(AssetsTest, AFailedLoadLeavesNothingBehind)
{
    const auto first = assets->loadTexture("late"), second = assets->loadTexture("late");
    EXPECT_EQ(wait(first).failure().code(), Err::LOAD_FILE_FAILED);
    EXPECT_EQ(second.failure().code(), Err::LOAD_FILE_FAILED);
    // The picture appears only after the failure. If the failed load were remembered, this third
    // request would fail as well.
    picture("SD/late", 2);
    EXPECT_EQ(wait(assets->loadTexture("late")).value()->width(), 2);
}

TEST_F(AssetsTest, ADamagedPictureIsFetchedOnceMore)
{
    // Storage comes first in the stack, so the damaged copy is met before the good one. The width
    // of 6 shows that the picture came from the host.
    program.files.storage().file("assets/SD/logo.png").write("damaged");
    picture("SD/logo", 6, "host/assets/");
    EXPECT_EQ(wait(assets->loadTexture("logo")).value()->width(), 6);

    program.files.storage().file("assets/SD/torn.png").write("damaged");
    const auto torn = program.files.install().path().parent_path() / "host/assets/SD/torn.png";
    File(torn).write("damaged, too");
    EXPECT_EQ(wait(assets->loadTexture("torn")).failure().code(), Err::LOAD_FILE_INVALID_DATA);
    // With no online folder there is nowhere to fetch from again, and the error must still be the
    // one about invalid data.
    assets->folderOnline = nullptr;
    EXPECT_EQ(wait(assets->loadTexture("torn")).failure().code(), Err::LOAD_FILE_INVALID_DATA);
}

TEST_F(AssetsTest, TheDefinitionTellsFolderAndScale)
{
    for (const auto* file : { "SD/ball", "HD/ball", "XL/ball" })
        picture(file, 8);
    assets->setDefinition("HD");
    // Without a list of files the loader takes the 8 pixel picture from SD, unscaled.
    EXPECT_EQ(wait(assets->loadTexture("ball")).value()->width(), 8) << "nobody has told that there are others";
    const auto files = Value::record({ { "ball.png", 1 } });
    assets->setFiles({ { "HD", files }, { "XL", files } }, "");
    // Once the files are listed, HD shows its 8 pixels as 4 and XL shows them as 8. The name was
    // loaded before, so this also proves that an earlier texture isn't handed out again.
    for (const auto& [definition, width] : { std::pair("HD", 4), std::pair("XL", 8) }) {
        assets->setDefinition(definition);
        EXPECT_EQ(wait(assets->loadTexture("ball")).value()->width(), width);
    }
    // The scale only matters while loading. A fresh load at 4 would give 8 / 4 = 2.
    EXPECT_EQ(wait(assets->loadTexture("ball", { .scale = 4 })).value()->width(), 8) << "it is there already";
}

TEST_F(AssetsTest, WhatADefinitionLacksComesFromSD)
{
    picture("HD/ball", 8);
    assets->setDefinition("HD");
    const auto files = Value::record({ { "HD", Value::record({ { "ball.png", 1 } }) } });
    // The second argument says under which key the definitions are found, here one level deeper
    // than in the test above.
    assets->setFiles(Value::record({ { "assets", files } }), "assets/");
    EXPECT_EQ(wait(assets->loadTexture("ball")).value()->width(), 4);
    EXPECT_EQ(wait(assets->loadAtlas("main")).value()->texture("cup")->width(), 4);
}

TEST_F(AssetsTest, ATextureCanOfferItsBitmap)
{
    // Has to be set before the load, as the bitmap is put in the cache along with the texture.
    assets->textureOptions.cacheTextureBitmapDatas = true;
    const auto bitmap = wait(assets->loadAtlas("main")).value()->texture("cup")->bitmap();
    EXPECT_EQ(assets->getImage("main"), bitmap);
    assets->unloadAtlas("main");
    EXPECT_FALSE(assets->getImage("main"));
}

TEST_F(AssetsTest, TheLastUnclaimRemovesATexture)
{
    const auto texture = wait(assets->loadTexture("main")).value();
    // Nothing was claimed yet, and the claim follows before the loop runs, so the texture stays.
    // The claims then go 1, 2, 1, and the last unclaim brings them to 0.
    assets->unclaim(texture);
    EXPECT_EQ(assets->claim(texture), texture);
    assets->claim(texture);
    assets->unclaim(texture);
    EXPECT_TRUE(assets->getTexture("main"));
    assets->unclaim(texture);
    program.loop.advance(0ms);
    EXPECT_FALSE(assets->getTexture("main"));
    // Has no expectation of its own: claiming a texture that was already removed just has to pass
    // without an error.
    assets->claim(texture);
    assets->unclaim(texture);
}

TEST_F(AssetsTest, ATextureCanPassFromOneViewToAnother)
{
    const auto texture = assets->claim(wait(assets->loadTexture("main")).value());
    // The second view claims in its listener, while the first lets go right after the request. The
    // pending load has to keep the texture alive in between.
    assets->loadTexture("main").then([this](const Ref<Texture>& loaded) { assets->claim(loaded); });
    assets->unclaim(texture);
    program.loop.advance(1s);
    EXPECT_FALSE(texture->disposed());
}

TEST_F(AssetsTest, ATextureUnloadedWhileItLoadsIsNotKept)
{
    // The unload cancels only the load before it. The request made afterwards is a new one and
    // must not inherit the cancellation.
    const auto removed = assets->loadTexture("main");
    assets->unloadTexture("main");
    const auto again = assets->loadTexture("main");
    EXPECT_EQ(wait(again).value(), assets->getTexture("main"));
    EXPECT_FALSE(again.value()->disposed());
    EXPECT_TRUE(removed.failure().isCancelled());
}

TEST_F(AssetsTest, APurgeFailsRunningLoads)
{
    const auto kept = wait(assets->loadTexture("main")).value();
    const auto loading = assets->loadAtlas("main");
    const auto purged = assets->purge();
    // The running load fails within these 20 ms, but the purge itself needs longer and completes
    // in the next 20.
    program.loop.advance(20ms);
    EXPECT_EQ(loading.failure().code(), Err::REBOOTING);
    EXPECT_TRUE(kept->disposed());
    EXPECT_FALSE(purged.completed());
    EXPECT_TRUE(wait(purged, 20ms).resolved());
}

TEST_F(AssetsTest, TextsFindALoadedFont)
{
    picture("SD/fonts/score", 8);
    // Character 55 is the digit 7, the only one this font has.
    install("SD/fonts/score.xml",
        R"(<font><info size="8"/><common lineHeight="9"/><chars>)"
        R"(<char id="55" x="0" y="0" width="8" height="8" xadvance="8"/></chars></font>)");
    EXPECT_TRUE(wait(assets->loadFont("score")).resolved());
    EXPECT_TRUE(Fonts::shared().bitmapFont("score")->hasAll("7"));
    // The fonts are shared beyond this test's loader, so the entry is taken out by hand.
    Fonts::shared().remove("score");
}

}
