/*
 * Lets whole matches run on a simulated server and checks that the field, the header, the choice
 * of plays and the pages keep up with them. The fixture starts the game in a prepared world,
 * arranges a friendly and attaches a runner, whose field then holds the state that most checks
 * read. Time passes only when a test advances the loop or moves the clock, so a request needs an
 * advance before its result can be read. Moving the clock without the loop imitates a device that
 * sleeps or hangs. Troubles set on the host delay, refuse or damage the replies for a path.
 */
#include "StartTest.h"
#include "Worlds.h"
#include "edition/USStatisticTeam.h"
#include "edition/VUSStrategySelector.h"
#include "game/CReload.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/field/CField.h"
#include "game/field/CMatchRunner.h"
#include "game/field/CTimeline.h"
#include "game/field/Field.h"
#include "game/field/FieldPlayer.h"
#include "game/field/FieldTeam.h"
#include "game/field/VMatchViewer.h"
#include "game/finance/VSalariesPayed.h"
#include "game/league/CLeague.h"
#include "game/match/CMatch.h"
#include "game/match/CStatistics.h"
#include "game/match/VMatchSummary.h"
#include "game/match/VMatches.h"
#include "game/shell/VHeader.h"
#include "game/shell/VMain.h"
#include "game/shell/VNextMatch.h"
#include "game/strategy/CStrategy.h"
#include "game/strategy/StrategyGroup.h"
#include "game/team/CTeam.h"
#include "game/team/Side.h"
#include "runtime/display/Window.h"
#include "runtime/text/Characters.h"

// A match on the real server, while the game watches it.
struct LiveMatchTest : ShownStartTest {
    // The world has to be chosen before SetUp starts the game, which loads its data from it.
    LiveMatchTest() { host.world = played("village"); }
    void SetUp() override
    {
        start();
        program.loop.advance(2s);
        match = arrange();
        // The listener is added before the runner starts, so no end can be missed. It uses this
        // fixture, and the scope, a member too, limits how long it stays connected.
        match->signalEnd.listen(scope, [this] { ++ends; });
        runner = main().cfield->runLiveMatch(match);
    }
    // Arranges a friendly, which begins after 10 seconds.
    Ref<Match> arrange()
    {
        const auto arranged = main().cmatch->playMatch();
        program.loop.advance(1s);
        return arranged.value();
    }
    Value replay()
    {
        const auto loaded = main().cserver->loadReplay(match->matchId);
        program.loop.advance(100ms);
        // A reply that takes longer than 100 ms gives an empty value, so callers should check for
        // a record before they rely on its fields.
        return loaded.resolved() ? loaded.value() : Value();
    }
    // Watches the match until the manager has to choose a play.
    const Field::Choice& waitForChoice()
    {
        main().cfield->showLiveMatch(match);
        // This is a reference into the field of the runner. Callers see the choice change while
        // time goes on, and must not use it once the runner is gone.
        const auto& choice = runner->field->choice;
        // After 180 seconds without a choice the loop gives up, and the caller gets a choice whose
        // groups are empty.
        for (int second = 0; !choice.groups && second < 180; ++second)
            program.loop.advance(1s);
        return choice;
    }
    void playOn(Millis most = 20min)
    {
        // The time is counted in steps of the loop and not read from the clock, so the limit also
        // holds in tests that move the clock. Once the first match has ended, a further call
        // returns at once.
        for (Millis played = 0ms; !ends && played < most; played += 1s)
            program.loop.advance(1s);
    }

    Ref<Match> match;
    Ref<CMatchRunner> runner;
    // Counts the match from SetUp alone. A match that a test arranges later isn't included, even
    // if it is stored in the same member.
    int ends = 0;
    Scope scope;
};

