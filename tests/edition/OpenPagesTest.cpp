/*
 * Checks that pages and dialogs which are already open follow what changes behind them: time that
 * passes, calls of another manager, and other devices of the same manager. The fixture starts the
 * game in a played world and has helpers to let time pass, to act as the other manager and to
 * search the stage for visible texts. A test opens a page, changes something on the server or
 * moves the clock, runs the loop, and looks at the stage, the game's objects or the store. The
 * game reacts only while the loop runs, so the length of each wait is part of the test.
 */
#include "StartTest.h"
#include "Tap.h"
#include "Worlds.h"
#include "core/ObscenityFilter.h"
#include "core/TimeUtils.h"
#include "framework/MiniGameDisplay.h"
#include "framework/view/VMiniGameDialogConfirm.h"
#include "framework/view/VMiniGameDisplayRoot.h"
#include "framework/view/VMiniGameLoading.h"
#include "game/C.h"
#include "game/CReload.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/challenge/Challenge.h"
#include "game/challenge/VChallenge.h"
#include "game/cup/HCup.h"
#include "game/cup/VHCup.h"
#include "game/field/Field.h"
#include "game/field/FieldPlayer.h"
#include "game/field/FieldTeam.h"
#include "game/guild/CChat.h"
#include "game/guild/CGuild.h"
#include "game/guild/VGuildEditor.h"
#include "game/league/CLeague.h"
#include "game/league/VLeague.h"
#include "game/market/CGears.h"
#include "game/market/PremiumPack.h"
#include "game/market/VGears.h"
#include "game/match/CMatch.h"
#include "game/match/VMatches.h"
#include "game/player/VPlayerDialog.h"
#include "game/shell/VMain.h"
#include "game/shell/VNextMatch.h"
#include "game/strategy/CStrategy.h"
#include "game/strategy/VStrategyAdvanced.h"
#include "game/strategy/VStrategyDetails.h"
#include "game/strategy/VStrategyEditor.h"
#include "game/strategy/VStrategySettings.h"
#include "game/team/CTeam.h"
#include "game/team/Side.h"
#include "game/team/Team.h"
#include "game/team/VTeam.h"
#include "game/tournament/CTournament.h"
#include "game/tournament/TournamentEvent.h"
#include "game/training/VTraining.h"
#include "game/war/WarTeam.h"
#include "game/worldcup/CWorldCup.h"
#include "game/worldcup/VWorldCupAuctions.h"
#include "runtime/display/Keyboard.h"
#include "server/competition/WorldCups.h"
#include "server/office/Office.h"
#include "services/device/DeviceAPI.h"
#include "ui/Button.h"
#include "ui/Input.h"
#include "ui/Slider.h"

#include <SDL2/SDL_events.h>

namespace {

// Pages that show what changes without the manager.
struct OpenPagesTest : ShownStartTest {
    OpenPagesTest() { host.world = played("nation"); }
    void SetUp() override
    {
        start();
        program.loop.advance(3s);
    }
    // Lets time pass at once, as on a device that sleeps.
    void sleep(Millis span)
    {
        // The clock jumps without running the loop, so nothing in the game happens in between. The
        // minute afterwards gives the game time to notice and to load. It also counts: sleep(1h)
        // takes 1 h and 1 min.
        program.clock.moveTo(program.clock.elapsed() + span);
        program.loop.advance(1min);
    }
    // Taps a place of the stage, and does something else before the finger lifts.
    void touch(Point place, const std::function<void()>& meanwhile = [] { })
    {
        // The finger is lifted at the place where it was pressed, even if meanwhile() has rebuilt
        // the page there.
        window.touches().press(0, place);
        program.loop.advance(50ms);
        meanwhile();
        window.touches().release(0, place);
    }
    // Makes a call as another manager on the same server.
    Value mate(const char* call, const Value& fields = {})
    {
        // The device id is the same in each call, so all calls act as one and the same manager. A
        // guild that he joins in one call can be left in the next.
        const Value member = host.callAs("", "POST /connect", { { "deviceId", "mate" } });
        return host.callAs(std::string(member["memberId"].text()), call, fields);
    }
    // Founds a guild, which the other manager joins.
    Ref<Guild> foundGuild()
    {
        // The game isn't told that the other manager has joined. A test that needs him in
        // guild->teams has to load the guild first.
        const auto founded = main().cguild->createGuild("Night Owls");
        program.loop.advance(1s);
        mate("POST /guilds/join", { { "guildId", founded.value()->guildId } });
        return founded.value();
    }
    // Opens the editor of a guild that the other manager leads.
    void editGuild()
    {
        // This may be called again in a test. If the manager is still in the guild, he only gets
        // the right anew, for instance after it was taken from him.
        if (!main().team->guild) {
            main().cguild->joinGuild(main().cguild->handleGuild(mate("PUT /guilds", { { "name", "Night Owls" } })));
            program.loop.advance(1s);
        }
        // The right is given on the server, so the guild must be loaded before the editor opens,
        // or the game would still take him for a plain member.
        mate("POST /guilds/rights", { { "teamId", main().team->teamId }, { "right", int(GuildTeam::ADMIN) } });
        main().cguild->loadGuild();
        program.loop.advance(1s);
        main().cui->showGuildEditor(main().team->guild);
        program.loop.advance(1s);
    }
    void describeGuild(const std::string& text)
    {
        // Expects the description to be the first text area on the stage, so the editor must be
        // open. The signal is dispatched by hand, as if the text had been typed.
        auto& description = *first<TextArea>(window.stage());
        description.setText(text);
        description.signalChange.dispatch();
    }
    // Agrees to the question in front.
    void accept()
    {
        // A confirm dialog must be in front already: the cast isn't checked, and the dialog is
        // used at once. Tests therefore run the loop before they call this.
        static_cast<VMiniGameDialogConfirm&>(*main().display->root()->layerDialogs.current).accept->click();
    }
    // The list that the page in front shows.
    static InfiniteList* listIn(Group& page)
    {
        // Lists of hidden tabs are passed over. The result is null if the page shows no list.
        return first<InfiniteList>(page, [](const InfiniteList& list) { return list.visible(); });
    }
    static bool isShown(const DisplayObject& object)
    {
        // An object's own flag doesn't tell whether something above it is hidden, so the question
        // goes up through all parents until one has none.
        return object.visible() && (!object.parent() || isShown(*object.parent()));
    }
    bool shows(const std::string& part)
    {
        // A part of a text is enough: "(2/4)" is found in "Starts in 1h 5m (2/4)". Texts that are
        // still on the stage but hidden with their page don't count.
        return first<TextBox>(window.stage(),
            [&](const TextBox& box) { return box.text().find(part) != std::string::npos && isShown(box); });
    }
    // Returns the manager's national team. If he leads none, he gets one for a world cup that begins now.
    Ref<Team> leadNation()
    {
        // The + turns the lambda into a plain function pointer, so it can't capture anything and
        // takes all it needs from the office.
        static const auto call = server::Office::call(
            "POST", "/worldcup/enter", +[](server::Office& office) {
                // Entering only without a nation lets a test call leadNation() again and again, as
                // the screens of EachButtonWorksAfterASleep do.
                if (!server::WorldCups::nationOf(office.store(), office.club->teamId))
                    server::WorldCups(office).enter();
            });
        // The call isn't added to the host. It is answered right here in a session of the manager,
        // and the game learns of the nation only from loadWorldCup() below.
        server::Session session { host, host.store(), host.now(), main().memberId() };
        host.store().atomically([&] { return call.answer(session, Value::record()); });
        main().cworldcup->loadWorldCup();
        program.loop.advance(1s);
        return main().cworldcup->team;
    }
    // The page of a cup closes when the cup is over, and doesn't open any more.
    void checkCup(Ref<Team> team)
    {
        auto& ui = *main().cui;
        // A null team is simply passed on, as the test of OpenCupTest does.
        ui.showHCup(team);
        program.loop.advance(1s);
        EXPECT_TRUE(ui.pageInFront<VHCup>());
        sleep(14 * 24h);
        EXPECT_FALSE(ui.pageInFront<VHCup>());
        ui.showHCup(team);
        program.loop.advance(1s);
        EXPECT_FALSE(ui.pageInFront<VHCup>());
    }
};

struct OpenCupTest : OpenPagesTest {
    // This runs after the base constructor and before SetUp(), so the game starts in this world
    // instead of "nation".
    OpenCupTest() { host.world = played("champion"); }
};

}

