/*
 * Checks the controls that choose one of several things: a select, a select with arrows, two kinds
 * of tab rows and a switch. Most tests put the control on the stage, tap at coordinates worked out
 * from its size, and then compare the selection with a log of the signals heard. That log is one
 * string in the fixture, so it shows the order of signals as well as their number. Layout tests
 * instead compare positions and widths after a resize.
 */
#include "ui/Select.h"
#include "runtime/Box.h"
#include "spare/TabSet.h"
#include "ui/HorizontalSelect.h"
#include "ui/InfiniteContainerItemText.h"
#include "ui/Tabs.h"
#include "ui/ToggleSwitch.h"

#include "Finger.h"

using namespace spare;

namespace {

// The click pause is static and thus shared by buttons of other tests too. It is zero here so that
// quick taps in a row count, and the destructor puts 500ms back.
struct Selects : Finger {
    Selects() { Button::MIN_CLICK_DISABLED_TIME = 0ms; }
    ~Selects() override { Button::MIN_CLICK_DISABLED_TIME = 500ms; }

    static Ref<Button> square(double size = 40)
    {
        return make<Button>(ButtonSettings { .w = size, .h = size, .background = make<ButtonBackgroundQuad>() });
    }
    auto note(std::string text)
    {
        // The text is copied into the action, but the log is reached through the fixture, which
        // must outlive any call.
        return [this, text] { heard += text; };
    }

