#pragma once

#include "runtime/Loop.h"
#include "runtime/display/Stage.h"
#include "runtime/display/TouchInput.h"

#include <gtest/gtest.h>

// A stage with a finger, and a clock moved by hand.
struct Finger : testing::Test {
    // Presses at the first point, moves over the others, and lifts at the last. Points are on the stage.
    void stroke(const std::vector<runtime::Point>& path)
    {
        const auto tell = [this](auto&& step) {
            loop.enter([&] {
                step();
                input.dispatch(0);
            });
        };
        tell([&] { input.press(0, path.front()); });
        for (const auto point : path)
            tell([&] { input.move(0, point); });
        tell([&] { input.release(0, path.back()); });
    }
    void tap(runtime::Point point) { stroke({ point }); }
    // Taps the middle of the object's bounds.
    void tap(const runtime::DisplayObject& object)
    {
        const auto bounds = object.getBounds(*stage);
        tap(runtime::Point { bounds.x + bounds.width / 2, bounds.y + bounds.height / 2 });
    }

    runtime::Clock clock { 0 };
    runtime::Loop loop { clock };
    runtime::Ref<runtime::Stage> stage = runtime::make<runtime::Stage>();
    std::vector<runtime::Ref<runtime::Stage>> stages { stage };
    runtime::TouchInput input { stages };
};
