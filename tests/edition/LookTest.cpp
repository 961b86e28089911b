/*
 * Checks the widgets that the screens are built from: their sizes, what they show, and how they
 * answer taps and passing time. The fixture sets up a client on the test program's loop, loads
 * language and atlases from the assets folder, sizes the stage and initializes the theme. A test
 * then makes a widget, through the theme or directly, usually puts it on the stage, and advances
 * the loop to let timers, animations and layouts run. Expectations right after a call tell what
 * must happen at once, those after an advance what may take frames. Small subclasses inside the
 * tests open inherited members or count calls.
 */
#include "LocalHub.h"
#include "Tap.h"
#include "TestProgram.h"
#include "core/TimeUtils.h"
#include "core/loading/FileLoaderFolder.h"
#include "edition/US.h"
#include "edition/USCMain.h"
#include "edition/USPlayer.h"
#include "framework/MiniGameAssets.h"
#include "framework/MiniGameDisplay.h"
#include "framework/Roots.h"
#include "framework/view/VMiniGamePaymentDialog.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/help/VHelpDialog.h"
#include "game/match/VMenuItem.h"
#include "game/player/VPlayerItem.h"
#include "game/player/VPlayerTab.h"
#include "game/team/Team.h"
#include "game/team/VTeamItem.h"
#include "game/tutorial/VTooltip.h"
#include "game/tutorial/VTutorial.h"
#include "game/view/VDialog.h"
#include "game/view/VFirework.h"
#include "game/view/VFlyAnimationOverlay.h"
#include "game/view/VItem.h"
#include "game/view/VPage.h"
#include "runtime/Amf.h"
#include "runtime/Box.h"

#include <gtest/gtest.h>

using namespace edition;

namespace {

// What the theme makes and what several screens use, on a stage of 960 x 640.
struct LookTest : testing::Test {
    LookTest()
    {
        // The order matters: language, config and the assets folder are set before the assets are
        // initialized, and the atlases are loaded before the theme is initialized, so that
        // textures can be found by name in the tests.
        const Folder files(FILES);
        root->lang.change("en", readAmf(files.file("assets/lang/en.amf").read()));
        root->config.set("data", { { "playerMaxAge", 32 }, { "energyPerHour", 2 } });
        root->options.assetsCustomFolder = make<FileLoaderFolder>(files, "assets/");
        root->assets->init();
        for (const auto* atlas : { "main", "misc", "misc2", "fireworks" })
            root->assets->loadAtlas(atlas);
        program.loop.advance(100ms);
        stage().resize({ 960, 640 });
        root->display->init();
        G::setGame(*root);
        theme().initialize();
    }
    ~LookTest() override { root->dispose(); }
    static Ref<USCMain> create()
    {
        // The root is made by the line below and held by the fixture, so the boot function that
        // Roots would call has nothing to give.
        Roots::current().boot = [] { return nullptr; };
        US::init();
        return make<USCMain>(localHub("http://127.0.0.1:1"));
    }
    Theme& theme() { return G::theme(); }
    Stage& stage() { return root->external().device->system().stage(); }
    // Returns a plain reference, which stays valid because the stage holds the object. Callers can
    // therefore pass a fresh object without keeping a Ref of their own.
    template <class T> T& put(Ref<T> object)
    {
        stage().addChild(object);
        return *object;
    }
    // Touches the middle of the object's bounds in stage coordinates, so whatever lies on top at
    // that point gets the touch. The object must be on the stage and have its final size by then.
    void tap(const DisplayObject& object)
    {
        const auto bounds = object.getBounds(stage());
        const std::vector<Ref<Stage>> stages { &stage() };
        TouchInput input(stages);
        // Press and release are queued and dispatched together inside the loop, as one quick tap
        // within a single frame.
        program.loop.enter([&] {
            const Point middle { bounds.x + bounds.width / 2, bounds.y + bounds.height / 2 };
            input.press(1, middle);
            input.release(1, middle);
            input.dispatch(0);
        });
    }

