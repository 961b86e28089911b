/*
 * Touches the pages for the line-up, the formations, the plays and their settings as a manager
 * would, and checks what is on the stage and what the pages ask for. Before each test the fixture
 * loads the manager's club and the first of his plans. A test hands these to a page, together with
 * callbacks that record a request or carry it out. Test and page share the same player, play and
 * plan objects, so a change on one side can be read on the other. After a direct change to a model
 * the test dispatches its signal, since the page learns of it that way.
 */
#include "ScreenTest.h"
#include "edition/USCMessage.h"
#include "edition/USCStrategy.h"
#include "edition/USPlayer.h"
#include "edition/VUSStrategy.h"
#include "edition/VUSStrategyEditor.h"
#include "game/field/Field.h"
#include "game/field/VField.h"
#include "game/strategy/StrategyCarac.h"
#include "game/strategy/VPlayerStrategyItem.h"
#include "game/strategy/VStrategyAdvanced.h"
#include "game/strategy/VStrategyCarac.h"
#include "game/strategy/VStrategySettings.h"
#include "game/team/CTeam.h"
#include "game/view/VSelectItem.h"
#include "ui/Button.h"
#include "ui/HorizontalSelect.h"

namespace {

// The line-up with the club and the plans of a new manager.
struct LineUpTest : ScreenTest {
    LineUpTest()
    {
        // Both requests are started before the loop runs, so one second serves the two of them.
        // Their values can be read only after that.
        const auto loaded = main().cteam->getMyTeam();
        const auto groups = plans().getStrategies();
        program.loop.advance(1s);
        club = loaded.value();
        plan = groups.value().front();
    }

    CMain& main() { return static_cast<CMain&>(game()); }
    USCStrategy& plans() { return static_cast<USCStrategy&>(*main().cstrategy); }
    // The same place can belong to different players in different formations, so the type is part
    // of the search. A place that nobody holds gives null.
    Ref<Player> playerAt(int place, const char* type = "A1")
    {
        const auto found = std::ranges::find(club->players, place,
            [=](const Ref<Player>& player) { return static_cast<const USPlayer&>(*player).getPosition(type); });
        return found == club->players.end() ? nullptr : *found;
    }

    // Returns the card that shows the player, or null.
    static VPlayerStrategyItem* cardOf(const Player& player, const Group& in)
    {
        for (const auto& child : in.children()) {
            const auto card = dynamic_cast<VPlayerStrategyItem*>(child.get());
            // Cards are matched by the address of the player, so a card made for an equal copy of
            // him would not be found.
            if (card && card->player().get() == &player)
                return card;
            const auto group = dynamic_cast<const Group*>(child.get());
            // Groups that aren't cards are searched in depth. The first hit in the order of the
            // children wins, which matters if a player is shown twice.
            if (const auto found = group && !card ? cardOf(player, *group) : nullptr)
                return found;
        }
        return nullptr;
    }
    // The player must have a card on the stage, since the result of the search is used without a
    // check. The point lies 20 units inside the card, so a drag from it grabs the card and not its
    // border.
    Point placeOf(const Player& player) { return cardOf(player, stage)->toStage({ 20, 20 }); }

    Ref<Team> club;
    Ref<StrategyGroup> plan;
};

}

TEST_F(LineUpTest, APlayerTakesThePlaceOfTheOneHeIsDroppedOn)
{
    std::vector<std::string> swaps;
    const auto page = open<VUSStrategy>({
        .team = club,
        .strategies = plans().positions,
        .postsPerBaseStrategy = plans().postsPerBaseStrategy,
        .swapPlayersFn = [&](const Ref<Player>& one, const Ref<Player>& other,
                             const std::string& type) { swaps.push_back(one->name + " " + other->name + " " + type); },
    });
    const auto& passer = *playerAt(5);
    const auto& runner = *playerAt(7);
    const auto& waiting = static_cast<Player&>(*page->substitutes()->items().front());
    const auto& next = static_cast<Player&>(*page->substitutes()->items()[1]);
    const Point grass = page->vfield()->toStage({ 5, 5 });
    const struct {
        Point from, to;
        std::string swap;
    } cases[] {
        { placeOf(passer), placeOf(runner), passer.name + " " + runner.name + " A1" },
        { placeOf(passer), placeOf(waiting), passer.name + " " + waiting.name + " A1" },
        { placeOf(waiting), placeOf(runner), waiting.name + " " + runner.name + " A1" },
        { placeOf(passer), placeOf(passer) + Point { 5, 5 }, "" }, { placeOf(passer), grass, "" },
        { placeOf(waiting), placeOf(next), "" }, // a drag inside the list scrolls it
    };
    // An empty swap stands for a drag that must change nothing. Otherwise exactly one call is
    // expected, with the dragged player named first.
    for (const auto& [from, to, swap] : cases) {
        swaps.clear();
        drag(from, { from + Point { -200, 0 }, to });
        // The first drag makes a detour of 200 to the left, which takes a card out of the list
        // before it reaches its target. Where no swap is expected and the target lies beyond the
        // left edge of the list, the calls of that drag are dropped and the straight drag is
        // judged instead.
        if (swap.empty() && to.x > page->substitutes()->x()) {
            swaps.clear();
            drag(from, { to });
        }
        EXPECT_EQ(swaps, swap.empty() ? std::vector<std::string>() : std::vector { swap });
        // A card may be drawn differently while it is dragged, but it has to be fully opaque again
        // after a swap as well as after a drag that came to nothing.
        for (const auto* player : { &passer, &runner, &waiting })
            EXPECT_EQ(cardOf(*player, stage)->alpha(), 1);
    }
}