// Whoever comes back after a while finds the screen that he has left. Each of its buttons must do something that is
// still possible, or say truly why not.
TEST_F(OpenPagesTest, EachButtonWorksAfterASleep)
{
    auto& ui = *main().cui;
    const auto& dialogs = main().display->root()->layerDialogs;
    // The screens of the nation call leadNation() each time they open. Every round moves the clock
    // by ten days, so the cup of an earlier round may be over.
    const std::pair<const char*, Fn<void()>> screens[] {
        { "games", [&] { ui.showMatchMenu(); } },
        { "league", [&] { ui.showLeague(); } },
        { "tournaments", [&] { ui.showTournament(); } },
        { "private tournament", [&] { ui.showJoinCustomTournament(); } },
        { "war", [&] { ui.showWar(); } },
        { "national line-up", [&] { ui.showStrategies(0, leadNation()); } },
        { "national training", [&] { ui.showTraining(leadNation()); } },
    };
    // Each round opens the screen anew and presses one of its buttons. The count starts at 1 to
    // allow a first round, which then finds the real number: with three buttons, the rounds are 0,
    // 1 and 2.
    for (const auto& [name, open] : screens)
        for (std::size_t at = 0, count = 1; at < count; ++at) {
            open();
            program.loop.advance(1s);
            // A dialog lies over the page, so only its buttons can be reached. The reference keeps
            // the screen alive even if the game closes it after the jump.
            const Ref<Container> left = dialogs.current ? dialogs.current : ui.main->views.current;
            program.clock.moveTo(program.clock.elapsed() + 10 * 24h);
            // Little time passes between waking up and the press, as with a manager who taps at
            // once on what he still sees.
            program.loop.advance(100ms);
            std::vector<Ref<Button>> buttons;
            // The search serves as a walk through all buttons here. The predicate always returns
            // false, so it never stops at one, and collects those that can be pressed.
            first<Button>(*left, [&](const Button& button) {
                if (button.enabled() && isShown(button))
                    buttons.emplace_back(const_cast<Button*>(&button));
                return false;
            });
            count = buttons.size();
            // The number of buttons can differ from round to round. If there are fewer now,
            // nothing is pressed and the loop ends.
            if (at < count)
                buttons[at]->press();
            program.loop.advance(1s);
            // Any of these errors would mean that the button has asked for something that is gone,
            // or that makes no sense any more.
            for (const auto* const code :
                { "team.notFound", "player.notFound", "strategy.notFound", "request.invalidData", "unknownError" })
                ASSERT_FALSE(shows(main().lang.t(std::string("error.") + code))) << name << ", button " << at;
            ui.hideAllDialogs();
            ui.closeViews(false);
            program.loop.advance(1s); // until the dialogs are gone
        }
}

TEST_F(OpenPagesTest, AListStaysWhereItIsReadWhenItIsLoadedAnew)
{
    auto& ui = *main().cui;
    const auto check = [&](Group& page) {
        program.loop.advance(3s);
        auto* const list = listIn(page);
        ASSERT_TRUE(list);
        EXPECT_LT(list->content().y(), 0) << "it opens at the next match";
        // This place differs from the one where the list opened, so a page that is set up afresh
        // by the reload would give itself away by its y.
        list->scrollTo(0, -100);
        main().creload->reload(Area::Team | Area::Matches | Area::League, Side::of(main()));
        program.loop.advance(3s);
        EXPECT_EQ(list->content().y(), -100);
    };
    ui.showSchedule();
    check(*ui.peekDialog<VMatches>());
    ui.showLeague(nullptr, VLeague::Matches);
    check(*ui.peekDialog<VLeague>());
}

TEST_F(OpenPagesTest, AFingerThatRestsOnAButtonDecidesNothingForWhatCameMeanwhile)
{
    auto& ui = *main().cui;
    const auto act = [&](const char* call, const Value& fields) { host.callAs(main().memberId(), call, fields); };
    const auto club = [&] { return host.store().load("club", toText(main().team->teamId)); };
    // Set when the second case opens its page and read when it makes its change, so open has to
    // run before change.
    const VChallenge* rival = nullptr;
    const struct {
        const char* button;
        std::function<void()> open, change;
    } cases[] {
        { "Buy", [&] { ui.showGears(VGears::SHOP); }, [&] { act("POST /gears/shop/refresh", { { "force", true } }); } },
        { "Challenge",
            [&] {
                ui.showChallenges();
                program.loop.advance(2s);
                rival = first<VChallenge>(window.stage(), [](const VChallenge& each) { return each.touchable(); });
                // Opens the challenge, on whose page the "Challenge" button is looked for below.
                touch(rival->toStage({}));
            },
            [&] { act("POST /challenges/start", { { "teamId", rival->challenge()->teamId() } }); } },
    };
    for (const auto& [name, open, change] : cases) {
        SCOPED_TRACE(name);
        open();
        program.loop.advance(2s);
        const auto* const button = first<Button>(
            window.stage(), [&](const Button& each) { return each.textLabel() == name && isShown(each); });
        ASSERT_TRUE(button);
        // While the finger rests, the server renews the offers or starts the challenge, and the
        // reload has 2 s to change the page under it. The finger then lifts from a button that may
        // stand for something else.
        touch(button->toStage({ 20, 20 }), [&] {
            change();
            // The complement of None covers every area, so whatever the page shows is loaded anew.
            main().creload->reload(~Area::None, Side::of(main()));
            program.loop.advance(2s);
        });
        // This includes what change() did on the server. The loop hasn't run since the finger was
        // lifted, so a purchase set off by it would show only in the second reading.
        const auto before = club();
        program.loop.advance(2s);
        EXPECT_EQ(club(), before);
        ui.hideAllDialogs();
    }
}

TEST_F(OpenPagesTest, NewSalariesAreSavedWhileTheClubIsLoadedAnew)
{
    main().cui->showFinances();
    program.loop.advance(2s);
    const auto& slider = *first<Slider>(window.stage(), [](const Slider& each) { return isShown(each); });
    // Touches the slider 20 units before its right end, to choose salaries that differ from the
    // present ones.
    touch(slider.toStage({ slider.w() - 20, slider.h() / 2 }));
    program.loop.advance(2s);
    const auto* const save = first<Button>(window.stage(), [](const Button& each) { return each.name() == "save"; });
    // The reload comes between press and release and may set the page up again. The release must
    // still count as a click on the button, and the chosen salaries must not be lost.
    touch(save->toStage({ 20, 20 }), [&] {
        main().creload->reload(Area::Team, Side::of(main()));
        program.loop.advance(1s);
    });
    program.loop.advance(1s);
    EXPECT_GT(main().team->changeSalaryTime, TimeUtils::now());
}

TEST_F(OpenPagesTest, APrivateTournamentTellsWhenItStartsAndWhoHasJoined)
{
    int joined = 1;
    // This call takes the place of the server's own one. It reads joined by reference, so that
    // raising the variable changes the next answer. The start time of 65 minutes is the "1h 5m"
    // looked for below.
    const server::Call calls[] { { "GET", "/tournaments", [&](server::Session&, const Value&) {
                                      return Value { { "steps", Value::list() }, { "nbTeams", joined },
                                          { "maxTeams", 4 }, { "code", "BEARS7" }, { "startTime", 65 * C::MINUTE } };
                                  } } };
    host.add(calls);
    // Set by hand, because nobody has really joined; only the answer above describes the
    // tournament.
    main().team->inTournament = true;
    main().cui->showTournament();
    program.loop.advance(2s);
    EXPECT_TRUE(shows("BEARS7"));
    EXPECT_TRUE(shows("Starts in 1h 5m (1/4)"));
    joined = 2;
    // The test asks for nothing here, so the open page has to load the tournament again by itself
    // within 15 s.
    program.loop.advance(15s);
    EXPECT_TRUE(shows("(2/4)"));
}

TEST_F(OpenPagesTest, ASpecialTournamentCanBeJoinedAsSoonAsItIsAnnounced)
{
    const auto title = main().lang.t("tournament.event.title"),
               question = main().lang.t("tournament.action.join.confirm");
    // Without the event, the club is in the state before the announcement. The reload below brings
    // the event back from the server.
    main().team->tournamentEvent = nullptr;
    main().cui->showTournament();
    program.loop.advance(1s);
    EXPECT_FALSE(shows(title));
    main().creload->reload(Area::Team, Side::of(main()));
    program.loop.advance(3s);
    tap(window.stage(), title);
    program.loop.advance(1s);
    EXPECT_TRUE(shows(question));
    tap(window.stage(), main().lang.t("lib.general.cancel"));
    program.loop.advance(1s);
    main().team->tournamentEvent = nullptr; // it has just begun
    // No signal went with the change, so the title may still be there to be tapped. The tap must
    // not lead to the question, and the title has to go.
    tap(window.stage(), title);
    program.loop.advance(1s);
    EXPECT_FALSE(shows(question) || shows(title));
}