TEST_F(LiveMatchTest, IsShownAsTheServerPlaysIt)
{
    EXPECT_FALSE(match->running);
    program.loop.advance(10s);
    EXPECT_TRUE(match->running);
    // The match counts as running from its start time, but there is nothing to show until the
    // first phase has arrived from the server.
    EXPECT_TRUE(runner->loading);
    program.loop.advance(2500ms);
    EXPECT_FALSE(runner->loading);

    std::vector<std::string> choices;
    runner->field->signalStrategy.listen(scope, [&] {
        const auto& choice = runner->field->choice;
        // Groups mean that the manager has to choose. Time left without groups means that he waits
        // for the other side, and neither means that the pause has ended.
        choices.push_back(choice.groups ? "choose" : choice.left() > 0ms ? "wait" : "over");
        EXPECT_GT(runner->field->phase, 0) << "nobody chooses a kick";
    });
    playOn();
    ASSERT_EQ(ends, 1);
    EXPECT_FALSE(match->running);
    EXPECT_TRUE(runner->disposable);
    EXPECT_GT(std::ranges::count(choices, "choose"), 8);
    // Each pause sends one signal when it begins, either "choose" or "wait", and one "over" when
    // it ends. With 10 choices and 6 waits there are 16 ends among 32 signals.
    EXPECT_EQ(std::ranges::count(choices, "over") * 2, std::ssize(choices));

    const Value told = replay();
    ASSERT_TRUE(told.isRecord());
    EXPECT_EQ(match->dom->replayScore, told["dom"]["score"].number());
    EXPECT_EQ(match->ext->replayScore, told["ext"]["score"].number());
    const MatchPhase last(told["phases"][told["phases"].size() - 1]);
    for (const bool dom : { true, false })
        for (int slot = 0; slot < 11; ++slot) {
            // The time 1e9 lies far behind the end of the last phase, so this gives the places
            // where the players finally stand.
            const Point place = CTimeline::getPlayerCoord(last, dom, slot, 1e9);
            // The home team has index 0 and the guests have index 1, hence the negation.
            const auto& shown = *runner->field->teams[!dom]->players[std::size_t(slot)];
            EXPECT_NEAR(shown.x, place.x, 1e-6) << dom << slot;
            EXPECT_NEAR(shown.y, place.y, 1e-6) << dom << slot;
        }
}

TEST_F(LiveMatchTest, WaitsForTheStartAndContinuesAfterFailures)
{
    // About 9 seconds were left until the start, and now there are about 19. The match must not
    // run after 15 seconds, but has to after 30.
    match->startTime += 10000;
    program.loop.advance(15s);
    EXPECT_FALSE(match->running);
    program.loop.advance(15s);
    // Three replies in a row fail, two with an error status and one with unreadable content. The
    // 40 seconds have to suffice for the retries, and a success must set the count of errors back
    // to 0.
    host.cause({ .path = "/matches/phase", .times = 2, .status = 500 });
    host.cause({ .path = "/matches/phase", .times = 1, .reply = server::Trouble::Malformed });
    program.loop.advance(40s);
    EXPECT_EQ(runner->errors, 0);
    EXPECT_TRUE(match->running);
    EXPECT_GT(runner->field->time, 10000);

    // So many failures outlast the two minutes, and the field stands still in the meantime.
    host.cause({ .path = "/matches/phase", .times = 1000, .status = 500 });
    playOn(2min);
    EXPECT_EQ(ends, 0) << "the match goes on without who can't see it";
    EXPECT_TRUE(runner->loading);
    const double before = runner->field->time;
    host.endTroubles();
    // The 25 seconds have to cover the longest pause between two attempts and still leave more
    // than 5 seconds of play.
    program.loop.advance(25s);
    EXPECT_EQ(runner->errors, 0);
    EXPECT_GT(runner->field->time, before + 5000);
}

TEST_F(LiveMatchTest, ANightWithoutAServerCostsLittle)
{
    program.loop.advance(10s);
    host.goDown();
    program.loop.advance(2h);
    unsigned asked = 0;
    for (auto at = Log::traces().find("request: GET /matches/phase"); at != std::string::npos;
        at = Log::traces().find("request: GET /matches/phase", at + 1))
        ++asked;
    // Two hours are 7200 seconds, so fewer than 400 requests mean at least 18 seconds between them
    // on average. Attempts at a fixed short interval would exceed this.
    EXPECT_LT(asked, 400);
    host.goUp();
    program.loop.advance(5min);
    EXPECT_EQ(ends, 1);
    // The match's field and players are freed, though nobody has watched.
    EXPECT_FALSE(main().cfield->liveMatchRunners.contains(match->matchId));
}