TEST_F(LineUpTest, EachFormationHasItsOwnSideAndBench)
{
    // All defenders of a new club are in the line-up, so a receiver becomes one more.
    const auto reserve = playerAt(9);
    reserve->post = "S";
    const auto page = open<VUSStrategy>({
        .tab = 3,
        .team = club,
        .strategies = plans().positions,
        .postsPerBaseStrategy = plans().postsPerBaseStrategy,
    });
    // Only the field is searched, so a player who has a card on the bench doesn't count as shown
    // here.
    const auto shows = [&](const Ref<Player>& player) { return player && cardOf(*player, *page->vfield()); };
    EXPECT_TRUE(shows(playerAt(0, "D1")) && !shows(playerAt(5, "A1")));
    EXPECT_EQ(page->substitutes()->items(), std::vector<Ref<Object>> { reserve });

    // The formation stays when the squad changes, and shows the change.
    const auto one = playerAt(0, "D1"), other = playerAt(1, "D1");
    const Point former = placeOf(*one);
    // Between these two lines both players hold position 1. The signal is dispatched after the
    // second line, so the page never has to draw that state.
    static_cast<USPlayer&>(*one).setPosition("D1", 1);
    static_cast<USPlayer&>(*other).setPosition("D1", 0);
    club->signalUpdated.dispatch();
    EXPECT_EQ(placeOf(*other).y, former.y);
    tap(stage, "Balanced");
    EXPECT_TRUE(shows(playerAt(5, "A1")));
}

TEST_F(LineUpTest, ALetterAboutAPlayerLeadsToAFormationWithHisPost)
{
    const auto letters = make<USCMessage>(main());
    const auto letter = make<Message>();
    EXPECT_EQ(letters->getStrategyTab(*letter), 0);
    const auto& player = club->players.front();
    letter->data = { { "playerId", player->playerId } };
    // The letter stays the same and only the post of its player changes. An empty post leads to
    // tab 0, like a letter without a player.
    for (const auto& [post, tab] : { std::pair("QB", 0), std::pair("LB", 3), std::pair("K", 4), std::pair("", 0) }) {
        player->post = post;
        EXPECT_EQ(letters->getStrategyTab(*letter), tab) << post;
    }
}

TEST_F(LineUpTest, ASwitchTurnsAPlayOffWithoutOpeningIt)
{
    const auto page = open<VStrategyAdvanced>({
        .groups = plans().groups,
        .selectedGroup = plan,
        .checkStrategyFn =
            [](const Ref<Strategy>& play, bool enabled) {
                // The page leaves the change to this callback, which therefore has to set the flag
                // and also tell the views of the play.
                play->enabled = enabled;
                play->signalUpdated.dispatch();
            },
    });
    const auto& play = plan->strategies.front();
    const auto row = [&] { return find(stage, play->name); };
    const Point name = row()->toStage({ row()->boxWidth() - 20, 10 });
    // The switch has no label to search for, so its place is taken from the left edge of the row's
    // parent and the height of the name.
    const Point box { row()->parent()->toStage({}).x + 20, name.y };
    drag(box, {});
    EXPECT_FALSE(play->enabled);
    EXPECT_TRUE(shows("Quarter")); // the settings are still shown
    drag(name, {});
    EXPECT_TRUE(shows(play->title()));
    tap(stage, "All plays");
    EXPECT_TRUE(play->enabled);
}

TEST_F(LineUpTest, TheFirstSwitchOfANewClubKeepsWhatIsShown)
{
    open<VStrategyAdvanced>({
        .groups = plans().groups,
        .selectedGroup = plan,
        .checkStrategyFn = [this](const auto& play, bool enabled) { plans().enableStrategy(play, enabled); },
    });
    const auto first = plan->strategies.front(), third = plan->strategies.at(2);
    tap(stage, third->name);
    const auto* const row = find(stage, first->name);
    drag({ row->parent()->toStage({}).x + 20, row->toStage({ 0, 10 }).y }, {});
    program.loop.advance(2s);
    // The id is read from the object that was held before the switch. Loading the plays must
    // therefore fill in the existing objects, or the page would go on showing a play that no
    // longer belongs to the plan.
    EXPECT_GT(first->strategyId, 0) << "all plays were loaded";
    EXPECT_TRUE(shows(third->title()));
}

