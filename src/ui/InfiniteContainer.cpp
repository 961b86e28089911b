/*
 * Shows long lists with few views by giving rows only to the items in view. InfiniteTiledList
 * turns the viewport into a range of indices, and showRange() keeps the rows that stay, recycles
 * the others into a pool and fills new ones from it. At rest, _rows[i] shows the item at _firstRow
 * + i, which lookups, updates and selection rely on. New items must therefore go through
 * replaceItems(), which drops rows and selection before update() fills the list again.
 */
#include "ui/InfiniteContainer.h"

#include "runtime/Box.h"
#include "runtime/Numbers.h"

#include <algorithm>

namespace ui {

std::string labelOf(const Ref<Object>& item, const LabelProvider& provider)
{
    if (provider)
        return provider(item);
    const Value value = unboxed(item);
    return value.isNothing() ? std::string() : value.toText();
}

InfiniteContainer::InfiniteContainer(RowFactory rows, double itemWidth, double itemHeight, double itemSpacing)
    : _factory(std::move(rows))
    , _itemWidth(itemWidth)
    , _itemHeight(itemHeight)
    , _itemSpacing(itemSpacing)
{
}

void InfiniteContainer::construct()
{
    Scroller::construct();
    touch().click = [this] { onClick(); };
}

void InfiniteContainer::onDispose()
{
    // Rows that wait in the pool are children of the content, too.
    Scroller::onDispose();
    _rows.clear();
    _pool.clear();
}

void InfiniteContainer::setItems(Items items)
{
    replaceItems(std::move(items));
    update();
}

void InfiniteContainer::replaceItems(Items items)
{
    // The rows have to go before the items do, because they are tied to indices of the old list.
    // The selection is cleared without a signal.
    clearItemRenderers();
    _items = std::move(items);
    _selectedIndex = -1;
    _selectedIndices.clear();
    reset();
}

void InfiniteContainer::exchangeItems(Items items)
{
    // With equal items, selection and scroll position stay, and the visible rows merely take their
    // data again.
    if (items == _items)
        return updateItems();
    const Point offset { content().x(), content().y() };
    std::vector<std::pair<Ref<Object>, Point>> seen;
    for (std::size_t i = 0; i < _rows.size(); ++i) {
        // Notes where each visible item stood in the old layout, which is lost once the items are
        // replaced.
        const int index = _firstRow + int(i);
        if (const auto& item = _items[std::size_t(index)]; item && _rows[i].view)
            seen.emplace_back(item, cornerOf(index));
    }
    replaceItems(std::move(items));
    // A list at its start stays there, so that new first items are visible.
    if (offset.x >= 0 && offset.y >= 0)
        return update();
    // How far each of these items has moved; items that are gone don't count. If two rows of 50
    // without spacing were inserted above, the way is 100 down, and a content at -300 starts at
    // -400.
    std::vector<Point> ways;
    for (const auto& [item, former] : seen)
        if (const auto found = std::ranges::find(_items, item); found != _items.end())
            ways.push_back(cornerOf(int(found - _items.begin())) - former);
    // Scrolls by the distance that most visible items have moved, in case a single item has changed its rank.
    const auto middle = ways.begin() + std::ssize(ways) / 2;
    // For ways of 100, 100 and -200 the middle one is 100, so the one item that jumped up doesn't
    // drag the view along.
    std::ranges::nth_element(ways, middle, {}, [](const Point& way) { return std::pair(way.y, way.x); });
    const Point way = ways.empty() ? Point {} : *middle;
    // The list is only filled there, so that each row stays in its place and a tap on it isn't lost.
    startAt(offset - way);
    update();
    // The list may have become shorter under the finger.
    content().setPosition(inBoundsX(content().x()), inBoundsY(content().y()));
    // The correction above may have moved the content, so the visible range is computed once more.
    updateViewport();
}

void InfiniteContainer::setItemWidth(double width)
{
    _itemWidth = width;
    // showRange() sizes a row only when it is newly taken, so all rows are recycled to get the new
    // size.
    clearItemRenderers();
    update();
}

void InfiniteContainer::setItemHeight(double height)
{
    _itemHeight = height;
    clearItemRenderers();
    update();
}

void InfiniteContainer::resizeRows(double width, double height)
{
    const bool wider = width != _itemWidth;
    _itemWidth = width;
    _itemHeight = height;
    // Resizes the rows in place instead of recycling them. Only one side is applied, so a caller
    // changes either the width or the height, not both.
    forEachRow([&](Container& row) { wider ? row.setW(width) : row.setH(height); });
}

void InfiniteContainer::setSelectedIndex(int index)
{
    const int selected = has(index) ? index : -1;
    if (selected == _selectedIndex)
        return;
    // The new index is stored before the rows are updated, so that isSelected() answers correctly
    // when they ask during setData().
    const int former = std::exchange(_selectedIndex, selected);
    updateItemAt(former);
    updateItemAt(selected);
    signalChange.dispatch();
}

void InfiniteContainer::setSelectedIndices(const std::vector<int>& indices)
{
    _selectedIndices.clear();
    // Indices without an item are dropped, and the last one left becomes the selected index.
    // Unlike setSelectedIndex(), this signals even if nothing changed.
    std::ranges::copy_if(indices, std::back_inserter(_selectedIndices), [this](int index) { return has(index); });
    _selectedIndex = _selectedIndices.empty() ? -1 : _selectedIndices.back();
    updateItems();
    signalChange.dispatch();
}

InfiniteContainer::Items InfiniteContainer::selectedItems() const
{
    Items selected;
    for (const int index : _selectedIndices)
        selected.push_back(_items[std::size_t(index)]);
    return selected;
}

bool InfiniteContainer::isSelected(const Ref<Object>& item) const
{
    if (!multipleSelection)
        return has(_selectedIndex) && item == selectedItem();
    // Compares items, not positions, so an item that is in the list twice counts as selected in
    // both places.
    return std::ranges::any_of(_selectedIndices, [&](int index) { return _items[std::size_t(index)] == item; });
}

void InfiniteContainer::selectIndex(int index)
{
    if (!multipleSelection)
        return setSelectedIndex(index);
    const auto found = std::ranges::find(_selectedIndices, index);
    if (found != _selectedIndices.end()) {
        _selectedIndices.erase(found);
        // Makes setSelectedIndex() see a change at this index, so that it updates this row and
        // signals. With 2 and 5 selected, a click on 2 leaves 5, and without this line the row of
        // 5 would be updated instead.
        _selectedIndex = index;
        return setSelectedIndex(-1);
    }
    if (has(index))
        _selectedIndices.push_back(index);
    setSelectedIndex(index);
}

void InfiniteContainer::onClick()
{
    // Subtracting the content's position turns the point into content coordinates. No index means
    // a click beside the columns, which leaves the selection alone. An index without an item, such
    // as -1 above the first row, clears the single selection.
    const auto index = indexAt(touch().stopPoint() - Point { content().x(), content().y() });
    if (index)
        selectIndex(*index);
    signalClick.dispatch();
    if (index)
        onItemClick();
}

void InfiniteContainer::updateItems()
{
    for (int i = 0, first = _firstRow; i < int(_rows.size()); ++i)
        updateItemAt(first + i);
}

void InfiniteContainer::updateItemAt(int index)
{
    if (!has(index) || !getItemRenderer(index))
        return;
    // Only live rows get here. An item out of view needs no update, as its row takes the current
    // data when it is filled.
    _rows[std::size_t(index - _firstRow)].item->setData(_items[std::size_t(index)]);
    restack();
}

Container* InfiniteContainer::getItemRenderer(int index) const
{
    // With _firstRow at 10, item 12 is shown by _rows[2]. The result is null for an item out of
    // view and for a place in _rows that has no view yet.
    const int at = index - _firstRow;
    return at >= 0 && at < int(_rows.size()) ? _rows[std::size_t(at)].view.get() : nullptr;
}

int InfiniteContainer::indexOfRow(const Container& row) const
{
    const auto found = std::ranges::find(_rows, &row, [](const Row& live) { return live.view.get(); });
    return found == _rows.end() ? -1 : _firstRow + int(found - _rows.begin());
}

void InfiniteContainer::clearItemRenderers()
{
    // Goes backwards because the pool hands out its last row first. Rows A, B, C enter it as C, B,
    // A, so A becomes the first row again and each view tends to keep its place.
    for (std::size_t i = _rows.size(); i-- > 0;)
        recycle(i);
    _rows.clear();
}

void InfiniteContainer::returnRow(int /*index*/, Row row) { _pool.push_back(std::move(row)); }

void InfiniteContainer::recycle(std::size_t at)
{
    if (!_rows[at].view)
        return;
    _rows[at].view->setVisible(false);
    // Leaves an empty entry behind, so recycling the same place twice does no harm. The hidden
    // view stays a child of the content for its next use.
    returnRow(_firstRow + int(at), std::exchange(_rows[at], {}));
}

InfiniteContainer::Row InfiniteContainer::takeRow(int)
{
    if (_pool.empty())
        return adopt(_factory());
    auto row = std::move(_pool.back());
    _pool.pop_back();
    return row;
}

InfiniteContainer::Row InfiniteContainer::adopt(const Ref<Container>& view)
{
    auto* const item = dynamic_cast<IInfiniteContainerItem*>(view.get());
    // Checked before the view is added, so an unsuitable view never gets into the content.
    if (!item)
        throw std::invalid_argument("A row has to take the items of its list.");
    if (view->parent() != &content())
        content().addChild(view);
    return { view, item };
}

void InfiniteContainer::fill(int index, const Row& row)
{
    // The row learns its list first, so that it can ask the list about the selection while it
    // takes its data.
    row.item->setList(*this);
    row.item->setData(_items[std::size_t(index)]);
}

void InfiniteContainer::showRange(int first, int last)
{
    // A last index below the first gives size 0, which recycles every row.
    const int size = std::max(0, last - first + 1);
    if (first != _firstRow || size != int(_rows.size())) {
        // Rows that stay visible are moved over first. All others are recycled before a new row is needed.
        _nextRows.clear();
        _nextRows.resize(std::size_t(size));
        // From rows 5 to 8 to a range of 7 to 10, rows 7 and 8 move to places 0 and 1, 5 and 6 are
        // recycled, and places 2 and 3 stay empty for the loop below. _firstRow changes only
        // afterwards, as recycle() still needs the old one.
        for (int i = 0; i < int(_rows.size()); ++i) {
            const int at = _firstRow + i - first;
            if (at >= 0 && at < size)
                _nextRows[std::size_t(at)] = std::move(_rows[std::size_t(i)]);
            else
                recycle(std::size_t(i));
        }
        _rows.swap(_nextRows);
        _nextRows.clear();
        _firstRow = first;
    }
    for (int i = 0; i < int(_rows.size()); ++i) {
        const bool fresh = !_rows[std::size_t(i)].view;
        if (fresh)
            _rows[std::size_t(i)] = takeRow(first + i);
        // A copy, because filling the row can change _rows and would leave a reference dangling.
        const Row row = _rows[std::size_t(i)];
        // Rows that stay are positioned too, since the size of the cells or the number of columns
        // may have changed while the range didn't.
        row.view->setPosition(cornerOf(first + i));
        if (!fresh)
            continue;
        // The row is in _rows already, so that it can look up its own index while it is filled.
        fill(first + i, row);
        // If the row has changed the list while it was filled, the list is up to date already.
        if (getItemRenderer(first + i) != row.view.get())
            return;
        sizeRow(*row.view);
        row.view->setVisible(true);
    }
}

// A fixed number of columns wins. With a fixed number of rows, the division rounds up: 10 items in
// 3 rows need 4 columns. Otherwise as many columns as fit are used: a width of 320 holds 3 items
// of 100 with a spacing of 10, as 330 / 110 = 3. The result is at least 1, so callers can divide
// by it.
int InfiniteTiledList::columns() const
{
    if (_columns > 0)
        return _columns;
    if (_rowCount > 0 && count() > 0)
        return (count() + _rowCount - 1) / _rowCount;
    return std::max(1, toInt(std::floor((w() + itemSpacing()) / (itemWidth() + itemSpacing()))));
}

void InfiniteTiledList::fixCells(int columns, int rowCount)
{
    // A value of 0 means that this number isn't fixed but follows from the other one or from the
    // size. The caller has to call update() afterwards.
    _columns = columns;
    _rowCount = rowCount;
}

double InfiniteTiledList::getContentWidth() const
{
    // The last column has no spacing after it: 3 columns of 100 with a spacing of 10 take 3 * 110
    // - 10 = 320.
    return std::max(0.0, columns() * (itemWidth() + itemSpacing()) - itemSpacing());
}

double InfiniteTiledList::getContentHeight() const
{
    return count() > 0 ? std::max(0.0, rows() * (itemHeight() + itemSpacing()) - itemSpacing()) : 0;
}

static double cell(double size, int cells, double spacing)
{
    // The reverse of the content's size: 320 for 3 cells with a spacing of 10 gives (320 - 20) / 3
    // = 100. Rounding down keeps the cells from exceeding the list.
    return std::max(0.0, std::floor((size - (cells - 1) * spacing) / cells));
}

void InfiniteTiledList::setW(double w)
{
    // Only a fixed number of columns makes the cells stretch with the list; otherwise their width
    // stays and columns() changes.
    if (_columns > 0)
        resizeRows(cell(w, _columns, itemSpacing()), itemHeight());
    InfiniteContainer::setW(w);
}

void InfiniteTiledList::setH(double h)
{
    if (_rowCount > 0)
        resizeRows(itemWidth(), cell(h, _rowCount, itemSpacing()));
    InfiniteContainer::setH(h);
}

void InfiniteTiledList::update()
{
    // The content gets its size before the base class updates, as scrolling depends on it.
    content().setW(getContentWidth());
    content().setH(getContentHeight());
    InfiniteContainer::update();
}

Animation& InfiniteTiledList::centerAt(int index, Millis time)
{
    // The content moves against the item: in a list 300 wide, an item of 100 at x = 400 needs the
    // content at 100 - 400 = -300.
    if (has(index))
        return scrollTo(half(w() - itemWidth()) - getItemX(index), half(h() - itemHeight()) - getItemY(index), time);
    // Without such an item, the caller still gets an animation, one that is complete already.
    auto& none = runtime::tween(life(), 0ms);
    none.complete();
    return none;
}

void InfiniteTiledList::updateViewport()
{
    InfiniteContainer::updateViewport();
    if (count() == 0)
        return;
    const double cellW = itemWidth() + itemSpacing(), cellH = itemHeight() + itemSpacing();
    // Cells may have no size before the list has one.
    if (cellW <= 0 || cellH <= 0)
        return showRange(0, -1);
    const auto& window = viewport();
    const int across = columns();
    const int left = std::max(0, toInt(std::floor(window.x / cellW)));
    const int top = std::max(0, toInt(std::floor(window.y / cellH)));
    const int right = std::min(across - 1, toInt(std::floor(window.right() / cellW)));
    // This can be one row too far, as with 12 items in 3 columns, where 12 / 3 = 4 but the last
    // row is 3. The limit of count() - 1 below corrects that.
    const int bottom = std::min(count() / across, toInt(std::floor(window.bottom() / cellH)));
    // The range runs on from the first visible cell to the last, so it includes cells between them
    // that are scrolled out sideways.
    showRange(std::min(across * top + left, count()), std::min(across * bottom + right, count() - 1));
}

std::optional<int> InfiniteTiledList::indexAt(Point place)
{
    // The spacing after a cell counts as part of it. In 3 columns of cells of 100 with a spacing
    // of 10, the point (230, 250) is in column 2 and row 2, which gives index 8. Below the last
    // item, the index can exceed the list, so callers have to check it.
    const double row = std::floor(place.y / (itemHeight() + itemSpacing()));
    const double column = std::floor(place.x / (itemWidth() + itemSpacing()));
    if (column < 0 || column >= columns())
        return {};
    return row < 0 ? -1 : toInt(columns() * row + column);
}

InfiniteOrientedList::InfiniteOrientedList(
    RowFactory rows, double itemWidth, double itemHeight, double spacing, bool vertical)
    : InfiniteTiledList(std::move(rows), itemWidth, itemHeight, spacing, vertical ? 1 : 0, vertical ? 0 : 1)
    , _vertical(vertical)
{
}

void InfiniteOrientedList::setVertical(bool vertical)
{
    if (vertical == std::exchange(_vertical, vertical))
        return;
    // The rows in view are kept, and update() moves them to their new places.
    fixCells(vertical ? 1 : 0, vertical ? 0 : 1);
    update();
}

}
