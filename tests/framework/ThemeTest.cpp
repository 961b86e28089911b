/*
 * Checks the theme that builds the framework's dialogs, buttons and inputs, and how the dialogs
 * behave. The fixture makes a game directly instead of starting it through Roots, sizes its stage
 * and initialises the theme, whose create methods the tests then call. No dialog layer takes part:
 * the tests call beforeShow() and afterHide() themselves, and remove() goes through the steps that
 * end a showing.
 */
#include "LocalHub.h"
#include "Tap.h"
#include "TestProgram.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameTheme.h"
#include "framework/MiniGameThemeModifier.h"
#include "framework/Roots.h"
#include "framework/view/VMiniGameCurrency.h"
#include "framework/view/VMiniGameDialogConfirm.h"
#include "framework/view/VMiniGameDialogPrompt.h"
#include "framework/view/VMiniGameDialogSelect.h"
#include "framework/view/VMiniGamePaymentDialog.h"
#include "framework/view/VMiniGamePaymentItemRenderer.h"
#include "runtime/Box.h"
#include "runtime/display/Stage.h"
#include "ui/Select.h"

#include <gtest/gtest.h>

using namespace framework;

namespace {

struct ThemeTest : testing::Test {
    ThemeTest()
    {
        game->external().device->system().stage().resize({ 1024, 768 });
        game->display->init();
        theme.initialize();
    }
    void finishAnimations() { program.loop.advance(1s); }
    // Removes a dialog as the dialog layer does.
    void remove(VMiniGameDialog& dialog, bool byUser)
    {
        // Set before the other steps, since the result of the showing depends on it.
        dialog.wasUserClosed = byUser;
        dialog.afterHide();
        dialog.afterRemove();
        finishAnimations();
    }

    static Ref<MiniGame> create()
    {
        Roots::current().boot = [] { return Ref<MiniGame>(); };
        return make<MiniGame>(1, localHub("http://127.0.0.1:1"));
    }

