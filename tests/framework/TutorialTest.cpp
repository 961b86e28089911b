/*
 * Runs tutorial steps inside a started game and checks what becomes of them. The fixture builds a
 * new tutorial for each test and adds an analytics service that writes step names into the
 * fixture's list. A test triggers a step, moves the program's loop on by hand, and then looks at
 * the step's promise, the stored player data or the view. Since time passes through these calls,
 * the amounts matter: they decide whether a delay or a fade is over when a check runs.
 */
#include "TestGame.h"
#include "core/Err.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameTutorial.h"
#include "framework/MiniGameUI.h"
#include "framework/TutorialOptions.h"
#include "framework/view/VMiniGameTutorial.h"
#include "runtime/display/Keyboard.h"
#include "services/analytics/AnalyticsAPI.h"
#include "ui/Button.h"
#include "ui/Text.h"

namespace {

// Keeps the names of events in the category "tutorial" and drops the others, so that unrelated
// tracking can't disturb a comparison.
struct Events : AnalyticsService {
    explicit Events(std::vector<std::string>& told)
        : AnalyticsService("Events")
        , steps(told)
    {
    }
    void trackEvent(const std::string& category, const std::string& name, const Value&) override
    {
        if (category == "tutorial")
            steps.push_back(name);
    }
    // A reference to the fixture's list, which therefore has to outlive the use of this service.
    std::vector<std::string>& steps;
};

struct TutorialTest : ShownGameTest {
    void SetUp() override
    {
        start();
        game().external().analytics->addService(make<Events>(events));
        tutorial = make<MiniGameTutorial>(game());
    }
    // With complete set to false, the step can be shown and pressed without being recorded as
    // seen.
    static TutorialOptions untilPressed(bool complete = true)
    {
        return { .trigger = TutorialTrigger::BUTTON, .complete = complete };
    }
    // Lets a second pass after the step starts, so the view is up when a test looks at it. The
    // promise returned may still be waiting for the player.
    Promise<> trigger(const std::string& id, TutorialOptions options)
    {
        const auto step = tutorial->trigger(id, std::move(options));
        program.loop.advance(1s);
        return step;
    }
    // Reads the view without a check, so a step must have been shown before.
    void press() { game().ui->tutorial()->onNext(), program.loop.advance(1s); }
    // The view may be null, which counts as not shown.
    bool isShown() { return game().ui->tutorial() && game().ui->tutorial()->visible(); }