TEST_F(OpenPagesTest, WhoLeavesASpecialTournamentBeforeItsStartSeesHisGemsAgain)
{
    const int gems = main().team->premium();
    main().ctournament->joinTournament(main().team->tournamentEvent->code);
    program.loop.advance(2s);
    // Makes sure that joining did cost gems; otherwise the last check would prove nothing.
    EXPECT_LT(main().team->premium(), gems);
    main().ctournament->leaveTournament();
    program.loop.advance(2s);
    EXPECT_EQ(main().team->premium(), gems);
}

TEST_F(OpenPagesTest, WhoWasAskedBeforeTheStartDoesNotLeaveASpecialTournamentThatHasBegun)
{
    const auto event = main().team->tournamentEvent;
    main().ctournament->joinTournament(event->code);
    // The clock stops 70 s before the start and sleep() adds a minute, so 10 s are left. The
    // question opens after two of them and is accepted ten seconds later, about 2 s after the
    // start.
    sleep(Millis(event->relativeTime()) - 70s);
    main().cui->hideAllDialogs();
    main().cui->showTournament();
    program.loop.advance(2s);
    EXPECT_TRUE(shows("Starts within 1m"));
    tap(window.stage(), main().lang.t("tournament.action.leave"));
    program.loop.advance(10s);
    accept();
    program.loop.advance(2s);
    // The agreement came too late, so he must still be in the tournament.
    EXPECT_TRUE(main().team->inTournament);
}

TEST_F(OpenPagesTest, ATournamentJoinedOnAnotherDeviceIsNotLeftUnasked)
{
    main().ctournament->joinTournament();
    program.loop.advance(1s);
    // After five days, the page opens with the tournament that he joined at first, which ended
    // long ago.
    sleep(5 * 24h);
    main().cui->showTournament();
    program.loop.advance(2s);
    // These calls go to the server without the controller, so the open page knows nothing of the
    // new tournament. Its button must not leave that one without the question.
    main().cserver->leaveTournament();
    main().cserver->joinTournament();
    program.loop.advance(1s);
    main().cui->hideAllDialogs(); // his books of these days
    tap(window.stage(), main().lang.t("tournament.action.leave"));
    program.loop.advance(1s);
    EXPECT_TRUE(shows(main().lang.t("tournament.action.leave.confirm")));
}

TEST_F(OpenPagesTest, NobodyBuysTheNextSpecialOfferForThisOne)
{
    const auto title = main().lang.t("shop.premiumPack.title");
    auto& pack = *main().team->premiumPack;
    // The offer runs for another day, so the dialog can't close merely because its time is up.
    main().team->premiumPackTime = TimeUtils::now() + C::DAY;
    pack.fromJSON({ { "name", "receiver" }, { "price", "9.99" } }, {});
    main().cui->showPremiumPack();
    program.loop.advance(1s);
    EXPECT_TRUE(shows(title));
    // The same object takes over the data of the next offer. A dialog that only holds the object
    // would sell the pack for 19.99 after it has shown 9.99, so it has to close.
    pack.fromJSON({ { "name", "promotion" }, { "price", "19.99" } }, {});
    program.loop.advance(1s);
    EXPECT_FALSE(shows(title));
}

TEST_F(OpenPagesTest, TheWarThatAnotherMemberBeginsShows)
{
    const auto guilds = main().cguild->loadRecommended();
    program.loop.advance(1s);
    main().cguild->joinGuild(guilds.value().front());
    program.loop.advance(1s);
    Value state = nullptr;
    // The answer reads state at each request. As long as it is null there is no war, and the page
    // tells that the manager isn't the one to begin it.
    const server::Call calls[] { { "GET", "/guilds/war",
        [&](server::Session&, const Value&) { return Value { { "state", state }, { "endTime", C::HOUR } }; } } };
    host.add(calls);
    main().cui->showWar();
    program.loop.advance(2s);
    EXPECT_TRUE(shows(game().lang.t("war.notAdmin")));
    state = "wait";
    // Nothing signals the new state, so the page has to ask the server again within these 15 s.
    program.loop.advance(15s);
    EXPECT_FALSE(shows(game().lang.t("war.notAdmin")));
    EXPECT_TRUE(shows(game().lang.t("war.state.wait.description")));
}

TEST_F(OpenPagesTest, WhoeverJoinsAGuildDuringItsWarIsPromisedNoReward)
{
    const auto guilds = main().cguild->loadRecommended();
    program.loop.advance(1s);
    const auto guild = guilds.value().front();
    mate("POST /guilds/join", { { "guildId", guild->guildId } });
    // The order matters: the war is asked for by a member before the manager joins, so that he
    // comes to a guild with a war under way.
    mate("GET /guilds/war");
    main().cguild->joinGuild(guild);
    program.loop.advance(1s);
    main().cui->showWar();
    program.loop.advance(1s);
    tap(window.stage(), main().lang.t("war.tab.rewards"));
    program.loop.advance(1s);
    EXPECT_FALSE(shows(main().lang.t("tutorial.upgradeGuild")));
}

TEST_F(OpenPagesTest, AGuildShowsWhoHasJoined)
{
    const auto founded = main().cguild->createGuild("Night Owls");
    program.loop.advance(1s);
    main().cui->showGuild(founded.value());
    program.loop.advance(1s);
    EXPECT_TRUE(shows("Clubs: 1/30"));
    main().cserver->inviteGuild(3000);
    program.loop.advance(1s);
    // The club of the id 3000 was invited through the server alone, so the game's guild still has
    // one member until this reload.
    main().creload->reload(Area::Team, Side::of(main()));
    program.loop.advance(3s);
    EXPECT_TRUE(shows("Clubs: 2/30"));
    // This is the guild object that the page was opened with. It has to grow itself; a new object
    // in its place would leave the page with the old list.
    EXPECT_EQ(founded.value()->teams.size(), 2u);
    mate("POST /guilds/join", { { "guildId", founded.value()->guildId } });
    // This time not even a reload is requested, so the page has to notice the third club by
    // itself.
    program.loop.advance(15s);
    EXPECT_TRUE(shows("Clubs: 3/30"));
    EXPECT_EQ(founded.value()->teams.size(), 3u);
}

TEST_F(OpenPagesTest, AnAdminOfAGuildKeepsWhatAnotherOneHasChanged)
{
    const int gems = main().team->premium();
    // The word makes the first attempt to save fail, so that the editor has to save twice, each
    // time after a change by the other manager.
    main().obscenity.addWords({ "darn" });
    editGuild();
    // The editor is open already and still holds the former name and settings. It must not send
    // them back along with the description.
    mate("POST /guilds", { { "name", "Day Owls" }, { "isPublic", true }, { "pointsRequired", 5000 } });
    describeGuild("A darn good guild");
    tap(window.stage(), main().lang.t("guild.action.save"));
    program.loop.advance(1s);
    EXPECT_TRUE(shows(main().lang.t("error.obscenity")));
    program.loop.enter([&] { window.pressKey({ .code = Key::ESCAPE }); }); // closes the message
    // The next attempt is made when he leaves the page.
    mate("POST /guilds", { { "name", "Noon Owls" }, { "isPublic", true }, { "pointsRequired", 6000 } });
    describeGuild("A good guild");
    // The manager leaves with an unsaved description, so the game asks, and accept() below agrees
    // to save it.
    main().cui->backToLastView();
    program.loop.advance(1s);
    accept();
    program.loop.advance(2s);
    EXPECT_FALSE(main().cui->pageInFront<VGuildEditor>());
    // The other manager asks the server, so the result doesn't depend on what this game believes.
    const Value saved = mate("GET /guilds");
    // Only the description comes from the editor. The name and the points are those of the second
    // change, which the editor never showed.
    EXPECT_EQ(saved["description"], "A good guild");
    EXPECT_EQ(saved["name"], "Noon Owls");
    EXPECT_EQ(saved["pointsRequired"], Value(6000));
    // No gems may be taken for a name that the manager hasn't touched.
    EXPECT_EQ(main().team->premium(), gems);
}

TEST_F(OpenPagesTest, WhoeverMayNoLongerEditTheGuildIsToldOnceAndLeavesItsEditor)
{
    // In the first round he stays in the guild as a plain member, so editGuild() only has to give
    // him the right again for the second.
    for (const int right : { int(GuildTeam::MEMBER), CGuild::EXCLUDED }) {
        SCOPED_TRACE(right);
        editGuild();
        describeGuild("A good guild");
        // The editor is open and filled in when the right is taken, so the game learns of it only
        // from the refusal.
        mate("POST /guilds/rights", { { "teamId", main().team->teamId }, { "right", right } });
        tap(window.stage(), main().lang.t("guild.action.save"));
        program.loop.advance(2s);
        EXPECT_FALSE(main().cui->pageInFront<VGuildEditor>());
        main().cui->backToLastView(); // closes the message
        program.loop.advance(1s);
        // A second dialog under the closed one would mean that he was told twice, for example once
        // for the refusal and once for leaving the editor.
        EXPECT_FALSE(main().display->root()->layerDialogs.current);
        // A plain member is back at a guild that he can leave. Whoever was excluded must not see
        // that button any more.
        EXPECT_EQ(shows(main().lang.t("guild.action.leave")), right != CGuild::EXCLUDED);
    }
}

