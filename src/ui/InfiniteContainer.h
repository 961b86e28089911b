#pragma once

#include "ui/Scroller.h"

namespace ui {

class InfiniteContainer;

// The interface of list rows, which are reused for other items: setData() must update everything that the row shows.
class IInfiniteContainerItem {
public:
    virtual ~IInfiniteContainerItem() = default;
    virtual void setList(InfiniteContainer& list) = 0;
    virtual void setData(Ref<Object> item) = 0;
};

// Returns the text of an item. Without a provider, labelOf() returns the boxed value as text, or an empty text for any
// other object.
using LabelProvider = Fn<std::string(const Ref<Object>& item)>;
std::string labelOf(const Ref<Object>& item, const LabelProvider& provider = {});

// A list of many items that creates only as many rows as fit into its window.
class InfiniteContainer : public Scroller {
public:
    using Items = std::vector<Ref<Object>>;
    using RowFactory = Fn<Ref<Container>()>;

    InfiniteContainer(RowFactory rows, double itemWidth, double itemHeight, double itemSpacing = 0);
    template <class Row> static RowFactory rowsOf()
    {
        return [] { return make<Row>(); };
    }

    bool multipleSelection = false;
    Signal<> signalChange; // the selection changed, by a tap or by code other than setItems() and exchangeItems()
    Signal<> signalClick; // every tap on the list, after it has changed the selection

    // Replaces the items, scrolls to the start and clears the selection.
    void setItems(Items items);
    template <class T> void setItems(const std::vector<T>& items) { setItems(Items(items.begin(), items.end())); }
    // Replaces the items. A list at its start stays there; otherwise visible items keep their places in the window,
    // even if others were added or removed above. Clears the selection, unless the items are the same as before.
    void exchangeItems(Items items);
    const Items& items() const { return _items; }
    int count() const { return int(_items.size()); }

    double itemWidth() const { return _itemWidth; }
    double itemHeight() const { return _itemHeight; }
    double itemSpacing() const { return _itemSpacing; }
    void setItemWidth(double width);
    void setItemHeight(double height);

    // The selected index, or -1 if nothing is selected. With multipleSelection, the index that was selected last, or -1
    // after a tap that has deselected an item or hit none.
    int selectedIndex() const { return _selectedIndex; }
    void setSelectedIndex(int index); // -1 selects nothing; not for lists with multipleSelection
    Ref<Object> selectedItem() const { return has(_selectedIndex) ? _items[std::size_t(_selectedIndex)] : nullptr; }
    // The selected indices and items, for lists with multipleSelection only.
    const std::vector<int>& selectedIndices() const { return _selectedIndices; }
    void setSelectedIndices(const std::vector<int>& indices); // always sends signalChange
    Items selectedItems() const;
    bool isSelected(const Ref<Object>& item) const;

    // Fill the visible rows again, after the data in their items has changed.
    void updateItems();
    void updateItemAt(int index);
    // Call this after a row has changed its height. Only lists whose rows have different heights need it.
    virtual void restack() { }

    // Returns the row that shows the item, or null if the item is out of sight.
    Container* getItemRenderer(int index) const;
    // Returns -1 if the row shows no item.
    int indexOfRow(const Container& row) const;

    // Scrolls an item to the middle of the window. For an invalid index, returns an animation that has ended.
    virtual Animation& centerAt(int index, Millis time = 0ms) = 0;

protected:
    struct Row {
        Ref<Container> view;
        IInfiniteContainerItem* item = nullptr;
    };

    void construct() override;
    void onDispose() override;

    bool has(int index) const { return index >= 0 && index < count(); }
    virtual double getContentWidth() const = 0;
    virtual double getContentHeight() const = 0;
    // Returns the index at this point of the content, or nothing beside all columns. There may be no item at the index:
    // a tap there clears the selection, but not with multipleSelection.
    virtual std::optional<int> indexAt(Point place) = 0;
    virtual void onClick();
    // Called after each tap, when the selection is up to date, even if the tap hit no item; but not for taps beside all
    // columns.
    virtual void onItemClick() { }
    void selectIndex(int index);

