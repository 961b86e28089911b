#include "edition/US.h"
#include "edition/USCMain.h"
#include "framework/TestGame.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "runtime/text/Fonts.h"

using namespace edition;

namespace {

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

}

TEST_F(StartTest, FindsEveryPictureAndSound)
{
    start();
    ASSERT_TRUE(isReady()) << Log::traces();
    EXPECT_FALSE(logged("missing"));
    auto& assets = G::assets();
    const std::map<std::string, std::pair<std::string, std::string>> clips {
        { "stadium", { "fireworks", "icon_stadium_" } },
        { "crane", { C::buildingAtlas(), "construction_crane_" } },
    };
    for (const auto& [type, clip] : clips)
        for (const int frame : C::BUILDING_ICONS_ANIMATIONS[type])
            EXPECT_TRUE(assets.getAtlasTexture(clip.first, clip.second + std::to_string(10000 + frame).substr(1)))
                << type << frame;
    for (const auto* font : { "font_black", "font_white_small", "font_white_small_field" })
        EXPECT_TRUE(Fonts::shared().bitmapFont(font)->hasAll("Go Bears! 12,345")) << font;
}