    std::vector<std::string> events;
    Ref<MiniGameTutorial> tutorial;
};

TEST_F(TutorialTest, KeepsWhatThePlayerHasSeen)
{
    // Text stands where a record is expected. It must count as nothing seen, so "build" isn't
    // ready, and the first completed step must replace it with a proper record.
    game().member->me->data.set("tutorial", "nonsense");
    EXPECT_EQ(trigger("build", { .requires_ = { "welcome" } }).failure().code(), Err::NOT_READY);
    // Nobody has pressed the button yet, but the checks below already expect the step to be
    // complete and stored.
    trigger("welcome", untilPressed());
    EXPECT_TRUE(tutorial->isComplete("welcome"));
    EXPECT_EQ(game().member->me->data["tutorial"], Value::record({ { "welcome", 1 } }));
    // Completing a step twice must track a single event.
    tutorial->complete("welcome");
    EXPECT_EQ(events, std::vector<std::string> { "welcome" });

    auto again = untilPressed(false);
    again.requires_ = { "welcome" };
    // The welcome step was never pressed away. The new step takes its place, so one press is
    // enough to resolve it.
    const auto build = trigger("build", again);
    EXPECT_FALSE(tutorial->isComplete("build"));
    press();
    EXPECT_TRUE(build.resolved());
    // A step that was seen is refused with CANCELLED instead of being shown again.
    EXPECT_EQ(trigger("welcome", untilPressed()).failure().code(), Err::CANCELLED);

    // While testing is on, a completed step is shown again.
    tutorial->testing = true;
    trigger("welcome", untilPressed());
    EXPECT_TRUE(isShown());
    press();
    EXPECT_FALSE(trigger("build", again).completed()) << "a step that requires another shows again, too";
    press();
    tutorial->testing = false;
    tutorial->uncomplete("welcome");
    EXPECT_FALSE(tutorial->isComplete("welcome"));
}

TEST_F(TutorialTest, NumbersStepsByTheirOrder)
{
    // Gives the test access to the order and to the method that derives the names.
    struct Numbered : MiniGameTutorial {
        explicit Numbered(MiniGame& root)
            : MiniGameTutorial(root)
        {
            // The place in the list gives the number, and a nested list shares one number among
            // its steps, told apart by letters. "upgrade" is second in the second entry, hence
            // "02b_upgrade". "advice" isn't listed and keeps its plain name.
            _numberedTrackingOrder = Value::list({ "welcome", Value::list({ "build", "upgrade" }), "match" });
        }
        using MiniGameTutorial::getNumberedName;
    };
    const auto numbered = make<Numbered>(game());
    for (const auto& [id, name] : { std::pair("welcome", "01_welcome"), { "build", "02a_build" },
             { "upgrade", "02b_upgrade" }, { "match", "03_match" }, { "advice", "advice" } })
        EXPECT_EQ(numbered->getNumberedName(id), name);
}

TEST_F(TutorialTest, EnterPressesTheButtonThatAStepShows)
{
    int pressed = 0;
    const auto button = make<Button>();
    button->resize(100, 40);
    button->click = [&] { ++pressed; };
    window.stage().addChild(button);
    // The button is both what the step points at and what ends it, so a single key press has to
    // click it once and resolve the step.
    const auto step = trigger("build", { .target = *button, .trigger = *button });
    program.loop.advance(1s);
    program.loop.enter([this] { window.pressKey({ .code = Key::ENTER }); });
    program.loop.advance(1s);
    EXPECT_EQ(pressed, 1);
    EXPECT_TRUE(step.resolved());
}

TEST_F(TutorialTest, HidesAStepThatIsSkippedAndNoOther)
{
    const auto skipped = trigger("plan", { .skipDelay = 2s });
    // With the second that the helper already let pass, three seconds are over, which is beyond
    // the skip delay of two.
    program.loop.advance(2s);
    EXPECT_FALSE(game().ui->back->enabled());
    tap(window.stage(), game().lang.t("lib.general.skip"));
    program.loop.advance(1s);
    EXPECT_EQ(skipped.failure().code(), Err::CANCELLED);
    EXPECT_FALSE(isShown());
    EXPECT_TRUE(game().ui->back->enabled());

    // A hidden step makes room for the next one at once.
    trigger("first", untilPressed());
    // Hiding takes effect for isDisplayed at once, without the loop moving on.
    tutorial->hide();
    EXPECT_FALSE(tutorial->isDisplayed());
    const auto second = trigger("second", untilPressed());
    EXPECT_TRUE(isShown());
    EXPECT_TRUE(tutorial->isDisplayed());
    // The third step replaces the second while that still waits. The press then belongs to the
    // third, and the promise of the second stays open.
    const auto third = trigger("third", untilPressed());
    press();
    EXPECT_FALSE(second.completed());
    EXPECT_TRUE(third.resolved());
    EXPECT_FALSE(tutorial->isDisplayed());

    // The value 5 comes through only when the two seconds are over: after one second the chain is
    // still pending.
    const auto hidden = resolvedWith().then(tutorial->hideFor(2s, 5));
    program.loop.advance(1s);
    EXPECT_FALSE(isShown() || hidden.completed());
    program.loop.advance(1s);
    EXPECT_EQ(hidden.value(), 5);
}

// Who hurries through the steps would otherwise see more than three flashes a second.
TEST_F(TutorialTest, DarkensTheScreenSlowly)
{
    // Calls the tutorial directly, since the fixture's helper would let a whole second pass and
    // the fade would be over.
    const auto step = tutorial->trigger("build", untilPressed());
    program.loop.advance(1s / 3.0);
    // The first child of the view is the one that darkens the screen. The same object is watched
    // across the steps below.
    const auto& darkness = game().ui->tutorial()->children().front();
    EXPECT_LT(darkness->alpha(), 0.2) << "a step that is left so soon must not flash";
    program.loop.advance(1s);
    EXPECT_EQ(darkness->alpha(), 1);

    // A step that follows at once doesn't brighten it.
    tutorial->hide();
    const auto next = tutorial->trigger("upgrade", untilPressed());
    program.loop.advance(100ms);
    EXPECT_EQ(darkness->alpha(), 1);
    tutorial->hide();
    // After a gap of 100 ms between two steps the darkness starts anew, so another 100 ms later it
    // must still be below 0.1.
    program.loop.advance(100ms);
    const auto later = tutorial->trigger("match", untilPressed());
    program.loop.advance(100ms);
    EXPECT_LT(darkness->alpha(), 0.1);
}

}
