/*
 * Tests pictures from encoded bytes to bitmaps, textures, atlases and clips, and the drawing code
 * that turns shapes into bitmaps. Encoded pictures are saved to a scratch folder and read back,
 * and some are then damaged byte by byte. The drawing tests compare sizes, bounds and single
 * pixels, or turn one row into letters by its opacity, so that the expected text looks like the
 * shape. A pixel holds alpha in its highest byte and red in its lowest.
 */
#include "Scratch.h"
#include "runtime/DataError.h"
#include "runtime/display/FrameClip.h"
#include "runtime/display/TextureGraphics.h"
#include "runtime/gpu/Atlas.h"

#include <SDL_image.h>
#include <gtest/gtest.h>

using namespace runtime;

TEST(Picture, IsSavedAndDecoded)
{
    const Scratch folder;
    const std::string file = folder.path() / "picture.png";
    const auto bitmap = make<Bitmap>(2, 1);
    bitmap->row(0)[0] = 0xff0000ff;
    bitmap->row(0)[1] = 0x80004000;
    bitmap->savePng(file);
    const auto decoded = Bitmap::decode(File(file).read());
    EXPECT_EQ(decoded->width(), 2);
    EXPECT_EQ(decoded->pixel(0, 0), 0xff0000ff);
    EXPECT_EQ(decoded->pixel(1, 0), 0x80004000);
}

TEST(Picture, AnUnloadedPictureIsReadFromItsFileAgain)
{
    const Scratch folder;
    const std::string file = folder.path() / "rest.png";
    const auto bitmap = make<Bitmap>(3, 3, 0xff0000ff);
    // The picture is solid except for a half transparent pixel at (2, 1) and a clear one at (0,
    // 2). The areas below are chosen to touch or just miss these two.
    bitmap->row(1)[2] = 0x80004000;
    bitmap->row(2)[0] = 0;
    bitmap->savePng(file);
    const auto read = Bitmap::decode(File(file).read());
    read->unload();
    using enum Bitmap::Cover;
    // The last two numbers are the right and bottom edges and are exclusive: 0, 0, 2, 2 covers
    // four pixels and stops short of (2, 1).
    EXPECT_TRUE(read->isAll(Solid, 0, 0, 2, 2));
    EXPECT_FALSE(read->isAll(Solid, 1, 0, 3, 2));
    EXPECT_TRUE(read->isAll(Clear, 0, 2, 1, 3));
    EXPECT_FALSE(read->isAll(Clear, 0, 2, 2, 3));
    EXPECT_EQ(read->pixel(2, 1), 0x80004000);
    // Turns the clear pixel solid. The next unload must neither bring the old pixel back nor keep
    // the old answer that this area is clear.
    read->row(2)[0] = 0xff00ff00;
    read->unload();
    EXPECT_EQ(read->pixel(0, 2), 0xff00ff00);
    EXPECT_FALSE(read->isAll(Clear, 0, 2, 1, 3));
}

TEST(Picture, ABrokenPictureSaysWhy)
{
    const Scratch folder;
    const std::string file = folder.path() / "broken.png";
    make<Bitmap>(64, 64, 0xff123456)->savePng(file);
    const Bytes png = File(file).read();
    Bytes large = png;
    // Byte 16 is the highest byte of the width in a PNG header, so the picture now claims more
    // than two billion columns.
    large[16] = 0x7f;
    // A small segment precedes the frame header, which gives 65535 for both height and width. The
    // size is found only by stepping over that segment.
    const Bytes jpg { 0xff, 0xd8, 0xff, 0xe0, 0, 4, 0, 0, 0xff, 0xc0, 0, 17, 8, 0xff, 0xff, 0xff, 0xff, 3, 0, 0 };
    const struct {
        Bytes data;
        // A part of the expected message.
        const char* why;
    } cases[] { { {}, "neither png nor jpg" }, { { 'G', 'I', 'F' }, "neither png nor jpg" },
        { Bytes(png.begin(), png.begin() + 12), "its size is missing" },
        { Bytes(png.begin(), png.begin() + 60), "broken" }, { large, "Too large" }, { jpg, "65535 x 65535" },
        { { 0xff, 0xd8, 0xff, 0xe0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0 }, "its size is missing" } };
    // Twelve bytes of the PNG end before its width, while sixty include the size but not the whole
    // picture. The last case has a segment length of zero, which is invalid because the length
    // counts its own two bytes.
    for (const auto& [data, why] : cases) {
        try {
            Bitmap::decode(data);
            ADD_FAILURE() << why;
        } catch (const DataError& error) {
            EXPECT_NE(std::string(error.what()).find(why), std::string::npos) << error.what();
        }
    }
}

