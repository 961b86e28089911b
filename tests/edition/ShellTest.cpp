/*
 * Drives the running game through keys, taps and calls to its CUI, and checks which map, page,
 * dialog or question shows afterwards. ShellTest starts the game and clears away what greets a new
 * club, so its tests begin at the bare map. Showing, hiding and loading take time, so an action is
 * followed by an advance of the loop before its result is read; several tests choose that time on
 * purpose to act in the middle of a change. Pages made for the tests write their showings to a
 * shared journal, in which the order of opening and closing can be read.
 */
#include "StartTest.h"
#include "Tap.h"
#include "core/MathUtils.h"
#include "framework/MiniGameDisplay.h"
#include "framework/TutorialOptions.h"
#include "framework/view/VMiniGameDialogConfirm.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/building/VBuildingMapTraffic.h"
#include "game/building/VBuildings.h"
#include "game/building/VBuildingsUI.h"
#include "game/guild/VChat.h"
#include "game/player/VPlayerDialog.h"
#include "game/shell/VHeader.h"
#include "game/shell/VMain.h"
#include "game/team/CTeam.h"
#include "game/team/Team.h"
#include "game/view/VDialog.h"
#include "runtime/display/Keyboard.h"
#include "runtime/display/Window.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/gamecenter/GameCenterAPI.h"
#include "ui/Button.h"

namespace {

// Shared by the pages of all names, and it outlives a test, so the fixture clears it.
std::string journal;

// A page that notes its showings.
template <char NAME> class Page : public VPage {
public:
    // Writes the name and number at once, a '-' when the showing announces its end and a space
    // when its life is over. A page opened with 1 and then left gives "A1- ". The listener hangs
    // on the showing, so a page opened again doesn't note the end twice.
    void open(int number)
    {
        journal += NAME + std::to_string(number);
        signalHide.listen(shown(), [] { journal += '-'; });
        shown().atEnd([] { journal += ' '; });
    }
};

// Is connected from the start and answers a login at once, so the name Ann can be suggested
// without a wait.
struct SignedIn : GameCenterAPI {
    bool isConnected() const override { return true; }
    Promise<GameCenterPlayer> login(bool) override { return resolvedWith(GameCenterPlayer { "id", "p1", "Ann" }); }
};

struct ShellTest : ShownStartTest {
    // Takes away the dialog first and then the tutorial, with time after each for the hiding to
    // end. The journal is cleared last, so that it holds just what the test itself opens.
    ShellTest()
    {
        start();
        program.loop.advance(1s);
        ui().hideAllDialogs(); // the club's name
        program.loop.advance(5s);
        ui().hideTutorial();
        program.loop.advance(1s);
        journal.clear();
    }
    CUI& ui() { return *static_cast<CMain&>(game()).cui; }

    // Opens a page as the game's operations do.
    template <char NAME> void open(int number)
    {
        const auto page = ui().getDialog<Page<NAME>>();
        page->open(number);
        // The name is the key of the way back. A second opening of A replaces the entry of the
        // first, so going back from B shows A with 2, and the next step back leads to the map.
        // Going back runs open() again, which notes a new showing.
        ui().addBackFn(std::string(1, NAME), [this, number] { open<NAME>(number); });
        ui().addView(page);
        program.loop.advance(1s);
    }
    // The key is pressed inside the loop, as an event of the window would come. The second that
    // follows lets dialogs finish closing, so two calls are two separate presses.
    void press(int code)
    {
        program.loop.enter([&] { window.pressKey({ .code = code }); });
        program.loop.advance(1s);
    }
    bool mapShows() { return ui().main->map.visible(); }
};

}

TEST_F(ShownStartTest, ANewClubIsNamedOnceItsManagerHasReadWhatIsAnnounced)
{
    // The announcement and the dialog for the club's name both want to show after the start.
    host.config.set("popups", Value::list({ { { "id", "cup" }, { "title", "A cup begins" } } }));
    start();
    program.loop.advance(2s);
    auto& dialogs = main().display->root()->layerDialogs;
    EXPECT_EQ(dialogs.views.size(), 1);
    EXPECT_TRUE(find(dialogs, "A cup begins"));
    main().cui->backToLastView();
    program.loop.advance(2s);
    // Still one dialog, but another one: the next has waited until the announcement was closed.
    EXPECT_EQ(dialogs.views.size(), 1);
    EXPECT_FALSE(find(dialogs, "A cup begins"));
}

