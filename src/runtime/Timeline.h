#pragma once

#include "runtime/Animation.h"

namespace runtime {

// Plays animations and makes calls at set times. An animation that is added no longer runs by itself. A timeline can be
// part of another one.
class Timeline : public Chained<Timeline, Animation> {
public:
    ~Timeline() override { release(); }

    // Adds the animation after all present parts, or at a time. Its own delay is added to that. Set its delay, repeats
    // and speed before.
    Timeline& append(Animation& animation) { return insert(_duration, animation); }
    Timeline& insert(Millis at, Animation& animation);

    // Calls back at a time, or after all present parts.
    Timeline& call(Millis at, Fn<void()> callback);
    Timeline& call(Fn<void()> callback) { return call(_duration, std::move(callback)); }

    // Removes all parts, which stop where they are, and goes back to the beginning. Parts that are added from now on
    // run from there.
    void clear();
    void collect(const Object& target, std::vector<Ref<AnyTween>>& found) override;

private:
    struct Part {
        Millis start; // in this timeline, after the animation's own delay
        Ref<Animation> animation;
    };

    void show(Millis time, Calls calls) override;
    void forget() override;
    void drop() override;
    void showPart(std::size_t index, Calls calls);
    void stretch(Millis end);
    // Removes and returns all parts without ending them.
    std::vector<Part> release();

    std::vector<Part> _parts; // sorted by start
    Millis _shown { -1 }; // the time up to which the parts were last played; negative before the start
};

// Returns a new timeline, which the end of the scope stops.
Timeline& timeline(Scope& scope);

}