// Both files are 16 x 8, and have bytes before the header that look like a header for 3000 x 3000.
TEST(Picture, HasTheSizeThatTheLibraryReads)
{
    const Scratch folder;
    const std::string file = folder.path() / "picture";
    make<Bitmap>(16, 8, 0xff123456)->savePng(file);
    Bytes png = File(file).read();
    // Laid out as a PNG chunk: a length of 8, a type, eight bytes that read as 3000 x 3000, and
    // four bytes in the place of the checksum.
    const Bytes chunk { 0, 0, 0, 8, 'n', 'o', 'n', 'e', 0, 0, 0x0b, 0xb8, 0, 0, 0x0b, 0xb8, 0x6c, 0x61, 0x63, 0x6b };
    // Goes between the eight byte signature and the real header. Its data thus starts at byte 16,
    // just where the width normally is, so a reader with fixed offsets would take 3000.
    png.insert(png.begin() + 8, chunk.begin(), chunk.end());
    EXPECT_THROW(Bitmap::decode(std::move(png)), DataError);

    const auto surface = SDL_CreateRGBSurfaceWithFormat(0, 16, 8, 24, SDL_PIXELFORMAT_RGB24);
    IMG_SaveJPG(surface, file.c_str(), 90);
    SDL_FreeSurface(surface);
    Bytes jpg = File(file).read();
    // A fill byte and a comment of the greatest length.
    Bytes comment { 0xff, 0xff, 0xfe, 0xff, 0xff };
    // Three bytes for the fill byte and the marker, then 65535 bytes, a length that includes its
    // own two bytes.
    comment.resize(3 + 0xffff);
    const Bytes header { 0xff, 0xc0, 0, 17, 8, 0x0b, 0xb8, 0x0b, 0xb8, 3 };
    // Whoever takes the fill byte for the start of the marker reads the length 0xfeff at offset 2
    // and lands exactly on this false header.
    std::ranges::copy(header, comment.begin() + 2 + 0xfeff);
    // Offset 2 is right behind the marker that starts a JPEG.
    jpg.insert(jpg.begin() + 2, comment.begin(), comment.end());
    const auto decoded = Bitmap::decode(std::move(jpg));
    EXPECT_EQ(decoded->width(), 16);
    EXPECT_EQ(decoded->height(), 8);
}

TEST(Atlas, CutsItsPicturesByName)
{
    // With a scale of 2, the sheet of 20 x 10 pixels measures 10 x 5 units.
    const auto sheet = make<Texture>(make<Bitmap>(20, 10), 2);
    const auto atlas = make<Atlas>(sheet, R"(<TextureAtlas>
        <SubTexture name="b_2" x="4" y="2" width="6" height="8" frameX="-2" frameY="0" frameWidth="10" frameHeight="8"/>
        <SubTexture name="b_1" x="0" y="0" width="4" height="4"/><SubTexture name="c" x="0" y="0" width="1" height="1"/>
        </TextureAtlas>)");
    const auto trimmed = atlas->texture("b_2");
    // Sizes and frame are divided by the scale: 6 / 2 = 3, and the frame -2, 0, 10, 8 becomes -1,
    // 0, 5, 4. The place is a fraction of the sheet instead: 4 / 20, 2 / 10, 6 / 20 and 8 / 10.
    EXPECT_EQ(trimmed->width(), 3);
    EXPECT_EQ(trimmed->frame(), (Rectangle { -1, 0, 5, 4 }));
    EXPECT_EQ(trimmed->place(), (Rectangle { 0.2, 0.2, 0.3, 0.8 }));
    EXPECT_EQ(atlas->textures("b").size(), 2);
    // The sheet lists b_2 first, yet it comes second, because the textures of a prefix are sorted
    // by name.
    EXPECT_EQ(atlas->textures("b")[1], trimmed);
    EXPECT_FALSE(atlas->texture("a"));
    atlas->dispose();
    // A cut texture that is still held after the atlas is disposed has a bitmap one pixel wide,
    // not a null one.
    EXPECT_EQ(trimmed->bitmap()->width(), 1);

    // No text, a tag that is cut off, a width of 30 on a sheet of 20, and numbers that make no
    // area.
    for (const char* broken :
        { "", "<TextureAtlas", R"(<TextureAtlas><SubTexture name="x" width="30" height="1"/></TextureAtlas>)",
            R"(<TextureAtlas><SubTexture name="x" x="nan" width="1" height="-1"/></TextureAtlas>)" })
        EXPECT_THROW(make<Atlas>(make<Texture>(make<Bitmap>(20, 10)), broken), DataError) << broken;
}