    // Declared before root, since create() needs a running program, and members are destroyed in
    // reverse: the client goes first, then the program.
    TestProgram program { 1'700'000'000'000 };
    Ref<USCMain> root = create();
};

struct Page : VPage {
    using VPage::addFog;
};

}

// A page fills its place without a frame, so the theme gives it neither background nor close
// button, while a dialog gets both. On the stage of 960 x 640 the automatic size comes to 800 x
// 550.
TEST_F(LookTest, FramesDialogsAndNotPages)
{
    const auto page = theme().createDialog<Page>();
    EXPECT_FALSE(page->background || page->close);
    const auto dialog = theme().createDialog<VDialog>();
    EXPECT_TRUE(dialog->background && dialog->close);
    theme().dialogAutoSize(*dialog);
    EXPECT_EQ(dialog->w(), 800);
    EXPECT_EQ(dialog->h(), 550);
}

TEST_F(LookTest, OpensALargerStoreOnAWiderScreen)
{
    // The two widths lie on either side of the limit: at 1056 the store is still 900 wide, and one
    // pixel more gives the large one of 1056.
    for (const unsigned width : { 1056u, 1057u }) {
        root->display->sizes = { { width, 640 } };
        stage().resize({ double(width), 640 });
        // The display takes over the new size while the loop runs. The assertion below makes sure
        // of it, since the store's width would mean nothing otherwise.
        program.loop.advance(1s);
        ASSERT_EQ(root->display->width(), width);
        EXPECT_EQ(theme().createPaymentDialog()->w(), width > 1056 ? 1056 : 900);
    }
}

TEST_F(LookTest, ShowsAPagesOwnLoadingDisplayOnlyWhileItWaitsLong)
{
    const auto page = theme().createDialog<Page>();
    page->resize(900, 600);
    put(page);
    // The loading display has no accessor here. It is recognized as the last child that is visible
    // and as wide as the page, 900.
    const auto covers = [&] { return page->children().back()->visible() && page->children().back()->width() == 900; };
    Deferred<> load;
    page->withLoading(load.promise());
    // At 400 ms nothing covers the page yet, at 600 ms it is covered, so the default delay lies in
    // between. A short load passes without a flicker.
    program.loop.advance(400ms);
    EXPECT_FALSE(covers());
    program.loop.advance(200ms);
    EXPECT_TRUE(covers());
    load.resolve();
    program.loop.advance(100ms);
    EXPECT_FALSE(covers());

    // The manager has chosen another tab before the first one was loaded.
    const Deferred<> first, second;
    // The page waits for the latest promise. The end of the first must not uncover it, although
    // the first was handed over by the same call.
    page->withLoading(first.promise());
    page->withLoading(second.promise());
    first.resolve();
    program.loop.advance(600ms);
    EXPECT_TRUE(covers());
    second.resolve();
    program.loop.advance(100ms);
    EXPECT_FALSE(covers());

    bool told = false;
    Deferred<> late;
    // With a delay of 0 the cover is there at once, without a frame. Cleanup takes it away and
    // also drops the continuation: resolving the promise later must not run code for a page that
    // is gone.
    page->withLoading(late.promise(), 0ms).then([&] { told = true; }).silent();
    EXPECT_TRUE(covers());
    page->cleanup();
    EXPECT_FALSE(covers());
    late.resolve();
    program.loop.advance(1s);
    EXPECT_FALSE(told);
}

