#pragma once

#include "runtime/Animation.h"

namespace runtime {

// Animations and calls at their times. It takes those it gets out of the frame's own run, and may itself be put into
// another one.
class Timeline : public Chained<Timeline, Animation> {
public:
    ~Timeline() override { release(); }

    // After everything so far, with the animation's own delay.
    Timeline& append(Animation& animation) { return insert(_duration, animation); }
    Timeline& insert(Millis at, Animation& animation);
    Timeline& call(Millis at, Fn<void()> callback);
    Timeline& call(Fn<void()> callback) { return call(_duration, std::move(callback)); }

    // Empty and at its beginning again; it runs what it gets from now on.
    void clear();
    void collect(const Object& target, std::vector<Ref<AnyTween>>& found) override;

private:
    struct Part {
        Millis start;
        Ref<Animation> animation;
    };

    void show(Millis time, Calls calls) override;
    void forget() override;
    void drop() override;
    void showPart(std::size_t index, Calls calls);
    void stretch(Millis end);
    std::vector<Part> release();

    std::vector<Part> _parts; // by their starts
    Millis _shown { -1 };
};

Timeline& timeline(Scope& scope);

}
