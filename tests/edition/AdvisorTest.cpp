/*
 * Drives the whole shown program against the test host's server and checks which lesson, advice or
 * dialog the manager gets to see. A test sets up a world, starts the program, changes the server's
 * town or the club's own data, makes the program notice by loading the buildings or dispatching
 * the team's signal, and then advances the loop so that answers, delays and animations can run.
 * Changes to the town reach the screen only through loadBuildings, whereas balances, salaries and
 * lessons are changed directly in the running program. Results are mostly read from the stage, by
 * looking for translated texts and visible views.
 */
#include "StartTest.h"
#include "Tap.h"
#include "Worlds.h"
#include "core/TimeUtils.h"
#include "framework/MiniGameDisplay.h"
#include "framework/view/VMiniGameDisplayRoot.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/building/VBuilding.h"
#include "game/building/VBuildingActions.h"
#include "game/building/VBuildingDialog.h"
#include "game/building/VBuildings.h"
#include "game/building/VBuildingsUI.h"
#include "game/finance/VFinance.h"
#include "game/market/PremiumPack.h"
#include "game/market/VPremiumConfirm.h"
#include "game/market/VPremiumPackDialog.h"
#include "game/match/CMatch.h"
#include "game/player/Player.h"
#include "game/shell/VMain.h"
#include "game/team/Team.h"
#include "game/tutorial/CTutorial.h"
#include "game/tutorial/VAdvice.h"
#include "game/tutorial/VTutorial.h"
#include "services/payment/PaymentItem.h"
#include "ui/Button.h"
#include "ui/Input.h"

namespace {

struct AdvisorTest : ShownStartTest {
    void play(const char* world)
    {
        // The world must be in place before the start, because the program loads its data from the
        // host while it starts. The five seconds let that loading and the opening views finish.
        host.world = played(world);
        start();
        program.loop.advance(5s);
    }
    // From now on the server answers with the town that the test builds.
    void playInTown()
    {
        // The start itself is still answered by the village world, since the handler is added
        // afterwards. The built town shows up at the first loadBuildings that follows.
        play("village");
        // The handler holds its own shared pointer and reads the list at the time of each request.
        // So a test may change the town at any moment, and the next load sees the change.
        const server::Call calls[] { { "GET", "/buildings", [town = town](server::Session&, const Value&) {
                                          return Value::record(
                                              { { "money", 2000 }, { "premium", 3 }, { "list", *town } });
                                      } } };
        host.add(calls);
    }
    // Appends a building at the next free position, so the order of the calls decides the places:
    // the first one gets position 0 and id 1, the second position 1 and id 2. A workEnds of NAN
    // means that no work is going on.
    void add(const std::string& type, int level = 1, double workEnds = NAN)
    {
        const int position = int(town->items().size());
        town->push(Value::record({ { "buildingId", position + 1 }, { "position", position }, { "type", type },
            { "level", level }, { "buildingTime", workEnds }, { "productionTime", TimeUtils::now() } }));
    }
    void touchPlot(int position)
    {
        // The plot is looked up anew for every touch, because the map may have rebuilt its views
        // since. Press and release hit the same point, which makes it a tap and not a drag. The
        // caller has to advance the loop afterwards for the touch to take effect.
        const Rectangle area = main().cui->main->map.getVBuildingAt(position)->getBounds(window.stage());
        const Point middle { area.x + area.width / 2, area.y + area.height / 2 };
        window.touches().press(0, middle);
        window.touches().release(0, middle);
    }
    // Shared, because the server may still be asked when the test is over.
    const std::shared_ptr<Value> town = std::make_shared<Value>(Value::list());
};

}