    Scope scope;
    std::string heard;
};

TEST_F(Selects, NewChoicesDropAValueThatIsNotAmongThem)
{
    const auto select = make<Select>(SelectSettings());
    const struct {
        Value value;
        Select::Values choices;
        bool stays;
    } cases[] {
        { "fr", { "en", "fr" }, true },
        { "fr", { "en" }, false },
        { "fr", {}, false },
        { 0, { 1 }, true },
        { "", { "en" }, true },
    };
    // One select serves all rows, so each value is set while the choices of the row before still
    // hold.
    for (const auto& [value, choices, stays] : cases) {
        select->setValue(value);
        select->setValues(choices);
        EXPECT_EQ(!select->value().isUndefined(), stays) << value.toText();
        EXPECT_EQ(select->option()->textLabel(), stays ? value.toText() : "");
    }
}

TEST_F(Selects, TheOptionShowsTheFormattedValue)
{
    const auto select = make<Select>(SelectSettings());
    select->setValue("fr");
    EXPECT_EQ(select->option()->textLabel(), "fr");
    // A new formatter must take effect at once, without the value being set again.
    select->setFormatText([](const Value& value) { return value ? "Français" : ""; });
    EXPECT_EQ(select->option()->textLabel(), "Français");
    select->setValue({});
    // An undefined value hides the label, and the next real value has to bring it back.
    EXPECT_FALSE(select->option()->label()->visible());
    select->setValue("fr");
    EXPECT_TRUE(select->option()->label()->visible());
}

TEST_F(Selects, ArrowsStepThroughTheItems)
{
    const auto select = make<HorizontalSelect>([] { return make<InfiniteContainerItemText>(make<Text>()); });
    stage->addChild(select);
    select->addLeftButton(square());
    select->addRightButton(square());
    select->resize(200, 40);
    const auto onChange = select->signalChange.listen(scope, note("change "));
    const auto onClick = select->signalClick.listen(scope, note("click "));
    // Read as left, right. An arrow is enabled only while there is an item to step to on its side.
    const auto arrows = [&] { return std::pair(select->left()->enabled(), select->right()->enabled()); };

    select->setItems({});
    EXPECT_EQ(arrows(), std::pair(false, false));
    select->setItems({ boxed(1), boxed(2) });
    EXPECT_EQ(select->selectedIndex(), -1);
    EXPECT_EQ(arrows(), std::pair(false, true));
    // The right button covers 160 to 200. Two taps go from -1 to 0 and to 1, and the third meets a
    // disabled arrow, so it adds neither a change nor a click.
    for (int i = 0; i < 3; ++i)
        tap({ 180, 20 });
    EXPECT_EQ(heard, "change click change click ");
    EXPECT_EQ(arrows(), std::pair(true, false));
    EXPECT_EQ(unboxed(select->selectedItem()), Value(2));
    // An index outside the items clears the selection instead of stopping at the last item.
    select->setSelectedIndex(7);
    EXPECT_EQ(select->selectedIndex(), -1);

    // A tap isn't lost when the items are loaded again meanwhile.
    select->setItems({ boxed(1), boxed(2) }, 1);
    input.press(0, { 20, 20 });
    // The press is dispatched on its own, so that the reload falls between the two halves of the
    // tap. The left arrow must still step from 1 to 0.
    input.dispatch(0);
    select->setItems({ boxed(1), boxed(2) }, 1);
    input.release(0, { 20, 20 });
    input.dispatch(0);
    EXPECT_EQ(select->selectedIndex(), 0);
}

TEST_F(Selects, OneTabAtMostIsSelected)
{
    const auto tabs = make<TabSet>(true, 10, true);
    stage->addChild(tabs);
    for (int i = 0; i < 3; ++i)
        tabs->addTab(square());
    tabs->resize(300, 40);
    // Each tab has a slot of 300 / 3 = 100 and leaves 10 of it free, the last one included.
    EXPECT_EQ(tabs->tabs()[2]->x(), 200);
    EXPECT_EQ(tabs->tabs()[2]->w(), 90);

    const auto onTab = tabs->signalTabChanged.listen(scope, note("changed "));
    // Selecting by code stays silent, whereas a tap signals even on the tab that is already
    // selected.
    tabs->setSelectedIndex(0);
    EXPECT_EQ(heard, "");
    tap({ 210, 20 });
    tap({ 210, 20 });
    EXPECT_EQ(heard, "changed changed ");
    EXPECT_EQ(tabs->selectedIndex(), 2);
    EXPECT_FALSE(tabs->tabs()[0]->selected());
    tabs->setSelectedIndex(9);
    EXPECT_EQ(tabs->selectedTab(), nullptr);
}

TEST_F(Selects, TabsReachUnderEachOther)
{
    const auto tabs = make<Tabs>(10);
    tabs->resize(0, 0);
    tabs->separator = make<Image>(make<Texture>(make<Bitmap>(4, 4)));
    for (int i = 0; i < 3; ++i)
        tabs->addTab(square());
    tabs->setW(300);
    const struct {
        // Each tab shows 100 but reaches 10 further under each neighbour. The middle one spans 90
        // to 210, and its mask starts at 10, which is 100 in the row.
        double x, width, visibleFrom;
    } expected[] { { 0, 110, 0 }, { 90, 120, 10 }, { 190, 110, 10 } };
    for (std::size_t i = 0; i < 3; ++i) {
        const Button& tab = *tabs->tabs()[i];
        EXPECT_EQ(tab.x(), expected[i].x);
        EXPECT_EQ(tab.w(), expected[i].width);
        EXPECT_EQ(tab.mask()->x(), expected[i].visibleFrom);
        EXPECT_EQ(tab.mask()->width(), 100);
    }
    // The last separator, 4 wide, is centered on the border at 200: 200 - 4 / 2 = 198.
    EXPECT_EQ(tabs->children().back()->x(), 198);
}

TEST_F(Selects, TheSwitchSlidesToItsSide)
{
    const auto toggle = make<ToggleSwitch>();
    stage->addChild(toggle);
    toggle->addBackground(make<Quad>(1, 1));
    toggle->addButton(square());
    toggle->addLabelOn(make<Text>(10, 10, "ON"));
    toggle->addLabelOff(make<Text>(10, 10, "OFF"));
    toggle->resize(100, 40);
    toggle->click = note("click");
    // Measured in the switch's own coordinates, so that sliding anything between the two counts as
    // well.
    const auto knob = [&] { return toggle->button()->getBounds(*toggle).x; };
    EXPECT_EQ(knob(), 60);
    EXPECT_EQ(toggle->labelOff()->x(), 100);
    // The knob is at 60 to 100 now, so this tap beside it shows that the whole switch reacts.
    tap({ 10, 10 });
    loop.advance(200ms);
    EXPECT_TRUE(toggle->selected());
    EXPECT_EQ(knob(), 0);
    // Parts that slide past the edge must not widen the switch.
    EXPECT_EQ(toggle->width(), 100);
    toggle->setEnabled(false);
    tap({ 10, 10 });
    EXPECT_EQ(heard, "click");
}

}