    // The order of these members matters: the program is there before create() builds the game,
    // and the game before its theme is taken. They are destroyed in reverse.
    TestProgram program;
    Ref<MiniGame> game = create();
    MiniGameTheme& theme = game->theme();
};

struct Plain : VMiniGameDialog { };

TEST_F(ThemeTest, SizesADialogByTheLastOfItsNamesThatHasASize)
{
    struct Case {
        std::vector<std::string> names;
        double width;
        double height;
    };
    // The stage less 40 each way, 1024 - 40 and 768 - 40, is the size of a dialog when none of its
    // names has one. A name without a size is passed over, so "small" still counts before
    // "unknown".
    constexpr double WIDE = 984, HIGH = 728;
    for (const auto& [names, width, height] : std::vector<Case> {
             { { "default", "small" }, 500, 240 },
             { { "default", "small", "options" }, 560, 500 },
             { { "default", "small", "unknown" }, 500, 240 },
             { { "default", "facebook", "facebook.friends" }, WIDE, HIGH },
             { { "default" }, WIDE, HIGH },
             { {}, WIDE, HIGH },
         }) {
        const auto dialog = theme.createDialog<Plain>();
        dialog->classNames = names;
        theme.dialogAutoSize(*dialog);
        EXPECT_EQ(dialog->w(), width) << testing::PrintToString(names);
        EXPECT_EQ(dialog->h(), height) << testing::PrintToString(names);
    }
}

TEST_F(ThemeTest, FindsTheFirstModifierOfALanguageOrTheOneForAll)
{
    auto& all = MiniGameThemeModifier::registered();
    // Each result is kept as a copy, so it stays valid when the list grows. No "default" is
    // registered yet, so "fr", which has no modifier of its own, finds nothing.
    const auto air = all.emplace_back(make<MiniGameThemeModifier>(std::vector<std::string> { "air" }));
    EXPECT_FALSE(MiniGameThemeModifier::find("fr"));
    const auto arabic = all.emplace_back(make<MiniGameThemeModifier>(std::vector<std::string> { "ar", "he" }, true));
    const auto usual = all.emplace_back(make<MiniGameThemeModifier>(std::vector<std::string> { "default" }));
    all.push_back(make<MiniGameThemeModifier>(std::vector<std::string> { "ar" }));
    EXPECT_EQ(MiniGameThemeModifier::find("fr"), usual);
    EXPECT_EQ(MiniGameThemeModifier::find("ar"), arabic);
    EXPECT_EQ(MiniGameThemeModifier::find("air"), air);

    const auto written = make<MiniGameTheme>(*game, "ar");
    written->initialize();
    const auto startOf
        = [](MiniGameTheme& each) { return each.createTextInput()->settings.textSettings.horizontalAlign; };
    EXPECT_EQ(startOf(*written), HorizontalAlign::Right);
    // The fixture initialised this theme before the modifiers above were registered, so it keeps
    // its alignment.
    EXPECT_EQ(startOf(theme), HorizontalAlign::Left);
    EXPECT_TRUE(written->createTextInput()->settings.textSettings.rightToLeft);
}

TEST_F(ThemeTest, WritesShortDurationsByTheirTwoGreatestUnits)
{
    struct Case {
        Millis time;
        const char* moving;
        const char* still;
    };
    // The first format keeps its second unit even when that is zero. The second drops it, so 1 min
    // gives minutes alone while 90 s keeps both units. 72 h is still told in hours, and one
    // millisecond more turns to days.
    for (const auto& [time, moving, still] : std::vector<Case> {
             { 45s, "{s}s", "{s}s" },
             { 1min, "{m}m {s}s", "{m}m" },
             { 90s, "{m}m {s}s", "{m}m {s}s" },
             { 2h, "{H}h {m}m", "{H}h" },
             { 72h, "{H}h {m}m", "{H}h" },
             { 72h + 1ms, "{d}d", "{d}d" },
         }) {
        EXPECT_EQ(theme.timeFormatShort(time), moving);
        EXPECT_EQ(theme.timeFormatShort(time, false), still);
    }
    EXPECT_EQ(theme.timeShort(90s), "01m 30s");
}

TEST_F(ThemeTest, LaysADialogOutAroundTitleAndButtons)
{
    const auto dialog = theme.createDialog<Plain>();
    dialog->settings.setPadding(10);
    dialog->resize(400, 300);
    EXPECT_EQ(dialog->innerT(), dialog->title->y() + dialog->title->height() + 10);
    EXPECT_EQ(dialog->innerB(), 290);
    dialog->title->setVisible(false);
    // A hidden title takes no room, and this holds without another resize.
    EXPECT_EQ(dialog->innerT(), 10);

    dialog->addButton(theme.createButton("One"));
    dialog->addButton(theme.createButton("Two"));
    dialog->resize(400, 300);
    // The buttons are 40 high and stand 10 above the lower edge, so their y is 300 - 10 - 40 =
    // 250. The inner area ends another 10 above them, at 240.
    EXPECT_EQ(dialog->innerB(), 240);
    EXPECT_EQ(dialog->buttons->y(), 250);
    EXPECT_EQ(dialog->buttons->children()[0]->x(), 45);

    dialog->add<Container>();
    // The close button stays the last child, and so on top, whatever is added later.
    EXPECT_EQ(dialog->children().back(), dialog->close);
}

TEST_F(ThemeTest, FitsADialogToWhatItHolds)
{
    const auto dialog = theme.createDialog<Plain>();
    dialog->title->setVisible(false);
    const auto view = make<Container>();
    view->resize(301.6, 100.4);
    dialog->fitTo(*view);
    // 20 is added each way and fractions are dropped: 301.6 + 20 gives 321, and 100.4 + 20 gives
    // 120.
    EXPECT_EQ(dialog->w(), 321);
    EXPECT_EQ(dialog->h(), 120);
}

TEST_F(ThemeTest, AShowingEndsOnlyWhenTheDialogIsRemoved)
{
    const auto dialog = theme.createDialog<Plain>();
    std::string told;
    Scope scope;
    dialog->signalClosed.listen(scope, [&] { told += "closed "; });
    dialog->signalHide.listen(scope, [&] { told += "hidden "; });
    dialog->beforeShow();
    const auto showing = dialog->promise();
    // Another dialog covers this one.
    dialog->afterHide();
    EXPECT_EQ(told, "hidden ");
    EXPECT_FALSE(showing.completed());
    remove(*dialog, true);
    EXPECT_EQ(told, "hidden closed hidden ");
    EXPECT_TRUE(showing.value());

    // cleanup() takes off both listeners, so told stays as it was from here on. The next
    // beforeShow() begins a new promise, whose value is false because it was not the user who
    // closed the dialog.
    dialog->cleanup();
    dialog->beforeShow();
    EXPECT_FALSE(dialog->promise().completed());
    remove(*dialog, false);
    EXPECT_EQ(told, "hidden closed hidden ");
    EXPECT_FALSE(dialog->promise().value());
}

TEST_F(ThemeTest, AcceptingAConfirmationDoesNotCloseIt)
{
    const auto dialog = theme.createDialogConfirm(theme.createIconLabel(nullptr, "5"));
    int confirmed = 0, closed = 0;
    dialog->confirmFn = [&](bool yes) { confirmed += yes; };
    dialog->closeFn = [&] { ++closed; };
    // Accepting calls confirmFn and leaves the closing to whoever showed the dialog, while
    // rejecting goes to closeFn.
    dialog->accept->click();
    EXPECT_EQ(confirmed, 1);
    EXPECT_EQ(closed, 0);
    dialog->reject->click();
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(dialog->buttons->children(), (std::vector<Ref<DisplayObject>> { dialog->reject, dialog->accept }));
    EXPECT_EQ(dialog->accept->textTag(), "5");
    EXPECT_GE(dialog->accept->w(), 200);
}

TEST_F(ThemeTest, GivesTheFirstValueOfTheSelectThatIsTapped)
{
    // Shows a dialog for a select with the values a and b, lets act use it, and returns the chosen
    // value or the failure's code. remove() settles a choice that is still open as cancelled, so
    // failure() can be asked of a choice that is not resolved.
    const auto choose = [&](const std::function<void(VMiniGameDialogSelect&)>& act) {
        const auto select = theme.createSelect();
        select->setValues({ "a", "b" });
        const auto dialog = theme.createDialog<VMiniGameDialogSelect>();
        const auto row = [&, select] { return theme.createSelectOption(*select, select->settings.buttonSettings); };
        dialog->addList(make<InfiniteList>(row, 40));
        dialog->list->setItems(InfiniteContainer::Items { boxed("a"), boxed("b"), boxed("other") });
        theme.dialogAutoSize(*dialog);
        dialog->beforeShow();
        const auto choice = dialog->listen(select);
        act(*dialog);
        finishAnimations();
        remove(*dialog, false);
        return choice.resolved() ? choice.value().toText() : std::string(choice.failure().code());
    };
    const auto tap = [](VMiniGameDialogSelect& dialog, int index) {
        dialog.list->setSelectedIndex(index);
        dialog.list->signalClick.dispatch();
    };
    EXPECT_EQ(choose([](auto&) { }), "cancelled");
    // The third row, "other", is not among the select's values, so tapping it chooses nothing.
    EXPECT_EQ(choose([&](auto& dialog) { tap(dialog, 2); }), "cancelled");
    // Being covered does not end the choice, and the first of the two taps counts: row 1 gives b,
    // and the later tap on row 0 changes nothing.
    EXPECT_EQ(choose([&](auto& dialog) {
        dialog.afterHide(); // another dialog covers it for a while
        tap(dialog, 1);
        tap(dialog, 0);
    }),
        "b");
}

TEST_F(ThemeTest, SellsTheSameItemAgain)
{
    game->member->me = make<Member>();
    const auto dialog = theme.createPaymentDialog();
    Stage stage;
    stage.addChild(dialog);
    const double whole = dialog->list->h();
    std::vector<Ref<PaymentItem>> items;
    for (const unsigned quantity : { 100, 500 }) {
        items.push_back(make<PaymentItem>());
        items.back()->quantity = quantity;
        items.back()->price = "$" + std::to_string(quantity / 100);
    }
    items[1]->bonus = 50;
    std::vector<Ref<PaymentItem>> bought;
    dialog->setup({ .items = items, .purchaseFn = [&](const auto& item) { bought.push_back(item); } });
    // Without an offerwall the list keeps its whole height; with one, it must end above it.
    EXPECT_EQ(dialog->list->h(), whole);
    for (int i = 0; i < 2; ++i)
        tap(stage, "$5");
    // A purchase leaves the item on sale, so two taps hand over the same item twice.
    EXPECT_EQ(bought, (std::vector { items[1], items[1] }));

    dialog->setup({ .offerwallFn = [] { } });
    EXPECT_TRUE(dialog->offerwall->visible());
    EXPECT_LT(dialog->list->y() + dialog->list->h(), dialog->offerwall->y());

    dialog->beforeShow();
    game->member->me->setPremium(70);
    game->member->me->signalChanged.dispatch();
    // The amount changes after beforeShow(), so the label has to follow the member while the
    // dialog is showing.
    EXPECT_EQ(dialog->currencyPremium->textLabel(), "70");
}

TEST_F(ThemeTest, KeepsTheBackgroundThatAButtonHas)
{
    const auto button = make<Button>();
    button->addBackground(make<ButtonBackgroundQuad>(0x123456));
    const auto* kept = button->background();
    button->setW(77);
    ButtonSettings settings = theme.buttonSettings;
    // In this copy of the theme's settings, -1 leaves the button's width at 77, while the height
    // of 40 is still applied. The empty text below makes no label.
    settings.w = -1;
    button->applySettings(settings, "");
    EXPECT_EQ(button->background(), kept);
    EXPECT_EQ(button->w(), 77);
    EXPECT_EQ(button->h(), 40);
    EXPECT_FALSE(button->label());

    const auto input = theme.createTextInput(300, 0, false);
    EXPECT_EQ(input->w(), 300);
    // A height of 0 was passed, so the input takes a default height.
    EXPECT_EQ(input->h(), 50);
}

}
