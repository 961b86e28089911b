#pragma once

#include "core/Deferred.h"
#include "runtime/display/DisplayObject.h"
#include "ui/Action.h"

#include <optional>
#include <variant>
#include <vector>

namespace framework {

using namespace ui;

// What a step points at: an object, an area of the stage, several of these, or a function that returns them when the
// step needs them.
class TutorialTarget {
public:
    struct Parts {
        std::vector<Ref<DisplayObject>> objects;
        std::vector<Rectangle> areas;
    };

    TutorialTarget() = default;
    TutorialTarget(DisplayObject& object);
    template <std::derived_from<DisplayObject> T>
    TutorialTarget(const Ref<T>& object)
        : TutorialTarget(*object)
    {
    }
    TutorialTarget(Rectangle onStage);
    TutorialTarget(std::vector<TutorialTarget> targets);
    template <std::invocable F>
    TutorialTarget(F find)
        : _find([find = std::move(find)]() mutable { return TutorialTarget(find()).find(); })
    {
    }

    explicit operator bool() const { return bool(_find); }
    Parts find() const { return _find(); } // no parts for an empty target

private:
    Fn<Parts()> _find;
};

// What ends a step: a tap on an object, the end of a promise, a tap anywhere, or the tutorial's button. Can also be a
// function that returns one of these when the step is set up.
class TutorialTrigger {
public:
    enum Way { NONE, TAP, BUTTON }; // with NONE, the manager can only skip the step
    using Found = std::variant<Way, Ref<DisplayObject>, Promise<>>;

    TutorialTrigger() = default;
    TutorialTrigger(Found found)
        : _find([found = std::move(found)] { return found; })
    {
    }
    TutorialTrigger(Way way)
        : TutorialTrigger(Found(way))
    {
    }
    TutorialTrigger(DisplayObject& object)
        : TutorialTrigger(Found(Ref<DisplayObject>(&object)))
    {
    }
    TutorialTrigger(Promise<> promise)
        : TutorialTrigger(Found(std::move(promise)))
    {
    }
    template <std::invocable F>
    TutorialTrigger(F find)
        : _find([find = std::move(find)]() mutable { return TutorialTrigger(find()).find(); })
    {
    }

    explicit operator bool() const { return bool(_find); }
    Found find() const { return _find ? _find() : NONE; }

private:
    Fn<Found()> _find;
};

// Options of one step of the tutorial, for MiniGameTutorial::trigger() and show().
struct TutorialOptions {
    enum class Skip { None, Button, Tap };
    // A point in the tutorial's coordinates, or the middle of an object.
    using Place = std::variant<std::monostate, Point, Ref<DisplayObject>>;

    // Shown as it is. When empty, the step's text in the language files shows, with textParams filled in.
    std::string text {};
    Value textParams {};
    TutorialTarget target {};
    // When empty, the target, if that is a single object. Otherwise the manager can only skip the step.
    TutorialTrigger trigger {};
    // The time after onShow until a tap anywhere or the tutorial's button can end the step.
    Millis triggerDelay { 200 };
    // For steps that a tap anywhere ends: lets taps reach the objects below, too. Those on the target then don't end
    // the step.
    bool triggerTapAllowClicks = false;
    // When the trigger is a Button object, the step ends only when the action started by its click does.
    bool waitForPromise = false;

    // onStart is called before the target and the trigger are looked up, onShow when the step is visible.
    Fn<void()> onStart {};
    Action onShow {};
    // Dims the screen around the target, and blocks touches there.
    bool overlay = true;
    // For games whose tutorial supports them: `tooltip` shows the text in a bubble without dimming, above or below the
    // target, or next to it with `isBeside`; noTouchCatcher lets touches reach the target directly.
    bool tooltip = false;
    bool isBeside = false;
    bool noTouchCatcher = false;
    // The group that contains the tutorial; when null, the display's layer for it.
    Ref<Group> parent {};

    // If either is true, the step is marked as completed once it is shown. Otherwise the caller marks it by
    // MiniGameTutorial::complete().
    bool complete = true;
    bool completeRemote = false;
    // Steps that must be completed before. Only MiniGameTutorial::trigger() checks this.
    std::vector<std::string> requires_ {};

    Skip skip = Skip::Button;
    // The time until skipping is offered. When missing, the tutorial's default.
    std::optional<Millis> skipDelay {};
    // Offers to skip also when an object or a promise ends the step.
    bool skipSecurity = true;
    // Hides the tutorial when the manager skips the step.
    bool skipAutoHide = true;

    // For tutorials that add a finger by addFinger(): it shows a drag between these places if both are set. When a tap
    // on an object ends the step, it taps that object instead.
    Place dragFrom {};
    Place dragTo {};
};

}
