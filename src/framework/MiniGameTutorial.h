#pragma once

#include "core/Promises.h"
#include "framework/MiniGameController.h"

#include <set>

namespace framework {

struct TutorialOptions;

// Leads a new manager through the first steps, one at a time. The completed steps are stored in the member's data. The
// game defines the steps; MiniGameUI::showTutorial() shows them.
class MiniGameTutorial : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    // Treats every step as not completed, so that trigger() shows it again.
    bool testing = false;

    void complete(const std::string& id);
    void uncomplete(const std::string& id);
    bool isComplete(const std::string& id) const;
    // Returns whether all steps that the given one requires are completed.
    bool isValid(const TutorialOptions& options) const;
    // True from the start of a step until its promise has completed.
    bool isDisplayed() const { return !_ended.completed(); }

    // Shows a step that is not completed yet. Otherwise rejects with "cancelled", or with "notReady" when a required
    // step is missing.
    Promise<> trigger(const std::string& id, TutorialOptions options);
    // Shows a step, even a completed one. The promise completes when the manager has done what the step asks, and
    // rejects with "cancelled" when he skips it or hide() is called. If another step replaces this one, the promise
    // never completes.
    virtual Promise<> show(const std::string& id, TutorialOptions options);
    virtual void hide();
    // Returns a function for a chain of promises: it hides the tutorial, and resolves with the value after the time.
    template <class T = bool> auto hideFor(Millis time, T value = true)
    {
        return [self = Ref<MiniGameTutorial>(this), time, value] {
            self->hide();
            return delay(value, time);
        };
    }

protected:
    // The scope ends here, while the screens that a step has changed still exist.
    void onDispose() override { _step.end(); }

    // Time until the manager can skip a step, for steps without their own delay.
    Millis skipDelay { 30s };

    // Ends when another step is shown, or the tutorial is hidden.
    Scope& step() { return _step; }

    // True when the manager has skipped the step since the start of the game.
    bool wasSkipped(const std::string& id) const { return _skipped.contains(id); }

    // The completed steps: 1 by the step's id.
    Value& progress();

    // The order in which a game counts its steps: ids, and lists of ids that share a number.
    Value _numberedTrackingOrder;
    // Returns the step's id with its number before it, such as "01_welcome" or "02b_upgrade". Steps that aren't counted
    // keep their id.
    std::string getNumberedName(const std::string& id) const;

private:
    bool isStored(const std::string& id) const; // whether the step was completed, also while testing

    Scope _step;
    Promise<> _ended = resolvedWith(); // of the last step
    std::set<std::string> _skipped;
};

}
