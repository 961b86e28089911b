/*
 * Drives a shown game by touches, keys and passing time, and checks that dialogs, tutorials,
 * callouts and options behave and leave the screen usable. Behind everything lies a page that
 * counts its taps, which shows whether a touch was caught by something above it. Animations and
 * delays move on only when the loop is advanced, so a test chooses the exact moment of its next
 * step. The last fixture builds on the first one and performs random acts, then closes all and
 * expects that no promise is left open.
 */
#include "Seed.h"
#include "TestGame.h"
#include "UsedMemory.h"
#include "core/Promises.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGamePush.h"
#include "framework/MiniGameTheme.h"
#include "framework/MiniGameUI.h"
#include "framework/TutorialOptions.h"
#include "framework/facebook/VMiniGameFacebookFriendsDialog.h"
#include "framework/view/VMiniGameDialogConfirm.h"
#include "framework/view/VMiniGameDialogMessage.h"
#include "framework/view/VMiniGameDialogPrompt.h"
#include "framework/view/VMiniGameOptionsDialog.h"
#include "framework/view/VMiniGameTutorial.h"
#include "runtime/Box.h"
#include "services/gamecenter/GameCenterAPI.h"
#include "services/push/Banners.h"
#include "services/push/PushAPIAndroid.h"
#include "ui/ButtonToggle.h"
#include "ui/Select.h"
#include "ui/animations/OnceAnimationFlyTo.h"

#include <random>

namespace {

struct ScreenTest : ShownGameTest {
    ScreenTest()
    {
        window.runIn(program.loop);
        program.loop.draw = nullptr;
        start();
        openPage();
    }
    MiniGameUI& ui() { return *game().ui; }
    VMiniGameDisplayRoot& root() { return *game().display->root(); }

    void openPage()
    {
        // Much larger than the windows used here, so that a touch anywhere reaches the page unless
        // something lies above it.
        auto& page = root().layerViews.add<Button>();
        page.addBackground(make<ButtonBackgroundQuad>(0x336633));
        page.resize(5000, 5000);
        page.click = [this] { ++taps; };
    }
    // A reboot builds a new display without the page, so the page is added again. The count of
    // taps goes on, and references to earlier views must not be used afterwards.
    void reboot()
    {
        game().booter->reboot();
        program.loop.advance(1s);
        openPage();
    }
    // Press and release get a turn of the loop each, so a touch takes 40 ms. Tests that measure
    // time after a touch have to count that in.
    void touch(Point place)
    {
        window.touches().press(0, place);
        program.loop.advance(20ms);
        window.touches().release(0, place);
        program.loop.advance(20ms);
    }
    void goBack()
    {
        program.loop.enter([this] { window.pressKey({ .code = Key::BACK }); });
        program.loop.enter([this] { window.releaseKey({ .code = Key::BACK }); });
    }