TEST_F(LookTest, LaysOutAPageOnceForAllThatHasChangedInAFrame)
{
    // Counts its layouts. The note takes a strip at the bottom with a gap of 10, and the rest
    // fills what remains.
    struct Laid : VPage {
        void init() override
        {
            VPage::init();
            // A layout run from here would dereference note, which is still null. The page must
            // therefore hold it back until init() is through.
            resize(100, 100); // before the page has made its parts
            addChild(note = make<Quad>(300, 40));
            addChild(rest = make<Container>());
        }
        void layOut(Room inner) override
        {
            ++rounds;
            if (note->visible())
                spread(*note, inner.takeBottom(note->height(), 10));
            fill(*rest, inner);
        }
        Ref<Quad> note;
        Ref<Container> rest;
        int rounds = 0;
    };
    auto& page = put(theme().createDialog<Laid>());
    page.resize(900, 600);
    const double room = page.innerH();
    // The note's 40 and the gap of 10 leave the room less 50. This holds before the loop has run,
    // and the frames that follow add no second round.
    EXPECT_EQ(page.rest->h(), room - 50);
    program.loop.advance(1s);
    EXPECT_EQ(page.rounds, 1);
    // Two changes in one frame make one round, which sees the last height: 80 + 10 = 90.
    page.note->setHeight(70);
    page.note->setHeight(80);
    program.loop.advance(1s);
    EXPECT_EQ(page.rest->h(), room - 90);
    // A hidden note takes no strip and no gap, so the rest gets the whole room. This is the third
    // round after the first layout and the changed heights.
    page.note->setVisible(false);
    program.loop.advance(1s);
    EXPECT_EQ(page.rest->h(), room);
    EXPECT_EQ(page.rounds, 3);
}

TEST_F(LookTest, PutsColumnsAtTheRightEndOfARow)
{
    struct Row : VItem {
        Row()
        {
            columnWidth = 50;
            columnNumber = 6;
        }
        using VItem::background, VItem::columnX;
    };
    auto& list = put(theme().createInfiniteList<Row>());
    list.resize(700, 400);
    list.setItems({ nullptr, boxed(1), boxed(2), boxed(3) });
    const auto row = [&](int index) -> Row& { return static_cast<Row&>(*list.getItemRenderer(index)); };
    EXPECT_EQ(row(0).h(), 46);
    // Six columns of 50 stand 65 apart, so column 5 starts at 318 + 5 * 65 = 643 and ends at 693,
    // which is 7 short of the row's width of 700.
    EXPECT_EQ(row(0).columnX(0), 318);
    EXPECT_EQ(row(0).columnX(5), 643);
    // The null item makes the header row, which has no background. The rows below it alternate,
    // with the dark texture on the odd indexes 1 and 3.
    EXPECT_FALSE(row(0).background()->visible());
    const auto dark = theme().texture("item_background_black_dark");
    for (int index = 1; index <= 3; ++index) {
        EXPECT_TRUE(row(index).background()->visible());
        EXPECT_EQ(row(index).background()->texture() == dark, index % 2 == 1);
    }
}

TEST_F(LookTest, KeepsOneTabSelected)
{
    auto& tabs = put(theme().createVerticalTabset(InfiniteContainer::rowsOf<VPlayerTab>()));
    tabs.resize(200, 400);
    tabs.setItems({ make<PlayerTab>("One"), make<PlayerTab>("Two"), make<PlayerTab>("Locked", false) });
    const auto tab
        = [&](int index) -> VVerticalTab& { return static_cast<VVerticalTab&>(*tabs.getItemRenderer(index)); };
    EXPECT_FALSE(tab(2).enabled());
    EXPECT_EQ(tab(2).textLabel(), "Locked");
    tap(tab(1));
    EXPECT_TRUE(tab(1).selected());
    tap(tabs); // the place between the last tab and the end
    EXPECT_TRUE(tab(1).selected());
    // A tap can't clear the selection, but code can: index -1 leaves no tab selected.
    tabs.setSelectedIndex(-1);
    for (int index = 0; index < 3; ++index)
        EXPECT_FALSE(tab(index).selected());
}

