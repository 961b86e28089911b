/*
 * Plays changes of view on a stack against a clock that the tests move by hand. Signals and
 * promises write into one string: "+A" for a view shown, "-A" for one hidden, "=A" for the view a
 * request ended with, and "first" and "last" for a stack that fills or empties. Tests stop partway
 * through a transition, make another request and then let the rest play out, so the string shows
 * what survived and in which order.
 */
#include "ui/ViewStack.h"
#include "runtime/Loop.h"

#include <gtest/gtest.h>

using namespace ui;

namespace {

struct ViewStacks : testing::Test {
    ViewStacks()
    {
        const auto note = [this](auto& signal, const std::string& sign) {
            signal.listen(scope, [this, sign](const ViewStack::View& view) { told += sign + view->name() + " "; });
        };
        note(stack->signalViewShow, "+");
        note(stack->signalViewHide, "-");
        stack->signalFirstViewAdded.listen(scope, [this] { told += "first "; });
        stack->signalLastViewRemoved.listen(scope, [this] { told += "last "; });
        for (const auto& [view, name] : { std::pair(a, "A"), std::pair(b, "B"), std::pair(c, "C") })
            view->setName(name);
        stack->resize(400, 300);
    }
    // One second covers both the hiding of the old view and the showing of the new one. The log is
    // cleared afterwards, so a test sees only what it causes itself.
    void show(const Ref<Container>& view)
    {
        stack->addView(view, true);
        loop.advance(1s);
        told.clear();
    }
    // Notes what has come of a change.
    void note(const Promise<ViewStack::View>& change)
    {
        change.then(scope, [this](const ViewStack::View& view) { told += "=" + (view ? view->name() : "none") + " "; });
    }

