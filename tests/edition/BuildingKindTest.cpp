/*
 * Checks the table of building kinds against the configuration, the translations and the picture
 * atlases, and then the tip that a building shows in a given state. Both tests run on a started
 * game, which the fixture's constructor provides. The first walks through the loaded building
 * types and looks up the texts and pictures that each needs, skin by skin. The second makes single
 * buildings by hand and compares their tips with a table.
 */
#include "game/building/BuildingKind.h"
#include "StartTest.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/building/CBuilding.h"
#include "game/building/VBuildingActivity.h"
#include "game/team/Team.h"

namespace {

struct BuildingKindTest : StartTest {
    BuildingKindTest() { start(); }
    // Only works once the game has started, as the building controller belongs to it. The cast
    // isn't checked and relies on the game being a CMain.
    CBuilding& grounds() { return *static_cast<CMain&>(game()).cbuilding; }
    static bool hasPicture(const std::string& atlas, const std::string& name)
    {
        return bool(G::assets().getAtlasTexture(atlas, name));
    }
};

}

TEST_F(BuildingKindTest, EveryTypeOfTheConfigurationIsComplete)
{
    const auto types = grounds().getBuildingTypes(false);
    // Stops the test on a difference, because the loop below only sees loaded types and would pass
    // over one that is missing.
    ASSERT_EQ(types.size(), C::BUILDING_TYPES().size());
    for (const auto& type : types) {
        const auto& name = type->type;
        SCOPED_TRACE(name);
        const auto& kind = BuildingKind::of(name);
        EXPECT_EQ(kind.type, name);
        EXPECT_TRUE(G::lang().has("building.type." + name + ".name"));
        EXPECT_TRUE(G::lang().has("building.type." + name + ".description"));

        EXPECT_FALSE(kind.figures.empty());
        for (const auto& figure : kind.figures) {
            EXPECT_TRUE(G::lang().has("building.carac." + figure.name));
            EXPECT_TRUE(figure.icon.empty() || hasPicture("main", "icon_" + figure.icon)) << figure.icon;
        }
        if (const auto& screen = kind.screen; screen.open) {
            EXPECT_TRUE(hasPicture("main", screen.icon)) << screen.icon;
            EXPECT_TRUE(screen.label.empty() || G::lang().has(screen.label)) << screen.label;
        }

        // The skin of a building at its highest level is taken as the last one, so the loop covers
        // the skins from 1 up to it.
        const auto last = make<Building>(type, type->levelMax)->skin();
        for (unsigned skin = 1; skin <= last; ++skin) {
            const auto atlas = C::buildingAtlas(name, int(skin));
            // The atlas needs some of the loop's time to load, so its pictures are looked up only
            // after 100 ms.
            G::assets().loadAtlas(atlas).silent();
            program.loop.advance(100ms);
            EXPECT_TRUE(hasPicture(atlas, name + "_" + std::to_string(skin))) << atlas << " " << skin;
            if (C::BUILDING_ICONS_POSITIONS.contains(name)) {
                // Skins count from 1, so skin 3 needs a list of at least three icon positions.
                EXPECT_LE(skin, C::BUILDING_ICONS_POSITIONS[name].size());
                EXPECT_FALSE(
                    VBuildingActivity::frames(name, name == "stadium" ? "fireworks" : atlas, "icon_" + name).empty());
            }
        }
    }
}

TEST_F(BuildingKindTest, InvitesToWhatABuildingIsGoodFor)
{
    const auto team = make<Team>();
    team->setMoneyMax(1000);
    const struct {
        std::string type;
        bool isFull;
        bool isActive;
        // The tip's type and text joined by a space, so that a lone space means that both are
        // empty.
        std::string tip;
    } cases[] {
        { "training", false, false, "text Training" },
        { "auctions", false, false, "text Recruit" },
        { "auctions", false, true, "text Bidding" },
        { "gear", false, false, "text Buy" },
        { "gear", false, true, "text Bidding" },
        { "guild", false, false, " " }, // the club has no guild
        { "bank", false, false, " " },
        { "bank", true, false, "text Upgrade" },
        { "snack", false, false, "coin " },
        { "shop", true, false, "coinfull " },
        { "stadium", false, false, "coin " },
        { "ticket", true, false, " " },
    };
    for (const auto& [type, isFull, isActive, expected] : cases) {
        // With a maximum of 1000, a balance of 1000 makes the club full.
        team->updateBalances({ { "money", isFull ? 1000 : 0 } });
        const auto building = make<Building>(grounds().buildingTypes.at(type), 1);
        building->buildingId = 1;
        building->productionTime = TimeUtils::now();
        building->moneyTickets = type == "stadium" ? 500 : 0;
        // An end one hour ahead marks a running activity, and NAN marks none.
        building->activeTime = isActive ? TimeUtils::now() + C::HOUR : NAN;
        const auto tip = BuildingTip::of(*building, team);
        EXPECT_EQ(tip.type + " " + tip.text, expected) << type;
    }
}