    // Creates the rows of the items from `first` to `last`, both included, and recycles all others.
    void showRange(int first, int last);
    // Returns the position of an item's row in the content.
    virtual Point cornerOf(int index) = 0;
    virtual void sizeRow(Container& row) { row.resize(_itemWidth, _itemHeight); }
    // Scrolls to the start when the items are replaced.
    virtual void reset() { content().setPosition(0, 0); }
    Items& heldItems() { return _items; }
    template <class F> void forEachRow(F&& call)
    {
        for (std::size_t i = 0; i < _rows.size(); ++i) {
            if (_rows[i].view)
                call(*_rows[i].view);
        }
    }
    void resizeRows(double width, double height);
    void clearItemRenderers(); // recycles all rows

    // Get a free row for an item, and return a row that is no longer needed.
    virtual Row takeRow(int index);
    virtual void returnRow(int index, Row row);
    // Adds a row's view to the content, unless it is there already.
    Row adopt(const Ref<Container>& view);
    void fill(int index, const Row& row);

private:
    void replaceItems(Items items); // call update() afterwards
    void recycle(std::size_t at);

    RowFactory _factory;
    double _itemWidth;
    double _itemHeight;
    double _itemSpacing;
    Items _items;
    // The rows of the items from _firstRow on.
    std::vector<Row> _rows;
    std::vector<Row> _nextRows; // used in showRange(), and kept to save allocations
    int _firstRow = 0;
    std::vector<Row> _pool;
    int _selectedIndex = -1;
    std::vector<int> _selectedIndices;
};

// A grid of equal cells. The number of columns or of rows can be fixed; the cells then share the width, or the height,
// of the list, whatever size was given. With 0 for both there are as many columns as fit.
class InfiniteTiledList : public InfiniteContainer {
public:
    InfiniteTiledList(
        RowFactory rows, double itemWidth, double itemHeight, double spacing = 0, int columns = 0, int rowCount = 0)
        : InfiniteContainer(std::move(rows), itemWidth, itemHeight, spacing)
        , _columns(columns)
        , _rowCount(rowCount)
    {
    }

    double getItemX(int index) const { return index % columns() * (itemWidth() + itemSpacing()); }
    double getItemY(int index) const { return index / columns() * (itemHeight() + itemSpacing()); }
    Animation& centerAt(int index, Millis time = 0ms) override;

    void setW(double w) override;
    void setH(double h) override;
    void update() override;

protected:
    int columns() const;
    int rows() const { return count() > 0 ? (count() + columns() - 1) / columns() : 1; }
    void fixCells(int columns, int rowCount);
    double getContentWidth() const override;
    double getContentHeight() const override;
    std::optional<int> indexAt(Point place) override;
    void updateViewport() override;
    Point cornerOf(int index) override { return { getItemX(index), getItemY(index) }; }

private:
    int _columns;
    int _rowCount;
};

// A list with a single column, or a single row.
class InfiniteOrientedList : public InfiniteTiledList {
public:
    InfiniteOrientedList(
        RowFactory rows, double itemWidth, double itemHeight, double spacing = 0, bool vertical = true);

    // The cells keep their size: set that, too, and then resize the list.
    void setVertical(bool vertical);

private:
    bool _vertical;
};

// A vertical list whose rows are as wide as the list.
class InfiniteList : public InfiniteOrientedList {
public:
    InfiniteList(RowFactory rows, double itemHeight, double spacing = 0)
        : InfiniteOrientedList(std::move(rows), 0, itemHeight, spacing)
    {
        scrollingX = false;
    }
};

// A horizontal list whose cells are as high as the list.
class InfiniteCarousel : public InfiniteOrientedList {
public:
    InfiniteCarousel(RowFactory rows, double itemWidth, double spacing = 0)
        : InfiniteOrientedList(std::move(rows), itemWidth, 0, spacing, false)
    {
        scrollingY = false;
    }
};

// A base class for rows.
class InfiniteContainerItem : public Container, public IInfiniteContainerItem {
public:
    void setList(InfiniteContainer& list) override { _list = &list; }
    void setData(Ref<Object>) override { }

protected:
    InfiniteContainer* list() const { return _list; }

private:
    InfiniteContainer* _list = nullptr;
};

}
