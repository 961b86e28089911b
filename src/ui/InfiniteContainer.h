#pragma once

#include "ui/Scroller.h"

#include <ranges>

namespace ui {

class InfiniteContainer;

// What a row must offer beside being a view. It is used again and again: setData() overwrites everything that it shows.
class IInfiniteContainerItem {
public:
    virtual ~IInfiniteContainerItem() = default;
    virtual void setList(InfiniteContainer& list) = 0;
    virtual void setData(Ref<Object> item) = 0;
};

// How an item reads; without a function as it stands in its box.
using LabelProvider = Fn<std::string(const Ref<Object>& item)>;
std::string labelOf(const Ref<Object>& item, const LabelProvider& provider = {});

// Shows many items through the few rows that fit into its window.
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
    Signal<> signalChange; // of the selection
    Signal<> signalClick; // every tap on the list

    // Goes back to the start and clears the selection.
    void setItems(Items items);
    template <std::ranges::range R> void setItems(const R& items) { setItems(Items(items.begin(), items.end())); }
    // After a change: what is read stays where it is in the window, also when others come or go above it.
    void exchangeItems(Items items);
    const Items& items() const { return _items; }
    int count() const { return int(_items.size()); }

    double itemWidth() const { return _itemWidth; }
    double itemHeight() const { return _itemHeight; }
    double itemSpacing() const { return _itemSpacing; }
    void setItemWidth(double width);
    void setItemHeight(double height);

    // -1 is none.
    int selectedIndex() const { return _selectedIndex; }
    void setSelectedIndex(int index);
    Ref<Object> selectedItem() const { return has(_selectedIndex) ? _items[std::size_t(_selectedIndex)] : nullptr; }
    const std::vector<int>& selectedIndices() const { return _selectedIndices; }
    void setSelectedIndices(const std::vector<int>& indices);
    Items selectedItems() const;
    bool isSelected(const Ref<Object>& item) const;

    // After an item has changed in place.
    void updateItems();
    void updateItemAt(int index);
    // After a row has changed its height by itself.
    virtual void restack() { }

    // The live row of an item, or null.
    Container* getItemRenderer(int index) const;
    int indexOfRow(const Container& row) const;

    // The middle of the window gets the item; an index without one gives an animation that has ended.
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
    // What a tap at this point of the content selects: -1 where there is no item, nothing beside all columns.
    virtual std::optional<int> indexAt(Point place) = 0;
    virtual void onClick();
    // Not for a tap beside all columns, which leaves the selection as it is.
    virtual void onItemClick() { }
    void selectIndex(int index);

    // Gives every item of the range a row, and the other rows back.
    void showRange(int first, int last);
    // Where its row begins in the content.
    virtual Point cornerOf(int index) = 0;
    virtual void sizeRow(Container& row) { row.resize(_itemWidth, _itemHeight); }
    // Back to the start, with new items.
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
    void clearItemRenderers();

    // Where free rows come from and go to.
    virtual Row takeRow(int index);
    virtual void giveRow(int /*index*/, Row row) { _pool.push_back(std::move(row)); }
    // Puts it into the content.
    Row adopt(const Ref<Container>& view);
    void fill(int index, const Row& row);

private:
    void recycle(std::size_t at);

    RowFactory _factory;
    double _itemWidth;
    double _itemHeight;
    double _itemSpacing;
    Items _items;
    // Of the items from the first live one on.
    std::vector<Row> _rows;
    std::vector<Row> _nextRows;
    int _firstRow = 0;
    std::vector<Row> _pool;
    int _selectedIndex = -1;
    std::vector<int> _selectedIndices;
};

// A grid of equal cells: of so many columns, of so many rows, or of as many columns as fit.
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
    void fix(int columns, int rowCount);
    double getContentWidth() const override;
    double getContentHeight() const override;
    std::optional<int> indexAt(Point place) override;
    void updateViewport() override;
    Point cornerOf(int index) override { return { getItemX(index), getItemY(index) }; }

private:
    int _columns;
    int _rowCount;
};

// One column, or one row.
class InfiniteOrientedList : public InfiniteTiledList {
public:
    InfiniteOrientedList(
        RowFactory rows, double itemWidth, double itemHeight, double spacing = 0, bool vertical = true);

    void setVertical(bool vertical);

private:
    bool _vertical;
};

// Rows as wide as the list.
class InfiniteList : public InfiniteOrientedList {
public:
    InfiniteList(RowFactory rows, double itemHeight, double spacing = 0)
        : InfiniteOrientedList(std::move(rows), 0, itemHeight, spacing)
    {
        scrollingX = false;
    }
};

// Cells as high as the list, side by side.
class InfiniteCarousel : public InfiniteOrientedList {
public:
    InfiniteCarousel(RowFactory rows, double itemWidth, double spacing = 0)
        : InfiniteOrientedList(std::move(rows), itemWidth, 0, spacing, false)
    {
        scrollingY = false;
    }
};

// The plain base of rows.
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
