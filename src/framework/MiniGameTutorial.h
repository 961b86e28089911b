#pragma once

#include "core/Deferred.h"
#include "framework/MiniGameController.h"

#include <set>

namespace framework {

struct TutorialOptions;

// Leads a new manager through the first steps, one at a time. Those that he has done are kept with his game. A game
// knows the steps, see UI's showTutorial() for how they look.
class MiniGameTutorial : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    // Every step counts as not done.
    bool testing = false;

    void complete(const std::string& id);
    void uncomplete(const std::string& id);
    bool isComplete(const std::string& id) const;

    // Shows a step that is still to be done, else fails with "cancelled", or "notReady" when others come before it.
    Promise<> trigger(const std::string& id, TutorialOptions options);
    // Ends when the manager has done what the step asks, and fails with "cancelled" when he skips it. When another step
    // takes its place, nobody hears of it any more.
    virtual Promise<> show(const std::string& id, TutorialOptions options);
    virtual void hide();

protected:
    // The screens that a step changes are still there.
    void onDispose() override { _step.end(); }

    // Of steps that don't have their own.
    Millis skipDelay { 30s };

    // Ends with the step that is on the screen.
    Scope& step() { return _step; }

    // Since the start of the game.
    bool wasSkipped(const std::string& id) const { return _skipped.contains(id); }

    // By the ids of the steps: 1 for those done.
    Value& progress();

private:
    Scope _step;
    std::set<std::string> _skipped;
};

}