TEST_F(LookTest, TakesOneClickAtATimeOnTheMapsButtons)
{
    // The first tap blocks the button for more than 400 ms and at most 600 ms. The tap at 400 ms
    // is ignored and doesn't prolong the block, otherwise the one at 600 ms would be lost too.
    auto& button = put(theme().createButtonStadium("Build"));
    int clicks = 0;
    button.click = [&] { ++clicks; };
    tap(button);
    program.loop.advance(400ms);
    tap(button);
    EXPECT_EQ(clicks, 1);
    program.loop.advance(200ms);
    tap(button);
    EXPECT_EQ(clicks, 2);
}

TEST_F(LookTest, ReusesPicturesThatHaveLanded)
{
    auto& overlay = put(make<VFlyAnimationOverlay>());
    auto& from = put(make<Quad>(10, 10));
    auto& to = put(make<Quad>(10, 10));
    const auto icon = theme().texture("icon_money");
    // Without a target there is nowhere to fly to, so no picture is made.
    overlay.playAnimationFly(icon, from, nullptr, 5);
    EXPECT_EQ(overlay.children().size(), 0);
    overlay.playAnimationFly(icon, from, to, 5);
    // After 2 s the five pictures have landed and are free. Three of them fly again, so the count
    // stays at 5. The next three find two free ones and need one more, which makes 6.
    program.loop.advance(2s);
    overlay.playAnimationFly(icon, from, to, 3);
    EXPECT_EQ(overlay.children().size(), 5);
    overlay.playAnimationFly(icon, from, to, 3);
    EXPECT_EQ(overlay.children().size(), 6);
}

TEST_F(LookTest, PlaysAFireworkOnceFromItsStart)
{
    auto& firework = put(make<VFirework>());
    const double last = double(firework.frames().size()) - 1;
    firework.play();
    // The duration is in seconds, so 500 ms times the duration is half of it, and the middle frame
    // is due, give or take one.
    program.loop.advance(firework.duration() * 500ms);
    EXPECT_NEAR(firework.currentFrame(), last / 2, 1);
    // Played again halfway, it must start over. If it went on instead, it would be at its end
    // after this second half.
    firework.play();
    program.loop.advance(firework.duration() * 500ms);
    EXPECT_NEAR(firework.currentFrame(), last / 2, 1);
    // Long after the end it rests on the last frame and doesn't begin anew.
    program.loop.advance(3s);
    EXPECT_EQ(std::floor(firework.currentFrame()), last);
}

TEST_F(LookTest, RollsAdviceOpenAndShut)
{
    auto& advice = put(make<VAdvice>());
    const std::string text = "The stadium is full! Build a higher one to sell more tickets for the next match.";
    advice.setup({ .text = text, .maxWidth = 400 });
    const double width = advice.w(), height = advice.h();
    // The limit of 400 isn't the whole width: the box may be up to 32 wider. The mask's height
    // tells how far the advice is rolled open, from 0 to the height of the box.
    EXPECT_LE(width, 400 + 32);
    EXPECT_EQ(advice.mask()->height(), 0);
    advice.show();
    program.loop.advance(500ms);
    EXPECT_DOUBLE_EQ(advice.mask()->height(), height);
    int shows = 0;
    // This setup gives no text and changes an open advice. The box grows, and the mask must follow
    // at once, or part of the box would stay cut off.
    advice.setup({ .showFn = [&] { ++shows; } });
    EXPECT_GT(advice.w(), width);
    EXPECT_DOUBLE_EQ(advice.mask()->height(), advice.h());
    tap(advice);
    EXPECT_EQ(shows, 1);
    advice.hide();
    program.loop.advance(500ms);
    EXPECT_EQ(advice.mask()->height(), 0);
}

TEST_F(LookTest, EndsATutorialStepWithATapOnItsBubble)
{
    auto& tutorial = static_cast<VTutorial&>(put(theme().createTutorial()));
    auto& target = put(make<Quad>(50, 50));
    tutorial.setup({ .text = "Go back to the map.", .target = target, .tooltip = true });
    tutorial.resize(960, 640);
    tutorial.playShow();
    tutorial.onShow();
    program.loop.advance(1s);
    // A step shown as a tooltip offers no skip button. The tap on the bubble around the text is
    // what resolves the promise.
    EXPECT_FALSE(find(tutorial, "Skip")->parent()->visible());
    auto* const text = find(tutorial, "Go back to the map.");
    tap(*text->parent());
    program.loop.advance(1s);
    EXPECT_TRUE(tutorial.promise().resolved());
}

