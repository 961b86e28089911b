#pragma once

#include "StartTest.h"
#include "Tap.h"
#include "game/G.h"
#include "game/Theme.h"

// Screens of the real game, each on a stage of its own.
struct ScreenTest : StartTest {
    ScreenTest() { start(); }
    ~ScreenTest() override { stage.removeChildren(0, -1, true); }

    bool shows(const std::string& text) const { return shows(stage, text); }
    template <class T> Ref<T> open(const typename T::Data& data)
    {
        const auto screen = G::theme().createDialog<T>();
        screen->resize(960, 560);
        stage.addChild(screen);
        screen->setup(data);
        return screen;
    }
    void drag(Point from, std::initializer_list<Point> way)
    {
        const std::vector<Ref<Stage>> stages { &stage };
        TouchInput input(stages);
        input.press(1, from);
        for (const Point& at : way)
            input.move(1, at);
        input.release(1, way.size() ? *(way.end() - 1) : from);
        input.dispatch(0);
    }
    void touch(const DisplayObject& object, Point place) { drag(object.toStage(place), {}); }
    // Touches the middle of a row's height, x units from its left end.
    void touchRow(const InfiniteContainer& list, int row, double x) { touch(*list.getItemRenderer(row), { x, 23 }); }
    template <class T> T& part(const Group& in)
    {
        T* found = nullptr;
        seek(in, found);
        return *found;
    }

    Stage stage;

private:
    template <class T> static void seek(const Group& in, T*& found)
    {
        for (const auto& child : in.children()) {
            if (found)
                return;
            found = dynamic_cast<T*>(child.get());
            if (const auto* group = dynamic_cast<const Group*>(child.get()); group && !found)
                seek(*group, found);
        }
    }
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