TEST(FrameClip, ShowsItsFramesInTurn)
{
    std::vector<Ref<Texture>> frames;
    for (int i = 0; i < 3; ++i)
        frames.push_back(make<Texture>(make<Bitmap>(1, 1)));
    const auto clip = make<FrameClip>(frames, 10);
    Scope scope;
    int ends = 0;
    clip->signalCompleted.listen(scope, [&] { ++ends; });

    // At 10 frames a second a frame lasts 0.1 s, so 0.15 s shows the second. Another 0.2 s makes
    // 0.35 s, which is past the end at 0.3 s: the clip starts over and signals once.
    clip->advanceTime(0.15);
    EXPECT_EQ(clip->texture(), frames[1]);
    clip->advanceTime(0.2);
    EXPECT_EQ(clip->texture(), frames[0]);
    EXPECT_EQ(ends, 1);
    // Numbers outside the clip must do no harm. The 99 comes last and is limited to the last
    // frame.
    for (const double frame : { -1.0, std::nan(""), 99.0 })
        clip->setCurrentFrame(frame);
    EXPECT_EQ(clip->texture(), frames[2]);
}

// Returns a row of the picture as letters: empty, full or half.
static std::string row(const Ref<Bitmap>& bitmap, int y)
{
    std::string letters;
    for (int x = 0; x < bitmap->width(); ++x) {
        const Pixel alpha = bitmap->pixel(x, y) >> 24;
        // The margins of 8 at both ends keep small rounding differences in the smoothing from
        // changing a letter.
        letters += alpha < 8 ? '.' : alpha > 247 ? '#' : '+';
    }
    return letters;
}

TEST(TextureGraphics, ShowsWhatWasDrawn)
{
    using Graphics = TextureGraphics;
    // The bitmap is fitted to what was drawn, so a circle of radius 40 needs 80 x 80.
    const auto size = [](TextureGraphics& graphics) {
        const auto bitmap = graphics.toBitmapData();
        return std::pair(bitmap->width(), bitmap->height());
    };
    EXPECT_EQ(size(Graphics::create().fill().circle(40).end()), std::pair(80, 80));
    EXPECT_EQ(size(Graphics::create().fill().arrow(100, 30, 30, 60).end()), std::pair(100, 60));
    EXPECT_EQ(size(Graphics::create().fill().circle(200).end().crop(106, 75, -53, -75)), std::pair(106, 75));
    EXPECT_EQ(size(Graphics::create().crop(9, 9).trim()), std::pair(1, 1));
    // Half the thickness of 4 is added at both ends and both sides: 10 + 2 + 2 = 14 wide and 4
    // high.
    EXPECT_EQ(size(Graphics::create().lineStyle(4).move(10, 10).line(20, 10)), std::pair(14, 4));
    EXPECT_EQ(size(Graphics::create().fill().rect(10, 10).end().shadow()), std::pair(15, 15));
    // The corners lie on a circle of radius 100, so a side measures 141.4 and is rounded up to
    // 142.
    EXPECT_EQ(size(Graphics::create().fill().polygon(4, 100).end()), std::pair(142, 142));
    // A size that is not a number draws nothing, and a bitmap is never smaller than one pixel
    // here.
    EXPECT_EQ(size(Graphics::create().fill().rect(std::nan(""), 10).end()), std::pair(1, 1));

    const auto colored = Graphics::create().fill(0xff8000).rect(3, 3).end().toBitmapData();
    EXPECT_EQ(colored->pixel(1, 1), 0xff0080ff);
}