TEST_F(OpenPagesTest, ANewcomerBecomesAMemberThoughACaptainLooksAtHisTitle)
{
    const auto guild = foundGuild();
    main().cguild->loadGuild();
    program.loop.advance(1s);
    // The other manager has joined last, so he is the last one in the list.
    main().cui->showGuildRightDialog(guild->teams.back());
    // The title of the newcomer changes on the server while the dialog still shows the one from
    // before.
    sleep(11min);
    tap(window.stage(), main().lang.t("lib.general.ok"));
    program.loop.advance(1s);
    // The second entry is the other manager, after the founder. Pressing Ok without a choice must
    // not write back the title with which the dialog opened.
    EXPECT_EQ(mate("GET /guilds")["teams"][1]["guildTitle"], Value(int(GuildTeam::MEMBER)));
}

TEST_F(OpenPagesTest, AMemberMayLeaveWhileACaptainLooksAtHisTitle)
{
    const auto guild = foundGuild();
    main().cguild->loadGuild();
    program.loop.advance(1s);
    main().cui->showGuildRightDialog(guild->teams.back());
    mate("POST /guilds/leave");
    // After this load the member is no longer in the guild's list, but the dialog still refers to
    // him.
    main().cguild->loadGuild();
    program.loop.advance(1s);
    sleep(11min); // the game forgets clubs that it no longer needs
    // The kick must still reach the server, which refuses it because the club has left. The game
    // has to show this refusal even though it may have dropped the club.
    tap(window.stage(), main().lang.t("guild.action.kick"));
    program.loop.advance(1s);
    accept();
    program.loop.advance(1s);
    EXPECT_TRUE(shows(main().lang.t("error.guild.notMember")));
}

TEST_F(OpenPagesTest, AMemberMayLeaveWhileACaptainLooksForASubstitute)
{
    const auto guild = foundGuild();
    // The guild has two clubs and room for 30, so at most 28 of these invitations can succeed and
    // the rest are refused. A full guild makes the list longer than what the dialog shows at once.
    for (int id = 3000; id < 3030; ++id)
        try {
            host.callAs(main().memberId(), "POST /guilds/invite", { { "teamId", id } });
        } catch (const server::Refusal&) { // he has a guild, or this one is full
        }
    main().cguild->loadGuild();
    program.loop.advance(1s);
    // A team made by hand is enough for the dialog, so no war has to be begun.
    const auto fighter = make<WarTeam>();
    fighter->team = main().team;
    main().cui->showWarSubstitutes(fighter);
    program.loop.advance(1s);
    const auto dialog = main().display->root()->layerDialogs.current;
    auto& list = *listIn(static_cast<Group&>(*dialog));
    const int last = list.count() - 1;
    // A row is built only when it comes into view, and null tells that the last one isn't. This is
    // why the guild had to be filled.
    ASSERT_FALSE(list.getItemRenderer(last)) << "a row that shows keeps its club";
    main().cguild->saveGuildRights(guild->teams.back(), CGuild::EXCLUDED);
    program.loop.advance(1s);
    sleep(11min); // the game forgets clubs that it no longer needs
    // Builds the last row only now, when its club has left the guild and may have been forgotten.
    list.centerAt(last);
    program.loop.advance(1s);
    touch(list.getItemRenderer(last)->toStage({ 200, 20 }));
    program.loop.advance(1s);
    EXPECT_NE(main().display->root()->layerDialogs.current, dialog) << "the server tells that the club has left";
}

// They may have been bought on another device.
TEST_F(OpenPagesTest, ANationalTeamBuysNoHealsThatItHas)
{
    const auto nation = leadNation();
    const auto id = toText(nation->teamId);
    Value team = host.store().load("club", id);
    // The server's record gets one more than the game knows, and nothing tells the game.
    team.set("heals", nation->heals() + 1);
    host.store().save("club", id, team);
    // The national team has its own controller in the world cup. By the game's count one heal is
    // wanting, so the check resolves only if the server is asked.
    const auto checked = main().cworldcup->cteam->hasHeals(nation->heals() + 1);
    program.loop.advance(1s);
    EXPECT_TRUE(checked.resolved());
}

TEST_F(OpenPagesTest, HealsFromFriendsShow)
{
    foundGuild();
    main().cchat->askHeals();
    main().cui->showInfirmary();
    program.loop.advance(1s);
    const auto more = std::to_string(main().team->heals() + 1);
    // Makes sure that this number doesn't stand elsewhere on the page, or finding it later would
    // prove nothing.
    EXPECT_FALSE(find(window.stage(), more));
    // The message holds the id of the club that gets the heals, here the manager's own.
    mate("POST /chats", { { "type", "heals" }, { "message", std::to_string(main().team->teamId) } });
    program.loop.advance(30s);
    EXPECT_TRUE(find(window.stage(), more));
}

TEST_F(OpenPagesTest, AClubThatHasLeftItsGuildCanBeInvited)
{
    const Value club = mate("GET /teams");
    mate("PUT /guilds", { { "name", "Early Birds" } });
    main().cguild->createGuild("Night Owls");
    program.loop.advance(1s);
    const auto canInvite = [&] {
        // The value is read without running the loop, so the club must be known to the game
        // already. The getTeam() before the first use sees to that.
        main().cui->showTeam(main().cteam->getTeam(toInt(club["teamId"].number())).value());
        program.loop.advance(1s);
        const auto& label = main().lang.t("guild.action.invite");
        return first<Button>(window.stage(), [&](const Button& button) {
            return button.textLabel() == label;
        })->enabled();
    };
    main().cteam->getTeam(toInt(club["teamId"].number()));
    program.loop.advance(1s);
    EXPECT_FALSE(canInvite());
    // The game still has the club with its guild. The page has to load it again within the second
    // that canInvite() waits.
    mate("POST /guilds/leave");
    EXPECT_TRUE(canInvite());
}

TEST_F(OpenPagesTest, AnAnswerReachesAClubOnlyWhileItIsInTheGuild)
{
    // The members known to the game may be older than this, so the page must not refuse the
    // recipient by its own list alone.
    foundGuild(); // the club has just joined it
    const Value club = mate("GET /teams");
    const auto answer = [&] {
        main().cui->showSendMessage(toInt(club["teamId"].number()));
        program.loop.advance(2s);
    };
    answer();
    // The name of the recipient shows that the letter can be written.
    EXPECT_TRUE(shows(std::string(club["name"].text())));
    mate("POST /guilds/leave");
    main().cui->hideAllDialogs();
    program.loop.advance(1s);
    answer();
    EXPECT_TRUE(shows(main().lang.t("error.guild.notMember")));
}

TEST_F(OpenPagesTest, OnlyALetterThatFailedIsCalledUnsent)
{
    foundGuild();
    const Value club = mate("GET /teams");
    const auto& lang = main().lang;
    const auto send = [&](const char* written) {
        auto& text = *first<TextArea>(window.stage());
        text.setText(written);
        text.signalChange.dispatch();
        tap(window.stage(), lang.t("message.action.send"));
        // Half a second is enough to send, but not for an answer that takes 2 s, so the manager
        // leaves while the letter is under way.
        program.loop.advance(500ms);
    };
    for (const std::string error : { "", "guild.notMember" }) {
        SCOPED_TRACE(error);
        main().cui->showSendMessage(toInt(club["teamId"].number()));
        program.loop.advance(2s);
        send("  ");
        EXPECT_TRUE(shows(lang.t("message.action.send"))) << "blanks are no letter";
        // If this round has an error code, the late answer is a refusal. The manager goes back
        // after 0.5 s, nothing may be asked after 1 s, and the outcome is known after 3 s.
        host.cause({ .path = "/messages", .times = 1, .late = 2s, .code = error });
        send("Hello");
        main().cui->backToLastView();
        program.loop.advance(500ms);
        EXPECT_FALSE(shows(lang.t("message.discard")));
        program.loop.advance(2s);
        // Only now does the game know whether the letter failed, and only then may it ask whether
        // to discard it.
        EXPECT_EQ(shows(lang.t("message.discard")), !error.empty());
    }
}

TEST_F(OpenPagesTest, AnInvitationToAGuildThatIsGoneLeadsBackToTheLetters)
{
    main().cui->showMessages();
    program.loop.advance(1s);
    // Makes a guild that only this game knows, as an old invitation would. The server has none
    // with this id, so loading it for the page fails.
    main().cui->showGuild(main().cguild->handleGuild({ { "guildId", 999 } }));
    program.loop.advance(1s);
    EXPECT_TRUE(shows(main().lang.t("error.guild.notFound")));
    // The button belongs to the page of the letters, which must be in front again once the guild's
    // page is gone.
    EXPECT_TRUE(shows(main().lang.t("message.action.markAllAsRead")));
}