TEST_F(LookTest, LaysOutANewTextOfATutorialStep)
{
    auto& tutorial = static_cast<VTutorial&>(put(theme().createTutorial()));
    // Finds a text only if it and its parent are visible, so a hidden box that still holds the old
    // words doesn't count.
    const auto text = [&](const std::string& words) {
        return first<Text>(
            tutorial, [&](const Text& box) { return box.text() == words && box.parent()->visible() && box.visible(); });
    };
    for (const bool tooltip : { false, true }) {
        tutorial.setup({ .text = "Tap here!", .target = Rectangle { 100, 100, 50, 50 }, .tooltip = tooltip });
        tutorial.resize(960, 640);
        tutorial.setText("Go back to the map to see your club.");
        EXPECT_FALSE(text("Tap here!"));
        const auto* const shown = text("Go back to the map to see your club.");
        ASSERT_TRUE(shown);
        // The longer text must get a box of its own shape. Squeezed into the width of "Tap here!"
        // it would wrap into a narrow, high column.
        EXPECT_GT(shown->width(), 1.5 * shown->height());
        tutorial.cleanup();
    }
}

TEST_F(LookTest, GlidesAFingerThatComesBackUnseen)
{
    auto& tutorial = static_cast<VTutorial&>(put(theme().createTutorial()));
    tutorial.showFinger({ 0, 0 }, { 100, 0 });
    // The finger is told from the tutorial's other images by its rotation.
    const auto& finger = **std::ranges::find_if(tutorial.children(),
        [&](const auto& child) { return dynamic_cast<Image*>(child.get()) && child->rotation() != 0; });
    // After 625 ms the finger is still at the start, at 1250 ms halfway at 50 and visible. At 2500
    // ms it is at 50 again on its way back, now with alpha 0.
    program.loop.advance(1250ms * 0.5);
    EXPECT_NEAR(finger.x(), 0, 3);
    program.loop.advance(1250ms / 2);
    EXPECT_NEAR(finger.x(), 50, 3);
    EXPECT_EQ(finger.alpha(), 1);
    program.loop.advance(1250ms);
    EXPECT_NEAR(finger.x(), 50, 3);
    EXPECT_EQ(finger.alpha(), 0);
}

TEST_F(LookTest, TellsInHisRowHowAPlayerIs)
{
    struct Row : VPlayerItem {
        using VPlayerItem::_post, VPlayerItem::_name, VPlayerItem::_warning, VPlayerItem::_quality,
            VPlayerItem::energyIcon, VPlayerItem::setPlayer;
    };
    const auto player = make<USPlayer>();
    player->name = "Jonah Whitlock";
    player->post = "QB";
    player->age = 30;
    player->energy = 64.7;
    // With the update time set to now and a speed of 0, no energy is gained by waiting. 64.7 is
    // shown as 64%, cut and not rounded.
    player->updateTime = TimeUtils::now();
    player->energySpeed = 0;
    const auto row = make<Row>();
    row->setPlayer(player);
    EXPECT_EQ(row->_name->text(), "Jonah Whitlock");
    EXPECT_EQ(row->_post->post(), "QB");
    EXPECT_EQ(row->_quality->text(), "?");
    EXPECT_EQ(Row::energyText(*player), "64%");
    EXPECT_FALSE(row->_warning->visible());

    player->age = 31;
    // An injury takes the place of the energy, as hours rounded up: 90 minutes give 2h.
    player->injuryTime = TimeUtils::now() + 90 * C::MINUTE;
    row->setPlayer(player);
    EXPECT_TRUE(row->_warning->visible());
    EXPECT_EQ(Row::energyText(*player), "2h");
    EXPECT_STREQ(Row::energyIcon(*player), "icon_injury");

    // Without a player the row is the list's header: it shows the column's title, and the quality
    // icon takes no width.
    row->setPlayer(nullptr);
    EXPECT_FALSE(row->_post->visible() || row->_warning->visible());
    EXPECT_EQ(row->_quality->text(), "Quality");
    EXPECT_EQ(row->_quality->icon()->width(), 0);
}

