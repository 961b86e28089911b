/*
 * Drives the screen on which a manager picks the next play, and checks the pictures that the theme
 * keeps of plays. SetUp() makes two groups, "Lead" and "Late", and puts the selector on the
 * inherited stage. Each test hands it data through setup(), then taps or switches tabs in its two
 * carousels and lets the program's clock run.
 */
#include "ScreenTest.h"
#include "edition/USCStrategy.h"
#include "edition/USTheme.h"
#include "edition/VUSStrategySelector.h"
#include "game/CMain.h"
#include "game/G.h"
#include "ui/Image.h"

namespace {

struct PlayCallingTest : ScreenTest {
    void SetUp() override
    {
        auto& plans = static_cast<USCStrategy&>(*static_cast<CMain&>(game()).cstrategy);
        for (const auto* name : { "Lead", "Late" }) {
            groups.push_back(plans.createStrategyGroup());
            groups.back()->name = name;
            groups.back()->groupId = int(groups.size());
        }
        selector = make<VUSStrategySelector>();
        selector->resize(960, VUSStrategySelector::HEIGHT);
        stage.addChild(selector);
    }
    // Returns the row of tabs (0) or the row of plays (1).
    InfiniteCarousel& row(int which) const
    {
        // The carousels are found by their order among the children, tabs before plays. at()
        // throws if there are fewer than two.
        std::vector<InfiniteCarousel*> rows;
        for (const auto& child : selector->children())
            if (auto* const found = dynamic_cast<InfiniteCarousel*>(child.get()))
                rows.push_back(found);
        return *rows.at(std::size_t(which));
    }
    void tap(int play) { touch(*row(1).getItemRenderer(play), { 40, 40 }); }

    VUSStrategySelector::Groups groups;
    Ref<VUSStrategySelector> selector;
};

}

TEST_F(PlayCallingTest, TheCallStaysUntilTheTimeIsOver)
{
    std::vector<std::string> called;
    selector->setup({ .groups = groups, .time = 8s, .home = true, .invert = false, .selectFn = [&](const auto& play) {
                         called.push_back(play->name);
                     } });
    EXPECT_TRUE(selector->visible());
    EXPECT_TRUE(shows("Choose your next play"));
    // After 2.5 of the 8 seconds, 5.5 are left, which the selector shows as "6s".
    program.loop.advance(2500ms);
    EXPECT_TRUE(shows("6s"));

    tap(1);
    tap(1);
    // The choice belongs to its tab: the other group shows none (-1), and the first group shows
    // play 1 again.
    row(0).setSelectedIndex(1);
    EXPECT_EQ(row(1).selectedIndex(), -1);
    row(0).setSelectedIndex(0);
    EXPECT_EQ(row(1).selectedIndex(), 1);
    EXPECT_EQ(called, (std::vector<std::string> { "Passing", "Passing" }));

    // Without groups the selector tells of the other team and empties the plays. A time of zero
    // then hides it.
    selector->setup({ .groups = nullptr, .time = 4s });
    EXPECT_TRUE(shows("The other team is choosing..."));
    EXPECT_EQ(row(1).count(), 0);
    selector->setup({ .groups = nullptr, .time = 0ms });
    EXPECT_FALSE(selector->visible());
}

// A call may fail, and the manager repeats it in a hurry.
TEST_F(PlayCallingTest, EachChoiceBeginsWithTheBestPlanAndKeepsItsTab)
{
    const auto show = [this] { selector->setup({ .groups = groups, .time = 8s }); };
    show();
    EXPECT_EQ(row(0).selectedIndex(), 0);
    row(0).setSelectedIndex(1);
    show();
    EXPECT_EQ(row(0).selectedIndex(), 1);
    // Hiding the selector ends the choice, so the next one opens at tab 0 again. The setup()
    // before, made while it was visible, kept tab 1.
    selector->setup({ .groups = nullptr, .time = 0ms });
    show();
    EXPECT_EQ(row(0).selectedIndex(), 0);
}

TEST_F(PlayCallingTest, APlayIsDrawnOnceUntilItChanges)
{
    auto& theme = static_cast<USTheme&>(G::theme());
    const auto play = groups[0]->strategies[0];
    const auto picture = theme.playPicture(play);
    EXPECT_EQ(theme.playPicture(play), picture);
    play->signalUpdated.dispatch();
    EXPECT_NE(theme.playPicture(play), picture);

    // The play may have been changed on another device.
    auto& plans = *static_cast<CMain&>(game()).cstrategy;
    plans.loadStrategies();
    program.loop.advance(1s);
    const auto stored = plans.groups.at(0)->strategies.at(0);
    const auto former = theme.playPicture(stored);
    // Loading again keeps the same play object, so the object alone can't tell whether its picture
    // is still valid. The picture must be a new one all the same.
    plans.loadStrategies();
    program.loop.advance(1s);
    EXPECT_EQ(plans.groups.at(0)->strategies.at(0), stored);
    EXPECT_NE(theme.playPicture(stored), former);
}