TEST_F(OpenPagesTest, WhoeverIsExcludedSeesNothingMoreOfTheGuild)
{
    const auto guild = main().cguild->handleGuild(mate("PUT /guilds", { { "name", "Night Owls" } }));
    auto& ui = *main().cui;
    const std::pair<const char*, Fn<void()>> places[] { { "guild", [&] { ui.showGuilds(); } },
        { "war", [&] { ui.showWar(); } }, { "letters", [&] { ui.showMessages(); } },
        { "chat", [&] { ui.showChat(); } } };
    for (const auto& [name, open] : places) {
        SCOPED_TRACE(name);
        // The round before ended with the exclusion, so he has to join again, and the chat must
        // have something in it.
        main().cguild->joinGuild(guild);
        main().cchat->loadMessages();
        program.loop.advance(1s);
        ASSERT_EQ(main().team->guild, guild);
        // Without any messages here, the empty room at the end would prove nothing.
        ASSERT_FALSE(main().cchat->room.messages.empty());
        mate("POST /guilds/rights", { { "teamId", main().team->teamId }, { "right", -1 } });
        open();
        // The exclusion happened on the server only. Whichever place is open, the game has to
        // learn of it within 15 s.
        program.loop.advance(15s);
        // The guild itself must forget that it was his own, since other pages may still hold this
        // object.
        EXPECT_FALSE(main().team->guild || guild->own);
        EXPECT_TRUE(main().cchat->room.messages.empty());
        EXPECT_FALSE(shows(main().lang.t("guild.action.leave")));
        ui.closeViews(false);
    }
}

// The manager uses another device while he draws. His first change of a standard play gives it a new id.
TEST_F(OpenPagesTest, OnlyWhatIsDrawnOfAPlayIsSaved)
{
    auto& plans = *main().cstrategy;
    auto& server = *main().cserver;
    plans.getStrategies();
    program.loop.advance(1s);
    const auto plan = plans.groups.front();
    const auto play = plan->strategies.front();
    // The clone is made before any of the changes, so it is still enabled and stands for the play
    // as the other device loaded it.
    const auto renamed = play->clone();
    renamed->name = "Screen left";
    renamed->me[5]->xf = 42;
    // The rounds work on the same play and build on one another: what the second one renames still
    // counts in the third.
    const std::pair<const char*, std::function<void()>> changes[] {
        { "disabled", [&] { server.enableStrategy(play->strategyId, false); } },
        { "renamed",
            [&] {
                // The id is taken only now, because the first round has changed it by saving.
                renamed->strategyId = play->strategyId;
                server.saveStrategy(*renamed);
            } },
        { "deleted", [&] { server.deleteStrategy(play->strategyId); } },
    };
    // Grows with each round, to 11, 12 and 13, so that the editor always has something new to
    // save.
    double way = 10;
    for (const auto& [name, change] : changes) {
        SCOPED_TRACE(name);
        main().cui->showStrategyEditor(play);
        program.loop.advance(1s);
        change();
        // Moves only player 6, while the other device changes the state, the name or the way of
        // player 5. None of these may be undone by the save.
        main().cui->pageInFront<VStrategyEditor>()->field()->teams[0]->players[6]->dx = ++way;
        tap(window.stage(), main().lang.t("strategy.action.save"));
        program.loop.advance(1s);
        EXPECT_FALSE(main().cui->pageInFront<VStrategyEditor>());
        plans.loadStrategies();
        program.loop.advance(1s);
        // The number stays six even after the play was deleted on the other device, because saving
        // the drawing brings it back.
        EXPECT_EQ(plan->strategies.size(), 6);
        EXPECT_EQ(play->me[6]->xf, play->me[6]->x0 + way);
        // The play is disabled only after the first round. The second one saves the clone, which
        // was made before and has it enabled.
        EXPECT_EQ(play->enabled, name != std::string("disabled"));
        // From the second round on the play keeps the new name, even when the third has to restore
        // it after the deletion.
        EXPECT_EQ(play->name == "Screen left", name != std::string("disabled"));
        EXPECT_EQ(play->me[5]->xf == 42, name != std::string("disabled"));
    }
}

// A straight way is stored without a second leg. Once it is bent, the second one ends where the way ended before.
TEST_F(OpenPagesTest, ABentWayIsSavedWhole)
{
    auto& plans = *main().cstrategy;
    plans.getStrategies();
    program.loop.advance(1s);
    const auto play = plans.groups.front()->strategies.front();
    // NaN stands for a way without a second leg. The first leg must lead forward, so that it can
    // be cut.
    const auto isStraight = [](const auto& way) { return way->xf > way->x0 && std::isnan(way->xf2); };
    const auto bent = std::ranges::find_if(play->me, isStraight) - play->me.begin();
    ASSERT_LT(bent, std::ssize(play->me));
    const double end = play->me[std::size_t(bent)]->xf;
    main().cui->showStrategyEditor(play);
    program.loop.advance(1s);
    auto& player = *main().cui->pageInFront<VStrategyEditor>()->field()->teams[0]->players[std::size_t(bent)];
    // Shortens the first leg to 1 and gives the rest to the second. A way of 10 becomes 1 and 9,
    // so it still ends at the same place.
    player.dx2 = std::exchange(player.dx, 1) - 1;
    tap(window.stage(), main().lang.t("strategy.action.save"));
    program.loop.advance(1s);
    plans.loadStrategies();
    program.loop.advance(1s);
    EXPECT_EQ(play->me[std::size_t(bent)]->xf, play->me[std::size_t(bent)]->x0 + 1);
    // The second leg is stored by its end on the field and not by its length, so it must equal the
    // former end of the straight way.
    EXPECT_EQ(play->me[std::size_t(bent)]->xf2, end);
}

// On a slow line, the manager leaves the editors of a play and of a guild while they save.
TEST_F(OpenPagesTest, AnEditorSavesOnceBeforeItIsLeft)
{
    auto& ui = *main().cui;
    auto& plans = *main().cstrategy;
    plans.getStrategies();
    program.loop.advance(1s);
    const auto plan = plans.groups.front();
    const auto count = plan->strategies.size();
    // Each round draws in a new copy, so every play that is saved adds one to the plan.
    const auto drawPlay = [&] {
        ui.showStrategyEditor(plans.createCopy(plan->strategies.front()));
        program.loop.advance(1s);
        ui.pageInFront<VStrategyEditor>()->field()->teams[0]->players[6]->dx = 11;
    };
    // Adds one more character each time, so the description always differs from the one that was
    // saved before.
    const auto describe = [&] {
        editGuild();
        describeGuild(main().team->guild->description + "!");
    };
    // Gives whichever of the two editors is in front, or null once it has been left.
    const auto editor = [&]() -> Ref<VPage> {
        const auto page = ui.pageInFront<VStrategyEditor>();
        return page ? Ref<VPage>(page) : ui.pageInFront<VGuildEditor>();
    };
    const auto unsaved = main().lang.t("lib.general.unsaved");
    const struct {
        const char *button, *path;
        std::function<void()> edit;
    } editors[] { { "strategy.action.save", "/strategy", drawPlay }, { "guild.action.save", "/guilds", describe } };
    for (const auto& [button, path, edit] : editors)
        for (const auto* refusal : { "", "unknownError" }) {
            SCOPED_TRACE(std::string(path) + refusal);
            edit();
            // The delay has no limit on the number of calls, so it holds until endTroubles().
            host.cause({ .path = path, .late = 2s, .code = refusal });
            // Finds the label and presses the button around it, for the search goes by the text.
            static_cast<Button&>(*find(*editor(), main().lang.t(button))->parent()).press();
            program.loop.advance(1s);
            // He goes back twice, as an impatient manager would. Neither may save once more nor
            // ask about unsaved changes while the answer is awaited.
            ui.backToLastView();
            ui.backToLastView();
            program.loop.advance(500ms);
            // The answer takes 2 s and only 1.5 s have passed, so the editor has to wait and can't
            // know yet whether to ask.
            EXPECT_FALSE(shows(unsaved));
            EXPECT_TRUE(editor());
            program.loop.advance(9s);
            host.endTroubles();
            EXPECT_EQ(shows(unsaved), bool(*refusal));
            if (*refusal) {
                program.loop.enter([&] { window.pressKey({ .code = Key::ESCAPE }); }); // closes the message
                // Agrees to the question that the refusal has left, which saves the work now that
                // the server answers again.
                accept();
                program.loop.advance(2s);
            }
            EXPECT_FALSE(editor());
        }
    // Two plays are new: the one saved at the first attempt, and the one saved after its refusal.
    // A save for each step back would have left more.
    EXPECT_EQ(plan->strategies.size(), count + 2);
}