// The lesson began anew, and took away the button that the manager was about to press.
TEST_F(AdvisorTest, TheFirstLessonGoesOnWhenTheTownIsLoadedAgain)
{
    // A start without a prepared world leads to the form for the club's name, which has to be
    // filled in before the first lesson can begin.
    start();
    program.loop.advance(3s);
    first<Input>(window.stage())->setText("Bears");
    tap(window.stage(), main().lang.t("lib.general.ok"));
    const auto hint = main().lang.t("tutorial.buildStadium");
    // Waits for the lesson in steps of a second, for at most 20 seconds, so that the test doesn't
    // depend on how long the introduction takes.
    for (int tries = 0; tries < 20 && !find(window.stage(), hint); ++tries)
        program.loop.advance(1s);
    program.loop.advance(1s);
    touchPlot(0);
    // Just long enough for the touch to be handled. The town is then loaded again while the lesson
    // is still reacting to it, which is the moment this test is about.
    program.loop.advance(50ms);
    main().cbuilding->loadBuildings();
    program.loop.advance(1s);
    // Both must survive the load: the selection of the plot and the button that acts on it.
    EXPECT_TRUE(main().cui->main->map.ui().actions().getButton("build")->visible());
    EXPECT_TRUE(main().cui->selectedBuilding);
}

// Tired players aren't marked, so the lesson began a training of a few reserves.
TEST_F(AdvisorTest, TheFirstTrainingWaitsForARestedTeam)
{
    // Wraps the played village, so the players are already tired on the server when the program
    // first loads them.
    host.world = [](server::Office& office) {
        played("village")(office);
        for (const auto& player : office.club->players)
            player->energy = 70;
    };
    start();
    program.loop.advance(5s);
    auto& ui = *main().cui;
    // A lesson left over from the start would be mistaken for the one about training, so it is
    // removed before that one is made due again.
    main().ctutorial->hide();
    main().ctutorial->uncomplete("training");
    ui.showTraining();
    program.loop.advance(2s);
    // There may be no tutorial view at all, which counts as no lesson too.
    EXPECT_FALSE(ui.tutorial() && ui.tutorial()->visible());
}