    int taps = 0; // on the page behind everything
};

TEST_F(ScreenTest, RebootsNeedNoMoreMemoryWhateverWasOpen)
{
    // Returns the least memory use after one of the last reboots, since connections come and go. On a busy computer
    // some connections stay longer.
    const auto used = [this](int reboots) {
        double least = HUGE_VAL;
        for (int i = 0; i < reboots; ++i) {
            // A prompt, a tutorial and a loading modal whose promise never completes are all open
            // when the reboot comes, and it has to free them.
            ui().showPrompt("Name").silent();
            ui().showTutorial({ .text = "Look", .target = Rectangle { 100, 100, 50, 50 } });
            ui().withLoadingModal(endless(), 0ms);
            program.loop.advance(500ms);
            reboot();
            // Looks at the last 15 reboots only. The earlier ones let caches and pools fill up.
            if (i >= reboots - 15)
                least = std::min(least, double(usedMemory() - Log::traces().capacity()));
        }
        return least;
    };
    keepNoSessions();
    const auto before = used(30);
    // The first window opens at reboot 16, the next one at 30 + 36 = 66. A steady leak would thus
    // show up fifty times over, far above the noise.
    EXPECT_NEAR(std::min(used(50), used(50)), before, 10 * NOISE);
}

TEST_F(ScreenTest, ATutorialStepEndsWhenItsTriggerIsTouched)
{
    auto& page = *root().layerViews.children().front();
    // The page is target and trigger at once. The touch must end the step and still reach the
    // page, hence one tap below.
    const auto step = ui().showTutorial({ .text = "Look", .target = page, .trigger = page }).ended;
    program.loop.advance(1s);
    touch({ 5, 5 });
    EXPECT_TRUE(step.resolved());
    EXPECT_EQ(taps, 1);
}

TEST_F(ScreenTest, ADoubleClickHitsNothingBehindTheDialogThatItCloses)
{
    ui().showAlert("Goal!").silent();
    program.loop.advance(1s);
    const auto& accept = *first<VMiniGameDialogAlert>(root().layerDialogs)->accept;
    // Computed while the dialog is open, because the later touches go to the same place after the
    // button has gone.
    const Point place = accept.toStage({ accept.w() / 2, accept.h() / 2 });
    touch(place);
    program.loop.advance(150ms);
    // Comes about 150 ms after the first touch closed the dialog, and must not fall through to the
    // page. A second later the same touch counts again.
    touch(place);
    EXPECT_EQ(taps, 0);
    program.loop.advance(1s);
    touch(place);
    EXPECT_EQ(taps, 1);
}

TEST_F(ScreenTest, ALongMessageGetsTheRoomThatItNeeds)
{
    std::string story;
    for (int i = 0; i < 15; ++i)
        story += "All 48,000 seats are sold. ";
    ui().showAlert(story).silent();
    const auto& dialog = *first<VMiniGameDialogMessage>(root().layerDialogs);
    // The text keeps its full size, and the dialog grows beyond its usual 240 instead.
    EXPECT_EQ(dialog.message->textScale(), 1);
    EXPECT_GT(dialog.h(), 240);

    // No height helps a word that is too wide, also beside the icon of a question with a title.
    for (const std::string title : { "", "Guild" }) {
        const auto question = game().theme().createDialogConfirm(nullptr);
        question->showTitle(title);
        question->addIcon(make<Image>(make<Texture>(make<Bitmap>(64, 64))));
        // One word of sixty wide letters cannot be wrapped, so more height would gain nothing and
        // the dialog must stay at 240.
        question->message->setText(std::string(60, 'W'));
        question->resize(500, 240);
        EXPECT_EQ(question->h(), 240) << title;
    }
}

TEST_F(ScreenTest, AnIconStandsAboveAShortMessageAndBesideALongOne)
{
    const auto dialog = game().theme().createDialogAlert();
    dialog->addIcon(make<Image>(make<Texture>(make<Bitmap>(64, 64))));
    const std::string line = "All 48,000 seats are sold. ", lines = line + line + line;
    // Goes back to the short text at the end, since the same dialog must also return from the
    // layout for long texts.
    for (const bool isShort : { true, false, true }) {
        dialog->message->setText(isShort ? line : lines + lines + lines);
        dialog->resize(500, 240);
        const auto icon = dialog->icon->getBounds(*dialog), text = dialog->message->getBounds(*dialog);
        // The two checks together demand exactly one of the layouts: above for one sentence,
        // beside for nine. The 1 allows for rounding.
        EXPECT_EQ(icon.bottom() <= text.y + 1, isShort);
        EXPECT_EQ(icon.right() <= text.x, !isShort);
        EXPECT_GE(icon.y, dialog->innerT());
        EXPECT_LE(text.bottom(), dialog->innerB() + 1);
    }
}

TEST_F(ScreenTest, ADialogAsLargeAsTheScreenFollowsIt)
{
    const auto dialog = game().theme().createFacebookFriendsDialog();
    ui().showOnce(dialog);
    // First a wide window, then a small one, with the dialog left open, so it has to follow the
    // change by itself.
    for (const auto& [width, height] : { std::pair(1600, 900), std::pair(640, 480) }) {
        program.loop.enter([&] { window.resize(width, height); });
        program.loop.advance(1s);
        const auto area = dialog->getBounds(*root().stage());
        EXPECT_GE(area.x, 0) << width;
        // The margins on both sides must be equal. With x at 20 in a window 640 wide, the width
        // would have to be 600.
        EXPECT_NEAR(dialog->w(), width - 2 * dialog->x(), 1);
        EXPECT_NEAR(dialog->h(), height - 2 * dialog->y(), 1);
    }
}

TEST_F(ScreenTest, EveryChoiceInTheOptionsCounts)
{
    const auto dialog = ui().createOptions(false);
    ui().addMessagingOptions(*dialog);
    auto& select = *first<Select>(*dialog);
    // Comes back to "all" at the end, so that a setting which can only be switched one way would
    // fail.
    for (const auto* from : { "all", "guild", "all" }) {
        select.setValue(from);
        // Setting the value from code is not yet a choice, so the signal is sent by hand, as if
        // the player had picked it.
        select.signalChanged.dispatch();
        // Comparing with a std::string compares the texts. Two plain pointers would be compared by
        // address.
        EXPECT_EQ(game().member->me->data["messagesAllowed"], Value(from == std::string("all")));
    }
}

TEST_F(ScreenTest, ATesterCanTryOutSizesOfTheDisplay)
{
    std::vector<Point> given;
    // The handler is global and refers to a local list, so it is cleared at the end of the test.
    MiniGameTesting::RESIZE_HANDLER = [&](Point size) { given.push_back(size); };
    const auto dialog = ui().createOptions(false);
    ui().addTestingOptions(*dialog);
    const auto shows = [](const std::string& text) {
        return [text](const Select& select) { return select.option()->label()->text() == text; };
    };
    // Searches by the shown option, so the test does not depend on the order of the selects in the
    // dialog.
    auto* const select = first<Select>(*dialog, shows("Current"));
    ASSERT_TRUE(select);
    select->setValue(select->values()[2]);
    // The ratio is the longer side divided by the shorter one: 2208 / 1242 = 1.78.
    EXPECT_TRUE(shows("1242x2208 (1.78)")(*select));
    select->signalChanged.dispatch();
    // The key combination asks for a size too, without the dialog, and gives the second entry
    // below.
    window.releaseKey({ .code = 'Z', .control = true, .alt = true });
    EXPECT_EQ(given, (std::vector<Point> { { 1242, 2208 }, { 540, 960 } }));
    MiniGameTesting::RESIZE_HANDLER = nullptr;
}

TEST_F(ScreenTest, NotificationsFollowTheirSwitch)
{
    for (const bool isRefused : { true, false }) {
        const auto answer = make<LocalData>("notificationsAllowed");
        answer->data() = isRefused ? Value::record({ { "allowed", false } }) : Value::record();
        // Written before the reboot, so that the restarted game finds the stored answer.
        answer->saveNow();
        reboot();
        auto& hub = game().external();
        // Set after the reboot and anew in each round, as the push service has to start from the
        // answer just stored.
        hub.push = make<PushAPIAndroid>(make<Banners>(hub.device, [] { return Banners::Question(); }));
        game().push->types = { "match" };
        // Tells whether a notification really gets scheduled: it is sent with a delay of 5 seconds
        // and must still be pending after one.
        const auto isAnnounced = [&] {
            game().push->send("match", 5s).silent();
            program.loop.advance(1s);
            return hub.push->hasNotificationsLostOnExit();
        };
        EXPECT_FALSE(isAnnounced()) << "nobody has allowed it";

        const auto dialog = ui().createOptions(false);
        ui().addPushOptions(*dialog);
        ui().showDialog(dialog, true);
        program.loop.advance(1s);
        const auto& toggle = *first<ButtonToggle>(*dialog);
        // With no stored answer the switch is on, although nothing is announced before the player
        // has allowed it. After a stored refusal it is off.
        EXPECT_EQ(toggle.selected(), !isRefused);
        // Touches the switch several times, so that it is checked in both positions, and each time
        // a notification must be pending exactly when the switch is on.
        for (int i = 0; i < 3; ++i) {
            touch(toggle.toStage({ toggle.w() / 2, toggle.h() / 2 }));
            EXPECT_EQ(isAnnounced(), toggle.selected()) << i;
        }
        program.loop.advance(15s); // until the last one has been shown
    }
}

// The question whether to end the link closes the options.
TEST_F(ScreenTest, ShowsWhyALinkCannotBeEnded)
{
    // Claims to be available and connected, so that the options offer a link that can be ended.
    struct Store : GameCenterAPI {
        bool isAvailable() const override { return true; }
        bool isConnected() const override { return true; }
    };
    game().external().gamecenter = make<Store>();
    // The server refuses to end the link, and its code is the text that the player must get to
    // see.
    host.cause({ .path = "/unlinkService", .code = "closed" });
    const auto dialog = ui().createOptions(false);
    ui().addSaveOptions(*dialog, true, false);
    ui().showDialog(dialog, true);
    program.loop.advance(1s);
    const auto& toggle = *first<ButtonToggle>(*dialog);
    touch(toggle.toStage({ toggle.w() / 2, toggle.h() / 2 }));
    program.loop.advance(1s);
    goBack();
    program.loop.advance(1s);
    // Answers the question directly through its callback, without a touch on its button.
    first<VMiniGameDialogConfirm>(root().layerDialogs)->confirmFn(true);
    program.loop.advance(1s);
    // Searches the whole display, as the message need not appear in the dialog where it all began.
    EXPECT_TRUE(find(root(), "closed"));
}

TEST_F(ScreenTest, WhoClosesTheGameIsAskedAboutEachDialog)
{
    int asked = 0;
    bool stays = true;
    for (int i = 0; i < 2; ++i) {
        const auto dialog = game().theme().createDialogAlert();
        ui().showDialog(dialog, true);
        // Both dialogs refer to the same two variables, so a change of "stays" later applies to
        // both.
        dialog->confirmLeaveFn = [&] {
            ++asked;
            // The explicit Promise<> gives both branches a common type.
            return stays ? Promise<>(rejectedWith(Err::CANCELLED)) : resolvedWith();
        };
    }
    const auto stayed = root().layerDialogs.leaveAll();
    program.loop.advance(1s);
    EXPECT_TRUE(stayed.rejected());
    // The first refusal ends the round, so the other dialog is not asked at all.
    EXPECT_EQ(asked, 1);
    stays = false;
    const auto left = root().layerDialogs.leaveAll();
    program.loop.advance(1s);
    EXPECT_TRUE(left.resolved());
    // One question from the first attempt and two from the second, when both dialogs agree.
    EXPECT_EQ(asked, 3);
}

TEST_F(ScreenTest, AQuestionClosesWithThePageThatAsksIt)
{
    Scope asker;
    const auto asked = ui().showConfirm("Leave?", { .asker = &asker });
    ui().showAlert("Full house");
    program.loop.advance(1s);
    // The alert was opened after the question and stays. What closes is decided by the asker, not
    // by which dialog is on top.
    asker.end();
    program.loop.advance(1s);
    EXPECT_TRUE(asked.rejected());
    EXPECT_EQ(root().layerDialogs.views.size(), 1u);
}

// On a slow line, an answer closes a dialog just when the manager is asked something else there.
TEST_F(ScreenTest, ADialogThatClosesBehindItsQuestionLeavesTheScreenFree)
{
    // Makes the scope of being shown public, so that the question below can be tied to it.
    struct Asking : VMiniGameDialog {
        using VMiniGameDialog::shown;
    };
    const auto dialog = ui().getDialog<Asking>();
    ui().showDialog(dialog, false);
    program.loop.advance(1s);
    ui().showConfirm("Release?", { .asker = &dialog->shown() }).silent();
    program.loop.advance(400ms);
    // Hiding the dialog ends its scope, and with it the question in front. Both close together,
    // and nothing may be left that catches the touch below.
    ui().hideDialog(dialog);
    program.loop.advance(1s);
    touch({ 5, 5 });
    EXPECT_EQ(taps, 1);
}

// Has a type of its own, by which the random acts ask for this dialog both to show and to hide it.
struct Kept : VMiniGameDialog { };

// The manager can correct a name that was refused without touching its field again.
TEST_F(ScreenTest, ATextIsEditedAgainAfterAnError)
{
    ui().showPrompt("Name").silent();
    program.loop.advance(1s);
    auto& field = first<VMiniGameDialogPrompt>(root().layerDialogs)->input->inputText;
    // Takes the focus away first, so that the field can only have it at the end because closing
    // the error gave it back.
    field.blur();
    ui().showError(Failure("Another club has this name.")).silent();
    program.loop.advance(1s);
    EXPECT_FALSE(field.hasFocus());
    goBack();
    EXPECT_TRUE(field.hasFocus());
}

TEST_F(ScreenTest, AFlyingPictureStartsInTheMiddleAndDisappears)
{
    // A reference to the live list, so its size follows as the picture comes and goes.
    const auto& flying = root().children();
    const std::size_t before = flying.size();
    game().theme().flyImagesTo({}, Point { 10, 10 }, game().theme().textureEmpty, 0);
    program.loop.advance(20ms);
    ASSERT_EQ(flying.size(), before + 1);
    // How far from the middle a picture may start in each direction, since the start is scattered.
    constexpr double CLOUD = 200;
    EXPECT_NEAR(flying.back()->x(), game().theme().width() / 2, CLOUD);
    EXPECT_NEAR(flying.back()->y(), game().theme().height() / 2, CLOUD);
    // A picture in flight must not catch touches meant for what lies below it.
    EXPECT_FALSE(flying.back()->touchable());
    program.loop.advance(2s);
    EXPECT_EQ(flying.size(), before);
}

// Does random things on the screen.
struct RestlessTest : ScreenTest {
    // Gives a number from 0 to count - 1. The count must not be zero, as that would divide by
    // zero.
    std::size_t any(std::size_t count) { return random() % count; }
    void awaits(const Promise<>& answer) { answers.push_back(answer); }

