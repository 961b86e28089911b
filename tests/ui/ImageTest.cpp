/*
 * Covers fitting images into boxes, placing things beside a view, images cut in three slices, and
 * queries about the tree of display objects. Most checks compare plain numbers. The sliced images
 * are drawn into a window in memory instead, and the pixels are read back as letters, so a wrong
 * slice shows up as a wrong string.
 */
#include "ui/Image.h"

#include "core/Spacing.h"
#include "runtime/display/Quad.h"
#include "runtime/display/Window.h"
#include "ui/DisplayUtils.h"
#include "ui/Scale3Image.h"

#include <gtest/gtest.h>

using namespace ui;

static Ref<Texture> texture(int width, int height) { return make<Texture>(make<Bitmap>(width, height)); }

TEST(Image, FitsIntoABoxOrCoversIt)
{
    const auto wide = make<Image>(texture(400, 100));
    // With one number the box is square. Fitting takes the smaller factor, 200 / 400 = 0.5, and
    // covering the larger, 200 / 100 = 2.
    wide->scaleInBounds(200);
    EXPECT_EQ(wide->scale(), 0.5);
    wide->scaleOutBounds(200);
    EXPECT_EQ(wide->scale(), 2);
    wide->scaleInBounds(200, 25);
    EXPECT_EQ(wide->scale(), 0.25);

    const auto odd = make<Image>(texture(101, 51));
    odd->centerPivot();
    // The middle is rounded down to whole units, 50.5 to 50 and 25.5 to 25.
    EXPECT_EQ(odd->pivotX(), 50);
    EXPECT_EQ(odd->pivotY(), 25);
}

TEST(Spacing, PlacesThingsBesideAView)
{
    const auto view = make<Container>();
    view->resize(100, 40);
    view->setScale(0.5);
    view->setX(10);
    view->setY(20);
    view->setPivotX(8);
    view->setPivotY(4);
    const auto other = make<Quad>(21, 10);
    EXPECT_EQ(Spacing::below(view.get(), 3), 39);
    EXPECT_EQ(Spacing::above(view.get(), *other, 3), 3);
    // The view is drawn 50 wide, and its left edge is at 10 - 8 * 0.5 = 6. So left gives 6 - 3 = 3
    // and right gives 6 + 50 + 3 = 59.
    EXPECT_EQ(Spacing::left(view.get(), 3), 3);
    EXPECT_EQ(Spacing::right(view.get(), 3), 59);
    // The result is relative to the view's own edge: (50 - 21) / 2 = 14.5, rounded down.
    EXPECT_EQ(Spacing::center(view.get(), *other), 14);
    EXPECT_EQ(Spacing::right(nullptr, 3), 0);

    Spacing spacing { .gapH = 2, .gapV = 5 };
    EXPECT_EQ(spacing.b(view.get(), 1), 42);
    EXPECT_EQ(spacing.l(view.get()), 4);
    // The struct's gap and the extra argument add up: 56 + 2 - 1 = 57.
    EXPECT_EQ(spacing.r(view.get(), -1), 57);
}

TEST(Spacing, NothingScalesToNoSize)
{
    const auto empty = make<Container>();
    // An empty view has no size to divide by, so its scale stays as it is.
    Spacing::scaleInBounds(*empty, 100);
    EXPECT_EQ(empty->scale(), 1);
    EXPECT_EQ(Spacing::getEqualSize(100, 10, 0), 0);
    // Three parts have two gaps between them: (100 - 2 * 10) / 3.
    EXPECT_NEAR(Spacing::getEqualSize(100, 10, 3), 26.667, 0.001);
}

// Shows what the slices of a row of pixels become, by their colours: an end of two pixels, a middle of two, an end of
// one.
struct SlicedRow : testing::Test {
    SlicedRow()
    {
        const auto bitmap = make<Bitmap>(5, 1);
        const char* letters = "aabbc";
        for (int x = 0; x < 5; ++x)
            bitmap->row(0)[x] = toPixel(colorOf(letters[x]), 255);
        texture = make<Texture>(bitmap);
    }
    static Color colorOf(char letter) { return letter == 'a' ? 0xff0000 : letter == 'b' ? 0x00ff00 : 0x0000ff; }

    template <class T> std::string row(double width, const Ref<Texture>& of)
    {
        Window window("test", 12, 1, Gpu::Target::Memory);
        window.stage().add<T>(Scale3Textures(of, 2, 2), width, 1);
        window.draw();
        const auto picture = window.picture();
        std::string found;
        for (int x = 0; x < 12; ++x) {
            // The mask drops the alpha. Red is the lowest byte of a pixel read back, unlike in
            // colorOf, so 0xff is an 'a'. A '?' marks a mixed colour.
            const Pixel pixel = picture->pixel(x, 0) & 0xffffff;
            found += !pixel ? '.' : pixel == 0xff ? 'a' : pixel == 0xff00 ? 'b' : pixel == 0xff0000 ? 'c' : '?';
        }
        return found;
    }