// A club that has built everything gets advice about its players' salaries.
TEST_F(AdvisorTest, AdvisesOnceAboutSalaries)
{
    play("city");
    auto& ui = *main().cui;
    Team& team = *main().team;
    // A bubble without advice is rolled up.
    const auto isAdvised = [&] { return ui.main->map.ui().advice().mask()->height() > 0; };
    // Pays every player the salary that brings him this morale.
    const auto pay = [&](double moral) {
        // The salaries are written straight into the players, so nobody hears of it until the
        // signal is dispatched. The two seconds then give the bubble time to roll in or out.
        for (const auto& player : team.players)
            player->salary = player->neededSalary(moral);
        team.signalUpdated.dispatch();
        program.loop.advance(2s);
    };
    const auto openAdvice = [&](const std::string& id) {
        // Tapping the advice must lead to the finances. Closing them again brings the map back,
        // where the callers check that the same advice isn't repeated.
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
    // Makes sure that the low morale is the only reason for advice here: if the salaries reached
    // the bonus, they could also count as too high.
    ASSERT_LT(team.salary(), main().cbuilding->getFinanceBonus());
    openAdvice("salariesLow");
    EXPECT_FALSE(isAdvised());

    team.updateBalances({ { "money", 0 } });
    // Every single player now costs as much as the whole bonus, so a team of several is far above
    // it, the opposite of the case before.
    for (const auto& player : team.players)
        player->salary = int(main().cbuilding->getFinanceBonus());
    team.signalUpdated.dispatch();
    program.loop.advance(2s);
    openAdvice("salariesHigh");
    EXPECT_FALSE(isAdvised());
}

// Rested players should train, unless they play soon.
TEST_F(AdvisorTest, AdvisesToTrainAgain)
{
    play("village");
    main().ctutorial->learn("training");
    Team& team = *main().team;
    // Sets the energy of the whole team, announces it and tells whether the advice is on the
    // stage. It changes the team on every call, so the order of the checks matters: the tired team
    // comes first, and the advice has to appear through the rise to 100.
    const auto isAdvised = [&](double energy) {
        for (const auto& player : team.players)
            player->energy = energy;
        team.updateBalances({ { "money", 0 } }); // too little for any other advice
        team.signalUpdated.dispatch();
        program.loop.advance(2s);
        return find(window.stage(), game().lang.t("tutorial.training2")) != nullptr;
    };
    EXPECT_FALSE(isAdvised(80));
    EXPECT_TRUE(isAdvised(100));
}

// As a town grows, the advisor names what is missing next, and shows where to build it.
TEST_F(AdvisorTest, NamesWhatAGrowingTownLacks)
{
    // One stage in the growth of a single town. Buildings and upgrades carry over to the later
    // steps, while money and salaries are set anew in each.
    struct Step {
        const char* advice;
        int place; // where the advice leads
        const char* action;
        std::vector<const char*> built {}; // buildings added since the step before
        bool isRich = false;
        const char* grown = ""; // type of building upgraded since the step before
        double salaries = 0.5; // part of what the players would like
    };
    // The places follow from the order of building. The first step fills positions 0 to 2, so the
    // advice leads to 3; the auctions then take 3, and the next advice leads to 4. After the
    // second snack at 7 the town ends there, so place 8 must first be unlocked, and the step after
    // it builds on the same place.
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
    playInTown();
    auto& map = main().cui->main->map;
    const auto touch = [&](const DisplayObject& object) {
        // Uses an input of its own and dispatches it at once, so the tap reaches the stage without
        // waiting for the window's touches.
        const std::vector<Ref<Stage>> stages { &window.stage() };
        TouchInput input(stages);
        const auto area = object.getBounds(window.stage());
        const Point middle { area.x + area.width / 2, area.y + area.height / 2 };
        input.press(1, middle);
        input.release(1, middle);
        input.dispatch(0);
        program.loop.advance(2s);
    };
    for (const auto& step : steps) {
        SCOPED_TRACE(step.advice);
        for (const auto* const type : step.built)
            add(type, type == std::string("stadium") ? 5 : 1);
        // Takes the list out and fills it again with copies, of which those of the grown type get
        // level 2. Both snacks are upgraded in this way, and the order and positions stay as they
        // were.
        const Value former = std::exchange(*town, Value::list());
        for (Value building : former.items()) {
            if (building["type"].text() == step.grown)
                building.set("level", 2);
            town->push(std::move(building));
        }
        // Half of the maximum is the normal pay. The step that should open the finances goes down
        // to 0.02, which makes the salaries the most pressing matter.
        for (const auto& player : main().team->players)
            player->salary = step.salaries * player->maxSalary;
        // Remembers the town without the extra entry added below. It is restored at the end of the
        // step; otherwise the auctions of the second step would land on position 4 instead of 3.
        const Value built = *town;
        // Gives the town one more entry at the place where the advice should lead. When that place
        // has yet to be unlocked, the server must not list it.
        if (step.action != std::string("unlock"))
            add("");
        main().team->updateBalances({ { "money", step.isRich ? main().team->moneyMax() : 100000 } });
        main().cbuilding->loadBuildings();
        program.loop.advance(2s);
        tap(window.stage(), game().lang.t(std::string("tutorial.") + step.advice));
        program.loop.advance(3s);
        touch(*map.getVBuildingAt(step.place));
        // Stops here when nothing is selected, because the next line reads the selected building.
        ASSERT_TRUE(main().cui->selectedBuilding);
        EXPECT_EQ(main().cui->selectedBuilding->position, step.place);
        EXPECT_TRUE(map.ui().actions().getButton(step.action)->visible());
        // Clears the lesson and the buttons, so that the next step can't pass by what this one
        // left behind.
        main().ctutorial->hide();
        main().cui->hideBuildingActions();
        *town = built;
    }
}

TEST_F(AdvisorTest, AdvisesWhatCanBeDoneNow)
{
    // One independent situation: unlike the steps of the growing town, the buildings are set up
    // from nothing for every case.
    struct Case {
        const char* advice;
        bool isGiven;
        int stadium; // level of the stadium
        std::vector<const char*> others;
        bool isRich = false;
        bool isBeingUpgraded = false;
        int builders = 2;
        bool isPlaying = false;
    };
    // Several rows differ in a single condition, to show what decides. With one builder who is
    // busy at the stadium, the strategy is advised, but the same row with a running match gives no
    // such advice.
    const std::vector<Case> cases {
        { "buildAuctions", false, 2, { "training" } }, // the playbook room comes first
        { "buildAuctions", true, 2, { "strategy", "training" } },
        { "upgradeBank", false, 2, { "strategy", "training" }, true }, // this stadium allows no bank yet
        { "upgradeStadium", true, 1, { "strategy", "training" } },
        { "upgradeStadium", false, 1, { "strategy", "training" }, false, true },
        { "openAuctions", false, 2, { "strategy", "training", "auctions" } }, // something else can be built first
        { "openAuctions", true, 2, { "strategy", "training", "auctions" }, false, true, 1 },
        { "upgradeBank", true, 3, { "strategy", "training" }, true },
        { "openStrategy", true, 2, { "strategy", "training" }, false, true, 1 },
        { "openStrategy", false, 2, { "strategy", "training" }, false, true, 1, true }, // this match ignores a swap
    };
    playInTown();
    Team& team = *main().team;
    // The village has already been played, so these lessons are made open again before their
    // advice can be expected.
    for (const auto* const step : { "openAuctions", "openStrategy", "strategy" })
        main().ctutorial->uncomplete(step);
    for (const auto& each : cases) {
        SCOPED_TRACE(std::string(each.advice) + (each.isGiven ? "" : ", not"));
        *town = Value::list();
        // An end in the future keeps the stadium under work and one builder busy. With builders at
        // 1, nobody is left for other work.
        add("stadium", each.stadium, each.isBeingUpgraded ? TimeUtils::now() + 3600000 : NAN);
        for (const auto* const type : each.others)
            add(type);
        add("");
        team.updateBalances({ { "builders", each.builders } });
        team.updateBalances({ { "money", each.isRich ? team.moneyMax() : 50000 } });
        // Set in every case, also to false, so that a running match doesn't carry over to the next
        // one.
        main().cmatch->matches.back()->running = each.isPlaying;
        main().cbuilding->loadBuildings();
        program.loop.advance(2s);
        main().ctutorial->hide();
        VAdvice& bubble = main().cui->main->map.ui().advice();
        const auto text = game().lang.t(std::string("tutorial.") + each.advice);
        // Lessons and advice share their texts, so only the bubble is searched, not the whole
        // stage. A rolled up bubble may still hold an old text, hence the check of its height.
        EXPECT_EQ(bubble.mask()->height() > 0 && find(bubble, text), each.isGiven);
    }
}

// A skipped lesson starts again neither with the next building nor after a page.
TEST_F(AdvisorTest, ASkippedLessonOnlyReturnsWhenThePlayerAsksForIt)
{
    playInTown();
    for (const auto* const type : { "stadium", "strategy", "training", "snack", "shop" })
        add(type, type == std::string("stadium") ? 3 : 1);
    auto& ui = *main().cui;
    const auto isTaught = [&] { return ui.tutorial() && ui.tutorial()->visible(); };
    main().cbuilding->loadBuildings();
    program.loop.advance(20s);
    // Without a lesson there would be nothing to skip, and the checks below would pass for no
    // reason.
    ASSERT_TRUE(isTaught());
    tap(window.stage(), game().lang.t("lib.general.skip"));
    program.loop.advance(1s);
    EXPECT_FALSE(isTaught());

    // First occasion on which the lesson could return: the buildings are loaded again. The second
    // follows below, when a page is opened and closed.
    main().cbuilding->loadBuildings();
    program.loop.advance(5s);
    EXPECT_FALSE(isTaught());
    ui.showMatchMenu();
    program.loop.advance(2s);
    ui.closeViews();
    program.loop.advance(5s);
    EXPECT_FALSE(isTaught());

    // Stands for the player's own request, which must still work after skipping.
    main().ctutorial->unlockSlot();
    program.loop.advance(5s);
    EXPECT_TRUE(isTaught());
}

// Plots can be bought in any order.
TEST_F(AdvisorTest, LeadsToAPlotThatIsStillForSale)
{
    playInTown();
    add("stadium", 3);
    for (const auto* const type : { "strategy", "training", "snack", "shop", "auctions" })
        add(type);
    // Moves the auctions from position 5 to 6, which leaves a gap at 5. The plot for sale is thus
    // not behind the last building, and the lesson has to find the gap.
    town->at(5).set("position", 6);
    main().team->updateBalances({ { "money", 100000 } });
    main().cbuilding->loadBuildings();
    program.loop.advance(2s);
    tap(window.stage(), game().lang.t("tutorial.unlockSlot"));
    program.loop.advance(2s);
    const auto& lesson = main().cui->tutorial();
    EXPECT_TRUE(lesson && lesson->visible());
    // The map is refreshed while the lesson points at the plot, and the touch must still select
    // that plot afterwards.
    main().cui->refreshBuildingMap(); // an order elsewhere was answered
    touchPlot(5);
    program.loop.advance(1s);
    ASSERT_TRUE(main().cui->selectedBuilding);
    EXPECT_EQ(main().cui->selectedBuilding->position, 5);
}

// An order puts the next lesson off, which then never came if the manager declined to pay for a builder.
TEST_F(AdvisorTest, ALessonComesAfterADeclinedOrder)
{
    playInTown();
    for (const auto* const type : { "stadium", "strategy", "training" })
        add(type);
    // Level 0 with an end in the future is a building under construction. The auctions get
    // position 3 and the snack 4, the numbers used below.
    add("auctions", 0, TimeUtils::now() + C::HOUR);
    add("snack", 0, TimeUtils::now() + C::HOUR);
    auto& ui = *main().cui;
    main().ctutorial->uncomplete("openAuctions");
    main().team->updateBalances({ { "builders", 1 } });
    main().cbuilding->loadBuildings();
    program.loop.advance(2s);
    // Position 2 is the training, whose upgrade dialog stays open while the auctions are finished
    // on the server. The lesson about them becomes due in that time but has to wait.
    ui.showBuildingUpgrade(main().cbuilding->getBuildingAt(2));
    program.loop.advance(1s);
    // Finishes the auctions only. The snack remains under construction and keeps the club's one
    // builder busy, so the order below needs a payment.
    town->at(3).set("level", 1);
    town->at(3).set("buildingTime", NAN);
    main().cbuilding->loadBuildings();
    program.loop.advance(1s);
    main().cbuilding->getBuildingAt(4)->buildingTime = TimeUtils::now() + C::HOUR; // few enough gems to be asked
    first<Button>(*ui.peekDialog<VBuildingDialog>()->buttons)->press();
    program.loop.advance(1s);
    ASSERT_TRUE(ui.peekDialog<VPremiumConfirm>()->visible());
    // Going back declines the payment. No order was placed, so the waiting lesson has to come now.
    ui.backToLastView();
    program.loop.advance(3s);
    const auto& lesson = ui.tutorial();
    EXPECT_TRUE(lesson && lesson->visible() && find(*lesson, game().lang.t("tutorial.openAuctions")));
}

// A payday's bill comes with the club's data, just when the lesson of a page begins.
TEST_F(AdvisorTest, ALessonAndABillTakeTurns)
{
    play("village");
    auto& ui = *main().cui;
    const auto& dialogs = main().display->root()->layerDialogs;
    const auto isTaught = [&] { return ui.tutorial() && ui.tutorial()->visible(); };
    // The delay of the server's answers varies which of the two comes first. The checks accept
    // either order, but never both at once.
    for (const auto late : { 0ms, 1000ms }) {
        main().ctutorial->hide();
        main().ctutorial->uncomplete("training");
        ui.closeViews(false);
        // More than a day passes, so a payday lies in between and its bill arrives with the next
        // data of the club.
        program.clock.moveTo(program.clock.elapsed() + 26h);
        host.cause({ .late = late });
        ui.showTraining();
        program.loop.advance(5s);
        // Exactly one of the two may be there: a lesson without a dialog, or a dialog without a
        // lesson.
        EXPECT_NE(isTaught(), !dialogs.views.empty());
        // Remembers who came first, since the winner is closed next and the other one must follow.
        const bool isBillFirst = !isTaught();
        if (isBillFirst) {
            ui.hideAllDialogs();
        } else {
            main().ctutorial->hide();
            ui.closeViews();
        }
        program.loop.advance(2s);
        // If the bill came first, the lesson is now shown and no dialog is left. Otherwise the
        // bill is open and the lesson gone.
        EXPECT_EQ(isTaught(), isBillFirst);
        EXPECT_EQ(dialogs.views.empty(), isBillFirst);
        ui.hideAllDialogs();
        // Takes the delay away again, so that the next round starts with its own.
        host.endTroubles();
    }
}

// Here the order is fixed: the lesson is already running on the map when the bill arrives, so the
// bill must be held back and not lost.
TEST_F(AdvisorTest, ABillWaitsForALessonOfTheMap)
{
    play("village");
    const auto& dialogs = main().display->root()->layerDialogs;
    main().ctutorial->uncomplete("openTraining");
    main().ctutorial->openTraining();
    program.loop.advance(4s);
    // Asks for the bill directly, without a payday. It may open only once the lesson has been
    // hidden.
    main().cui->showSalariesPayed(1000, 1, 0);
    program.loop.advance(2s);
    EXPECT_TRUE(dialogs.views.empty());
    main().ctutorial->hide();
    program.loop.advance(2s);
    EXPECT_FALSE(dialogs.views.empty());
}

// A bill above the offer would have its "Ok" where "Buy" is.
TEST_F(AdvisorTest, ANewOfferOpensAboveABillThatHasWaited)
{
    play("village");
    auto& ui = *main().cui;
    main().ctutorial->uncomplete("training");
    ui.showTraining();
    program.loop.advance(2s);
    // The bill arrives during the lesson and has to wait, so it is older than the offer prepared
    // below.
    ui.showSalariesPayed(1000, 1, 0);
    program.loop.advance(2s);
    Team& club = *main().team;
    // An offer that still runs for a day, should pop up and hasn't been displayed yet. These
    // values are set while the lesson still holds everything back, so bill and offer become free
    // together.
    club.premiumPackTime = TimeUtils::now() + C::DAY;
    club.premiumPack->item = make<PaymentItem>();
    club.premiumPack->popup = true;
    club.premiumPack->displayed = false;
    main().ctutorial->hide();
    ui.closeViews();
    program.loop.advance(3s);
    const auto& dialogs = main().display->root()->layerDialogs;
    // Both are open, and the offer must be the current one, on top of the bill.
    EXPECT_EQ(dialogs.views.size(), 2);
    EXPECT_EQ(dialogs.current, ui.peekDialog<VPremiumPackDialog>());
}

// A button of the dialog may lead to another page.
TEST_F(AdvisorTest, ALessonThatWaitsForADialogLeavesWithItsPage)
{
    play("village");
    auto& ui = *main().cui;
    main().ctutorial->hide();
    ui.showFinances();
    // The player's dialog opens only 50 ms after the page, before its lesson has begun, so the
    // lesson has to wait for the dialog.
    program.loop.advance(50ms);
    ui.showPlayer(main().team->players.front());
    program.loop.advance(2s);
    // The dialog closes and the page changes without any time in between. The lesson must not use
    // the closed dialog as its cue and appear above the shop.
    ui.hideAllDialogs();
    ui.showShop("heal");
    program.loop.advance(2s);
    EXPECT_FALSE(ui.tutorial() && ui.tutorial()->visible());
}

// The lesson about a construction ends with the work, and leaves later ones alone.
TEST_F(AdvisorTest, ALessonOnlyEndsWithItsOwnBuilding)
{
    playInTown();
    for (const auto* const type : { "strategy", "training" })
        add(type);
    add("snack", 1, TimeUtils::now() + C::HOUR);
    auto& lessons = *main().ctutorial;
    // The view of the lessons may not exist yet, so it is tested before its visibility and text.
    const auto isTaught = [&](const std::string& id) {
        const auto* const overlay = main().cui->tutorial().get();
        return overlay && overlay->visible() && find(window.stage(), game().lang.t("tutorial." + id));
    };
    const auto load = [&] {
        main().cbuilding->loadBuildings();
        program.loop.advance(3s);
    };
    load();
    lessons.accelerateCurrentBuilding();
    program.loop.advance(3s);
    EXPECT_TRUE(isTaught("accelerateBuilding"));
    // The snack at position 2 is finished on the server, and the lesson about speeding it up has
    // lost its subject.
    town->at(2).set("buildingTime", NAN);
    load();
    EXPECT_FALSE(isTaught("accelerateBuilding"));
    // Another lesson starts while no building is under work. Loading the same town again must not
    // end it, although the check for finished work runs once more.
    lessons.trigger("premiumPack", { .target = *main().cui->main });
    load();
    EXPECT_TRUE(isTaught("premiumPack"));
}

// The lesson needs both a free builder and enough money. The first two cases each lack one of
// them, the third has both.
TEST_F(AdvisorTest, ALessonWaitsUntilTheClubCanBuild)
{
    playInTown();
    auto& lessons = *main().ctutorial;
    const std::tuple<const char*, double, double, bool> cases[] { { "all builders work", C::HOUR, 50000, false },
        { "too little money", NAN, 10, false }, { "free to build", NAN, 50000, true } };
    for (const auto& [name, work, money, isTaught] : cases) {
        SCOPED_TRACE(name);
        *town = Value::list();
        // Adding NAN to the present time gives NAN again, which means no work. So the one sum
        // covers the busy and the idle stadium.
        add("stadium", 3, TimeUtils::now() + work);
        add("");
        lessons.uncomplete("buildStrategy");
        main().team->updateBalances({ { "builders", 1 }, { "money", money } });
        main().cbuilding->loadBuildings();
        program.loop.advance(3s);
        const auto* const overlay = main().cui->tutorial().get();
        const auto text = game().lang.t("tutorial.buildStrategy");
        EXPECT_EQ(overlay && overlay->visible() && find(window.stage(), text), isTaught);
    }
}

// An hour before the match the lesson leads to it. With ten minutes left, the request for it gives
// way to the next lesson about building.
TEST_F(AdvisorTest, LeadsToTheFirstMatchUnlessThatIsNear)
{
    playInTown();
    add("stadium");
    add("");
    main().cbuilding->loadBuildings();
    main().team->updateBalances({ { "money", 10 } }); // too little for lessons that nobody starts
    main().ctutorial->uncomplete("buildStrategy");
    program.loop.advance(3s);
    for (const auto& [left, lesson] : { std::pair(C::HOUR, "playFirstMatch"), { 10 * C::MINUTE, "buildStrategy" } }) {
        // Moves the start of the match in the running program only, so the buildings and the rest
        // of the club stay the same in both rounds.
        CMatch::findNextMatch(main().cmatch->matches)->startTime = TimeUtils::now() + left;
        main().ctutorial->playFirstMatch();
        program.loop.advance(5s);
        EXPECT_TRUE(find(window.stage(), game().lang.t(std::string("tutorial.") + lesson))) << lesson;
    }
}

// The advisor also shows what the club can't pay for yet.
TEST_F(AdvisorTest, NobodyIsKeptInADialogWhereHeCantBuild)
{
    playInTown();
    for (const auto* const type : { "stadium", "strategy", "training" })
        add(type);
    auto& lessons = *main().ctutorial;
    // The same lesson runs once without and once with enough money. The dialog may hide its way
    // out only in the second round, where the manager can do what is asked.
    for (const double money : { 10, 50000 }) {
        main().cbuilding->loadBuildings();
        main().team->updateBalances({ { "money", money } });
        lessons.upgradeStadium();
        // Two confirmations lead from the map to the dialog. Each waits three seconds, so that the
        // lesson's current step is ready to be passed.
        for (int touch = 0; touch < 2; ++touch) {
            program.loop.advance(3s);
            lessons.next();
        }
        program.loop.advance(3s);
        const auto dialog = main().cui->peekDialog<VBuildingDialog>();
        // The dialog object alone proves nothing; it must be on the stage before its close button
        // says anything about what the manager sees.
        ASSERT_TRUE(dialog->stage());
        EXPECT_EQ(dialog->close->visible(), money == 10);
        main().cui->hideAllDialogs();
        program.loop.advance(1s);
    }
    // A touch beside the tile that a lesson shows leaves the manager alone with all the others.
    const auto& grounds = *main().cbuilding;
    lessons.hide();
    lessons.uncomplete("buildingDialog");
    // Opens a building's dialog directly, with its lesson due again but not reached by way of the
    // map. The close button has to stay.
    main().cui->showBuildingType(make<Building>(nullptr, 0, 3), grounds.buildingTypes.at("snack"));
    program.loop.advance(1s);
    EXPECT_TRUE(main().cui->peekDialog<VBuildingDialog>()->close->visible());
}

// Goes the same way as the test before with enough money, where the close button is hidden, and
// then skips the lesson inside the dialog.
TEST_F(AdvisorTest, NobodyIsKeptInADialogAfterASkippedLesson)
{
    playInTown();
    for (const auto* const type : { "stadium", "strategy", "training" })
        add(type);
    main().cbuilding->loadBuildings();
    main().team->updateBalances({ { "money", 50000 } });
    auto& ui = *main().cui;
    main().ctutorial->upgradeStadium();
    for (int touch = 0; touch < 2; ++touch) {
        program.loop.advance(3s);
        main().ctutorial->next();
    }
    program.loop.advance(20s);
    tap(window.stage(), game().lang.t("lib.general.skip"));
    ui.hideAllDialogs();
    program.loop.advance(1s);
    // The upgrade is opened by hand this time. What the skipped lesson hid must be visible again,
    // even for another building.
    ui.showBuildingUpgrade(main().cbuilding->getBuildingAt(1));
    program.loop.advance(1s);
    EXPECT_TRUE(ui.peekDialog<VBuildingDialog>()->close->visible());
}

// The tap that the lesson asks for dropped the building on the plot.
TEST_F(AdvisorTest, ALessonEndsAMove)
{
    playInTown();
    // The only builder is busy at the stadium, so the lesson about the strategy stays back until
    // the work is done.
    add("stadium", 3, TimeUtils::now() + C::HOUR);
    add("snack");
    add("");
    main().ctutorial->uncomplete("buildStrategy");
    main().team->updateBalances({ { "builders", 1 }, { "money", 50000 } });
    main().cbuilding->loadBuildings();
    program.loop.advance(3s);
    auto& ui = *main().cui;
    auto& map = ui.main->map;
    // Kept across the load below and compared by identity at the end, so the load has to update
    // these objects and not replace them.
    const auto snack = main().cbuilding->getBuildingAt(1), plot = main().cbuilding->getBuildingAt(2);
    ui.showBuildingActions(snack);
    program.loop.advance(1s);
    first<Button>(map.ui().actions(), [](const Button& each) { return each.name() == "move"; })->press();
    // The test means nothing unless the move has really begun before the lesson arrives.
    ASSERT_TRUE(map.moves());
    // The finished stadium frees the builder, and the lesson starts in the middle of the move.
    town->at(0).set("buildingTime", NAN);
    main().cbuilding->loadBuildings();
    program.loop.advance(5s);
    touchPlot(plot->position);
    program.loop.advance(1s);
    // The snack must still be at its old place, and the touch must have selected the plot instead
    // of dropping the snack there.
    EXPECT_EQ(snack->position, 1);
    EXPECT_EQ(ui.selectedBuilding, plot);
}
