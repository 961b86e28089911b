/*
 * Scrolls, taps and refills lists on a stage, and checks which rows exist, where they stand and
 * what is selected. A list keeps row objects for what is in its window and hands them new items
 * through setData, so the test rows record what they were given. Fixed rows have a pitch that can
 * be multiplied out; dynamic rows have to be measured, so the end of such a list is found late.
 * Touches are dispatched by hand and the clock is advanced by hand, which makes flings and
 * snapping back repeatable.
 */
#include "runtime/Box.h"
#include "ui/FiniteList.h"
#include "ui/InfiniteDynamicList.h"
#include "ui/ListOf.h"

#include "Finger.h"

using namespace ui;

namespace {

struct Row : InfiniteContainerItem {
    void setData(Ref<Object> item) override
    {
        // The selection is compared by object, not by value; the star makes it visible in texts().
        text = unboxed(item).toText() + (list()->selectedItem() == item ? "*" : "");
        ++shown;
    }
    std::string text;
    // The counters are shared by all rows of the program, so a test that reads them has to reset
    // them first.
    static inline int made = 0, shown = 0;

protected:
    void construct() override { ++made; }
};

struct Lists : Finger {
    static InfiniteContainer::Items numbers(int count)
    {
        InfiniteContainer::Items items;
        // Boxes are new objects at each call: two calls give equal values, but different items.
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

    // Shows 50 rows, with so many pixels of the screen for each point.
    Ref<InfiniteList> enlarged(double pixels, double height)
    {
        auto& screen = stage->add<Container>();
        screen.setScale(pixels);
        const auto list = make<InfiniteList>(InfiniteList::rowsOf<Row>(), 96, 4);
        list->setItems(numbers(50));
        screen.addChild(list);
        list->resize(300, height);
        return list;
    }

    // Moves the finger by one step each frame. A finger that rests before it lifts gives no fling.
    void drag(Point from, Point step, int steps, int rests = 0)
    {
        input.press(0, from);
        for (int i = 0; i < steps + rests; ++i) {
            if (i < steps)
                from = from + step;
            input.move(0, from);
            input.dispatch(0);
            // The clock moves by one frame after each touch, so the list can measure a speed.
            // While resting, the finger is reported at the same point and the speed falls away.
            loop.advance(1000ms / 60.0);
        }
        input.release(0, from);
        input.dispatch(0);
    }
};

std::string texts(const InfiniteContainer& list)
{
    std::string all;
    for (int i = 0; i < list.count(); ++i) {
        // Items outside the window have no row and are left out.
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
    // Rows repeat every 96 + 4 units, so a window of 600 takes rows 0 to 6, the last one just at
    // its lower edge.
    EXPECT_EQ(texts(*list), "0 1 2 3 4 5 6 ");
    EXPECT_EQ(list->contentH(), 10'000 * 100 - 4);
    // The rows are used again after the jump: seven are made in all.
    list->scrollTo(0, -5050);
    EXPECT_EQ(texts(*list), "50 51 52 53 54 55 56 ");
    EXPECT_EQ(Row::made, 7);
    const int before = Row::shown;
    // Ten units further the same rows are in the window, so none gets its data again.
    list->scrollTo(0, -5060);
    EXPECT_EQ(Row::shown, before);
    list->setItems(numbers(2));
    EXPECT_EQ(texts(*list), "0 1 ");
    list->setItems(InfiniteContainer::Items());
    EXPECT_EQ(texts(*list), "");
    // An empty list has no last gap to subtract; its height is 0, not -4.
    EXPECT_EQ(list->contentH(), 0);
}

TEST_F(Lists, ATapSelectsAndAnEmptyCellClears)
{
    const auto list = shown(make<InfiniteTiledList>(InfiniteList::rowsOf<Row>(), 0, 90, 10, 3));
    list->setItems(numbers(7));
    // Seven items in three columns need three rows: 3 * 90 + 2 * 10.
    EXPECT_EQ(list->contentH(), 290);
    int clicks = 0, changes = 0;
    list->signalClick.listen(list->life(), [&] { ++clicks; });
    list->signalChange.listen(list->life(), [&] { ++changes; });
    // Column 1 of row 1 is item 1 * 3 + 1 = 4. The second tap there is a click, but no change.
    tap({ 150, 150 });
    EXPECT_EQ(list->selectedIndex(), 4);
    EXPECT_EQ(texts(*list), "0 1 2 3 4* 5 6 ");
    tap({ 150, 150 });
    EXPECT_EQ(changes, 1);
    // This cell would be item 8 of 7. The tap still counts as a click and clears the selection.
    tap({ 150, 250 });
    EXPECT_EQ(list->selectedIndex(), -1);
    EXPECT_EQ(clicks, 3);

    list->multipleSelection = true;
    tap({ 10, 10 });
    tap({ 10, 110 });
    // With several allowed, a second tap takes an item out again, which leaves 3.
    tap({ 10, 10 });
    EXPECT_EQ(list->selectedIndices(), std::vector { 3 });
}

TEST_F(Lists, AGridTakesAsManyColumnsAsFit)
{
    const auto list = make<InfiniteTiledList>(InfiniteList::rowsOf<Row>(), 150, 100, 4);
    list->resize(700, 100);
    list->setItems(numbers(9));
    // Four columns take 4 * 150 + 3 * 4 = 612 of 700, and a fifth would need 766. So item 4 starts
    // the second row.
    EXPECT_EQ(list->getItemX(3), 3 * 154);
    EXPECT_EQ(list->getItemY(4), 104);
    const auto strip = make<InfiniteCarousel>(InfiniteList::rowsOf<Row>(), 187, 4);
    strip->setItems(numbers(10));
    strip->resize(500, 80);
    EXPECT_EQ(strip->contentW(), 10 * 191 - 4);
    // The width of a row is given; its height comes from the list.
    EXPECT_EQ(strip->getItemRenderer(0)->h(), 80);
}

TEST_F(Lists, ADragBeyondTheEdgeIsDampedAndSnapsBack)
{
    const auto list = shown(make<InfiniteList>(InfiniteList::rowsOf<Row>(), 96, 4));
    list->setItems(numbers(50));
    drag({ 100, 100 }, { 0, 40 }, 5, 6);
    // The finger pulls by 200 beyond the start, but the content follows by less.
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
    // The content has to glide more than 300 units after the finger has lifted.
    EXPECT_LT(list->content().y(), lifted - 300);
    drag({ 100, 100 }, { 0, 50 }, 8);
    loop.advance(4s);
    EXPECT_EQ(list->content().y(), 0);
    drag({ 100, 550 }, { 0, -20 }, 10, 6);
    const double rested = list->content().y();
    loop.advance(1s);
    EXPECT_EQ(list->content().y(), rested);
    // The program scrolls the list just before the finger lifts.
    loop.after(list->life(), 255ms, [&] { list->scrollTo(0, -1000); });
    drag({ 100, 550 }, { 0, -20 }, 10, 6);
    loop.advance(1s);
    EXPECT_EQ(list->content().y(), -1000);
}

TEST_F(Lists, StaysUnderTheFingerByEveryPixelOfALargeScreen)
{
    // One unit is 2.25 pixels here, so a step of one pixel is a fraction of a unit.
    const auto list = enlarged(2.25, 600);
    const auto move = [&](double y) {
        input.move(0, { 100, y });
        input.dispatch(0);
        // The distance on the screen between the content's top and the finger; it must stay the
        // same within half a pixel.
        return list->content().toStage({}).y - y;
    };
    input.press(0, { 100, 1000 });
    const double held = move(900);
    for (int y = 899; y > 500; --y)
        EXPECT_NEAR(move(y), held, 0.5) << y;
}

TEST_F(Lists, TheWheelRestsAtTheEndOfAnEnlargedList)
{
    // 333 units are 499.5 pixels, so the end of the list doesn't fall on a whole pixel. More turns
    // of the wheel must not make the content jump between two neighbours.
    const auto list = enlarged(1.5, 333);
    input.turnWheel({ 100, 100 }, -1000);
    const double end = list->content().y();
    for (int i = 0; i < 3; ++i) {
        input.turnWheel({ 100, 100 }, -1);
        EXPECT_EQ(list->content().y(), end);
    }
}

TEST_F(Lists, TheWheelAlsoScrollsHorizontalLists)
{
    const auto wheel = [this](const auto& list, double delta, double aside) {
        list->setItems(numbers(50));
        input.turnWheel({ 100, 100 }, delta, aside);
        const Point place { list->content().x(), list->content().y() };
        // Takes the list away, so the next one is alone under the wheel.
        list->removeFromParent();
        return place;
    };
    const auto list = [this] { return shown(make<InfiniteList>(InfiniteList::rowsOf<Row>(), 96, 4)); };
    const auto strip = [this] { return shown(make<InfiniteCarousel>(InfiniteList::rowsOf<Row>(), 96, 4)); };
    // A step of the wheel is 10 units. A vertical list ignores the sideways part, while a strip
    // takes either of the two.
    EXPECT_EQ(wheel(list(), -3, -5), (Point { 0, -30 }));
    EXPECT_EQ(wheel(strip(), -3, 0), (Point { -30, 0 }));
    EXPECT_EQ(wheel(strip(), 0, -5), (Point { -50, 0 }));
}

TEST_F(Lists, ARowThatMovesAwayUnderAFingerIsNotTapped)
{
    const auto list = shown(make<InfiniteList>(InfiniteList::rowsOf<Row>(), 96, 4));
    const auto selectedAfter = [&](const auto& meanwhile) {
        // New items bring the list back to its start and clear the selection, so the runs don't
        // affect each other.
        list->setItems(numbers(50));
        // Gives the row something that the touch can hit.
        list->getItemRenderer(0)->addChild(make<Quad>(300, 96));
        input.press(1, { 100, 50 });
        input.dispatch(0);
        meanwhile();
        input.release(1, { 100, 50 });
        input.dispatch(0);
        return list->selectedIndex();
    };
    EXPECT_EQ(selectedAfter([] { }), 0);
    EXPECT_EQ(selectedAfter([&] { input.turnWheel({ 100, 50 }, -30); }), -1);
    EXPECT_EQ(list->content().y(), -300);
    // A page that is loaded again loses no tap on a row that stays in its place.
    EXPECT_EQ(selectedAfter([&] { list->setItems(numbers(50)); }), 0);
}

TEST_F(Lists, AListThatBecomesShorterStaysInItsWindow)
{
    const auto list = shown(make<FiniteList>());
    for (int i = 0; i < 10; ++i)
        list->addItem(make<Quad>(50, 190));
    list->scrollTo(0, -2000);
    // Ten quads of 190 with nine gaps of 10 are 1990 high, so the list stops at 600 - 1990 instead
    // of -2000.
    EXPECT_EQ(list->content().y(), 600 - 1990);
    list->removeItems();
    EXPECT_EQ(list->content().y(), 0);
    // Even an empty list is hit inside its window, but no longer at its lower edge of 600.
    EXPECT_EQ(list->hitTest({ 10, 10 }), list.get());
    EXPECT_EQ(list->hitTest({ 10, 600 }), nullptr);
}

TEST_F(Lists, AGestureEndsEvenIfTheListDoesNotSeeItsEnd)
{
    const auto list = shown(make<InfiniteList>(InfiniteList::rowsOf<Row>(), 96, 4));
    list->setItems(numbers(50));
    // The row keeps the end of the touch from the list, first by stopping the event, then by
    // disposing itself. The list was pulled beyond its start and must snap back both times.
    for (const bool disposes : { false, true }) {
        Container& row = *list->getItemRenderer(1);
        row.addChild(make<Quad>(300, 96));
        const auto onTouch = row.signalTouch.listen(row.life(), [&](TouchEvent& event) {
            if (event.touches[0].phase != Touch::Phase::Ended)
                return;
            disposes ? row.dispose() : event.stopPropagation();
        });
        drag({ 100, 150 }, { 0, 40 }, 5);
        loop.advance(500ms);
        EXPECT_EQ(list->content().y(), 0);
    }
}

TEST_F(Lists, TheListMayChangeAtAnyMoment)
{
    struct Greedy : Row {
        void setData(Ref<Object> item) override
        {
            Row::setData(item);
            if (text == "30")
                list()->setItems(numbers(3));
        }
    };
    const auto list = shown(make<InfiniteList>(InfiniteList::rowsOf<Greedy>(), 96, 4));
    list->setItems(numbers(100));
    // Row 30, which changes the list, comes in while a finger scrolls.
    drag({ 100, 550 }, { 0, -100 }, 40);
    loop.advance(5s);
    EXPECT_EQ(texts(*list), "0 1 2 ");
    EXPECT_EQ(list->content().y(), 0);
    // Rows left over from the longer list must be hidden, not just emptied.
    EXPECT_EQ(std::ranges::count_if(list->content().children(), [](const auto& row) { return row->visible(); }), 3);

    // The touched row empties the list, then disposes it.
    list->signalClick.listen(list->life(), [&] { list->count() ? list->setItems(numbers(0)) : list->dispose(); });
    tap({ 100, 150 });
    EXPECT_EQ(texts(*list), "");
    tap({ 100, 150 });
    EXPECT_TRUE(list->disposed());
    // Lets some time pass, in case something in the loop still refers to the list.
    loop.advance(1s);
}

// A message whose height depends on its number and its width.
struct Message : InfiniteContainerItem {
    void setData(Ref<Object> item) override
    {
        const double former = std::exchange(number, unboxed(item).toNumber());
        // A row that gets another number must not finish a tap that began on the former one.
        if (number != former)
            endTaps();
        setW(w());
    }
    void setW(double w) override
    {
        InfiniteContainerItem::setW(w);
        // At a width of 300 message n is 20 + n high. Any change of width therefore changes the
        // height too, and setData calls setW to measure anew.
        setH(20 + grown + number * w / 300);
    }
    double number = 0;
    static inline double grown = 0;
};

struct DynamicLists : Lists {
    template <class List> Ref<List> list(int count)
    {
        const auto made = shown(make<List>([this] { return &pool; }, 10));
        made->setItems(numbers(count));
        return made;
    }
    static std::string live(const InfiniteContainer& list)
    {
        std::string all;
        for (int i = 0; i < list.count(); ++i) {
            if (const auto* row = list.getItemRenderer(i))
                all += std::to_string(i) + "@" + std::to_string(int(row->y() + list.content().y())) + " ";
        }
        return all;
    }

    InfiniteDynamicList::Pool pool { [] { return make<Message>(); } };
};

TEST_F(DynamicLists, RowsStandBelowEachOther)
{
    const auto down = list<InfiniteDynamicList>(10'000);
    // With gaps of 10, row n stands at 30 * n + n * (n - 1) / 2: 0, 30, 61, 93.
    EXPECT_EQ(live(*down).substr(0, 22), "0@0 1@30 2@61 3@93 4@1");
    down->tail();
    const double last = 20 + 9999;
    // The last row is 10019 high, more than the window, so it stands there alone with its end at
    // the bottom.
    EXPECT_EQ(live(*down), "9999@" + std::to_string(int(600 - last)) + " ");
    down->scrollTo(0, 0);
    down->scrollToItem(down->items()[100]);
    EXPECT_EQ(down->content().y(), -(100 * 30 + 99 * 100 / 2));
    // Items are found by object; an equal number in a new box isn't in the list.
    EXPECT_EQ(down->scrollToItem(boxed(1)), nullptr);

    // The end of the list is only found during the glide, which must not slow down there.
    down->setItems(numbers(30));
    down->scrollBy(0, -50'000, 10s);
    loop.advance(500ms);
    // Thirty rows with their gaps are 30 * 30 + 29 * 30 / 2 - 10 = 1325 high, so the end is at
    // -725.
    const double end = 600 - (30 * 30 + 29 * 30 / 2 - 10);
    EXPECT_EQ(down->content().y(), end);
    down->setItems(numbers(30));
    input.turnWheel({ 100, 100 }, -100);
    EXPECT_EQ(down->content().y(), end);
    down->setItems(numbers(30));
    // Row 25 begins at 1050, beyond the end, so it can't be brought to the top.
    down->scrollToItem(down->items()[25]);
    EXPECT_EQ(down->content().y(), end);
    // All rows are measured during a scroll.
    down->setItems(numbers(30));
    down->scrollBy(0, -2000, 1s);
    loop.advance(100ms);
    down->getItemY(29);
    loop.advance(5s);
    EXPECT_EQ(down->content().y(), end);
    // The last row fades away.
    down->getItemRenderer(29)->setH(0);
    down->restack();
    // The last row was 20 + 29 high; the content moves down by as much to stay at the end.
    EXPECT_EQ(down->content().y(), end + 20 + 29);
    down->setH(300);
    down->setItems(numbers(30));
    // In a window of 300 the end is at -1025, so -900 is allowed. At 600 the list must go back to
    // -725, which brings in rows above.
    down->scrollTo(0, -900);
    down->setH(600);
    EXPECT_EQ(down->content().y(), end);
    EXPECT_NE(down->getItemRenderer(19), nullptr) << "the rows above come in";
    down->setW(600);
    // Twice the width doubles the number's share: 20 + 10 + 22 + 10 = 62.
    EXPECT_EQ(down->getItemY(2), 2 * 30 + 2);
    down->resize(0, -5);
    EXPECT_EQ(live(*down), "");
    EXPECT_EQ(down->hitTest({ 0, -1 }), nullptr);
    down->resize(300, 50);
    down->scrollTo(0, 0);
    EXPECT_EQ(live(*down), "0@0 1@30 ");
    EXPECT_NE(down->hitTest({ 10, 45 }), nullptr);
}

TEST_F(DynamicLists, ARowIsTappedWhileOthersComeAboveIt)
{
    const auto down = list<InfiniteDynamicList>(0);
    down->setW(299); // the heights aren't whole pixels
    auto items = numbers(50);
    down->setItems(items);
    for (const int row : { 21, 22 }) {
        // Row 20 is cut by the upper edge, so the list stands between two rows when the new item
        // comes in on top.
        down->scrollTo(0, -down->getItemY(20) - 3);
        const Point place { 100, down->getItemY(row) + down->content().y() + 10 };
        down->getItemRenderer(row)->addChild(make<Quad>(299, 20));
        input.press(1, place);
        input.dispatch(0);
        auto more = items;
        more.insert(more.begin(), boxed(7));
        down->exchangeItems(more);
        input.release(1, place);
        input.dispatch(0);
        // The tapped item is now one index further on, but the row under the finger is still its
        // own.
        EXPECT_EQ(down->selectedItem(), items[std::size_t(row)]);
        down->exchangeItems(items);
    }
}

TEST_F(DynamicLists, TheNewestStandsAtTheBottom)
{
    const auto chat = list<InfiniteDynamicListInverted>(50);
    // Places are counted from the bottom: row 49 is 69 high and stands at 600 - 69 = 531, row 48
    // at 531 - 10 - 68 = 453.
    EXPECT_EQ(live(*chat), "42@6 43@78 44@151 45@225 46@300 47@376 48@453 49@531 ");
    chat->addItem(boxed(5));
    chat->tail(500ms);
    loop.advance(1s);
    EXPECT_EQ(live(*chat).substr(live(*chat).size() - 14), "49@496 50@575 ");
    chat->removeItem(chat->items()[49]);
    EXPECT_EQ(live(*chat).substr(live(*chat).size() - 14), "48@497 49@575 ");
    // This box isn't in the list, so nothing may be removed.
    chat->removeItem(boxed(1));
    drag({ 100, 100 }, { 0, 100 }, 60);
    for (int i = 0; i < 5; ++i)
        chat->scrollBy(0, 5000);
    EXPECT_EQ(live(*chat).substr(0, 9), "0@0 1@30 ");

    // A list that is shorter than the window starts at its top.
    const auto start = list<InfiniteDynamicListInverted>(2);
    start->tail();
    EXPECT_EQ(live(*start), "0@0 1@30 ");
    start->removeItem(start->items()[0]);
    start->removeItem(start->items()[0]);
    start->tail();
    EXPECT_EQ(live(*start), "");
}

TEST_F(DynamicLists, ARowThatChangesItsHeightMovesTheOthers)
{
    const auto down = list<InfiniteDynamicList>(4);
    Message::grown = 70;
    down->updateItem(down->items()[1]);
    // Row 1 is now 20 + 70 + 1 = 91 high, so row 2 moves to 30 + 91 + 10 = 131. The others keep
    // their height, since they weren't given their data again.
    EXPECT_EQ(live(*down), "0@0 1@30 2@131 3@163 ");
    // The row changes its height by itself, as when it fades away.
    down->getItemRenderer(1)->setH(0);
    down->restack();
    // A row without height still has its gap: 30 + 0 + 10 = 40.
    EXPECT_EQ(live(*down), "0@0 1@30 2@40 3@72 ");

    // The messages grow while they are out of the window.
    Message::grown = 0;
    const auto chat = list<InfiniteDynamicListInverted>(50);
    chat->scrollBy(0, 2000);
    Message::grown = 5;
    chat->tail();
    // The rows that come back are measured anew: the last one is 20 + 5 + 49 = 74 high and stands
    // at 526.
    EXPECT_EQ(live(*chat), "42@-34 43@43 44@121 45@200 46@280 47@361 48@443 49@526 ");
    // The value is shared by all messages, so later tests need it back at 0.
    Message::grown = 0;
}

TEST_F(DynamicLists, AFingerAtTheEdgeFindsNoBar)
{
    const auto down = list<InfiniteDynamicList>(100);
    drag({ 297, 300 }, { 0, -10 }, 5, 6);
    // Without bars the touch near the right edge is an ordinary drag. With them, the same movement
    // carries the content much further.
    EXPECT_EQ(down->content().y(), -20);
    down->scrollbarsShow = true;
    drag({ 297, 300 }, { 0, -10 }, 5, 6);
    EXPECT_LT(down->content().y(), -1000);
}

TEST_F(DynamicLists, ATapSelectsAsInEveryOtherList)
{
    const auto down = list<InfiniteDynamicList>(3);
    tap({ 100, 35 });
    EXPECT_EQ(down->selectedIndex(), 1);
    const auto chosen = down->selectedItem();
    down->removeItem(down->items()[0]);
    // The selection belongs to the item, so it survives the change of its index.
    EXPECT_EQ(down->selectedItem(), chosen);
    down->setSelectedIndices({ 0, 1 });
    down->removeItem(chosen);
    // Both items were selected and one was removed; the other is the whole list and still
    // selected.
    EXPECT_EQ(down->selectedItems(), down->items());
    tap({ 100, 590 });
    EXPECT_EQ(down->selectedIndex(), -1);
    down->dispose();
    const auto chat = list<InfiniteDynamicListInverted>(50);
    tap({ 100, 550 });
    EXPECT_EQ(chat->selectedIndex(), 49);
    tap({ 100, 440 });
    EXPECT_EQ(chat->selectedIndex(), 47);
}

TEST_F(DynamicLists, StaysWholeWhenItsWindowClosesUnderAFinger)
{
    const auto down = list<InfiniteDynamicList>(50);
    // The window closes in the middle of the drag, so the remaining moves and the lift reach a
    // list of no height.
    loop.after(down->life(), 50ms, [&] { down->setH(0); });
    drag({ 100, 550 }, { 0, -20 }, 10, 6);
    down->setH(600);
    EXPECT_TRUE(down->getItemRenderer(8));
}

TEST_F(DynamicLists, SnapsBackSoftlyWhileARowFades)
{
    const auto down = list<InfiniteDynamicList>(50);
    drag({ 100, 100 }, { 0, 40 }, 5, 6);
    const double pulled = down->content().y();
    down->restack();
    // A restack during the pull must not jump to the start; the way back is left to the animation.
    EXPECT_EQ(down->content().y(), pulled);
    loop.advance(500ms);
    EXPECT_EQ(down->content().y(), 0);
}

TEST_F(Lists, AnItemCanBeChosenAndTheTitlesCannot)
{
    const auto list = shown(make<ListOf<Box>>(InfiniteList::rowsOf<Row>(), 96, 4));
    std::vector<Ref<Box>> items;
    for (int i = 0; i < 50; ++i)
        items.push_back(make<Box>(i));
    list->titled = true;
    list->show(items);
    std::vector<Ref<Box>> chosen;
    list->select = [&](const Ref<Box>& item) { chosen.push_back(item); };
    for (const double y : { 150, 50, 150 })
        tap({ 100, y });
    // The first row is the title, so items[0] stands in the second. The tap at 50 chooses nothing,
    // and choosing the same item twice is reported twice.
    EXPECT_EQ(chosen, std::vector({ items[0], items[0] }));

    const auto tiles = shown(make<ListOf<Box, InfiniteCarousel>>(InfiniteCarousel::rowsOf<Row>(), 96, 4));
    tiles->show(std::vector { items[1], items[2] });
    tiles->select = list->select;
    for (const double x : { 150, 250 })
        tap({ x, 100 });
    EXPECT_EQ(chosen, std::vector({ items[0], items[0], items[2] })) << "beside all tiles";
    tiles->dispose();

    list->scrollTo(0, -1000);
    items.pop_back();
    list->refill(items);
    // refill() keeps the place of the list, show() goes back to its start.
    EXPECT_EQ(list->content().y(), -1000);
    list->show(items);
    EXPECT_EQ(list->content().y(), 0);
}

// A tap isn't lost, and hits no other row, while a list that was scrolled is loaded anew.
TEST_F(Lists, ARowThatStaysInItsPlaceIsTapped)
{
    const auto list = shown(make<InfiniteList>(InfiniteList::rowsOf<Row>(), 96, 4));
    const auto tappedAfter = [&](const auto& change) {
        auto items = numbers(50);
        list->setItems(items);
        // These seven rows are used again after the scroll, so whichever comes under the finger
        // can be hit.
        for (int i = 0; i < 7; ++i)
            list->getItemRenderer(i)->addChild(make<Quad>(300, 96));
        list->scrollTo(0, -1030);
        // At -1030 the point 50 is 1080 in the content, inside row 10.
        input.press(1, { 100, 50 });
        input.dispatch(0);
        const Container* const row = list->getItemRenderer(10);
        change(items);
        list->exchangeItems(items);
        input.release(1, { 100, 50 });
        input.dispatch(0);
        const int selected = list->selectedIndex();
        // If something is selected, its row must be the very object that was pressed.
        EXPECT_TRUE(selected < 0 || list->getItemRenderer(selected) == row);
        return selected < 0 ? std::string("none") : unboxed(list->selectedItem()).toText();
    };
    EXPECT_EQ(tappedAfter([&](auto& items) { items = numbers(50); }), "10") << "each is a new object";
    EXPECT_EQ(tappedAfter([](auto& items) { items.pop_back(); }), "10");
    EXPECT_EQ(tappedAfter([](auto& items) { items.erase(items.begin(), items.begin() + 3); }), "10");
    EXPECT_EQ(tappedAfter([](auto& items) { items.resize(8); }), "none") << "it is gone";
}

// A list that is loaded anew stays at what is read, whatever comes, goes or changes its rank.
TEST_F(Lists, StaysWhereTheReaderIs)
{
    const auto rows = make<ListOf<Box>>(InfiniteList::rowsOf<Row>(), 100);
    InfiniteDynamicList::Pool pool([] {
        const auto row = make<Row>();
        row->setH(100);
        return row;
    });
    const auto letters = make<ListOf<Box, InfiniteDynamicList>>(InfiniteDynamicList::only(pool));
    // Takes either kind of list, since both have rows of 100 without a fixed gap in the sums
    // below.
    const auto check = [&](const auto& list) {
        std::vector<Ref<Box>> items;
        for (int i = 0; i < 50; ++i)
            items.push_back(make<Box>(i));
        const auto topAfter = [&](auto change) {
            change();
            list->refill(items);
            return list->content().y();
        };
        list->refill(items, 20);
        EXPECT_LT(list->content().y(), -1000) << "opens there";
        list->scrollTo(0, -2010);
        // Row 20 is cut by 10 at the top. One item more above it moves the content by 100, three
        // fewer by 300 the other way.
        EXPECT_EQ(topAfter([&] { items.insert(items.begin(), make<Box>("new")); }), -2110);
        EXPECT_EQ(topAfter([&] { items.erase(items.begin(), items.begin() + 3); }), -1810);
        // Item 18, which stood at the top, becomes the first. The items after it keep their index,
        // so the place of the others in sight stays.
        EXPECT_EQ(topAfter([&] { std::rotate(items.begin(), items.begin() + 18, items.begin() + 19); }), -1810)
            << "one of those in sight has become the first";
        // Ten rows are 1000 high in a window of 600, so -400 is the furthest place.
        EXPECT_EQ(topAfter([&] { items.resize(10); }), -400) << "no further than the end";
        list->scrollTo(0, 0);
        EXPECT_EQ(topAfter([&] { items.insert(items.begin(), make<Box>("news")); }), 0)
            << "who is at the start sees it";
    };
    check(shown(rows));
    rows->dispose();
    check(shown(letters));
    letters->dispose();
}
}
