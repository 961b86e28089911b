/*
 * Checks that the tables of the edition fit what is delivered with it. One test starts the whole
 * game and looks up pictures and letters in the loaded assets. The others need no more than
 * US::init(), which must come first, and compare atlas names, streets and building places with
 * fixed expectations.
 */
#include "StartTest.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/building/VBuildingMapTraffic.h"
#include "runtime/text/Fonts.h"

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
    // Frame numbers are padded to four digits: 10000 + 7 gives "10007", and without its first
    // digit "0007".
    for (const auto& [type, clip] : clips)
        for (const int frame : C::BUILDING_ICONS_ANIMATIONS[type])
            EXPECT_TRUE(assets.getAtlasTexture(clip.first, clip.second + std::to_string(10000 + frame).substr(1)))
                << type << frame;
    for (const auto* font : { "font_black", "font_white_small", "font_white_small_field" })
        EXPECT_TRUE(Fonts::shared().bitmapFont(font)->hasAll("Go Bears! 12,345")) << font;
}

TEST(USTest, PutsEveryBuildingIntoAnAtlas)
{
    US::init();
    // A skin outside the stadium's ranges gives an empty name, while "gear" has one atlas even for
    // skin 11.
    const struct {
        std::string type;
        int skin;
        std::string atlas;
    } cases[] {
        { "", 0, "buildings_stadium_1_4" },
        { "stadium", 4, "buildings_stadium_1_4" },
        { "stadium", 5, "buildings_stadium_5_8" },
        { "stadium", 10, "buildings_stadium_9_10" },
        { "stadium", 11, "" },
        { "gear", 11, "buildings_auctions_finance_gear" },
    };
    for (const auto& [type, skin, atlas] : cases)
        EXPECT_EQ(C::buildingAtlas(type, skin), atlas) << type << skin;
}

TEST(USTest, EveryStreetLeadsSomewhere)
{
    US::init();
    const auto last = int(VBuildingMapTraffic::INTERSECTIONS.size()) - 1;
    std::vector<int> ends(std::size_t(last + 1));
    for (const auto& road : VBuildingMapTraffic::ROADS) {
        // Checked before the numbers serve as indices into ends.
        ASSERT_TRUE(road.from >= 0 && road.from <= last && road.to >= 0 && road.to <= last);
        ++ends[std::size_t(road.from)];
        ++ends[std::size_t(road.to)];
    }
    std::vector<int> deadEnds;
    // A road counts once at both of its ends, so a place with a count of one is a dead end. Three
    // of these are expected.
    for (int place = 0; place <= last; ++place)
        if (ends[std::size_t(place)] == 1)
            deadEnds.push_back(place);
    EXPECT_EQ(deadEnds, (std::vector { 0, 21, 22 }));
    EXPECT_EQ(C::BUILDING_POSITIONS.size(), 35);
}