TEST_F(ShellTest, AClubTakesTheSuggestedNameOfTheGameCentersAccount)
{
    game().external().gamecenter = make<SignedIn>();
    // Changes the club in the server's store behind the game's back. The game knows the new name
    // only after it has loaded the team again.
    const auto rename = [&](const char* name) {
        const auto id = std::to_string(main().team->teamId);
        Value club = host.store().load("club", id);
        club.set("name", name);
        club.set("country", "us");
        host.store().save("club", id, club);
    };
    for (const bool hasNamedItElsewhere : { true, false }) {
        rename("Guest 7");
        main().cteam->loadTeam();
        program.loop.advance(1s);
        ui().changeTeamInfo();
        program.loop.advance(1s);
        // The dialog is already open with the suggestion Ann when the club gets its name
        // elsewhere. Confirming must then keep Bears; in the second pass nothing has changed, and
        // Ann is taken.
        if (hasNamedItElsewhere)
            rename("Bears");
        press(Key::ENTER); // closes the message that this name is free
        press(Key::ENTER);
        EXPECT_EQ(main().team->name(), hasNamedItElsewhere ? "Bears" : "Ann");
    }
}

TEST_F(ShellTest, GoesBackThroughThePages)
{
    EXPECT_TRUE(mapShows());
    // The journal grows like this: A1, then "- " and A2 as the same page is reused, B1 and then "-
    // " for A as B replaces it, A2 and "- " for B on the first way back, and "- " for A on the
    // second.
    open<'A'>(1);
    open<'A'>(2); // replaces the page that shows 1
    open<'B'>(1);
    EXPECT_FALSE(mapShows());
    press(Key::ESCAPE);
    EXPECT_FALSE(mapShows());
    press(Key::BACK);
    EXPECT_TRUE(mapShows());
    // Each showing announces its end and then ends: before the same page shows again, and when another page comes.
    EXPECT_EQ(journal, "A1- A2B1- A2- - ");
}

TEST_F(ShellTest, BackClosesTheTopmostWindowFirst)
{
    int left = 0;
    // The device gets the signal when nothing in the game has used the key, which means leaving
    // the game.
    game().external().device->system().signalBack.listen(game().life(), [&] { ++left; });
    // Presses once and resets the count, so each call tells about its own press.
    const auto presses = [&](const char* what, bool isLeft) {
        press(Key::ESCAPE);
        EXPECT_EQ(std::exchange(left, 0), int(isLeft)) << what;
    };
    presses("the bare map", true);

    // The page opens beneath a question.
    const auto question = ui().showConfirm("Sure?");
    program.loop.advance(1s);
    open<'A'>(1);
    ui().showTutorial({ .text = "Look", .target = Rectangle { 100, 100, 50, 50 } });
    program.loop.advance(1s);
    ui().showRawMessage("Broken");
    presses("the message", false);
    EXPECT_EQ(find(window.stage(), "Broken"), nullptr);
    // The lesson keeps the key from the question beneath it, which must stay unanswered. The test
    // then hides the lesson itself.
    presses("the lesson", false);
    EXPECT_FALSE(question.completed());
    ui().hideTutorial();
    presses("the question", false);
    // Checks that the question is over, not that it was answered with yes.
    EXPECT_TRUE(question.completed());
    EXPECT_FALSE(mapShows());
    presses("the page", false);
    EXPECT_TRUE(mapShows());

    auto& chat = ui().main->map.ui().chat();
    chat.toggle(true);
    presses("the chat", false);
    EXPECT_FALSE(chat.open());
    ui().showBuildingActions(main().cbuilding->buildings.front());
    presses("the building", false);
    EXPECT_FALSE(ui().selectedBuilding);

    chat.toggle(true); // another club's map hides it
    const auto rival = make<Team>();
    rival->teamId = 7;
    ui().showFriendBuildingMap(rival);
    program.loop.advance(5s);
    EXPECT_FALSE(ui().main->map.home());
    // The chat is still open but hidden, so the key must not be spent on it. It leads home first,
    // closes the chat on the next press and leaves the game on the third.
    presses("the other club's map", false);
    EXPECT_TRUE(ui().main->map.home());
    presses("the chat once more", false);
    EXPECT_FALSE(chat.open());
    presses("the map once more", true);
}

TEST_F(ShellTest, EnterSaysYesOnceForEachPress)
{
    // The second question covers the first, so it is answered first.
    const auto first = ui().showConfirm("Sure?"), second = ui().showConfirm("Really?");
    program.loop.advance(1s);
    // The second press of Enter comes before the first question shows again.
    program.loop.enter([&] { window.pressKey({ .code = Key::ENTER }); });
    press(Key::ENTER);
    EXPECT_TRUE(second.resolved());
    // A key that is held down repeats, and must not answer the question that has just come up
    // again.
    program.loop.enter([&] { window.pressKey({ .code = Key::ENTER, .repeat = true }); });
    program.loop.advance(1s);
    EXPECT_FALSE(first.completed());
    press(Key::ENTER);
    EXPECT_TRUE(first.resolved());
}

