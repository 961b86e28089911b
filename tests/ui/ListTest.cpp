#include "runtime/Box.h"
#include "runtime/Loop.h"
#include "runtime/display/Stage.h"
#include "runtime/display/TouchInput.h"
#include "ui/FiniteList.h"
#include "ui/InfiniteContainer.h"

#include <gtest/gtest.h>

using namespace ui;

namespace {

struct Row : InfiniteContainerItem {
    void setData(Ref<Object> item) override
    {
        text = unboxed(item).toText() + (list()->selectedItem() == item ? "*" : "");
        ++shown;
    }
    std::string text;
    static inline int made = 0, shown = 0;

protected:
    void construct() override { ++made; }
};

struct Lists : testing::Test {
    Lists() { input.emplace(stages); }

    static InfiniteContainer::Items numbers(int count)
    {
        InfiniteContainer::Items items;
        for (int i = 0; i < count; ++i)
            items.push_back(boxed(i));
        return items;
    }

    template <class T> Ref<T> shown(Ref<T> list)
    {
        stage->addChild(list);
        list->resize(300, 600);
        return list;
    }

    void tap(Point at)
    {
        input->press(0, at);
        input->release(0, at);
        input->tell(0);
        loop.settle();
    }
    // One step a frame; a finger that rests before it lifts gives no fling.
    void drag(Point from, Point step, int steps, int rests = 0)
    {
        input->press(0, from);
        for (int i = 0; i < steps + rests; ++i) {
            if (i < steps)
                from = from + step;
            input->move(0, from);
            input->tell(0);
            loop.advance(1000ms / 60.0);
        }
        input->release(0, from);
        input->tell(0);
    }

    Clock clock { 0 };
    Loop loop { clock };
    Ref<Stage> stage = make<Stage>();
    std::vector<Ref<Stage>> stages { stage };
    std::optional<TouchInput> input;
};

std::string texts(const InfiniteContainer& list)
{
    std::string all;
    for (int i = 0; i < list.count(); ++i) {
        if (const auto* row = static_cast<Row*>(list.getItemRenderer(i)))
            all += row->text + " ";
    }
    return all;
}

TEST_F(Lists, OnlyTheRowsInTheWindowLive)
{
    Row::made = Row::shown = 0;
    const auto list = shown(make<InfiniteList>(InfiniteList::rowsOf<Row>(), 96, 4));
    list->setItems(numbers(10'000));
    EXPECT_EQ(texts(*list), "0 1 2 3 4 5 6 ");
    EXPECT_EQ(list->contentH(), 10'000 * 100 - 4);
    list->scrollTo(0, -5050);
    EXPECT_EQ(texts(*list), "50 51 52 53 54 55 56 ");
    EXPECT_EQ(Row::made, 7);
    const int before = Row::shown;
    list->scrollTo(0, -5060);
    EXPECT_EQ(Row::shown, before);
    list->setItems(numbers(2));
    EXPECT_EQ(texts(*list), "0 1 ");
    list->setItems(InfiniteContainer::Items());
    EXPECT_EQ(texts(*list), "");
    EXPECT_EQ(list->contentH(), 0);
}

TEST_F(Lists, ATapSelectsAndAnEmptyCellClears)
{
    const auto list = shown(make<InfiniteTiledList>(InfiniteList::rowsOf<Row>(), 0, 90, 10, 3));
    list->setItems(numbers(7));
    EXPECT_EQ(list->contentH(), 290);
    int clicks = 0, changes = 0;
    list->signalClick.listen(list->life(), [&] { ++clicks; });
    list->signalChange.listen(list->life(), [&] { ++changes; });
    tap({ 150, 150 });
    EXPECT_EQ(list->selectedIndex(), 4);
    EXPECT_EQ(texts(*list), "0 1 2 3 4* 5 6 ");
    tap({ 150, 150 });
    EXPECT_EQ(changes, 1);
    tap({ 150, 250 });
    EXPECT_EQ(list->selectedIndex(), -1);
    EXPECT_EQ(clicks, 3);

    list->multipleSelection = true;
    tap({ 10, 10 });
    tap({ 10, 110 });
    tap({ 10, 10 });
    EXPECT_EQ(list->selectedIndices(), std::vector { 3 });
}

TEST_F(Lists, AGridTakesAsManyColumnsAsFit)
{
    const auto list = make<InfiniteTiledList>(InfiniteList::rowsOf<Row>(), 150, 100, 4);
    list->resize(700, 100);
    list->setItems(numbers(9));
    EXPECT_EQ(list->getItemX(3), 3 * 154);
    EXPECT_EQ(list->getItemY(4), 104);
    const auto strip = make<InfiniteCarousel>(InfiniteList::rowsOf<Row>(), 187, 4);
    strip->setItems(numbers(10));
    strip->resize(500, 80);
    EXPECT_EQ(strip->contentW(), 10 * 191 - 4);
    EXPECT_EQ(strip->getItemRenderer(0)->h(), 80);
}

TEST_F(Lists, ADragBeyondTheEdgeIsWeakAndSnapsBack)
{
    const auto list = shown(make<InfiniteList>(InfiniteList::rowsOf<Row>(), 96, 4));
    list->setItems(numbers(50));
    drag({ 100, 100 }, { 0, 40 }, 5, 6);
    EXPECT_GT(list->content().y(), 100);
    EXPECT_LT(list->content().y(), 190);
    loop.advance(500ms);
    EXPECT_EQ(list->content().y(), 0);
}

TEST_F(Lists, AFlingGlidesAndEndsAtTheEdge)
{
    const auto list = shown(make<InfiniteList>(InfiniteList::rowsOf<Row>(), 96, 4));
    list->setItems(numbers(50));
    drag({ 100, 550 }, { 0, -20 }, 10);
    const double lifted = list->content().y();
    loop.advance(3s);
    EXPECT_LT(list->content().y(), lifted - 300);
    drag({ 100, 100 }, { 0, 50 }, 8);
    loop.advance(4s);
    EXPECT_EQ(list->content().y(), 0);
    drag({ 100, 550 }, { 0, -20 }, 10, 6);
    const double rested = list->content().y();
    loop.advance(1s);
    EXPECT_EQ(list->content().y(), rested);
}

TEST_F(Lists, AListThatBecomesShorterStaysInItsWindow)
{
    const auto list = shown(make<FiniteList>());
    for (int i = 0; i < 10; ++i)
        list->addItem(make<Quad>(50, 190));
    list->scrollTo(0, -2000);
    EXPECT_EQ(list->content().y(), 600 - 1990);
    list->removeItems();
    EXPECT_EQ(list->content().y(), 0);
    EXPECT_EQ(list->hitTest({ 10, 10 }), list.get());
    EXPECT_EQ(list->hitTest({ 10, 600 }), nullptr);
}

}