// What the manager changed during the saving would be lost.
TEST_F(OpenPagesTest, AGuildCannotBeEditedWhileItIsBeingSaved)
{
    editGuild();
    const auto editor = main().cui->pageInFront<VGuildEditor>();
    host.cause({ .path = "/guilds", .late = 1s });
    static_cast<Button&>(*find(*editor, main().lang.t("guild.action.save"))->parent()).press();
    // The checks reach from 0.1 s to 1.9 s, while a single answer takes 1 s. The cover therefore
    // has to stay beyond the first late answer.
    for (int step = 0; step < 19; ++step) {
        program.loop.advance(100ms);
        const auto* const cover = first<VMiniGameLoading>(*editor);
        EXPECT_TRUE(cover && cover->visible());
    }
}

// On a slow line, the manager changes settings while the former ones are being saved.
TEST_F(OpenPagesTest, SavesTheLastSettingsOfAPlanWhateverIsUnderWay)
{
    auto& plans = *main().cstrategy;
    main().cui->showStrategyAdvanced();
    program.loop.advance(1s);
    const auto plan = plans.groups.front();
    const auto page = main().cui->pageInFront<VStrategyAdvanced>();
    // In the third case the last value equals the one that is being saved, although another was
    // chosen in between. A comparison with the running save alone would miss that it must be sent
    // again.
    const std::vector<std::pair<const char*, double>> cases[] {
        { { "rythme", 0 }, { "passRisk", 0.5 } },
        { { "rythme", 1 }, { "rythme", 0.5 } },
        { { "rythme", 1 }, { "rythme", 0.5 }, { "rythme", 1 } },
        { { "rythme", 0 }, { "passSpeed", 0 }, { "rythme", 1 }, { "passRisk", 1 } },
    };
    for (const auto& changes : cases)
        for (const std::string trouble : { "unknownError", "", "loading" }) {
            SCOPED_TRACE(testing::PrintToString(changes) + trouble);
            const bool isLoading = trouble == "loading";
            host.cause({ .path = "/strategy/group", .late = 3s, .code = isLoading ? "" : trouble });
            host.cause({ .path = "/strategy", .late = 3s });
            // The list is requested before the changes and answered after 3 s. It then holds
            // settings that are out of date and must not replace the newer ones.
            if (isLoading)
                plans.loadStrategies();
            // The changes follow at intervals of a second while a save takes three, so the second
            // and third fall into the saving of the first.
            for (const auto& [setting, value] : changes) {
                plan->data.set(setting, value);
                page->save();
                program.loop.advance(1s);
                // The choice has to stay visible throughout, whatever answer arrives in the
                // meantime.
                EXPECT_EQ(plan->data[setting], Value(value));
            }
            const Value wanted = plan->data;
            program.loop.advance(30s);
            host.endTroubles();
            EXPECT_EQ(plan->data, wanted);
            page->save(); // what was refused is sent again
            // Loads what the server has, so that the comparison below covers the stored settings
            // and not just the game's own copy.
            plans.loadStrategies();
            program.loop.advance(1s);
            EXPECT_EQ(plan->data, wanted);
            // Nothing may count as unsaved once both sides agree, or the game would go on saving.
            EXPECT_FALSE(plan->isChanged());
        }
}

TEST_F(OpenPagesTest, APlanThatWasJustChangedCanBeDeleted)
{
    auto& plans = *main().cstrategy;
    plans.getStrategies();
    program.loop.advance(1s);
    const auto plan = plans.createStrategyGroup();
    plan->name = "Blitz";
    plans.registerStrategyGroup(plan);
    program.loop.advance(1s);
    main().cui->showStrategyAdvanced(plan);
    program.loop.advance(1s);
    host.cause({ .path = "/strategy/group", .late = 2s });
    plan->data.set("rythme", 1);
    // Calls what the settings call after a change, which starts the save that will be late.
    first<VStrategySettings>(window.stage())->changedFn();
    // The save is still under way. If the deletion overtook it, the save would reach a plan that
    // is gone, and its error would show.
    tap(window.stage(), main().lang.t("strategy.action.delete"));
    program.loop.advance(600ms);
    accept();
    program.loop.advance(10s);
    // Only the plan that the manager had from the beginning is left.
    EXPECT_EQ(plans.groups.size(), 1);
    EXPECT_FALSE(shows(main().lang.t("error.strategy.groupNotFound")));
}

TEST_F(OpenPagesTest, WhoeverDeletesTheOnlyPlayOfAPlanIsAskedAboutThePlan)
{
    auto& plans = *main().cstrategy;
    plans.getStrategies();
    program.loop.advance(1s);
    const auto plan = plans.createStrategyGroup();
    plan->name = "Blitz";
    // Leaves the new plan a single play, so that deleting this one would leave it empty.
    plan->strategies.resize(1);
    plans.registerStrategyGroup(plan);
    program.loop.advance(1s);
    main().cui->showStrategyAdvanced(plan);
    program.loop.advance(1s);
    first<VStrategyDetails>(window.stage())->deleteFn(plan->strategies.front());
    program.loop.advance(600ms);
    // The question names the plan instead of the play, since the plan goes with its last play.
    EXPECT_TRUE(shows(main().lang.t("strategy.formation.delete.confirm", { { "name", "Blitz" } })));
    accept();
    program.loop.advance(1s);
    EXPECT_EQ(plans.groups.size(), 1);
}

TEST_F(OpenPagesTest, TheLineUpTellsWhenItsTeamBeginsAMatch)
{
    const auto late = main().lang.t("strategy.late");
    const auto open = [&](const Ref<Team>& team) {
        main().cui->showStrategies(0, team);
        program.loop.advance(1s);
    };
    // Loads the national team, which the list below needs along with the club.
    main().cworldcup->getWorldCup();
    program.loop.advance(1s);
    const auto club = main().team, nation = main().cworldcup->team;
    for (const auto& [team, other] : { std::pair(club, nation), std::pair(nation, club) }) {
        // Looks for the first match still to come in which the team plays at home or away. There
        // must be one, because the result is used at once.
        const auto match = *std::ranges::find_if(main().cmatch->matches, [&](const auto& coming) {
            return coming->relativeTime() > 0 && (coming->dom->team == team || coming->ext->team == team);
        });
        // The clock stops 2 min before the match and sleep() adds one, so the page opens a minute
        // before the start. Two minutes later the match has been on for about a minute.
        sleep(Millis(match->relativeTime()) - 2min);
        open(team);
        EXPECT_FALSE(shows(late));
        program.loop.advance(2min);
        EXPECT_TRUE(shows(late));
        // The other team isn't playing, so its line-up must not warn because of this match.
        open(other);
        EXPECT_FALSE(shows(late));
        sleep(1h);
    }
}

TEST_F(OpenPagesTest, ResettingAPlanSavesIt)
{
    main().cui->showStrategyAdvanced();
    program.loop.advance(1s);
    const auto plan = main().cstrategy->groups.front();
    // The plan must differ from the standard on the server, or a reset would have nothing to save.
    plan->data.set("rythme", 1);
    main().cstrategy->saveGroup(plan);
    program.loop.advance(1s);
    tap(window.stage(), main().lang.t("strategy.action.reset"));
    program.loop.advance(1s);
    tap(window.stage(), main().lang.t("lib.general.ok"));
    program.loop.advance(500ms);
    // The saved data tell what has reached the server, while plan->data would change already with
    // the reset on the page.
    EXPECT_EQ(plan->savedData["rythme"], Value(0.5));
}

// A change ends the sessions of the manager's other devices.
TEST_F(OpenPagesTest, WhoComesBackFindsWhatHeHasChangedOnAnotherDevice)
{
    main().cworldcup->getWorldCup();
    program.loop.advance(1s);
    for (const auto& team : { main().team, main().cworldcup->team }) {
        main().cui->showStrategyAdvanced(nullptr, team);
        program.loop.advance(1s);
        // Each team has its own plans, and Side finds those that belong to it.
        const auto plan = Side::of(main(), team).plans->groups.front();
        // A copy made through JSON stands for the plan on the other device. The plan in this game
        // stays as it was.
        const auto changed = JSONUtils::fromJSON(make<StrategyGroup>(), plan->toJSON());
        changed->data.set("rythme", 1);
        main().cserver->saveStrategyGroup(*changed, team->teamId);
        program.loop.advance(1s);
        // A value of 1 is shown as 100%, so the page doesn't have the change yet.
        EXPECT_FALSE(shows("100%"));
        host.endSessions();
        // Stands for the manager's return to the game. It has to open a new session and load the
        // plans for the page that is still open.
        main().external().device->signalActivated.dispatch();
        program.loop.advance(1s);
        EXPECT_TRUE(shows("100%")) << team->name();
    }
}

