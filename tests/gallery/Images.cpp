/*
 * Builds a page that shows how pictures are sized, stretched and drawn. The first groups use
 * pictures from the atlas, whole, in nine parts or in three slices. The others draw their textures
 * in code: each helper above the page chains shapes, lines or gradients and ends by turning them
 * into a texture. Zigzag and ball take the setting that is to be compared, so their samples differ
 * in that alone.
 */
#include "Page.h"
#include "runtime/display/Quad.h"
#include "runtime/display/TextureGraphics.h"
#include "ui/Scale3Image.h"

namespace gallery {

namespace {

    using Graphics = TextureGraphics;

    Ref<Texture> badge()
    {
        auto drawn = Graphics::create().fill(0xff0000);
        // Seven circles around the origin, with radii from 15 to 75 in steps of 10, share one
        // fill.
        for (int radius = 15; radius <= 75; radius += 10)
            drawn.circle(radius, 0, 0);
        // The two rectangles erase the left half and the lower right quarter. The upper right
        // quarter remains, and the turn by 45 degrees makes it open straight upwards.
        drawn.layer().erase().fill().rect(75, 150, -75, -75).rect(75, 75).rotate(-std::numbers::pi / 4);
        // A quarter with a radius of 75 is about 106 wide at its outer corners, so this cuts out
        // just the part from -53 to 53 above the centre.
        return drawn.crop(106, 75, -53, -75).toTexture();
    }

    Ref<Texture> strategy()
    {
        auto drawn = Graphics::create();
        for (const Point start : { Point { 20, 90 }, Point { 60, 95 }, Point { 100, 90 }, Point { 140, 95 } }) {
            drawn.fill().circle(6, start.x, start.y).end();
            // Each route first leans to the right and then crosses to the left: the one from (20,
            // 90) goes to (30, 50) and ends at (10, 20).
            drawn.lineStyle(1.5, 0xffffff).move(start.x, start.y).line(start.x + 10, 50).line(start.x - 10, 20);
            // Ends the line style, so that the next disc is drawn without an outline.
            drawn.lineStyle();
        }
        return drawn.lineStyle(3, 0xf2ce00).move(60, 95).line(130, 20).toTexture();
    }

    // Four points give two ends and two sharp corners, so one picture shows both the caps and the
    // joints.
    Ref<Texture> zigzag(const LineEnds& ends)
    {
        return Graphics::create()
            .lineStyle(14, ROYAL, 1, ends)
            .move(0, 60)
            .line(25, 0)
            .line(50, 60)
            .line(75, 0)
            .toTexture();
    }

    // The box of the gradient is smaller than the circle, which is 100 across. The rim therefore
    // lies beyond the last colour, where the spread method decides what is seen.
    Ref<Texture> ball(const RadialGradient& gradient)
    {
        return Graphics::create()
            .radialGradient({ { GOLD, 1, 0 }, { 0x8a4b20, 1, 1 } }, { 20, 20, 60, 60 }, gradient)
            .circle(50)
            .toTexture();
    }