TEST_F(LineUpTest, TheLastPlanCanNotBeDeleted)
{
    int deleted = 0;
    const auto page = open<VStrategyAdvanced>({
        .groups = std::vector { plan },
        .selectedGroup = plan,
        .deleteGroupFn = [&](const Ref<StrategyGroup>&) { ++deleted; },
    });
    tap(stage, "Delete");
    EXPECT_EQ(deleted, 0);
    // Only the list of plans is passed again. The tap below still reaches the callback given at
    // the start, so setup has to keep what it isn't given.
    page->setup({ .groups = std::vector { plan, make<StrategyGroup>() } });
    tap(stage, "Delete");
    EXPECT_EQ(deleted, 1);
}

TEST_F(LineUpTest, SavesChangedSettingsWhenThePlayerLeavesThem)
{
    int saved = 0;
    // While this is true the callback leaves savedData as it was, just as if the server had
    // refused the settings.
    bool fails = true;
    const auto page = open<VStrategyAdvanced>({
        .groups = plans().groups,
        .selectedGroup = plan,
        .saveFn =
            [&](const Ref<StrategyGroup>& changed) {
                ++saved;
                if (!fails)
                    changed->savedData = changed->data;
            },
    });
    page->afterHide();
    EXPECT_EQ(saved, 0);
    constexpr int PACE = 7;
    const auto& settings = part<InfiniteList>(part<VStrategySettings>(*page));
    touchRow(settings, PACE, settings.w() / 2 + 20);
    EXPECT_LT(plan->data["rythme"].number(), 0.2);
    // Settings that the server refused are sent again.
    for (int time = 1; time <= 2; ++time) {
        // The first pass is refused and the second succeeds, so the count goes from 1 to 2.
        // Leaving a third time sends nothing, because data and savedData are equal by then.
        page->afterHide();
        program.loop.runUntilIdle();
        EXPECT_EQ(saved, time);
        fails = false;
    }
    page->afterHide();
    EXPECT_EQ(saved, 2);

    // A match may begin while the page stays open.
    touchRow(settings, PACE, settings.w() / 2 + 60);
    program.loop.advance(2s);
    EXPECT_EQ(saved, 3);
    // The page is left at once after the touch. The save on leaving has to replace the delayed
    // one, so the count rises from 3 to 4 and not to 5.
    touchRow(settings, PACE, settings.w() / 2 + 20);
    page->afterHide();
    program.loop.advance(2s);
    EXPECT_EQ(saved, 4);
}

TEST_F(LineUpTest, ANameStaysWhileThePlayIsDrawnAnew)
{
    const auto drawing = make<Field>();
    const auto page = open<VUSStrategyEditor>({ .strategy = plan->strategies.front(), .field = drawing });
    auto& name = part<Input>(*page);
    name.setText("Screen left");
    // The new name is in the input but not yet in the play. An update that filled the input from
    // the play again would lose it.
    page->setup({ .field = drawing });
    EXPECT_EQ(name.text(), "Screen left");
}

TEST_F(LineUpTest, ASettingShowsItsUnitOrAWord)
{
    const struct {
        const char* name;
        double value;
        const char* text;
    } cases[] { { "fieldGoalDistance", 35, "35\u00a0yd" }, { "rythme", 0.5, "50%" }, { "passDelay", 3, "3s" },
        { "passDelay", -1, "When open" }, { "quarter", 2, "2nd" }, { "match", 1, "League" } };
    const auto row = make<VStrategyCarac>();
    stage.addChild(row);
    row->setW(400);
    for (const bool editable : { true, false }) {
        plan->editable = editable;
        for (const auto& [name, value, text] : cases) {
            plan->data.set(name, value);
            row->setData(make<StrategyCarac>(plan, name));
            EXPECT_TRUE(shows(text)) << text;
            for (const auto& child : row->children())
                if (const auto choice = dynamic_cast<HorizontalSelect*>(child.get()); choice && choice->visible())
                    EXPECT_EQ(choice->left()->enabled() || choice->right()->enabled(), editable) << text;
        }
    }
}

TEST_F(LineUpTest, ASettingWithoutEndOffersSomeValues)
{
    // A row that built one choice for each value up to the maximum would never finish, so it is
    // part of the check that the test comes to its end.
    main().config.at("strategyDataRanges").set("match", { { "min", 0 }, { "max", INFINITY } });
    const auto row = make<VStrategyCarac>();
    stage.addChild(row);
    row->setW(400);
    plan->editable = true;
    plan->data.set("match", 1);
    row->setData(make<StrategyCarac>(plan, "match"));
    EXPECT_TRUE(shows("League"));
}
