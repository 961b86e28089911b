#pragma once

#include "core/ObjectPool.h"
#include "ui/InfiniteContainer.h"

namespace ui {

// A vertical list of rows with different heights. A row is measured when it comes near the window, and again if its
// height changes while it is shown.
class InfiniteDynamicList : public InfiniteContainer {
public:
    // A pool of rows, and a function that returns the pool for an item.
    using Pool = ObjectPool<Container>;
    using PoolFactory = Fn<Pool*(const Ref<Object>& item)>;
    // Returns a factory for lists that hold items of class T only.
    template <class T, class F> static PoolFactory poolsOf(F pool)
    {
        return [pool](const Ref<Object>& item) { return pool(static_cast<const T&>(*item)); };
    }
    // Returns a factory for lists whose rows all come from one pool.
    static PoolFactory only(Pool& pool)
    {
        return [&pool](const Ref<Object>&) { return &pool; };
    }

    explicit InfiniteDynamicList(PoolFactory pools, double itemSpacing = 0)
        : InfiniteDynamicList(std::move(pools), itemSpacing, false)
    {
    }

    // Appends an item. Its row appears with the next scroll, such as tail().
    void addItem(Ref<Object> item);
    void removeItem(const Ref<Object>& item);
    void updateItem(const Ref<Object>& item) { updateItemAt(indexOf(item)); }

    // Scrolls to the last item.
    Animation& tail(Millis time = 0ms);
    // Scrolls the item to the top of the window. Returns null if it isn't in the list.
    Animation* scrollToItem(const Ref<Object>& item, Millis time = 0ms, Ease ease = quadOut);
    Animation& centerAt(int index, Millis time = 0ms) override;
    double getItemY(int index); // top of the row in the content, not in the window
    double getItemH(int index); // without the gap behind the row

    void setW(double w) override;
    void setH(double h) override;
    void update() override;
    void restack() override { updateViewport(); }

protected:
    InfiniteDynamicList(PoolFactory pools, double itemSpacing, bool inverted);

    double getContentWidth() const override { return w(); }
    double getContentHeight() const override { return contentHeightInit; }
    std::optional<int> indexAt(Point place) override;
    Axis axisY() const override;
    void reset() override;
    void updateViewport() override;
    Row takeRow(int index) override;
    void returnRow(int index, Row row) override;
    Point cornerOf(int index) override { return { 0, getItemY(index) }; }
    void sizeRow(Container& row) override { row.setW(w()); }

private:
    // The height that the content always reports. It also stands for the rows that aren't measured yet.
    static constexpr double contentHeightInit = 100'000;

    int indexOf(const Ref<Object>& item) const;
    // The place of an item, counted from the end of the list at which the stack of rows begins: the bottom if inverted.
    int placeOf(int index) const { return _inverted ? count() - 1 - index : index; }
    double lengthOf(const Container& row) const { return std::max(0.0, getHeight(row)) + itemSpacing(); }
    double measure(int index); // returns the height of the row and the gap behind it
    void measureTo(int place);
    double lengthAt(std::size_t place) const { return _ends[place] - (place ? _ends[place - 1] : 0); }
    void setLengthAt(std::size_t place, double length);
    bool measureAgain();
    void showNear();
    bool allMeasured() const { return int(_ends.size()) == count(); }
    double stackHeight() const; // much too large until all rows are measured
    void anchor() { content().setY(_inverted ? h() - contentHeightInit : 0); }

    PoolFactory _pools;
    bool _inverted;
    // The distance from the start of the stack to the end of each measured row, including the gap behind the row.
    std::vector<double> _ends;
};

// A list that begins at the bottom of its window, like a chat.
class InfiniteDynamicListInverted : public InfiniteDynamicList {
public:
    explicit InfiniteDynamicListInverted(PoolFactory pools, double itemSpacing = 0)
        : InfiniteDynamicList(std::move(pools), itemSpacing, true)
    {
    }
};

}