// The list is long, and a game that has to announce a match stays open for days.
TEST_F(OpenPagesTest, TheMarketIsNotLoadedForAMinimisedWindow)
{
    int loads = 0;
    server::Call list = host.calls().at("GET /auctions");
    // Puts a counter around the server's own answer. The former function is copied into the lambda
    // before it is replaced, so the call still answers as before.
    list.answer = [&loads, answer = list.answer](auto& session, const Value& fields) {
        ++loads;
        return answer(session, fields);
    };
    host.add({ &list, 1 });
    const auto countAfter = [&](SDL_WindowEventID what, Millis time) {
        SDL_Event event {};
        event.type = SDL_WINDOWEVENT;
        event.window.event = std::uint8_t(what);
        // The event takes the way of a real one through the queue of SDL, and readInput() passes
        // it on to the game.
        SDL_PushEvent(&event);
        window.readInput();
        // Counting starts after the event has been read, so the result covers just the given time.
        loads = 0;
        program.loop.advance(time);
        return loads;
    };
    main().cui->showAuctions();
    program.loop.advance(1s);
    EXPECT_EQ(countAfter(SDL_WINDOWEVENT_MINIMIZED, 1min), 0);
    // When the window comes back, the list is loaded once and not once for each load that was left
    // out.
    EXPECT_EQ(countAfter(SDL_WINDOWEVENT_RESTORED, 1s), 1);
    // Minimising it a second time makes sure that the return hasn't set off loads that go on
    // regardless.
    EXPECT_EQ(countAfter(SDL_WINDOWEVENT_MINIMIZED, 1min), 0);
}

TEST_F(OpenPagesTest, TwoDevicesCanChangeDifferentSettingsOfAPlanAtOnce)
{
    auto& plans = *main().cstrategy;
    plans.loadStrategies();
    program.loop.advance(1s);
    const auto plan = plans.groups.front();
    // The copy takes the state before both changes, so each device knows only its own setting.
    const auto elsewhere = JSONUtils::fromJSON(make<StrategyGroup>(), plan->toJSON());
    elsewhere->data.set("rythme", 1);
    main().cserver->saveStrategyGroup(*elsewhere);
    plan->data.set("passSpeed", 1);
    // Both saves start before the loop runs, so the second can't know of the first. It may send
    // only the setting that was changed, or it would put the rhythm back.
    plans.saveGroup(plan);
    program.loop.advance(1s);
    // This value was never set in this game, so it must have come with the server's answer.
    EXPECT_EQ(plan->data["rythme"], Value(1));
    EXPECT_EQ(plan->data["passSpeed"], Value(1));
    EXPECT_FALSE(plan->isChanged());
}

TEST_F(OpenPagesTest, ADialogThatWasAskedForOnTheMapOpensOverNoPage)
{
    auto& ui = *main().cui;
    const auto goals = main().lang.t("achievements.title");
    for (const bool stays : { false, true }) {
        // The dialog needs the achievements, which take 5 s. That leaves time to open a page
        // before it can show.
        host.cause({ .path = "/achievements", .times = 1, .late = 5s });
        ui.showAchievements();
        program.loop.advance(500ms);
        if (!stays) {
            ui.showLeague();
            program.loop.advance(2s);
            tap(window.stage(), main().lang.t("league.rewards.title")); // nothing lies over the page any more
            EXPECT_TRUE(shows("700,000"));
        }
        program.loop.advance(8s);
        // The answer has come by now in both rounds. The dialog opens only if the manager has
        // stayed on the map.
        EXPECT_EQ(shows(goals), stays);
        ui.closeViews(false);
        program.loop.advance(1s);
    }
}

TEST_F(OpenPagesTest, AClubShowsThatItIsInvited)
{
    const Value club = mate("GET /teams");
    main().cguild->createGuild("Night Owls");
    program.loop.advance(1s);
    const auto open = [&] {
        // Passes on nothing but the id, so the rest of the club, including its invitation, has to
        // be loaded for the page.
        main().cui->showTeam(main().cteam->handleTeam({ { "teamId", club["teamId"] } }, false));
        program.loop.advance(2s);
    };
    open();
    tap(window.stage(), main().lang.t("guild.action.invite"));
    program.loop.advance(1s);
    tap(window.stage(), main().lang.t("lib.general.ok"));
    program.loop.advance(1s);
    const auto invited = main().lang.t("guild.action.invite.done");
    // The page is still the one on which he invited the club, so it has to change without being
    // opened again.
    EXPECT_TRUE(shows(invited));
    main().cui->closeViews(false);
    // Like after another start, only the data of the manager's club tells about his guild.
    main().team->guild->invited.clear();
    main().creload->reload(Area::Team, Side::of(main()));
    program.loop.advance(1s);
    open();
    EXPECT_TRUE(shows(invited));
    // Joining uses the invitation up. After the club has left again, it isn't a member and isn't
    // invited either.
    mate("POST /guilds/join", { { "guildId", main().team->guild->guildId } });
    mate("POST /guilds/leave");
    main().cui->closeViews(false);
    open();
    EXPECT_FALSE(shows(invited));
}

TEST_F(OpenPagesTest, WhatChangesWithTimeAloneShows)
{
    auto& ui = *main().cui;
    const auto player = main().team->players.front();
    const struct {
        const char* name;
        std::function<void()> open;
        std::string evening; // shown at first only
    } pages[] {
        { "health", [&] { ui.showPlayer(player, VPlayerDialog::TAB_HEALTH); }, "47%" },
        { "infirmary", [&] { ui.showInfirmary(); }, "47%" },
        { "training", [&] { ui.showTraining(); }, "47%" },
        { "line-up", [&] { ui.showStrategies(); }, "47%" },
        { "gear shop", [&] { ui.showGears(VGears::SHOP); }, "New offers in" },
    };
    sleep(3h); // today's matches are over
    for (const auto& [name, open, evening] : pages) {
        open();
        program.loop.advance(1s);
        // Energy is shown as a percentage that grows with the time since updateTime. It starts at
        // 47% now and must have risen an hour later.
        player->energy = 47;
        player->updateTime = TimeUtils::now();
        // The values were set by hand, so the signals are needed to make the open page show them.
        player->signalUpdated.dispatch();
        main().team->signalUpdated.dispatch();
        program.loop.advance(1s);
        // Only the gear shop gets this: its offers end in half an hour, so their countdown must be
        // gone after the hour of sleep.
        if (const auto gears = ui.pageInFront<VGears>())
            gears->setupShop(main().cgears->shop, TimeUtils::now() + C::HOUR / 2);
        EXPECT_TRUE(shows(evening)) << name;
        sleep(1h);
        // Nothing was loaded or signalled by the test since the first check. The page has to
        // follow the clock by itself.
        EXPECT_FALSE(shows(evening)) << name;
        ui.hideAllDialogs();
    }
}

TEST_F(OpenPagesTest, NewChallengesShow)
{
    const auto id = std::to_string(main().team->teamId);
    Value club = host.store().load("club", id);
    // With no challenges left, the page shows the time until new ones come.
    club.set("matchLeft", 0);
    host.store().save("club", id, club);
    main().cteam->loadTeam();
    sleep(3h); // today's matches are over
    main().cui->showChallenges();
    program.loop.advance(1s);
    EXPECT_TRUE(shows("New challenges in 21h"));
    sleep(1h);
    EXPECT_TRUE(shows("New challenges in 20h"));
    // The sleeps of 3, 1 and 20 hours make 24, and each adds its minute, so the time of the new
    // challenges is just over.
    sleep(20h);
    EXPECT_TRUE(shows("Challenges left: 5/5"));
}

TEST_F(OpenPagesTest, NewResultsShow)
{
    auto& ui = *main().cui;
    const auto nations = main().cworldcup->getWorldCup();
    program.loop.advance(1s);
    const auto check = [&](const auto& matches) {
        program.loop.advance(1s);
        // Counts the matches that should have a result by now but have none.
        const auto awaited = [&] { return std::ranges::count_if(matches, &Match::awaitsResult); };
        EXPECT_EQ(awaited(), 0);
        // Moves the clock without running the loop, so that matches become due before the game can
        // load anything. The next check makes sure that there is something to wait for.
        program.clock.moveTo(program.clock.elapsed() + 24h);
        EXPECT_GT(awaited(), 0);
        // The open page has a minute to load the missing results into the same matches.
        program.loop.advance(1min);
        EXPECT_EQ(awaited(), 0);
    };
    ui.showLeague(nullptr, VLeague::Matches);
    check(ui.peekDialog<VLeague>()->matches());
    ui.showSchedule(main().cleague->league->teams.back()->team);
    check(ui.peekDialog<VMatches>()->matches());
    ui.showHCup(main().cworldcup->team);
    check(nations.value()->matches);

    // In the manager's tournament, a match of other clubs goes on.
    int score = 0;
    // The score decides about both fields: at 0 the match is running, and at 47 it is over. The
    // variable is read at each request, so the page finds the result when it asks again.
    const server::Call calls[] { { "GET", "/tournaments", [&](server::Session&, const Value&) {
                                      const Value match { { "matchId", 1 }, { "startTime", -C::MINUTE },
                                          { "running", !score }, { "dom", { { "teamId", 3000 }, { "score", score } } },
                                          { "ext", { { "teamId", 3001 } } } };
                                      const Value round { { "matches", std::vector { match } } };
                                      return Value { { "steps", std::vector { round } } };
                                  } } };
    host.add(calls);
    main().team->inTournament = true;
    ui.showTournament();
    program.loop.advance(1s);
    score = 47;
    program.loop.advance(1min);
    EXPECT_TRUE(shows("47"));
}

