/*
 * Checks the places that rows, columns and wrapped lines give their children, and how a container
 * measures itself. The layouts change nothing until update() is called, so each test sets up the
 * box first and then compares the coordinates of its children.
 */
#include "ui/Layout.h"

#include "runtime/display/Quad.h"

#include <gtest/gtest.h>

using namespace ui;

namespace {

// Takes the getter as an argument, so one helper reads x or y of the children in their order.
std::vector<double> across(const Group& group, double (DisplayObject::*place)() const)
{
    std::vector<double> places;
    for (const auto& child : group.children())
        places.push_back((child.get()->*place)());
    return places;
}

using Places = std::vector<double>;

TEST(Layout, ARowIsAlignedInItsContainer)
{
    // Three quads of 50 with gaps of 10 take 170 of 200; the remaining 30 are split or put in
    // front.
    const std::pair<const char*, Places> cases[] { { "left", { 0, 60, 120 } }, { "center", { 15, 75, 135 } },
        { "right", { 30, 90, 150 } } };
    for (const auto& [align, places] : cases) {
        const auto box = make<Container>();
        box->resize(200, 30);
        for (int i = 0; i < 3; ++i)
            box->add<Quad>(50, 20);
        LayoutHorizontal(*box, 10, align, "bottom").update();
        EXPECT_EQ(across(*box, &DisplayObject::x), places) << align;
        EXPECT_EQ(across(*box, &DisplayObject::y), Places(3, 10));
    }
}

TEST(Layout, HiddenChildrenTakeNoRoomAndTheBoxMayFollow)
{
    const auto box = make<Container>();
    for (int i = 0; i < 3; ++i)
        box->add<Quad>(50, 20 + 10 * i);
    box->children()[1]->setVisible(false);
    LayoutVertical column(*box, 5, "center");
    column.reverse = true;
    column.update(true);
    // In reverse the last child, 40 high, comes first, and the first follows at 40 + 5. The hidden
    // one stays at 0 and adds no gap, so the box becomes 45 + 20 = 65 high.
    EXPECT_EQ(across(*box, &DisplayObject::y), (Places { 45, 0, 0 }));
    EXPECT_EQ(box->w(), 50);
    EXPECT_EQ(box->h(), 65);
}

TEST(Layout, LinesWrapBelowTheTallestChild)
{
    const auto box = make<Container>();
    box->resize(100, 100);
    for (const double height : { 30, 10, 20 })
        box->add<Quad>(40, height);
    LayoutFloat(*box, 4, "center").update();
    // Two quads take 84 of 100 and start at 8. A third would need 128, so it wraps to y 30 + 4,
    // below the tallest, and is centred alone.
    EXPECT_EQ(across(*box, &DisplayObject::x), (Places { 8, 52, 30 }));
    EXPECT_EQ(across(*box, &DisplayObject::y), (Places { 0, 0, 34 }));
}

TEST(Container, MeasuresWhatItDrawsUntilItHasASize)
{
    const auto view = make<Container>();
    EXPECT_EQ(view->w(), 0);
    view->add<Quad>(70, 10);
    EXPECT_EQ(view->w(), 70);
    view->setW(101);
    view->setH(40);
    view->centerPivot();
    EXPECT_EQ(view->pivotX(), 50);
    view->setScale(0.5);
    // The static functions count the scale, 101 * 0.5. Setting a width through them changes the
    // size and leaves the scale alone.
    EXPECT_EQ(Container::getWidth(*view), 50.5);
    Container::setWidth(*view, 30);
    EXPECT_EQ(view->w(), 30);
    EXPECT_EQ(view->scaleX(), 0.5);
    // A negative width gives the size up, and the view is measured again: 70 * 0.5 = 35.
    view->setW(-1);
    EXPECT_EQ(view->w(), 35);
}

}