TEST_F(LiveMatchTest, ADeviceThatSleptFindsTheMatchAgain)
{
    program.loop.advance(30s);
    const auto before = runner->field->time;
    // The clock jumps while the loop stands still, so no timer fires in between. The runner has to
    // find its place from the time that has passed, not from the number of its updates.
    program.clock.moveTo(program.clock.elapsed() + 2min);
    program.loop.advance(30s);
    EXPECT_GT(runner->field->time, before + 10000);
    program.clock.moveTo(program.clock.elapsed() + 1h);
    playOn(1min);
    EXPECT_EQ(ends, 1);
}

TEST_F(LiveMatchTest, AMatchBeginsAndGoesOnWhenTheClockOfTheDeviceIsSetBack)
{
    const auto setBack = [this] {
        // This sets back the time of day by an hour. If the start or the progress of the match
        // were taken from it directly, the match would stand still until that hour had passed
        // again.
        program.setClock(program.clock.now() - C::HOUR);
        program.loop.advance(2min);
    };
    setBack();
    EXPECT_TRUE(match->running);
    const auto before = runner->field->time;
    setBack();
    EXPECT_GT(runner->field->time, before + 5000);
}

TEST_F(LiveMatchTest, APlayCanBeChosenThoughTheClockOfTheDeviceIsSetForwards)
{
    program.loop.advance(20s);
    main().cfield->showLiveMatch(match);
    const auto& choice = runner->field->choice;
    for (int second = 0; !choice.groups && second < 180; ++second) {
        // The server is on another computer, whose clock is right.
        const double now = host.now();
        program.setClock(program.clock.now() + C::MINUTE);
        host.store().save("time", "", { { "last", now }, { "ahead", now - program.clock.now() } });
        program.loop.advance(1s);
    }
    EXPECT_TRUE(choice.groups);
}

TEST_F(LiveMatchTest, AMatchIsFollowedThatBeginsDuringAnother)
{
    auto& ui = *main().cui;
    program.loop.advance(40s);
    const auto second = arrange();
    program.loop.advance(20s);
    EXPECT_TRUE(second->running);
    // Nobody has called runLiveMatch for the second match, so the game itself has to give it a
    // runner when it begins.
    ASSERT_TRUE(main().cfield->liveMatchRunners.contains(second->matchId));
    const auto other = main().cfield->liveMatchRunners[second->matchId];
    // Going back and forth between the matches could pile up four fields in the history. The
    // checks at the end need all of them to be gone.
    for (const auto& watched : { match, second, match, second })
        main().cfield->showLiveMatch(watched);
    // The header shows the clock of the first match until that match ends, and then at once that of the second.
    for (int seconds = 0; second->running && seconds < 1200; ++seconds) {
        // The expected clock comes from the runner of the first match while that runs, and from
        // the other one as soon as it has ended. The check is made every second, so a header that
        // switches late is noticed.
        const auto clock = Match::timeString((match->running ? runner : other)->field->time);
        EXPECT_TRUE(find(ui.main->header.nextMatch(), "Watch live (" + clock + ")")) << seconds << " " << clock;
        program.loop.advance(1s);
    }
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(second->running);
    // Nothing leads back to the fields.
    EXPECT_TRUE(ui.pageInFront<VMatchSummary>());
    ui.backToLastView();
    EXPECT_FALSE(ui.pageInFront<VMatchViewer>());
}

TEST_F(LiveMatchTest, TheNextMatchIsAnnouncedBeforeTheScheduleIsLoadedAgain)
{
    const auto& header = main().cui->main->header.nextMatch();
    // The schedule now arrives a minute late, while playOn returns within a second of the end. The
    // next match in the header must therefore come from what the game already knows.
    host.cause({ .path = "/matches", .late = 1min });
    playOn();
    ASSERT_EQ(ends, 1);
    ASSERT_TRUE(header.match());
    EXPECT_GT(header.match()->relativeTime(), 0);
}

TEST_F(LiveMatchTest, TheHeaderIsTappedWhileTheMatchIsUpdated)
{
    program.loop.advance(20s);
    const auto& header = main().cui->main->header.nextMatch();
    const Point edge = header.toStage({ 5, header.h() / 2 });
    window.touches().press(0, edge);
    program.loop.advance(50ms);
    // The update falls between the press and the release. A header that replaced the touched
    // button here would lose the tap.
    match->signalUpdated.dispatch();
    window.touches().release(0, edge);
    program.loop.advance(1s);
    EXPECT_TRUE(main().cui->pageInFront<VMatchViewer>());
}