    Ref<Texture> texture;
};

TEST_F(SlicedRow, StretchesItsMiddleOrItsEnds)
{
    // A width of -1 means the natural width of 5.
    EXPECT_EQ(row<Scale3Image>(-1, texture), "aabbc.......");
    // At 3 the two ends, 2 + 1, leave the middle no room. At 1 not even the ends fit, and nothing
    // may be drawn beyond the first column.
    EXPECT_EQ(row<Scale3Image>(3, texture).substr(0, 2), "aa");
    EXPECT_EQ(row<Scale3Image>(1, texture).substr(1), "...........");
    EXPECT_EQ(row<Scale3Image>(0.5, texture), "............");
    // Here the middle keeps its 2 pixels and the ends share the other 8, so the middle begins at
    // 4.
    EXPECT_EQ(row<OuterScale3Image>(10, texture).substr(4, 2), "bb");
    // The first column of the picture was cut off in the atlas.
    const auto trimmed = make<Texture>(*texture, Rectangle { 1, 0, 4, 1 }, Rectangle { -1, 0, 5, 1 });
    // The frame still counts the missing column, so the cuts stay where they were and the first
    // place is empty.
    EXPECT_EQ(row<Scale3Image>(-1, trimmed), ".abbc.......");
}

TEST_F(SlicedRow, AWidthIsNoScale)
{
    const auto image = make<Scale3Image>(Scale3Textures(texture, 2, 2), 99.9, 4);
    EXPECT_EQ(image->width(), 99);
    image->setWidth(30);
    EXPECT_EQ(image->w(), 30);
    EXPECT_EQ(image->scaleX(), 1);
    // The far edges don't belong to the image: 3.9 of a height of 4 hits, 30 of a width of 30
    // doesn't.
    EXPECT_TRUE(image->hitTest({ 0, 3.9 }));
    EXPECT_FALSE(image->hitTest({ 30, 0 }));
    // Unlike in the constructor calls above, a width of -1 gives 0 here.
    image->resize(-1, -5);
    EXPECT_EQ(image->w(), 0);
    // A middle slice without pixels is refused.
    EXPECT_THROW(Scale3Textures(texture, 2, 0), std::invalid_argument);
}

TEST(DisplayUtils, WhatCanBeSeenHasNoHiddenParent)
{
    const auto stage = make<Stage>();
    auto& view = stage->add<Container>();
    auto& quad = view.add<Quad>(10, 10);
    EXPECT_TRUE(DisplayUtils::hasVisibility(quad));
    view.setAlpha(0);
    EXPECT_FALSE(DisplayUtils::hasVisibility(quad));
    view.setAlpha(1);
    view.setScaleY(0);
    EXPECT_FALSE(DisplayUtils::hasVisibility(quad));
    // An object that isn't on a stage can't be seen either.
    EXPECT_FALSE(DisplayUtils::hasVisibility(*make<Quad>(1, 1)));

    EXPECT_TRUE(DisplayUtils::isChildOf<Container>(quad));
    // The view counts as its own child unless the second argument is false; its parent, the stage,
    // is no Container.
    EXPECT_TRUE(DisplayUtils::isChildOf<Container>(view));
    EXPECT_FALSE(DisplayUtils::isChildOf<Container>(view, false));
    EXPECT_EQ(DisplayUtils::getLastParentLike<Group>(&quad), stage.get());
    EXPECT_EQ(DisplayUtils::getParents(quad), (std::vector<Group*> { &view, stage.get() }));
}

TEST(DisplayUtils, FindsMiddlesAndRelativePlaces)
{
    const auto stage = make<Stage>();
    auto& view = stage->add<Container>();
    view.resize(200, 100);
    view.setScale(2);
    view.setX(30);
    EXPECT_EQ(DisplayUtils::getLocalCenterPosition(view), (Point { 100, 50 }));
    auto& image = stage->add<Image>(texture(100, 50));
    image.setScale(2);
    EXPECT_EQ(DisplayUtils::getLocalCenterPosition(image), (Point { 50, 25 }));
    // The view's origin is at 30 on the stage, which is 15 inside an image scaled by 2. Its point
    // 5, 5 is at 40, 10 on the stage, and so at 20, 5 in the image.
    EXPECT_EQ(DisplayUtils::getRelativePosition(view, image), (Point { 15, 0 }));
    EXPECT_EQ(DisplayUtils::getRelativePosition(view, image, { 5, 5 }), (Point { 20, 5 }));
}
