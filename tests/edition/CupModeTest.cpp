/*
 * Runs the whole game with the static cup flag on. Asking for the league must bring the cup page
 * to the front and send no league request, while the match menu and the premium offer still open.
 */
#include "StartTest.h"
#include "Worlds.h"
#include "game/C.h"
#include "game/CUI.h"
#include "game/G.h"
#include "game/cup/VHCup.h"

namespace {

struct CupModeTest : ShownStartTest {
    CupModeTest()
    {
        C::HCUP_MODE = true;
        host.world = played("champion");
        start();
        program.loop.advance(2s);
    }
    // The flag is static and outlives the fixture, so it is cleared here, or later tests in the
    // same process would run in cup mode.
    ~CupModeTest() override { C::HCUP_MODE = false; }
};

}

TEST_F(CupModeTest, TheCupTakesTheLeaguesPlace)
{
    ASSERT_TRUE(isReady()) << Log::traces();
    EXPECT_TRUE(logged("request: GET /hcup"));
    auto& ui = *main().cui;
    ui.showNextLeague();
    ui.showLeague();
    program.loop.advance(2s);
    EXPECT_TRUE(ui.pageInFront<VHCup>());
    ui.showMatchMenu();
    program.loop.advance(2s);
    EXPECT_TRUE(find(window.stage(), G::lang().t("match.running.title"))); // shown in the place of the cup
    ui.showPremiumPack();
    program.loop.advance(2s);
    EXPECT_TRUE(find(window.stage(), G::lang().t("shop.premiumPack.title")));
    EXPECT_FALSE(logged("request: GET /league"));
}
