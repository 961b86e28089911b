#pragma once

#include "StartTest.h"

// Screens of the real game, each on a stage of its own.
struct ScreenTest : StartTest {
    ScreenTest() { start(); }
    ~ScreenTest() override { stage.removeChildren(0, -1, true); }

    bool shows(const std::string& text) const { return shows(stage, text); }

    Stage stage;

private:
    static bool shows(const Group& in, const std::string& text)
    {
        for (const auto& child : in.children()) {
            const auto* const group = dynamic_cast<const Group*>(child.get());
            const auto* const box = dynamic_cast<const TextBox*>(group);
            if (group && group->visible() && ((box && box->text() == text) || shows(*group, text)))
                return true;
        }
        return false;
    }
};