TEST_F(LiveMatchTest, AMatchOfOthersBeginsAndEndsOnItsPage)
{
    auto& ui = *main().cui;
    Ref<Match> other;
    for (int list = 0; list < 2; ++list) { // each has its own record of the match
        const auto loaded = main().cleague->loadLeagueMatches();
        program.loop.advance(1s);
        // The list must contain a coming match between other clubs, since the result of the search
        // is used without a check.
        other = *std::ranges::find_if(
            loaded.value(), [](const auto& each) { return !each->own() && each->relativeTime() > 0; });
        ui.showMatchSummary(other);
        program.loop.advance(1s);
    }
    // This leads to 5 seconds before the start, and the loop then runs through it. The field has
    // to open by itself from the page of the match.
    program.clock.moveTo(program.clock.elapsed() + Millis(other->relativeTime()) - 5s);
    program.loop.advance(70s);
    EXPECT_TRUE(ui.pageInFront<VMatchViewer>());
    ui.backToLastView();
    program.loop.advance(1s);
    const auto page = ui.pageInFront<VMatchSummary>();
    ASSERT_TRUE(page);
    const auto& timeline = *first<Button>(*page, [](const Button& button) { return button.textLabel() == "Timeline"; });
    EXPECT_TRUE(other->running);
    EXPECT_FALSE(timeline.visible());
    for (int seconds = 0; other->running && seconds < 1200; ++seconds)
        program.loop.advance(1s);
    // The end of the match doesn't show the button at once, since the page gets another second to
    // update.
    program.loop.advance(1s);
    EXPECT_TRUE(timeline.visible());
}

TEST_F(LiveMatchTest, TheListOfLiveMatchesKeepsUpWithThem)
{
    auto& ui = *main().cui;
    ui.showRunningMatches();
    program.loop.advance(2s);
    const auto page = ui.pageInFront<VMatches>();
    EXPECT_TRUE(page->matches().empty());
    program.loop.advance(1min);
    EXPECT_FALSE(page->matches().empty());
    playOn();
    // Right after the end the list still has the match, and a tap on it must lead to the summary
    // instead of starting a new runner.
    tap(window.stage(), match->ext->name());
    program.loop.advance(500ms);
    EXPECT_TRUE(ui.pageInFront<VMatchSummary>());
    EXPECT_FALSE(match->running) << "it doesn't begin again";
    ui.backToLastView();
    program.loop.advance(1s);
    EXPECT_TRUE(page->matches().empty());
}

// The text of the chat only has the names of the clubs.
TEST_F(LiveMatchTest, AMatchFromTheChatShowsItsClubsWithoutAReplay)
{
    const auto told = make<Match>();
    told->matchId = 9999;
    // The start lies one second in the past, so the page treats the match as one that has begun,
    // though no replay exists for its id.
    told->startTime = program.clock.now() - 1000;
    for (const auto& [side, from] : { std::pair(&Match::dom, match->dom), { &Match::ext, match->ext } }) {
        (*told).*side = make<MatchTeam>();
        ((*told).*side)->team = make<Team>();
        ((*told).*side)->team->teamId = from->teamId();
    }
    main().cui->showMatchSummary(told);
    program.loop.advance(1s);
    // The club was made here with nothing but its id, so a level above 0 must have been loaded for
    // the page.
    EXPECT_GT(told->ext->team->level, 0);
}

TEST_F(LiveMatchTest, AHebrewClubStandsOnItsSideOfTheScore)
{
    program.loop.advance(15s);
    match->dom->team->setName("אריות");
    match->ext->team->setName("Owls");
    // The names were set directly on the teams, so the header has to be told to draw them again.
    match->signalUpdated.dispatch();
    // Isolation keeps the right-to-left name from reordering the digits and brackets that follow
    // it, so the home club stays on its side of the score.
    EXPECT_TRUE(find(main().cui->main->header.nextMatch(), isolated("אריות") + " (0-0) Owls"));
}

