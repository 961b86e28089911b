#include "ui/Image.h"

#include "core/Spacing.h"
#include "runtime/display/Quad.h"
#include "runtime/gpu/Bitmap.h"
#include "ui/Container.h"

#include <gtest/gtest.h>

using namespace ui;

static Ref<Texture> texture(int width, int height) { return make<Texture>(make<Bitmap>(width, height)); }

TEST(Image, FitsIntoABoxOrCoversIt)
{
    const auto wide = make<Image>(texture(400, 100));
    wide->scaleInBounds(200);
    EXPECT_EQ(wide->scale(), 0.5);
    wide->scaleOutBounds(200);
    EXPECT_EQ(wide->scale(), 2);
    wide->scaleInBounds(200, 25);
    EXPECT_EQ(wide->scale(), 0.25);

    const auto odd = make<Image>(texture(101, 51));
    odd->centerPivot();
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
    EXPECT_EQ(Spacing::left(view.get(), 3), 3);
    EXPECT_EQ(Spacing::right(view.get(), 3), 59);
    EXPECT_EQ(Spacing::center(view.get(), *other), 14);
    EXPECT_EQ(Spacing::right(nullptr, 3), 0);

    Spacing spacing { .gapH = 2, .gapV = 5 };
    EXPECT_EQ(spacing.b(view.get(), 1), 42);
    EXPECT_EQ(spacing.l(view.get()), 4);
    EXPECT_EQ(spacing.r(view.get(), -1), 57);
}

TEST(Spacing, NothingScalesToNoSize)
{
    const auto empty = make<Container>();
    Spacing::scaleInBounds(*empty, 100);
    EXPECT_EQ(empty->scale(), 1);
    EXPECT_EQ(Spacing::getEqualSize(100, 10, 0), 0);
    EXPECT_NEAR(Spacing::getEqualSize(100, 10, 3), 26.667, 0.001);
}