    // The select goes into the layer of controls, where closeAll() finds and removes it.
    Ref<Select> select()
    {
        const auto made = game().theme().createSelect();
        made->setValues({ "a", "b", "c" });
        made->setValue("b");
        root().layerControls.addChild(made);
        return made;
    }
    void showStep()
    {
        const TutorialTrigger triggers[] { TutorialTrigger::TAP, TutorialTrigger::BUTTON, delay(300ms),
            *root().layerViews.children().front() };
        // The 4 must match the number of triggers above: a tap, a button, a delay or a touch on
        // the page.
        ui().showTutorial({ .text = "Look", .target = Rectangle { 100, 100, 50, 50 }, .trigger = triggers[any(4)] });
        // Only the latest step is kept, so a step that is replaced by another one is no longer
        // checked.
        step = ui().tutorial()->promise();
    }
    // Picks among the visible buttons and touches the middle of one. If something covers it, that
    // gets the touch instead, just as for a player. The page is a button too, so there is
    // something to pick.
    void tapSomeButton()
    {
        std::vector<Ref<Button>> buttons;
        const std::function<void(Group&)> look = [&](Group& group) {
            for (const auto& child : group.children()) {
                auto* const inner = dynamic_cast<Group*>(child.get());
                // An invisible group is skipped with all that it contains.
                if (!inner || !inner->visible())
                    continue;
                if (auto* const button = dynamic_cast<Button*>(inner))
                    buttons.emplace_back(button);
                // Buttons are groups as well and may contain further buttons, so the search goes
                // on inside them.
                look(*inner);
            }
        };
        look(root());
        const auto area = buttons[any(buttons.size())]->getBounds(*root().stage());
        touch({ area.x + area.width / 2, area.y + area.height / 2 });
    }