TEST_F(ShellTest, AcceptsAPriceOnlyAfterItCouldBeSeen)
{
    // Asks for a price, waits, taps it and returns whether that tap was accepted. Escape clears a
    // question that was refused, so the next call starts with a new one.
    const auto pays = [this](Millis wait) {
        const auto question = ui().showPremiumConfirm(1234);
        program.loop.advance(wait);
        tap(window.stage(), "1,234");
        program.loop.runUntilIdle();
        press(Key::ESCAPE); // closes the question if it's still open
        return question.resolved();
    };
    EXPECT_FALSE(pays(400ms));
    EXPECT_TRUE(pays(600ms));
    // An accepted price doesn't shorten the wait for the next question.
    EXPECT_FALSE(pays(400ms));
    EXPECT_FALSE(pays(61s)); // it may be out of date
}

TEST_F(ShellTest, ClosesADialogBeforeThePage)
{
    open<'A'>(1);
    const auto dialog = ui().getDialog<VDialog>();
    dialog->resize(200, 200);
    ui().showDialog(dialog, false);
    program.loop.advance(1s);
    const auto shown = [&] { return bool(ui().peekDialog<VDialog>()->visible()); };
    EXPECT_TRUE(shown());
    ui().backToLastView();
    program.loop.advance(1s);
    EXPECT_FALSE(shown());
    // Going back counts as closing by the user, and takes the dialog alone: the page beneath still
    // hides the map.
    EXPECT_TRUE(dialog->wasUserClosed);
    EXPECT_FALSE(mapShows());
}

TEST_F(ShellTest, SavesAResetStyleOnceThePlayerAgrees)
{
    constexpr int STYLE = 4;
    std::vector<std::string> saved;
    // Notes the name in each request to save a player, so the size of the list tells how many were
    // sent.
    const server::Call call { "POST", "/players", [&](server::Session&, const Value& fields) {
                                 saved.emplace_back(fields["player"]["name"].text());
                                 return Value();
                             } };
    host.add({ &call, 1 });
    main().config.set("strategyCaracs", Value::list({ "dodge" }));
    ui().showPlayer(main().team->players.front(), STYLE);
    program.loop.advance(1s);
    tap(window.stage(), "Reset");
    program.loop.advance(1s);
    EXPECT_TRUE(saved.empty());
    auto& question = *game().display->root()->layerDialogs.current;
    // The cast isn't checked: the tap on Reset must have brought up a question by now. Until it is
    // accepted nothing may be saved.
    static_cast<VMiniGameDialogConfirm&>(question).accept->click();
    program.loop.advance(1s);
    EXPECT_EQ(saved.size(), 1);
}

TEST_F(ShellTest, ADialogReopenedWhileItChangesPlayersShowsTheNewOne)
{
    const auto& players = main().team->players;
    ui().showPlayer(players[0]);
    program.loop.advance(1s);
    const auto dialog = ui().peekDialog<VPlayerDialog>();
    first<Button>(*dialog, [](const Button& button) { return button.name() == "next"; })->click();
    // The dialog is closed 100 ms into the change to the next player, and opened again 50 ms later
    // while it may still be fading. Neither of the two older changes may win over the player asked
    // for last, or leave the dialog dim or deaf to touches.
    program.loop.advance(100ms);
    ui().backToLastView();
    program.loop.advance(50ms);
    ui().showPlayer(players[5]);
    program.loop.advance(2s);
    EXPECT_EQ(dialog->player(), players[5]);
    EXPECT_TRUE(dialog->visible() && dialog->touchable());
    EXPECT_EQ(dialog->alpha(), 1);
}

TEST_F(ShellTest, AFingerThatRestsOnAButtonDecidesNothingForTheNextPlayer)
{
    ui().showPlayer(main().team->players[0]);
    program.loop.advance(1s);
    const auto dialog = ui().peekDialog<VPlayerDialog>();
    // Taken once, before the finger goes down, as a point inside the button. Both passes press and
    // release at this same place.
    const auto place = first<Button>(*dialog, [](const Button& button) {
        return button.textLabel() == "Change position";
    })->toStage({ 20, 20 });
    for (const bool browses : { true, false }) {
        window.touches().press(0, place);
        program.loop.advance(50ms);
        // Clicked in code, since the finger stays on the other button.
        if (browses)
            first<Button>(*dialog, [](const Button& button) { return button.name() == "next"; })->click();
        program.loop.advance(1s);
        window.touches().release(0, place);
        program.loop.advance(1s);
        // After browsing, the release must do nothing and the player's dialog stays on top.
        // Without browsing it is an ordinary tap, which brings another dialog; that shows that the
        // place was right.
        EXPECT_EQ(game().display->root()->layerDialogs.current == dialog, browses);
    }
}

