#pragma once

#include "ui/Container.h"

namespace ui {

// Arranges the visible children of a group when update() is called. Hidden children take no room.
class Layout {
public:
    explicit Layout(Group& target)
        : _target(target)
    {
    }
    virtual ~Layout() = default;

    // Arranges all children of the target. If false, arranges only those passed to add(), in that order.
    bool auto_ = true;
    // Arranges the children from last to first.
    bool reverse = false;

    // Change the list for `auto_` = false, not the children of the target.
    void add(Ref<DisplayObject> child) { _children.push_back(std::move(child)); }
    void remove(const DisplayObject& child);
    // These include hidden children. Only forEachChild() follows `reverse`.
    int getTotalChildren() const { return int(children().size()); }
    DisplayObject* getChildAt(int index) const { return children().at(std::size_t(index)).get(); }
    void forEachChild(const Fn<void(DisplayObject&)>& call) const;

    // Arranges the children. With resize, the target takes their size.
    virtual void update(bool resize = false);
    // The room that the visible children take where they are now: call update() before.
    double childrenWidth() const { return extent(Axis::X, arranged()); }
    double childrenHeight() const { return extent(Axis::Y, arranged()); }

protected:
    enum class Axis { X, Y };
    using Line = std::vector<Ref<DisplayObject>>;

    Group& target() const { return _target; }
    // The visible children in the order in which they are placed.
    Line arranged() const;
    static double extent(Axis axis, const Line& line);
    // Returns the size of an object along an axis, or its visible part if it has a mask.
    static double measure(Axis axis, const DisplayObject& object);
    static double place(Axis axis, const DisplayObject& object) { return axis == Axis::X ? object.x() : object.y(); }
    static void setPlace(Axis axis, DisplayObject& object, double value);
    static void shift(Axis axis, const Line& line, double offset);
    // Returns the offset of an aligned object, given the room that is left beside it.
    static double aligned(std::string_view align, double room);

private:
    const Line& children() const { return auto_ ? _target.children() : _children; }

    Group& _target;
    Line _children;
};

// A layout that places the children one after the other along one axis.
class LayoutLine : public Layout {
public:
    double gap;
    std::string horizontalAlign; // "left", "center" or "right"
    std::string verticalAlign; // "top", "center" or "bottom"

    void update(bool resize = false) override;

protected:
    LayoutLine(Axis along, Group& target, double gap_, std::string horizontal, std::string vertical);

private:
    Axis _along;
};

class LayoutHorizontal : public LayoutLine {
public:
    explicit LayoutHorizontal(
        Group& target, double gap_ = 0, std::string horizontal = "left", std::string vertical = "top")
        : LayoutLine(Axis::X, target, gap_, std::move(horizontal), std::move(vertical))
    {
    }
};

class LayoutVertical : public LayoutLine {
public:
    explicit LayoutVertical(
        Group& target, double gap_ = 0, std::string horizontal = "left", std::string vertical = "top")
        : LayoutLine(Axis::Y, target, gap_, std::move(horizontal), std::move(vertical))
    {
    }
};

// A layout in lines that wrap at the width of the target.
class LayoutFloat : public Layout {
public:
    explicit LayoutFloat(Group& target, double gap_ = 0, std::string horizontal = "left")
        : Layout(target)
        , gap(gap_)
        , horizontalAlign(std::move(horizontal))
    {
    }

    double gap; // between children, and between lines
    std::string horizontalAlign; // of each line: "left", "center" or "right"

    // The lines of the last update.
    const std::vector<Line>& lines() const { return _lines; }
    void update(bool resize = false) override;

private:
    std::vector<Line> _lines;
};

}