    // A failure reports acts by their position here, and a seed leads to the same acts only as
    // long as the order and number stay the same. Going back and tapping a button stand here
    // twice, which makes them twice as likely. Most acts keep their promise, so that it can be
    // checked at the end of the round.
    const std::vector<std::function<void()>> acts {
        [this] { awaits(ui().showAlert("Full house")); },
        [this] { awaits(ui().showConfirm("Sure?", { .title = "Question", .enableDelay = any(2) * 500ms })); },
        [this] { awaits(ui().showPrompt("Name")); },
        [this] { awaits(ui().showSelectDialog(select())); },
        [this] { awaits(ui().showSelectCallout(select())); },
        [this] { awaits(ui().showDialog(ui().getDialog<Kept>(), false)); },
        [this] { awaits(ui().hideDialog(ui().getDialog<Kept>())); },
        [this] { awaits(ui().showPopup({ { "id", "news" }, { "title", "News" }, { "button", "Read" } }, true)); },
        [this] { awaits(ui().withLoadingModal(delay(any(3) * 700ms), any(2) * 500ms)); },
        [this] {
            const auto options = ui().createOptions(false);
            ui().addSoundOptions(*options);
            ui().addMessagingOptions(*options);
            awaits(ui().showDialog(options, true));
        },
        [this] { ui().showNotification("Goal!"); },
        [this] { ui().showNetworkError(); },
        [this] { ui().showSimpleBackground(); },
        [this] { ui().hideSimpleBackground(); },
        [this] { ui().hideAllDialogs(); },
        [this] { ui().removeAllCallouts(); },
        [this] { showStep(); },
        [this] { ui().hideTutorial(); },
        [this] { goBack(); },
        [this] { goBack(); },
        [this] { tapSomeButton(); },
        [this] { tapSomeButton(); },
        [this] { touch({ double(any(960)), double(any(640)) }); },
        [this] { window.resize(int(320 + any(1600)), int(320 + any(1000))); },
    };