TEST_F(OpenPagesTest, TheTableOfALeagueShowsTheNextDay)
{
    main().cui->showLeague();
    program.loop.advance(1s);
    // The reference is taken once, so the new day has to arrive in the league object that the page
    // already shows.
    const auto& league = *main().cui->peekDialog<VLeague>()->shownLeague();
    const int day = league.day;
    sleep(24h);
    EXPECT_EQ(league.day, day + 1);
}

TEST_F(OpenPagesTest, TheNextSeasonShowsItsPrizes)
{
    main().cui->showLeague(nullptr, VLeague::Rewards);
    program.loop.advance(1s);
    EXPECT_TRUE(shows("700,000"));
    // Changes the level without a signal, so the page must notice it by itself. The prize then
    // rises from 700,000 to 2,800,000.
    main().cleague->league->level = 4;
    program.loop.advance(1min);
    EXPECT_FALSE(shows("700,000"));
    EXPECT_TRUE(shows("2,800,000"));
}

TEST_F(OpenPagesTest, TheLeagueShowsASingleSeason)
{
    auto& ui = *main().cui;
    sleep((7 * 24 + 4) * 1h); // all matches of the season have been played
    ui.showLeague(nullptr, VLeague::Matches);
    program.loop.advance(1s);
    const auto& page = *ui.peekDialog<VLeague>();
    // The last match of the list lies in the future only if the list belongs to the new season.
    const auto isNew = [&] { return page.matches().back()->startTime > TimeUtils::now(); };
    EXPECT_FALSE(isNew());
    program.clock.moveTo(program.clock.elapsed() + 24h);
    // The table of the new season comes first and alone. The page must not go on showing it beside
    // the matches of the old one.
    main().cleague->loadLeague(); // only the table
    program.loop.advance(1min);
    EXPECT_EQ(page.shownLeague()->day, 0);
    EXPECT_TRUE(isNew());
}

// The map shows the club's place.
TEST_F(OpenPagesTest, TheTableOfANewSeasonIsLoadedWithItsMatches)
{
    const auto& league = *main().cleague->league;
    const int former = league.leagueId;
    sleep(Millis(league.remainingTime()) - 5min); // loads the league after the matches that he has missed
    // The clock stopped 5 min before the end of the season and sleep() added one. The old league
    // must still be there, so that a new id can only come from the next five minutes.
    ASSERT_EQ(league.leagueId, former);
    program.loop.advance(5min);
    EXPECT_NE(league.leagueId, former);
}

TEST_F(OpenPagesTest, ThePageOfAWorldCupThatIsOverCloses)
{
    main().cworldcup->getWorldCup();
    program.loop.advance(1s);
    checkCup(main().cworldcup->team);
}

TEST_F(OpenPagesTest, ThePageOfACupMovesOnToTheKnockoutRounds)
{
    main().cui->showHCup(leadNation());
    program.loop.advance(1s);
    // The view exists from the beginning and is only hidden, so the page can show it later without
    // being opened anew.
    const auto& rounds = *first<VTournamentRounds>(window.stage());
    EXPECT_FALSE(rounds.visible());
    // After four days the cup has reached its knockout rounds, while the page has stayed open.
    sleep(4 * 24h);
    EXPECT_TRUE(rounds.visible());
}

TEST_F(OpenPagesTest, ThePagesOfANationalTeamCloseWithItsCup)
{
    auto& ui = *main().cui;
    ui.showWorldCupMenu();
    program.loop.advance(2s);
    ui.showTraining(main().cworldcup->team);
    program.loop.advance(1s);
    // The loop doesn't run after the jump, so the page of the training is still there to be tapped
    // although the cup ended long ago.
    program.clock.moveTo(program.clock.elapsed() + 14 * 24h);
    tap(window.stage(), "Standard training");
    program.loop.advance(2s);
    EXPECT_TRUE(shows(main().lang.t("error.worldcup.over")));
    // The refusal has closed the training, so the page that was opened before it is in front again
    // under the message.
    EXPECT_TRUE(ui.pageInFront<VWorldCupAuctions>());
    ui.backToLastView();
    program.loop.advance(1s);
    EXPECT_FALSE(ui.pageInFront<VTraining>());
}

TEST_F(OpenCupTest, ThePageOfACupThatIsOverCloses) { checkCup(nullptr); }

TEST_F(OpenPagesTest, TheHeaderCountsFromToday)
{
    // Without any matches, the header has no next game to show and counts down to the new season
    // instead.
    const server::Call calls[] { { "GET", "/matches",
        [](server::Session&, const Value&) { return Value { { "matches", Value::list() } }; } } };
    host.add(calls);
    sleep(3h);
    EXPECT_TRUE(shows("New season within 9 days"));
    // Only half a day lies between the two texts. The number falls with the date and not after 24
    // full hours.
    sleep(12h);
    EXPECT_TRUE(shows("New season within 8 days"));
    // The game can't load the new league now, so the remaining time becomes negative. The header
    // must still show a sensible text.
    host.goDown(); // the new season is overdue
    sleep(Millis(main().cleague->league->remainingTime()) + 20h);
    EXPECT_TRUE(shows("New season within a day"));
    host.goUp();

    const auto match = make<Match>();
    // The panel needs both teams, but it doesn't matter here who they are, so one object serves
    // for both.
    match->dom = match->ext = make<MatchTeam>();
    match->startTime = TimeUtils::now() + 2 * C::DAY;
    const auto panel = make<VNextMatch>();
    window.stage().addChild(panel);
    panel->setup({ .match = match });
    // In a POSIX time zone the sign is reversed, so UTC-5 lies five hours east of Greenwich. The
    // panel is set up already and has to show the new local time.
    setenv("TZ", "UTC-5", 1); // the manager has travelled
    program.loop.advance(2s);
    // Starts at 48 h and goes on in steps of 11 h and 1 min. The text is compared at about 48, 37,
    // 26, 15 and 4 hours before the match, so the day that it names changes on the way.
    for (; match->relativeTime() > C::HOUR; sleep(11h))
        EXPECT_TRUE(shows("Next game: " + match->getDateTime()));
    // The variable belongs to the whole process and would otherwise affect the tests that follow.
    unsetenv("TZ");
    // The page of the match shows the same countdown.
    match->startTime = TimeUtils::now() + 30 * C::SECOND;
    program.loop.advance(2100ms);
    // A step of 310 ms is no even part of a second, so the checks fall at different points between
    // two changes of the countdown.
    for (; match->relativeTime() > 20 * C::SECOND; program.loop.advance(310ms))
        EXPECT_TRUE(shows("Next game: " + match->getRelativeTime()));
}

// The list of a guild's members can come before the data of a club that has left it, whose page is open.
TEST_F(OpenPagesTest, AClubThatHasJustLeftItsGuildHasNoneToOpen)
{
    auto& ui = *main().cui;
    const auto guild = foundGuild();
    const auto load = [&] {
        main().cguild->loadGuild();
        program.loop.advance(1s);
    };
    load();
    // The page is opened while the club is still in the guild, so it has a button for it.
    ui.showTeam(guild->teams.back()->team());
    program.loop.advance(1s);
    mate("POST /guilds/leave");
    // Loads only the guild, so its list no longer has the club, while the club's own data may
    // still name the guild.
    load();
    const auto* const button = first<Button>(
        window.stage(), [](const Button& each) { return each.textLabel() == "Guild" && isShown(each); });
    ASSERT_TRUE(button);
    // The button must not open the guild on the strength of old data; the game has to find out
    // first that the club has left.
    touch(button->toStage({ 20, 20 }));
    program.loop.advance(1s);
    EXPECT_TRUE(ui.pageInFront<VTeam>());
    // The page stays open, and the same button has to disappear once the data of the club are up
    // to date.
    EXPECT_FALSE(button->visible());
}
