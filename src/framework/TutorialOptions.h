#pragma once

#include "core/Deferred.h"
#include "runtime/display/DisplayObject.h"
#include "ui/Action.h"

#include <optional>
#include <variant>
#include <vector>

namespace framework {

using namespace ui;

// What a step points at: an object, an area of the stage, several of these, or a function that finds them in time.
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
    Parts find() const { return _find(); }

private:
    Fn<Parts()> _find;
};

// What ends a step: a touch of an object, the end of a promise, a tap anywhere, or the overlay's button. A function may
// find it in time.
class TutorialTrigger {
public:
    enum Way { NONE, TAP, BUTTON };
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

// One step, as its caller wants it.
struct TutorialOptions {
    enum class Skip { None, Button, Tap };
    // Of the overlay, or the middle of an object.
    using Place = std::variant<std::monostate, Point, Ref<DisplayObject>>;

    // The step's own text unless given, with these values in it.
    std::string text {};
    Value textParams {};
    TutorialTarget target {};
    // The target, unless given.
    TutorialTrigger trigger {};
    Millis triggerDelay { 200 };
    // A tap that ends the step reaches what lies beneath, too.
    bool triggerTapAllowClicks = false;
    // The step ends with what the press of its button started.
    bool waitForPromise = false;

    // Before target and trigger are found, and once the step is on the screen.
    Fn<void()> onStart {};
    Action onShow {};
    // The screen around the target is dim.
    bool overlay = true;
    // For games that have these: the text stands in a bubble, with nothing dim; the target is touched itself.
    bool tooltip = false;
    bool noTouchCatcher = false;
    Ref<Group> parent {};

    // It counts as done as soon as it shows.
    bool complete = true;
    bool completeRemote = false;
    // Those that must have been done.
    std::vector<std::string> requires_ {};

    Skip skip = Skip::Button;
    // The game's usual one unless given.
    std::optional<Millis> skipDelay {};
    // Also when an object or a promise ends it.
    bool skipSecurity = true;
    bool skipAutoHide = true;

    // The finger shows how to drag.
    Place dragFrom {};
    Place dragTo {};
};

}
