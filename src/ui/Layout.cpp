/*
 * Places the visible children of a group in a row, in a column or in wrapping lines. An update
 * takes the children from arranged(), sets their places from the start, lets Layout::update()
 * resize the target if asked, and then shifts whole lines to align them. The shift has to come
 * last, as it depends on the final size of the target.
 */
#include "ui/Layout.h"

#include <algorithm>

namespace ui {

// Removes only the first entry, so a child that was added twice stays once. An unknown child
// changes nothing.
void Layout::remove(const DisplayObject& child)
{
    const auto found = std::ranges::find(_children, &child, &Ref<DisplayObject>::get);
    if (found != _children.end())
        _children.erase(found);
}

void Layout::forEachChild(const Fn<void(DisplayObject&)>& call) const
{
    // This is a copy, so the callback may add or remove children during the loop.
    auto all = children();
    if (reverse)
        std::ranges::reverse(all);
    for (const auto& child : all)
        call(*child);
}

Layout::Line Layout::arranged() const
{
    Line visible;
    std::ranges::copy_if(children(), std::back_inserter(visible), &DisplayObject::visible);
    if (reverse)
        std::ranges::reverse(visible);
    return visible;
}

double Layout::measure(Axis axis, const DisplayObject& object)
{
    const double size = axis == Axis::X ? Container::getWidth(object) : Container::getHeight(object);
    const auto* group = dynamic_cast<const Group*>(&object);
    const DisplayObject* mask = group ? group->mask() : nullptr;
    if (!mask)
        return size;
    // The visible part is counted from 0, not from the edge of the mask: an object 300 wide with a
    // mask 100 wide at x 10 measures 110.
    return std::min(size, axis == Axis::X ? mask->x() + mask->width() : mask->y() + mask->height());
}

double Layout::extent(Axis axis, const Line& line)
{
    double first = 0, last = 0;
    for (const auto& child : line) {
        first = std::min(first, place(axis, *child));
        last = std::max(last, place(axis, *child) + measure(axis, *child));
    }
    return last - first;
}

void Layout::setPlace(Axis axis, DisplayObject& object, double value)
{
    axis == Axis::X ? object.setX(value) : object.setY(value);
}

void Layout::shift(Axis axis, const Line& line, double offset)
{
    if (offset == 0)
        return;
    for (const auto& child : line)
        setPlace(axis, *child, place(axis, *child) + offset);
}

double Layout::aligned(std::string_view align, double room)
{
    // Rounded down to keep places whole: a room of 5 gives 2. A negative room moves the object out
    // over the near edge.
    if (align == "center")
        return std::floor(room / 2);
    return align == "right" || align == "bottom" ? room : 0;
}

void Layout::update(bool resize)
{
    if (!resize)
        return;
    // Both sizes are taken before either is set, so that setting the width cannot influence the
    // measured height.
    const double width = childrenWidth(), height = childrenHeight();
    Container::setWidth(_target, width);
    Container::setHeight(_target, height);
}

LayoutLine::LayoutLine(Axis along, Group& target, double gap_, std::string horizontal, std::string vertical)
    : Layout(target)
    , gap(gap_)
    , horizontalAlign(std::move(horizontal))
    , verticalAlign(std::move(vertical))
    , _along(along)
{
}

void LayoutLine::update(bool resize)
{
    const bool row = _along == Axis::X;
    const Axis across = row ? Axis::Y : Axis::X;
    const auto line = arranged();
    const double thickness = std::trunc(resize ? extent(across, line) : measure(across, target()));
    double at = 0;
    for (const auto& child : line) {
        const double room = thickness - measure(across, *child);
        setPlace(across, *child, aligned(row ? verticalAlign : horizontalAlign, room));
        setPlace(_along, *child, at);
        // Truncated so that each child starts at a whole place: after a child 10.6 wide at 0, with
        // a gap of 2, the next starts at 12.
        at = std::trunc(at + measure(_along, *child) + gap);
    }
    Layout::update(resize);
    const double room = measure(_along, target()) - extent(_along, line);
    shift(_along, line, aligned(row ? horizontalAlign : verticalAlign, room));
}

void LayoutFloat::update(bool resize)
{
    const double available = std::trunc(measure(Axis::X, target()));
    // There is at least one line, even without children, so back() is valid below.
    _lines.assign(1, {});
    double x = 0, top = 0, tallest = 0;
    for (const auto& child : arranged()) {
        const double width = std::trunc(measure(Axis::X, *child)), height = std::trunc(measure(Axis::Y, *child));
        // The gap after the last child does not count: with 100 available and a gap of 10, two
        // children 45 wide share a line, as 55 + 45 is not above 100.
        if (x + width > available) {
            _lines.emplace_back();
            top += tallest + gap;
            x = tallest = 0;
        }
        child->setPosition(x, top);
        _lines.back().push_back(child);
        x += width + gap;
        tallest = std::max(tallest, height);
    }
    Layout::update(resize);
    for (const auto& line : _lines)
        shift(Axis::X, line, aligned(horizontalAlign, measure(Axis::X, target()) - extent(Axis::X, line)));
}

}