    // Members are built in the order of their declaration, and the loop needs the clock.
    Clock clock { 0 };
    Loop loop { clock };
    Scope scope;
    struct Counting : ViewStack {
        // Counts the calls and passes them on, so a test can prove that no view is taken off
        // twice.
        void removeChildView(View view) override
        {
            ++takenOff;
            ViewStack::removeChildView(view);
        }
        int takenOff = 0;
    };
    Ref<Counting> stack = make<Counting>();
    Ref<Container> a = make<Container>(), b = make<Container>(), c = make<Container>();
    std::string told;
};

TEST_F(ViewStacks, AViewHidesBeforeTheNextShows)
{
    stack->paddingL = 10;
    note(stack->addView(a, true));
    EXPECT_EQ(a->alpha(), 0);
    loop.advance(350ms);
    EXPECT_EQ(told, "first +A =A ");
    // The stack is 400 wide and the left padding takes 10.
    EXPECT_EQ(a->w(), 390);

    told.clear();
    note(stack->addView(b, false, ViewStack::TRANSITION_LAND));
    loop.advance(200ms);
    // While a is on its way out there is no current view; b only waits.
    EXPECT_EQ(stack->current, nullptr);
    EXPECT_TRUE(a->visible());
    loop.advance(200ms);
    EXPECT_EQ(told, "-A ");
    EXPECT_FALSE(a->visible());
    loop.advance(300ms);
    EXPECT_EQ(told, "-A +B =B ");
    EXPECT_EQ(b->y(), 0);
    // Asking for the view that is already current resolves the promise without hiding or showing
    // anything.
    note(stack->addView(b, false));
    loop.runUntilIdle();
    EXPECT_EQ(told, "-A +B =B =B ");
}

TEST_F(ViewStacks, TheLatestRequestWins)
{
    show(a);
    note(stack->addView(b, false));
    // c replaces b while a is still hiding, so b never appears, and both promises end with c.
    note(stack->addView(c, false));
    loop.advance(1s);
    EXPECT_EQ(told, "-A +C =C =C ");

    // A transition that was cut short changes nothing when it ends.
    show(a);
    stack->addView(b, false);
    loop.advance(400ms);
    EXPECT_EQ(stack->current, b);
    // b is already appearing at 400ms, so this cuts it short: it is hidden at once, without ever
    // having been reported as shown, and c takes its place.
    stack->addView(c, false);
    EXPECT_EQ(stack->current, c);
    EXPECT_EQ(told, "-A -B ");
    loop.advance(100ms);
    stack->addView(a, false);
    loop.advance(1s);
    EXPECT_EQ(told, "-A -B -C +A ");
}

TEST_F(ViewStacks, ARemovedViewMakesRoomForTheOneBefore)
{
    show(a);
    show(b);
    stack->removeView(b, true);
    // Disposal was asked for, but it waits until the view has finished hiding.
    EXPECT_FALSE(b->disposed());
    loop.advance(1s);
    EXPECT_TRUE(b->disposed());
    EXPECT_EQ(told, "-B +A ");

    // The view that waits is removed, so the view that is hiding comes back.
    told.clear();
    stack->addView(c, false);
    // a was hiding only to make room for c. It finishes hiding and then shows again.
    stack->removeView(c, false);
    loop.advance(1s);
    EXPECT_EQ(told, "-A +A ");

    told.clear();
    note(stack->removeView(a, false));
    // The stack counts as empty as soon as its last view is removed, before that view has hidden.
    EXPECT_EQ(told, "last ");
    loop.advance(1s);
    EXPECT_EQ(told, "last -A =none ");
    note(stack->removeView(nullptr, true));
    loop.runUntilIdle();
    EXPECT_EQ(told, "last -A =none =none ");
}

TEST_F(ViewStacks, AViewAddedAgainWhileItHidesIsKept)
{
    show(a);
    stack->removeView(a, true);
    // Adding the view again also cancels the disposal that the removal asked for.
    stack->addView(a, false);
    loop.advance(1s);
    EXPECT_FALSE(a->disposed());
    EXPECT_TRUE(a->visible());
    EXPECT_EQ(stack->current, a);
}

TEST_F(ViewStacks, AViewRemovedDuringItsTransitionGoesAtOnceAndOnce)
{
    show(a);
    stack->addView(b, false);
    loop.advance(100ms);
    stack->removeView(a, false);
    EXPECT_FALSE(a->visible());
    loop.advance(100ms);
    // All views are dropped at once.
    stack->current = nullptr;
    stack->views.clear();
    stack->removeView(b, true);
    EXPECT_TRUE(b->disposed());
    loop.advance(1s);
    // One call each for a and b; the transitions that would have ended meanwhile add none.
    EXPECT_EQ(stack->takenOff, 2);
    stack->addView(c, false);
    loop.advance(1s);
    EXPECT_EQ(told, "-A first +C ");
}

TEST_F(ViewStacks, RemovingAllViewsWaitsForTheRunningChangeAndSparesLaterOnes)
{
    show(a);
    stack->addView(b, false);
    stack->removeAllViews(true);
    // The running change finishes first, so both views are still listed; b is even reported as
    // shown before it goes.
    EXPECT_EQ(stack->views.size(), 2);
    loop.advance(1s);
    EXPECT_EQ(told, "-A +B ");
    EXPECT_TRUE(stack->views.empty());
    EXPECT_TRUE(a->disposed() && b->disposed());

    stack->removeAllViews(false);
    // The removal asked for just before must not take along a view that is added after it.
    stack->addView(c, false);
    loop.advance(1s);
    EXPECT_EQ(stack->current, c);
    EXPECT_TRUE(c->visible());
}

TEST_F(ViewStacks, AViewThatIsLeavingGivesWayToOneThatWasAddedAgain)
{
    show(a);
    show(b);
    stack->addView(c, false);
    stack->removeAllViews(false);
    // Adding a again takes it out of the pending removal. b is added again too but then removed,
    // so a is the one left.
    stack->addView(a, false);
    stack->addView(b, false);
    stack->removeView(b, false);
    loop.advance(1s);
    EXPECT_EQ(stack->current, a);
    EXPECT_TRUE(a->visible());
}

TEST_F(ViewStacks, AViewThatIsRemovedWhileItAppearsCanComeBackAtOnce)
{
    // The view is asked for again from inside the signal that reports its own removal, so the
    // stack must accept a request in the middle of a change.
    stack->signalViewHide.listenOnce(scope, [this] { stack->addView(a, false); });
    stack->addView(a, false);
    stack->removeView(a, false);
    loop.advance(1s);
    EXPECT_EQ(stack->current, a);
    EXPECT_TRUE(a->visible());
}

// A dialog that closes takes the question above it along.
TEST_F(ViewStacks, AViewThatTakesAnotherWithItLeavesNone)
{
    show(a);
    show(b);
    a->life().atEnd([this] { stack->removeView(b, false); });
    // b is on show, so a is disposed at once, which removes b from within this very call. "last"
    // must be told once, not twice.
    stack->removeView(a, true);
    EXPECT_EQ(told, "last ");
    loop.advance(1s);
    EXPECT_EQ(told, "last -B ");
}

TEST_F(ViewStacks, TheStackGoesOnWhenAViewIsDisposedDuringItsTransition)
{
    show(a);
    stack->addView(b, false);
    a->dispose();
    loop.advance(400ms);
    b->dispose();
    stack->resize(0, -5);
    loop.advance(1s);
    show(c);
    EXPECT_EQ(stack->current, c);

    // A listener that asks for another view in the middle of a change.
    stack->signalViewHide.listen(scope, [this](const ViewStack::View& gone) {
        if (gone == c)
            stack->addView(c, false);
    });
    const auto d = make<Container>();
    stack->addView(d, false);
    loop.advance(1s);
    EXPECT_EQ(stack->current, c);

    std::string end;
    // Disposing the stack must reject the promise of the unfinished change instead of leaving it
    // open.
    stack->addView(d, false).otherwise([&](const Failure& failure) {
        end = failure.toString();
        return d;
    });
    stack->dispose();
    loop.advance(1s);
    EXPECT_NE(end, "");
}

TEST_F(ViewStacks, AViewThatFailsOnceCanBeShownAgain)
{
    struct Broken : Container {
        void resize(double, double) override
        {
            // The exchange sets the flag before the throw, so only the first call fails.
            if (!std::exchange(tried, true))
                throw std::runtime_error("no room");
        }
        bool tried = false;
    };
    show(a);
    const Ref<Container> broken = make<Broken>();
    broken->setName("D");
    const auto first = stack->addView(broken, true);
    loop.advance(1s);
    EXPECT_TRUE(first.rejected());
    show(broken);
    EXPECT_EQ(stack->current, broken);
    // The failed attempt must not leave the view transparent.
    EXPECT_EQ(broken->alpha(), 1);
    const auto gone = stack->removeAllViews(false);
    loop.advance(1s);
    EXPECT_TRUE(gone.resolved());
    EXPECT_TRUE(stack->views.empty());
}

}