TEST_F(LiveMatchTest, APlayWhoseCallFailsCanBeCalledAgain)
{
    program.loop.advance(10s);
    match = arrange(); // while the first match goes on
    // The members now point to the second match, so that waitForChoice shows it and reads its
    // field.
    runner = main().cfield->runLiveMatch(match);
    const auto& choice = waitForChoice();
    const auto play = choice.groups().front()->strategies.front();
    // Two replies are cut but only the first tap fails, so a call is sent a second time before it
    // is given up.
    host.cause({ .path = "/matches/selectStrategy", .times = 2, .reply = server::Trouble::Cut });
    for (const bool succeeds : { false, true }) {
        tap(window.stage(), play->name);
        // The play is marked as called at once, before the server answers. After the failure the
        // mark is taken back, so that the play can be tapped again.
        EXPECT_EQ(choice.called, play);
        program.loop.advance(1s);
        EXPECT_EQ(choice.called, succeeds ? play : nullptr);
    }
    // The call was sent several times, but the server must have noted the play just once.
    EXPECT_EQ(host.store().load("contest", toText(match->matchId))["plays"].size(), 1);

    host.cause({ .path = "/matches/selectStrategy", .times = 1, .code = "strategy.notFound" });
    tap(window.stage(), choice.groups().front()->strategies.back()->name);
    program.loop.advance(1s);
    // A refused change returns to the play that was called before, not to none as after the first
    // failure.
    EXPECT_EQ(choice.called, play) << "the server still has the first play";
}

TEST_F(LiveMatchTest, PlaysCanBeCalledUntilTheLastMomentOnASlowLine)
{
    host.cause({ .late = 1s });
    for (int called = 1; called <= 20; ++called) {
        const auto& choice = waitForChoice();
        const auto play = choice.groups().front()->strategies.front();
        // The tap comes 100 ms before the end of the pause, while replies take a second. The call
        // has to count although its answer arrives after the pause is over.
        program.loop.advance(choice.left() - 100ms);
        tap(window.stage(), play->name);
        program.loop.advance(2s);
        EXPECT_EQ(host.store().load("contest", toText(match->matchId))["plays"].size(), called);
    }
    // The computer hangs until the play has begun.
    const auto& choice = waitForChoice();
    const auto play = choice.groups().front()->strategies.front();
    // The clock passes the end of the pause by 5 seconds while the loop stands still, so the tap
    // hits a panel that is still on the stage. It must neither reach the plays on the server nor
    // show an error.
    program.clock.moveTo(program.clock.elapsed() + choice.left() + 5s);
    tap(window.stage(), play->name);
    program.loop.advance(2s);
    EXPECT_EQ(host.store().load("contest", toText(match->matchId))["plays"].size(), 20);
    EXPECT_FALSE(logged("showError:"));
}

// Whoever chooses a play on the last down gives up a kick.
TEST_F(LiveMatchTest, AChoiceInPlaceOfAKickSaysSo)
{
    program.loop.advance(10s);
    main().cfield->showLiveMatch(match);
    std::vector<bool> told, kicked;
    runner->field->signalStrategy.listen(scope, [&] {
        if (runner->field->choice.groups)
            told.push_back(find(window.stage(), "Your team will kick unless you choose a play"));
    });
    playOn();
    const Value phases = replay()["phases"];
    for (std::size_t next = 1; next < phases.size(); ++next)
        if (const Value& ball = phases[next]["ball"]; phases[next - 1]["nextPhase"].number() > 0 && ball["dom"].flag())
            kicked.push_back(std::ranges::any_of(
                ball["actions"].items(), [](const Value& action) { return action["type"] == "kick"; }));
    EXPECT_EQ(told, kicked);
    // Without this, two equal lists that contain no kick at all would pass.
    EXPECT_TRUE(std::ranges::count(told, true));
}

