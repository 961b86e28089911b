#pragma once

#include "core/ObjectPool.h"
#include "ui/InfiniteContainer.h"

namespace ui {

// Rows of different heights, one below the other. A row is measured once it comes near the window, and again when it
// shows with another height.
class InfiniteDynamicList : public InfiniteContainer {
public:
    // Those that rows for this kind of item come from.
    using Pool = ObjectPool<Container>;
    using PoolFactory = Fn<Pool*(const Ref<Object>& item)>;
    // For a list of one kind of item.
    template <class T, class F> static PoolFactory poolsOf(F pool)
    {
        return [pool](const Ref<Object>& item) { return pool(static_cast<const T&>(*item)); };
    }
    // For a list whose rows are all alike.
    static PoolFactory only(Pool& pool)
    {
        return [&pool](const Ref<Object>&) { return &pool; };
    }

    explicit InfiniteDynamicList(PoolFactory pools, double itemSpacing = 0)
        : InfiniteDynamicList(std::move(pools), itemSpacing, false)
    {
    }

    // Shows with the next step of a scroll, as tail() is.
    void addItem(Ref<Object> item);
    void removeItem(const Ref<Object>& item);
    void updateItem(const Ref<Object>& item) { updateItemAt(indexOf(item)); }

    // To the last item.
    Animation& tail(Millis time = 0ms);
    // Null for what is not in the list.
    Animation* scrollToItem(const Ref<Object>& item, Millis time = 0ms, Ease ease = quadOut);
    Animation& centerAt(int index, Millis time = 0ms) override;
    double getItemY(int index);
    double getItemH(int index);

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
    void giveRow(int index, Row row) override;
    Point cornerOf(int index) override { return { 0, getItemY(index) }; }
    void sizeRow(Container& row) override { row.setW(w()); }

private:
    // Room for rows that are not measured yet.
    static constexpr double contentHeightInit = 100'000;

    int indexOf(const Ref<Object>& item) const;
    // Items are counted from the end at which the stack of rows stands.
    int placeOf(int index) const { return _inverted ? count() - 1 - index : index; }
    double lengthOf(const Container& row) const { return std::max(0.0, getHeight(row)) + itemSpacing(); }
    double measure(int index);
    void measureTo(int place);
    double lengthAt(std::size_t place) const { return _ends[place] - (place ? _ends[place - 1] : 0); }
    void setLengthAt(std::size_t place, double length);
    bool measureAgain();
    void showNear();
    bool allMeasured() const { return int(_ends.size()) == count(); }
    double stackHeight() const;
    void anchor() { content().setY(_inverted ? h() - contentHeightInit : 0); }

    PoolFactory _pools;
    bool _inverted;
    // How far each measured row and the gap behind it reach from there.
    std::vector<double> _ends;
};

// The last item stands at the bottom of the window, as in a chat.
class InfiniteDynamicListInverted : public InfiniteDynamicList {
public:
    explicit InfiniteDynamicListInverted(PoolFactory pools, double itemSpacing = 0)
        : InfiniteDynamicList(std::move(pools), itemSpacing, true)
    {
    }
};

}
