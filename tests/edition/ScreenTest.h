#pragma once

#include "StartTest.h"
#include "Tap.h"
#include "game/G.h"
#include "game/Theme.h"

// Opens screens of the real game on a stage that no window shows.
struct ScreenTest : StartTest {
    ScreenTest() { start(); }
    ~ScreenTest() override { stage.removeChildren(0, -1, true); }

    // Returns whether a visible text box has exactly this text.
    bool shows(const std::string& text) const { return shows(stage, text); }
    // Opens a page or dialog as large as a page of the game.
    template <class T> Ref<T> open(const typename T::Data& data)
    {
        const auto screen = G::theme().createDialog<T>();
        screen->resize(960, 560);
        stage.addChild(screen);
        screen->setup(data);
        return screen;
    }
    // Presses at the first point, moves over the others, and lifts at the last. Points are on the stage.
    void drag(Point from, std::initializer_list<Point> way, const Fn<void()>& meanwhile = {})
    {
        const std::vector<Ref<Stage>> stages { &stage };
        TouchInput input(stages);
        input.press(1, from);
        input.dispatch(0);
        meanwhile();
        for (const Point& at : way)
            input.move(1, at);
        input.release(1, way.size() ? *(way.end() - 1) : from);
        input.dispatch(0);
    }
    // Taps a place in the object's own coordinates.
    void touch(const DisplayObject& object, Point place) { drag(object.toStage(place), {}); }
    // Taps a row at half its height, x units from its left end.
    void touchRow(const InfiniteContainer& list, int row, double x) { touch(*list.getItemRenderer(row), { x, 23 }); }
    // Returns the first descendant of class T. There must be one.
    template <class T> T& part(const Group& in) { return *first<T>(in); }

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