TEST_F(ShellTest, UsesTheScreensOfTheEdition)
{
    struct Special : VDialog { };
    struct EditionUI : CUI {
        explicit EditionUI(MiniGame& root)
            : CUI(root)
        {
            // Registered in the constructor, before a dialog can be asked for. A request for
            // VDialog then makes a Special, and later requests get the same object.
            overrideView<VDialog, Special>();
        }
    };
    const auto made = make<EditionUI>(game());
    const auto dialog = made->getDialog<VDialog>();
    EXPECT_TRUE(dynamic_cast<Special*>(dialog.get()));
    EXPECT_EQ(made->getDialog<VDialog>(), dialog);
}

TEST_F(ShellTest, KeepsTheMiddleOfTheMapInANewWindow)
{
    auto& map = ui().main->map;
    map.centerAt(1000, 620);
    program.loop.advance(1s);
    // Read back from the map instead of taken from the call above, so the test compares what was
    // really in the middle.
    const Point middle = map.getCenter();
    for (const auto& [width, height] : { std::pair(1600, 900), std::pair(1024, 768), std::pair(960, 640) }) {
        program.loop.enter([&] { window.resize(width, height); });
        program.loop.advance(1s);
        EXPECT_NEAR(map.getCenter().x, middle.x, 1) << width;
        EXPECT_NEAR(map.getCenter().y, middle.y, 1) << width;
    }
}

TEST_F(ShellTest, NobodyMovesABuildingToAnotherClub)
{
    auto& map = ui().main->map;
    bool isDropped = false;
    // The building is being dragged when the other club's map opens. A tap there must not drop it.
    map.setup(
        { .dragBuilding = main().cbuilding->buildings.front(), .dropFn = [&](const auto&) { isDropped = true; } });
    const auto rival = make<Team>();
    rival->teamId = 7;
    ui().showFriendBuildingMap(rival);
    program.loop.advance(5s);
    EXPECT_FALSE(map.home());
    const std::vector<Ref<Stage>> stages { &window.stage() };
    TouchInput input(stages);
    input.press(1, { 480, 320 });
    input.release(1, { 480, 320 });
    input.dispatch(0);
    EXPECT_FALSE(isDropped);
}

// A plot that had stayed selected ignored the next tap on it.
TEST_F(ShellTest, NothingOfAnotherClubStaysSelectedAtHome)
{
    const auto rival = make<Team>();
    rival->teamId = 7;
    ui().showFriendBuildingMap(rival);
    program.loop.advance(5s);
    window.touches().press(0, { 480, 320 });
    window.touches().release(0, { 480, 320 });
    program.loop.advance(1s);
    // Without a selection here the last check would hold for no reason.
    ASSERT_TRUE(ui().selectedBuilding);
    ui().showBuildingMap();
    program.loop.advance(1s);
    EXPECT_FALSE(ui().selectedBuilding);
}

// Another answer, such as the club's records, may have ended the loading screen before.
TEST_F(ShellTest, AnotherClubsMapTakesTheManagerFromNoOtherPage)
{
    const auto rival = make<Team>();
    rival->teamId = 7;
    // Delays one answer about buildings by 2 s. The manager opens the messages after 1 s, so the
    // answer arrives on another page and must not switch the map.
    host.cause({ .path = "/buildings", .times = 1, .late = 2s });
    ui().showFriendBuildingMap(rival);
    program.loop.advance(1s);
    ui().showMessages();
    program.loop.advance(5s);
    EXPECT_TRUE(ui().main->map.home());
    EXPECT_FALSE(mapShows());
}

TEST_F(ShellTest, CarsWaitBehindADialog)
{
    const auto& traffic = *first<VBuildingMapTraffic>(ui().main->map);
    program.loop.advance(2s);
    // Returns how far all cars drive in a second.
    const auto way = [&] {
        std::vector<Point> places;
        for (const auto& car : traffic.cars())
            places.push_back(car->point());
        program.loop.advance(1s);
        double sum = 0;
        // Cars may come or go during the second, so the shorter list sets the limit.
        for (std::size_t i = 0; i < std::min(places.size(), traffic.cars().size()); ++i)
            sum += MathUtils::distance(places[i], traffic.cars()[i]->point());
        return sum;
    };
    EXPECT_GT(way(), 100);
    ui().showAlert("Wait.").silent();
    program.loop.advance(1s);
    // Exactly zero: the cars stand still, and drive on once the dialog is gone.
    EXPECT_EQ(way(), 0);
    ui().hideAllDialogs();
    program.loop.advance(1s);
    EXPECT_GT(way(), 100);
}