TEST_F(LookTest, ARowShowsChangesOfItsTeam)
{
    struct Row : VTeamItem {
        using VTeamItem::_name, VTeamItem::setTeam;
        void update() override
        {
            // Called by the signal of the team that the row shows. Setting the same team again
            // redraws the row with its current values.
            setTeam(team);
            ++updates;
        }
        int updates = 0;
    };
    const auto own = make<Team>(), other = make<Team>();
    own->me = true;
    own->setName("River Otters");
    const auto row = make<Row>();
    row->setTeam(other);
    row->setTeam(own);
    // The row has moved on to another team, so the former team's signal must not reach it. Without
    // that, reused rows would gather listeners of teams they no longer show.
    other->signalUpdated.dispatch();
    EXPECT_EQ(row->updates, 0);
    // A new name alone doesn't reach the row, the signal does: one dispatch, one update.
    own->setName("Otters");
    own->signalUpdated.dispatch();
    EXPECT_EQ(row->updates, 1);
    EXPECT_EQ(row->_name->label().text(), "Otters");
    EXPECT_EQ(row->_name->label().color(), 0xfff200);
}

TEST_F(LookTest, ShowsTheHelpOfOneTabAtATime)
{
    const auto help = theme().createDialog<VHelpDialog>();
    help->resize(900, 600);
    help->setup({ .type = "match.title",
        .groups = std::vector<HelpTopic::Group> { { "match.title", { "league.title", "match.type.0" } },
            { "", { "war.title" } }, { "strategy.formation.new", { "strategy.formation.new.1" } } } });
    const auto shows = [&](const std::string& text) {
        const auto* const box = find(*help, text);
        return box && box->parent()->visible();
    };
    EXPECT_TRUE(shows("Help - Games"));
    EXPECT_TRUE(shows("League"));
    EXPECT_FALSE(shows("Guild war"));
    // Names the tab and nothing else, the groups are still those of the first setup.
    help->setup({ .tab = 1 });
    EXPECT_TRUE(shows("1/"));
    EXPECT_FALSE(shows("League"));
}

TEST_F(LookTest, LocksAMenusTileUntilItsTime)
{
    auto& tile = put(make<VMenuItem>());
    int opened = 0;
    const double opening = TimeUtils::now() + 3 * C::HOUR;
    const auto locked = make<VMenuItem::Item>(MenuItem { "World Cup", "menu_worldcup", nullptr, 0, opening });
    tile.setData(locked);
    tile.resize(282, 230);
    EXPECT_EQ(tile.textLabel(), "3h");
    // The clock moves on by an hour. Setting the same item again must work out the time left anew,
    // 3h - 1h = 2h, and not skip it as unchanged.
    program.clock.moveTo(program.clock.elapsed() + 1h);
    tile.setData(locked); // as after a tap
    EXPECT_EQ(tile.textLabel(), "2h");
    EXPECT_TRUE(find(tile, "World Cup")->visible());
    EXPECT_FALSE(tile.enabled());
    // The same tile takes an item without an opening time. It must lose the lock and the
    // countdown, show the number 2 and pass taps on.
    tile.setData(make<VMenuItem::Item>(MenuItem { "World Cup", "menu_worldcup", [&] { ++opened; }, 2 }));
    EXPECT_EQ(tile.textLabel(), "World Cup");
    EXPECT_TRUE(find(tile, "2")->parent()->visible());
    tap(tile);
    EXPECT_EQ(opened, 1);
}