TEST(TextureGraphics, OverlapsErasesAndMasks)
{
    // Cuts the drawing to 6 x 6 and returns its third row, one letter for each column.
    const auto square = [](TextureGraphics&& graphics) { return row(graphics.size(6, 6).toBitmapData(), 2); };
    // Two shapes in the same fill cancel each other where they overlap, which leaves a hole in
    // columns 2 and 3. Below, a new fill paints over the first instead.
    EXPECT_EQ(square(std::move(TextureGraphics::create().fill().rect(6, 6).rect(2, 6, 2).end())), "##..##");
    EXPECT_EQ(
        square(std::move(TextureGraphics::create().fill().rect(6, 6).end().fill().rect(2, 6, 2).end())), "######");
    EXPECT_EQ(
        square(std::move(TextureGraphics::create().fill().rect(6, 6).layer().erase().fill().rect(2, 6, 1))), "#..###");
    // The mask keeps just the columns 1 and 2 that the erasing shape above takes away.
    EXPECT_EQ(square(std::move(TextureGraphics::create().fill().rect(6, 6).mask().fill().rect(2, 6, 1))), ".##...");
    EXPECT_EQ(
        square(std::move(TextureGraphics::create().fill().rect(1, 6).rotate(-M_PI / 2).translate(0, 3))), "######");
    EXPECT_EQ(square(std::move(TextureGraphics::create().fill(0, 0.5).rect(3, 6))), "+++...");
}

TEST(TextureGraphics, DrawsTheEndsAndCornersOfLines)
{
    using Caps = LineEnds::Caps;
    using Joints = LineEnds::Joints;
    const auto width = [](Caps caps) {
        return TextureGraphics::create().lineStyle(4, 0, 1, { .caps = caps }).move(0, 0).line(20, 0).getBounds().width;
    };
    EXPECT_EQ(width(Caps::None), 20);
    // A square cap adds half the thickness at both ends: 20 + 2 + 2.
    EXPECT_EQ(width(Caps::Square), 24);
    // The corner where a closed outline begins looks like the others.
    const auto corners = [](const LineEnds& ends) {
        auto drawn = TextureGraphics::create().lineStyle(4, 0, 1, ends);
        return row(drawn.move(2, 2).line(8, 2).line(8, 8).line(2, 8).line(2, 2).size(10, 10).toBitmapData(), 0);
    };
    EXPECT_EQ(corners({ .joints = Joints::Miter }), "##########");
    // A right angle needs a miter limit of about 1.41, so a limit of 1 turns the corner into a
    // bevel.
    EXPECT_EQ(corners({ .joints = Joints::Miter, .miterLimit = 1 }), corners({ .joints = Joints::Bevel }));
    // The bevel runs from (2, 0) to (0, 2). In the top row it leaves the first pixel empty and
    // halves the second.
    EXPECT_EQ(corners({ .joints = Joints::Bevel }), ".+######+.");
}

TEST(TextureGraphics, MixesColors)
{
    // The gradient runs from black in the middle of a 100 x 100 box to full green at radius 50. At
    // x = 75 it is half way, so green is 128. At x = 140 the distance is 1.8 radii: padded this
    // gives 255, reflected 0.2 or 51, repeated 0.8 or 204.
    const auto green = [](const RadialGradient& gradient, int x) {
        auto drawn = TextureGraphics::create();
        drawn.radialGradient({ { 0, 1, 0 }, { 0x00ff00, 1, 1 } }, { 0, 0, 100, 100 }, gradient).rect(200, 100);
        return int(drawn.toBitmapData()->pixel(x, 50) >> 8 & 0xff);
    };
    using Spread = RadialGradient::Spread;
    const struct {
        RadialGradient gradient;
        int x;
        int green;
    } cases[] {
        { {}, 75, 128 },
        { {}, 140, 255 },
        { { .spreadMethod = Spread::Reflect }, 140, 51 },
        { { .spreadMethod = Spread::Repeat }, 140, 204 },
        { { .interpolationMethod = RadialGradient::Mix::LinearRgb }, 75, 186 },
        { { .focalPointRatio = 0.5 }, 75, 0 },
        { { .matrix = { 2, 0, 0, 1, 0, 0 } }, 100, 0 },
    };
    // A focal point of 0.5 moves the black spot to x = 75, and the matrix that doubles x moves it
    // to 100. The tolerance covers that a pixel is sampled at its middle.
    for (const auto& [gradient, x, expected] : cases)
        EXPECT_NEAR(green(gradient, x), expected, 6) << x << " " << expected;

    // Without saturation, red becomes a grey of 0.299 * 255, about 76 or 0x4c. The alpha of one
    // half must stay as it was.
    const auto grey
        = TextureGraphics::create().fill(0xff0000, 0.5).rect(1, 1).filter(ColorMatrix().adjustSaturation(-1));
    EXPECT_EQ(grey.toBitmapData()->pixel(0, 0), premultiplied(toPixel(0x4c4c4c, 128)));
}
