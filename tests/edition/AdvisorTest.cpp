#include "StartTest.h"
#include "Tap.h"
#include "core/TimeUtils.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/building/VBuilding.h"
#include "game/building/VBuildingActions.h"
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

// As a town grows the advisor names what it lacks next, and shows where that is.
TEST_F(AdvisorTest, FollowsAGrowingTown)
{
    struct Step {
        const char* advice;
        int place; // where it leads
        const char* action;
        std::vector<const char*> built {}; // since the step before
        bool isRich = false;
        const char* grown = ""; // so that it needs no advice, since the step before
        double salaries = 0.5; // of what the players would like
    };
    const std::vector<Step> steps {
        { "buildAuctions", 3, "build", { "stadium", "strategy", "training" } },
        { "buildSnack", 4, "build", { "auctions" } },
        { "buildShop", 5, "build", { "snack" } },
        { "buildTicket", 6, "build", { "shop" } },
        { "buildSnack2", 7, "build", { "ticket" } },
        { "buildShop2", 8, "unlock", { "snack" } },
        { "buildShop2", 8, "build" },
        { "buildBank", 9, "build", { "shop" } },
        { "buildFinance", 10, "build", { "bank" } },
        { "openFinance", 10, "open", { "finance" }, false, "", 0.02 },
        { "upgradeSnack", 4, "upgrade" },
        { "upgradeShop", 5, "upgrade", {}, false, "snack" },
        { "upgradeBank", 9, "upgrade", {}, true },
    };
    // The server may still be asked when the test is over.
    const auto town = std::make_shared<Value>(Value::list());
    const server::Call calls[] { { "GET", "/buildings", [town](server::Session&, const Value&) {
                                      return Value::record({ { "money", 2000 }, { "premium", 3 }, { "list", *town } });
                                  } } };
    play("village");
    host.add(calls);
    auto& map = main().cui->main->map;
    const auto touch = [&](const DisplayObject& object) {
        const std::vector<Ref<Stage>> stages { &window.stage() };
        TouchInput input(stages);
        const auto area = object.getBounds(window.stage());
        const Point middle { area.x + area.width / 2, area.y + area.height / 2 };
        input.press(1, middle);
        input.release(1, middle);
        input.tell(0);
        program.loop.advance(2s);
    };
    const auto plot = [&](const std::string& type) {
        const int position = int(town->items().size());
        return Value::record({ { "buildingId", position + 1 }, { "position", position }, { "type", type },
            { "level", type == "stadium" ? 5 : 1 }, { "productionTime", TimeUtils::now() } });
    };
    for (const auto& step : steps) {
        SCOPED_TRACE(step.advice);
        for (const auto* const type : step.built)
            town->push(plot(type));
        const Value former = std::exchange(*town, Value::list());
        for (Value building : former.items()) {
            if (building["type"].text() == step.grown)
                building.set("level", 2);
            town->push(std::move(building));
        }
        for (const auto& player : main().team->players)
            player->salary = step.salaries * player->maxSalary;
        const Value built = *town;
        if (step.action != std::string("unlock"))
            town->push(plot(""));
        main().team->setMoney(step.isRich ? main().team->moneyMax() : 100000);
        main().cbuilding->loadBuildings();
        program.loop.advance(2s);
        tap(window.stage(), game().lang.t(std::string("tutorial.") + step.advice));
        program.loop.advance(3s);
        touch(*map.getVBuildingAt(step.place));
        ASSERT_TRUE(main().cui->selectedBuilding);
        EXPECT_EQ(main().cui->selectedBuilding->position, step.place);
        EXPECT_TRUE(map.ui().actions().getButton(step.action)->visible());
        main().ctutorial->hide();
        main().cui->hideBuildingActions();
        *town = built;
    }
}
