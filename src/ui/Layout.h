#pragma once

#include "ui/Container.h"

namespace ui {

// Arranges the visible children of a group whenever it is asked to; hidden ones take no room.
class Layout {
public:
    explicit Layout(Group& target)
        : _target(target)
    {
    }
    virtual ~Layout() = default;

    // Only the added children, in the order of adding, instead of all.
    bool auto_ = true;
    // From the last to the first.
    bool reverse = false;

    void add(Ref<DisplayObject> child) { _children.push_back(std::move(child)); }
    void remove(const DisplayObject& child);
    int getTotalChildren() const { return int(children().size()); }
    DisplayObject* getChildAt(int index) const { return children().at(std::size_t(index)).get(); }
    void forEachChild(const Fn<void(DisplayObject&)>& call) const;

    // With resize, the target takes the size of its children.
    virtual void update(bool resize = false);
    double childrenWidth() const { return extent(Axis::X, arranged()); }
    double childrenHeight() const { return extent(Axis::Y, arranged()); }

protected:
    enum class Axis { X, Y };
    using Line = std::vector<Ref<DisplayObject>>;

    Group& target() const { return _target; }
    // The visible children in the order in which they are placed.
    Line arranged() const;
    static double extent(Axis axis, const Line& line);
    // What it takes of the room along an axis: no more than its clip lets one see.
    static double measure(Axis axis, const DisplayObject& object);
    static double place(Axis axis, const DisplayObject& object) { return axis == Axis::X ? object.x() : object.y(); }
    static void setPlace(Axis axis, DisplayObject& object, double value);
    static void shift(Axis axis, const Line& line, double offset);
    // Where something starts that is aligned in more room than it needs.
    static double aligned(std::string_view align, double room);

private:
    const Line& children() const { return auto_ ? _target.children() : _children; }

    Group& _target;
    Line _children;
};

// Children one after the other along one axis.
class LayoutLine : public Layout {
public:
    double gap;
    std::string horizontalAlign;
    std::string verticalAlign;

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

// Lines that wrap at the width of the target.
class LayoutFloat : public Layout {
public:
    explicit LayoutFloat(Group& target, double gap_ = 0, std::string horizontal = "left")
        : Layout(target)
        , gap(gap_)
        , horizontalAlign(std::move(horizontal))
    {
    }

    double gap;
    std::string horizontalAlign;

    // Those of the last update.
    const std::vector<Line>& lines() const { return _lines; }
    void update(bool resize = false) override;

private:
    std::vector<Line> _lines;
};

}