// The manager may change his plans while he has to choose.
TEST_F(LiveMatchTest, ThePresentPlaysAreOffered)
{
    program.loop.advance(10s);
    const auto& choice = waitForChoice();
    // This copies the list, so it still names the plays offered at first after the plan has
    // changed below.
    const auto offered = choice.groups().front()->strategies;
    auto& plans = *main().cstrategy;
    const auto drawn = plans.createCopy(offered.back());
    drawn->name = "Screen left";
    main().cui->showStrategyAdvanced();
    plans.enableStrategy(offered.front(), false);
    plans.saveStrategy(drawn);
    program.loop.advance(1s);
    main().cui->backToLastView();
    program.loop.advance(1s);
    // The panel is looked up after the return to the field, while the same choice still goes on.
    // It has to leave out the disabled play and offer the new one without waiting for the next
    // choice.
    auto& selector = *first<VUSStrategySelector>(window.stage());
    EXPECT_FALSE(find(selector, offered.front()->name));
    EXPECT_TRUE(find(selector, offered.back()->name));
    EXPECT_TRUE(find(selector, drawn->name));
}

TEST_F(LiveMatchTest, AChoiceWithoutPlaysLeavesTheFieldVisible)
{
    auto& plans = *main().cstrategy;
    // The plans have to be loaded before their plays can be disabled one by one.
    plans.getStrategies();
    program.loop.advance(1s);
    for (const auto& play : plans.groups.front()->strategies)
        plans.enableStrategy(play, false);
    // The choice itself still begins when no play is enabled, and only its panel stays hidden.
    ASSERT_TRUE(waitForChoice().groups);
    EXPECT_FALSE(first<VUSStrategySelector>(window.stage())->visible());
}

TEST_F(LiveMatchTest, TheBillOfAPaydayCoversNoChoiceOfAPlay)
{
    waitForChoice();
    main().cui->showSalariesPayed(-500, 1, 2000);
    program.loop.advance(1s);
    EXPECT_FALSE(main().cui->peekDialog<VSalariesPayed>());
    // Showing the field again while it is open doesn't count as leaving it, so the bill still has
    // to wait. It appears after the manager has gone back.
    main().cfield->showLiveMatch(match); // a second time
    program.loop.advance(1s);
    EXPECT_FALSE(main().cui->peekDialog<VSalariesPayed>());
    main().cui->backToLastView();
    program.loop.advance(1s);
    EXPECT_TRUE(main().cui->peekDialog<VSalariesPayed>());
}

TEST_F(LiveMatchTest, APlanThatAnotherDeviceHasDeletedLeavesTheChoice)
{
    auto& plans = *main().cstrategy;
    const auto lost = plans.createStrategyGroup();
    lost->name = "Blitz";
    plans.registerStrategyGroup(lost);
    waitForChoice();
    // The request goes to the server in the manager's name but past the game, whose own list keeps
    // the deleted plan. The game learns of it when the call of a play from this plan is refused.
    host.callAs(main().memberId(), "DELETE /strategy/group", { { "groupId", lost->groupId } });
    tap(window.stage(), "Blitz");
    program.loop.advance(500ms);
    tap(window.stage(), lost->strategies.front()->name);
    program.loop.advance(1s);
    EXPECT_FALSE(find(window.stage(), "Blitz"));
}

TEST_F(LiveMatchTest, WhatTheManagerMayTapStaysUntilTheNextChoice)
{
    auto& plans = *main().cstrategy;
    for (const auto* name : { "Plan A", "Plan B", "Plan C", "Plan D" }) {
        const auto plan = plans.createStrategyGroup();
        plan->name = name;
        plans.registerStrategyGroup(plan);
        program.loop.advance(500ms);
    }
    const auto& choice = waitForChoice();
    const auto offered = choice.groups().front()->strategies.front();
    // Four more plans and five more plays make both lists longer than their visible part, so that
    // there is something to scroll.
    for (int drawn = 0; drawn < 5; ++drawn)
        plans.saveStrategy(plans.createCopy(offered));
    program.loop.advance(1s);
    waitForChoice();
    const auto& selector = *first<VUSStrategySelector>(window.stage());
    auto& tabs = *first<ListOf<StrategyGroup, InfiniteCarousel>>(selector);
    auto& plays = *first<ListOf<Strategy, InfiniteCarousel>>(selector);
    tabs.scrollTo(-tabs.contentW(), 0);
    plays.scrollTo(-plays.contentW(), 0);
    const std::pair places(tabs.content().x(), plays.content().x());
    // The larger of the two positions is below 0 only if both lists have moved. Otherwise the
    // comparison after the reload would prove nothing.
    ASSERT_LT(std::max(places.first, places.second), 0);
    main().creload->reload(Area::Matches, Side::of(main()));
    program.loop.advance(500ms);
    EXPECT_EQ(std::pair(tabs.content().x(), plays.content().x()), places);

    main().cui->closeViews(false);
    program.loop.advance(choice.left() + 1s);
    // Unlike waitForChoice, this lets time pass without opening the field, so the next choice
    // begins while it is closed. The lists then have to start from the beginning.
    for (int second = 0; !choice.groups && second < 180; ++second)
        program.loop.advance(1s);
    waitForChoice();
    EXPECT_EQ(std::pair(tabs.content().x(), plays.content().x()), std::pair(0.0, 0.0));
}

