/*
 * Stacks rows of different heights, knowing only the heights measured so far. _ends holds the
 * running sums of these heights by place; positions, taps and the visible range are looked up
 * there. updateViewport() drives the work: showNear() measures rows until the window is filled and
 * shows those inside, measureAgain() corrects the sums of rows that have changed, and content that
 * lies out of bounds is moved back. Whatever changes the items or the width must keep _ends in
 * step.
 */
#include "ui/InfiniteDynamicList.h"

#include "runtime/Numbers.h"

#include <algorithm>

namespace ui {

// How often rows are measured again in one frame while they change their height.
constexpr int MEASURED_AGAIN = 20;

// The base class gets no row factory and no item size, because takeRow() gets its rows from the
// pools and sizeRow() sets only the width.
InfiniteDynamicList::InfiniteDynamicList(PoolFactory pools, double itemSpacing, bool inverted)
    : InfiniteContainer({}, 0, 0, itemSpacing)
    , _pools(std::move(pools))
    , _inverted(inverted)
{
    scrollingX = false;
    scrollbarsShow = false;
}

int InfiniteDynamicList::indexOf(const Ref<Object>& item) const
{
    const auto found = std::ranges::find(items(), item);
    return found == items().end() ? -1 : int(found - items().begin());
}

void InfiniteDynamicList::addItem(Ref<Object> item)
{
    heldItems().push_back(std::move(item));
    if (!_inverted || _ends.empty())
        return;
    // The new row moves all others away from the end.
    const double length = measure(count() - 1);
    // With the ends 40 and 100, a new row of length 30 gives 30, 70 and 130.
    for (double& end : _ends)
        end += length;
    _ends.insert(_ends.begin(), length);
}

void InfiniteDynamicList::removeItem(const Ref<Object>& item)
{
    const int index = indexOf(item);
    if (index < 0)
        return;
    // Must come before the item is erased: returnRow() finds the pool of a row through the item at
    // its index.
    clearItemRenderers();
    if (const auto place = std::size_t(placeOf(index)); place < _ends.size()) {
        // Closes the gap before the place goes: removing the second of the ends 40, 100 and 130
        // gives 40, 40 and 70, then 40 and 70.
        setLengthAt(place, 0);
        _ends.erase(_ends.begin() + std::ptrdiff_t(place));
    }
    heldItems().erase(heldItems().begin() + index);
    // The selected items stay selected, at their new indices.
    const auto moved = [index](int at) { return at == index ? -1 : at - (at > index); };
    std::vector<int> selected = selectedIndices();
    // Removing index 2 turns the indices 1, 2 and 5 into 1, -1 and 4.
    std::ranges::transform(selected, selected.begin(), moved);
    if (selected.empty())
        setSelectedIndex(moved(selectedIndex()));
    else
        setSelectedIndices(selected);
    update();
}

Animation& InfiniteDynamicList::tail(Millis time)
{
    // The end of an ordinary list is known only when every row is measured. An inverted stack ends
    // at contentHeightInit, whatever is measured.
    if (!_inverted)
        measureTo(count() - 1);
    return scrollTo(0, -std::numeric_limits<double>::infinity(), time);
}

Animation* InfiniteDynamicList::scrollToItem(const Ref<Object>& item, Millis time, Ease ease)
{
    const int index = indexOf(item);
    return index < 0 ? nullptr : &scrollTo(0, -getItemY(index), time, ease);
}

Animation& InfiniteDynamicList::centerAt(int index, Millis time)
{
    if (!has(index))
        return scrollTo(content().x(), content().y());
    // In a window of height 300, a row of height 100 at 500 needs the content at 100 - 500 = -400.
    return scrollTo(0, half(h() - getItemH(index)) - getItemY(index), time);
}

double InfiniteDynamicList::getItemY(int index)
{
    const int place = placeOf(index);
    measureTo(place);
    // Places count upwards from the bottom here. A first row of height 30 with a gap of 10 has the
    // end 40, so its top is at 100000 - 30 = 99970.
    if (_inverted)
        return contentHeightInit - (_ends[std::size_t(place)] - itemSpacing());
    return place ? _ends[std::size_t(place - 1)] : 0;
}

double InfiniteDynamicList::getItemH(int index)
{
    const int place = placeOf(index);
    measureTo(place);
    return lengthAt(std::size_t(place)) - itemSpacing();
}

std::optional<int> InfiniteDynamicList::indexAt(Point place)
{
    const double from = _inverted ? contentHeightInit - place.y : place.y;
    // Finds the first end beyond the point, so a gap belongs to the row that it was measured with.
    // With the ends 40 and 100, the distance 45 gives place 1.
    const auto found = std::ranges::upper_bound(_ends, from);
    return from < 0 || found == _ends.end() ? -1 : placeOf(int(found - _ends.begin()));
}

double InfiniteDynamicList::measure(int index)
{
    const Row row = takeRow(index);
    fill(index, row);
    // The width must be set before the height is read, as the height may depend on it.
    sizeRow(*row.view);
    const double length = lengthOf(*row.view);
    row.view->setVisible(false);
    returnRow(index, row);
    return length;
}

void InfiniteDynamicList::setLengthAt(std::size_t place, double length)
{
    // Shifts this end and the later ones by the same amount, which leaves the lengths of the later
    // rows as they were.
    const double more = length - lengthAt(place);
    for (std::size_t i = place; i < _ends.size(); ++i)
        _ends[i] += more;
}

// Measures the visible rows again. Returns whether a height has changed.
bool InfiniteDynamicList::measureAgain()
{
    constexpr double ROUNDING = 0.01; // tolerance for rounding errors of sums
    bool changed = false;
    forEachRow([&](Container& row) {
        const auto place = std::size_t(placeOf(indexOfRow(row)));
        const double length = lengthOf(row);
        // A row without an item has the index -1, which gives a place beyond the measured ones in
        // both directions, so it is skipped here.
        if (place >= _ends.size() || std::abs(length - lengthAt(place)) < ROUNDING)
            return;
        setLengthAt(place, length);
        changed = true;
    });
    return changed;
}

// Each end builds on the one before, so rows are measured in order of place. `place` must be less
// than count(); -1 measures nothing.
void InfiniteDynamicList::measureTo(int place)
{
    while (int(_ends.size()) <= place) {
        const std::size_t next = _ends.size();
        const double length = measure(placeOf(int(next)));
        // The row may have been measured while it was filled.
        if (_ends.size() == next)
            _ends.push_back(_ends.empty() ? length : _ends.back() + length);
    }
}

double InfiniteDynamicList::stackHeight() const
{
    // The gap behind the last row doesn't count: the ends 40 and 100 with a gap of 10 give 90, or
    // 100090 while other rows are unmeasured.
    const double measured = _ends.empty() ? 0 : _ends.back() - itemSpacing();
    return allMeasured() ? measured : measured + contentHeightInit;
}

Scroller::Axis InfiniteDynamicList::axisY() const
{
    Axis axis = InfiniteContainer::axisY();
    const double stack = stackHeight();
    axis.full = stack + paddingT + paddingB;
    if (_inverted)
        axis.before += stack - contentHeightInit;
    else
        axis.content = stack;
    return axis;
}

void InfiniteDynamicList::reset()
{
    _ends.clear();
    InfiniteContainer::reset();
    // Must follow the base class, which moves the content to 0. An inverted list in a window of
    // height 600 starts at -99400.
    anchor();
}

void InfiniteDynamicList::setW(double w)
{
    // Another width can change every height, so nothing measured is kept.
    if (w != this->w()) {
        clearItemRenderers();
        _ends.clear();
    }
    InfiniteContainer::setW(w);
}

void InfiniteDynamicList::setH(double h)
{
    // Comes first because anchor() reads h().
    Container::setH(h);
    if (_inverted)
        anchor();
    InfiniteContainer::setH(h);
}

void InfiniteDynamicList::update()
{
    content().setW(getContentWidth());
    content().setH(getContentHeight());
    InfiniteContainer::update();
}

void InfiniteDynamicList::updateViewport()
{
    InfiniteContainer::updateViewport();
    showNear();
    // Ends after some rounds, in case a row changes its height each time.
    for (int again = 0; again < MEASURED_AGAIN && measureAgain(); ++again)
        showNear();
    // Leaves no empty space at the end of the list, which may have been found only now, or may have moved.
    const bool moves = touch().isDown() || (tween() && tween()->live() && tween()->progress() < 1);
    // Waits while a finger or a running tween moves the content. The nested call then shows the
    // rows at the corrected position.
    if (const double y = inBoundsY(content().y()); y != content().y() && !moves) {
        content().setY(y);
        updateViewport();
    }
}

void InfiniteDynamicList::showNear()
{
    const auto& window = viewport();
    if (count() == 0 || !(window.width > 0 && window.height > 0))
        return showRange(0, -1);

    // Both are distances from the start of the stack. An inverted window from 99400 to 100000 has
    // near 0 and far 600.
    const double near = _inverted ? contentHeightInit - window.bottom() : window.y, far = near + window.height;
    while (!allMeasured() && (_ends.empty() || _ends.back() < far))
        measureTo(int(_ends.size()));
    updateScrollTween();

    // Adding the gap leaves out a row of which only the gap is still in the window. With the ends
    // 40, 100 and 130, a gap of 10, near 35 and far 100, both first and last are place 1.
    const int first = int(std::ranges::upper_bound(_ends, near + itemSpacing()) - _ends.begin());
    const int last = std::min(int(std::ranges::lower_bound(_ends, far) - _ends.begin()), int(_ends.size()) - 1);
    if (first > last)
        return showRange(0, -1);
    // In an inverted list the places run against the indices, so the two ends of the range may
    // have to be swapped.
    showRange(std::min(placeOf(first), placeOf(last)), std::max(placeOf(first), placeOf(last)));
}

InfiniteContainer::Row InfiniteDynamicList::takeRow(int index)
{
    Pool& pool = *_pools(items()[std::size_t(index)]);
    // Skips views that were disposed together with another list.
    auto view = pool.getObject();
    while (view->disposed())
        view = pool.getObject();
    return adopt(view);
}

void InfiniteDynamicList::returnRow(int index, Row row) { _pools(items()[std::size_t(index)])->giveObject(row.view); }

}