    class Images : public Sheet {
    protected:
        void construct() override
        {
            Sheet::construct();
            auto& sizes = samples("Sizes");
            sizes.add<Image>("as it is", picture("icon_money"));
            sizes.add<Image>("fits 60 x 60", picture("icon_money")).scaleInBounds(60);
            sizes.add<Image>("covers 60 x 60", picture("icon_money")).scaleOutBounds(60);
            sizes.add<Image>("tinted", picture("icon_money")).setColor(SKY);
            sizes.add<Image>("no texture");

            auto& grids = samples("Nine parts");
            // One grid at three sizes. The left border alone takes 40 units, so the smallest
            // dialog has only 20 left for the middle and the right border.
            for (const Point size : { Point { 140, 200 }, Point { 260, 120 }, Point { 60, 60 } }) {
                auto& dialog = grids.add<Image>("", stretched("dialog_background", { 40, 40, 56, 300 }));
                dialog.setWidth(size.x);
                dialog.setHeight(size.y);
            }

            auto& slices = samples("Three slices");
            const auto plate = picture("btn_green_up");
            // Cuts a middle slice 10 wide out of the centre, and only this slice is meant to
            // stretch. A frame 100 wide would be cut at 45 and 55.
            const Scale3Textures cut(plate, plate->frame().width / 2 - 5, 10);
            for (const double width : { 200, 100, 30 })
                slices.add<Scale3Image>("", cut, width, 40);
            slices.add<OuterScale3Image>("outer", cut, 200, 40);
            slices.add<Scale3Image>("tinted", cut, 120, 40).setColor(GOLD);
            // Here the cuts run across the height: 10 for the upper end, 10 for the middle and the
            // rest for the lower end.
            const Scale3Textures down(plate, 10, 10, Scale3Textures::Direction::Vertical);
            slices.add<Scale3Image>("downwards", down, 60, 120);

            auto& drawn = samples("Drawn");
            drawn.add<Image>("no network", badge());
            // A circle around the lower right corner of the square is erased, which leaves only
            // the dark tip at the upper left. It is shown three times as large.
            drawn
                .add<Image>("corner",
                    Graphics::create().fill(0, 0.6).rect(16, 16).layer().erase().fill().circle(16, 16, 16).toTexture())
                .setScale(3);
            // Cropping the rounded square from 20 to 12 in height removes its lower corners, so
            // only the upper ones are round. The grid keeps 8 units at the left, right and top and
            // none at the bottom.
            auto& tab = drawn.add<Image>("tab",
                ScaleGridTexture(
                    Graphics::create().fill(0).rect(20, 20, 0, 0, 10).crop(20, 12).toTexture(), { 8, 8, 4, 4 }));
            tab.setWidth(120);
            tab.setHeight(36);
            drawn.add<Image>("strategy", strategy());
            drawn.add<Image>("arrow", Graphics::create().fill().arrow(100, 30, 30, 60).shadow().toTexture());
            // Erasing a disc of radius 26 from one of 36 around the same centre leaves a ring 10
            // wide.
            drawn.add<Image>("rings",
                Graphics::create().fill().circle(36, 40, 40).layer().erase().fill().circle(26, 40, 40).toTexture());
            drawn.add<Image>("grey",
                Graphics::create().fill(GOLD).circle(30).filter(ColorMatrix().adjustSaturation(-1)).toTexture());

            using Caps = LineEnds::Caps;
            using Joints = LineEnds::Joints;
            auto& lines = samples("Lines and gradients");
            lines.add<Image>("round", zigzag({}));
            lines.add<Image>("square, miter", zigzag({ Caps::Square, Joints::Miter }));
            lines.add<Image>("none, bevel", zigzag({ Caps::None, Joints::Bevel }));
            // A closed outline has no ends, so only the joints are given.
            lines.add<Image>("closed",
                Graphics::create().lineStyle(10, ROYAL, 1, { .joints = Joints::Miter }).polygon(5, 50).toTexture());

            using Spread = RadialGradient::Spread;
            lines.add<Image>("padded", ball({}));
            lines.add<Image>("reflected", ball({ .spreadMethod = Spread::Reflect }));
            lines.add<Image>("repeated", ball({ .spreadMethod = Spread::Repeat }));
            lines.add<Image>("as light", ball({ .interpolationMethod = RadialGradient::Mix::LinearRgb }));
            // The focus moves seven tenths of the way from the centre to the edge, in the
            // direction that the rotation gives, in radians.
            lines.add<Image>("focus", ball({ .rotation = -2.4, .focalPointRatio = 0.7 }));
            // Shifts each point by half its y, less 25. Nothing moves at a y of 50, so the
            // gradient leans about that height instead of sliding away sideways.
            lines.add<Image>("skewed", ball({ .matrix = { 1, 0, 0.5, 1, -25, 0 } }));
        }
    };

    const Page page("Images", [] { return Ref<Container>(make<Images>()); });

}

}