    // Leaves all that is open, as the manager would.
    void closeAll()
    {
        ui().hideTutorial();
        // The limit of 100 keeps a dialog that refuses to close from hanging the test. It then
        // shows up as a failure in expectNothingOpen().
        for (int i = 0; i < 100 && !ui().back->empty(); ++i) {
            goBack();
            program.loop.advance(700ms);
        }
        ui().hideSimpleBackground();
        // These selects were added by the test itself, and going back does not remove them.
        while (!root().layerControls.children().empty())
            root().layerControls.children().back()->removeFromParent(true);
        // Enough time for notifications, delays and closing animations to run out before the
        // checks.
        program.loop.advance(60s);
    }
    void expectNothingOpen()
    {
        EXPECT_TRUE(ui().back->empty());
        EXPECT_TRUE(root().layerDialogs.views.empty());
        EXPECT_FALSE(root().layerDialogs.overlay()->visible());
        // These layers may keep their children for later use, but none may be visible.
        for (const Group* layer : { &root().layerCallouts, &root().layerTutorial, &root().layerModal })
            for (const auto& left : layer->children())
                EXPECT_FALSE(left->visible()) << left->name();
        // Resolved or rejected are both fine. A promise still open means that its caller would
        // wait forever.
        for (std::size_t i = 0; i < answers.size(); ++i)
            EXPECT_TRUE(answers[i].completed()) << "answer " << i;
        EXPECT_TRUE(!step || step->completed());
        const int before = taps;
        // The final proof that nothing unseen covers the screen: one touch gives exactly one more
        // tap on the page.
        touch({ 5, 5 });
        EXPECT_EQ(taps, before + 1);
    }

    std::mt19937 random;
    std::vector<Promise<>> answers;
    std::optional<Promise<>> step;
};

TEST_F(RestlessTest, RandomUseLeavesNothingOpenOrUnanswered)
{
    random.seed(seedOr(13));
    // Stops after the first round that fails, as the rounds share one game and later failures
    // would only follow from it.
    for (int round = 0; round < 60 && !HasFailure(); ++round) {
        std::string done;
        // Between 5 and 24 acts in a round.
        for (auto left = 5 + any(20); left; --left) {
            const auto act = any(acts.size());
            done += std::to_string(act) + " ";
            acts[act]();
            // The short waits let the next act fall into the middle of an animation, the long one
            // lets it finish.
            program.loop.advance(std::vector<Millis> { 0ms, 50ms, 200ms, 400ms, 2s }[any(5)]);
        }
        // About every fourth round reboots with everything still open. Promises of the game that
        // has ended need not complete, so they are dropped.
        if (any(4) == 0) {
            reboot();
            answers.clear();
            step.reset();
        }
        // Adds the round and its acts to the message of any check that fails in the two calls
        // below.
        SCOPED_TRACE("round " + std::to_string(round) + ": " + done);
        closeAll();
        expectNothingOpen();
        answers.clear();
    }
}

}