// Every point of the score belongs to a play that scored.
TEST_F(LiveMatchTest, AReplayEndsWithTheScoreAndIsCounted)
{
    program.clock.moveTo(program.clock.elapsed() + 1h);
    playOn(1min);
    const Value told = replay();
    const auto counted = main().cstatistics->analyzeReplay(told);
    EXPECT_NEAR(counted->duration, 90000, 2);
    double yards = 0;
    for (const bool dom : { true, false }) {
        const auto& side = static_cast<USStatisticTeam&>(counted->side(dom));
        yards += side.yards;
        // Two touchdowns, a field goal and a conversion give 12 + 3 + 1 = 16 points. Conversions
        // for two points are kept with the players and are added in the loop below.
        unsigned points = 6 * side.touchdowns() + 3 * side.fieldgoals() + side.conversions() + 2 * side.safeties();
        for (const auto& player : side.players)
            points += 2 * static_cast<USStatisticPlayer&>(*player).twoPointsConversions;
        EXPECT_EQ(points, told[dom ? "dom" : "ext"]["score"].number()) << dom;
        EXPECT_GT(side.plays, 5);
        EXPECT_GT(side.ballPossessionTime, 15000);
        EXPECT_GT(side.passSuccessRate(), 0.3);
        EXPECT_LE(side.passSuccessRate(), 1);
    }
    EXPECT_GT(yards, 60);

    main().cfield->showReplay(match, told, counted);
    program.loop.advance(100ms);
    const auto whole = main().cfield->timeline;
    ASSERT_TRUE(whole && whole->active());
    whole->pause();
    main().cmatch->getMatches(true);
    program.loop.advance(1s);
    // A replay counts its score up from 0 as it goes on. Loading the schedule in the middle of it
    // must not put the final score there.
    EXPECT_EQ(match->dom->replayScore + match->ext->replayScore, 0);
    whole->play();
    whole->setProgress(0.7);
    program.loop.advance(100ms);
    // Jumping back from 0.7 to 0.2 has to undo what was already shown, and the replay must go on
    // from there without being started again.
    whole->setProgress(0.2);
    program.loop.advance(10s);
    EXPECT_TRUE(whole->active());
    whole->setTimeScale(4);
    program.loop.advance(5min);
    EXPECT_EQ(whole->progress(), 1);
    EXPECT_EQ(match->dom->replayScore, told["dom"]["score"].number());
    EXPECT_EQ(match->ext->replayScore, told["ext"]["score"].number());
}

TEST_F(LiveMatchTest, AReplayGoesOnAfterAnotherOne)
{
    program.clock.moveTo(program.clock.elapsed() + 1h);
    playOn(1min);
    const Value told = replay();
    std::vector<Ref<Timeline>> watched;
    for (int i = 0; i < 2; ++i) {
        // Each round puts a summary and a field on top of the pages before, so the second replay
        // covers the first.
        main().cui->showMatchSummary(match, told);
        program.loop.advance(1s);
        main().cfield->showReplay(match, told);
        program.loop.advance(1s);
        watched.push_back(main().cfield->timeline);
    }
    EXPECT_FALSE(watched[0]->active()) << "one plays at a time";
    // The first step leaves the second field and the next one its summary, which brings back the
    // first field. Its timeline becomes the current one again but stays paused until it is played.
    for (int i = 0; i < 2; ++i) {
        main().cui->backToLastView();
        program.loop.advance(1s);
    }
    ASSERT_EQ(main().cfield->timeline, watched[0]);
    EXPECT_FALSE(watched[1]->active());
    watched[0]->play();
    program.loop.advance(1s);
    EXPECT_TRUE(watched[0]->active());
}
