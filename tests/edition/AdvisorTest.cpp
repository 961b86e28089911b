#include "StartTest.h"
#include "Tap.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/building/VBuildings.h"
#include "game/building/VBuildingsUI.h"
#include "game/finance/VFinance.h"
#include "game/player/Player.h"
#include "game/shell/VMain.h"
#include "game/team/Team.h"
#include "game/tutorial/CTutorial.h"
#include "game/tutorial/VAdvice.h"
#include "ui/Button.h"

namespace {

struct AdvisorTest : ShownStartTest {
    void play(const char* world)
    {
        host.world = world;
        start();
        program.loop.advance(5s);
    }
};

}

// A club that has built all it can is told to mind what it pays its players.
TEST_F(AdvisorTest, AdvisesOnceAboutSalaries)
{
    play("city");
    auto& ui = *main().cui;
    Team& team = *main().team;
    // It rolls shut.
    const auto isAdvised = [&] { return ui.main->map.ui().advice().mask()->height() > 0; };
    // All get the same part of what they can ask for.
    const auto pay = [&](double moral) {
        for (const auto& player : team.players)
            player->salary = player->neededSalary(moral);
        team.signalUpdated.dispatch();
        program.loop.advance(2s);
    };
    const auto follow = [&](const std::string& id) {
        tap(window.stage(), game().lang.t("tutorial." + id));
        program.loop.advance(2s);
        EXPECT_TRUE(ui.peekDialog<VFinance>()->visible()) << id;
        ui.closeViews();
        program.loop.advance(2s);
    };
    team.changeSalaryTime = 0;
    pay(90);
    EXPECT_FALSE(isAdvised());
    pay(65);
    ASSERT_LT(team.salary(), main().cbuilding->getFinanceBonus());
    follow("salariesLow");
    EXPECT_FALSE(isAdvised());

    team.setMoney(0);
    for (const auto& player : team.players)
        player->salary = int(main().cbuilding->getFinanceBonus());
    team.signalUpdated.dispatch();
    program.loop.advance(2s);
    follow("salariesHigh");
    EXPECT_FALSE(isAdvised());
}

// Rested players train, unless they play soon.
TEST_F(AdvisorTest, AdvisesToTrainAgain)
{
    play("village");
    main().ctutorial->learn("training");
    Team& team = *main().team;
    const auto isAdvised = [&](double energy) {
        for (const auto& player : team.players)
            player->energy = energy;
        team.setMoney(0); // for anything else
        team.signalUpdated.dispatch();
        program.loop.advance(2s);
        return find(window.stage(), game().lang.t("tutorial.training2")) != nullptr;
    };
    EXPECT_FALSE(isAdvised(80));
    EXPECT_TRUE(isAdvised(100));
}
