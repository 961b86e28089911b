// Shows on one stage what the display can do.
#include "Walk.h"
#include "core/windows/Alert.h"
#include "core/windows/Banner.h"
#include "core/windows/Click.h"
#include "runtime/display/Picture.h"
#include "runtime/display/Quad.h"
#include "runtime/display/TextBox.h"
#include "runtime/display/TextureGraphics.h"
#include "runtime/gpu/Filter.h"

using namespace runtime;

static void place(DisplayObject& object, double x, double y)
{
    object.setX(x);
    object.setY(y);
}

static Ref<Texture> ball()
{
    // The long stroke runs at y = 26 from x = 26 to 54, and three short ones cross it at 33, 40
    // and 47, so the pattern is centred on (40, 26).
    return TextureGraphics::create()
        .fill(0x8a4b20)
        .ellipse(40, 26)
        .end()
        .lineStyle(3, 0xffffff)
        .move(26, 26)
        .line(54, 26)
        .move(33, 20)
        .line(33, 32)
        .move(40, 20)
        .line(40, 32)
        .move(47, 20)
        .line(47, 32)
        .toTexture();
}

// Draws the same frame at three sizes. Its corners stay as they are.
static void addFrames(Group& scene)
{
    const auto texture = TextureGraphics::create()
                             .fill(0xf2ce00)
                             .rect(40, 40, 0, 0, 24)
                             .end()
                             .fill(0x1c5b31)
                             .rect(32, 32, 4, 4, 16)
                             .end()
                             .toTexture();
    const Rectangle places[] { { 20, 20, 60, 60 }, { 100, 20, 240, 60 }, { 20, 100, 320, 120 } };
    for (const Rectangle& area : places) {
        auto& frame = scene.add<Picture>(texture);
        // The middle cell is 12 wide and starts at 14, which leaves 14 of the texture's 40 on the
        // other side too. Only the middle stretches along both axes: in the frame 60 wide it grows
        // to 60 - 28 = 32, in the one 320 wide to 292.
        frame.setScale9Grid({ 14, 14, 12, 12 });
        frame.setWidth(area.width);
        frame.setHeight(area.height);
        place(frame, area.x, area.y);
    }
}

static void addPictures(Group& scene)
{
    // The null comes first and gives one picture without a filter, to compare the other four with.
    const Ref<Filter> filters[] { nullptr, make<ColorFilter>(ColorMatrix().adjustSaturation(-1).adjustBrightness(-0.3)),
        make<BlurFilter>(6, 6), make<ShadowFilter>(8, M_PI / 4, 0, 0.8, 8), make<GlowFilter>(0xf2ce00, 1, 12) };
    const auto texture = ball();
    double x = 370;
    for (const auto& filter : filters) {
        auto& picture = scene.add<Picture>(texture);
        picture.setFilter(filter);
        place(picture, x, 24);
        x += 116;
    }

    auto& masked = scene.add<Group>();
    masked.setName("masked");
    place(masked, 380, 100);
    masked.add<Quad>(200, 120, 0x2d7dd2);
    for (int i = 0; i < 5; ++i)
        place(masked.add<Quad>(20, 120, 0xeeeeee), 40 * i, 0);
    // The mask is 120 wide on a group 200 wide, so the stripes at 120 and 160 stay hidden.
    masked.setMask(make<Picture>(TextureGraphics::create().fill().circle(60).circle(30, 60, 60).end().toTexture()));

    auto& turned = scene.add<Group>();
    place(turned, 640, 100);
    turned.add<Quad>(120, 120, 0xb3202c);
    auto window = make<Quad>(80, 80);
    // With the pivot in its middle, the quad is placed by its centre and turns around it, in the
    // centre of the square of 120. Its diagonal, 80 * 1.414 = 113, still fits into 120, so the
    // mask keeps all four corners.
    window->alignPivot();
    place(*window, 60, 60);
    window->setRotation(M_PI / 4);
    turned.setMask(window);

    auto& light = scene.add<Group>();
    place(light, 800, 100);
    light.add<Quad>(120, 120, 0x803020);
    auto& flash = light.add<Picture>(TextureGraphics::create()
            .radialGradient({ { 0xffffff, 1, 0 }, { 0xffffff, 0, 1 } }, { 0, 0, 120, 120 })
            .circle(60)
            .end()
            .toTexture());
    // Screen blending can only lighten, so the gradient brightens the middle and changes nothing
    // at its clear rim.
    flash.setBlend(Blend::Screen);
}

static void addTexts(Group& scene)
{
    // The scripts ask different things of the layout: Arabic runs from right to left and joins its
    // letters, Thai sets marks above them, and the Vietnamese text has its accents as separate
    // code points, two of them on the last "a".
    const char* const texts[] { "Touchdown for the Bears!", "Тачдаун «Медведей»!", "تاتش داون للدببة!",
        "ทัชดาวน์ของทีมหมี!", "ベアーズのタッチダウン!", "Ch\u0323a\u0323m bo\u0301ng cho Ga\u0302\u0301u!" };
    double y = 240;
    for (const char* text : texts) {
        auto& line
            = scene.add<TextBox>(420, 40, text, TextFormat { .size = 26, .horizontalAlign = HorizontalAlign::Left });
        place(line, 20, y);
        y += 44;
    }
}

// Adds a button that counts its taps and can be dragged.
static void addButton(Group& scene, Scope& scope)
{
    auto& button = scene.add<Group>();
    button.setName("button");
    place(button, 500, 300);
    button.add<Quad>(200, 60, 0x1c5b31);
    auto& label = button.add<TextBox>(200, 60, "Kick", TextFormat { .size = 24 });
    button.setHandCursor(true);
    // The count lives in the listener itself, which is why the lambda is mutable. The button and
    // its label are held by reference, so the scene must keep them while the scope lets the
    // listener run.
    button.signalTouch.listen(scope, [&button, &label, taps = 0](const TouchEvent& event) mutable {
        for (const Touch* touch : event.touchesOn(button)) {
            // Measured in the parent's coordinates, because the button's x and y are given in
            // those.
            const Point way = touch->movement(*button.parent());
            if (touch->phase == Touch::Phase::Moved)
                place(button, button.x() + way.x, button.y() + way.y);
            if (touch->phase == Touch::Phase::Ended)
                label.setText("Kicked " + std::to_string(++taps));
        }
    });
    scene.signalWheel.listen(
        scope, [&label](const WheelEvent& event) { label.setText("Wheel " + std::to_string(int(event.delta))); });
}

static void addTyped(Stage& stage, Scope& scope)
{
    auto& typed = stage.add<TextBox>(400, 40, "", TextFormat { .size = 24 });
    place(typed, 500, 400);
    stage.signalTyped.listen(scope, [&typed](const TypeEvent& event) { typed.setText(typed.text() + event.text); });
    stage.signalKeyDown.listen(scope, [&typed](const KeyEvent& event) {
        if (event.code == Key::BACKSPACE)
            typed.setText("");
    });
}

// Adds buttons, each of which opens a window above the stage.
static void addQuestions(Window& window, Group& scene, Scope& scope)
{
    // The window goes into the overlay before the caller shows it, and stays there when the
    // caller's own Ref has gone. The callbacks below copy this lambda, because they run after
    // addQuestions() has returned.
    const auto open = [&scope]<class T>(Window& in, const Ref<T>& made) -> T& {
        made->addTo(in.overlay(), scope);
        return *made;
    };
    auto& answer = scene.add<TextBox>(400, 40, "", TextFormat { .size = 24, .bold = true });
    place(answer, 500, 590);
    const std::pair<const char*, std::function<void()>> buttons[] {
        { "Warn",
            [=, &window] {
                open(window, make<core::Alert>(400, 250))
                    .showConfirm("The game server does not answer. <b>Your club is safe.</b>", "No connection",
                        "Try again", "Quit");
            } },
        { "Ask",
            [=, &window, &answer] {
                // Accepts four bytes or more: "Owl" is too short, "Owls" is long enough.
                const auto isLong = [](const std::string& text) { return text.size() > 3; };
                open(window, make<core::Alert>(400, 220))
                    .showPrompt({ { "Name of the club", false, isLong }, { "Password", true } }, "Who plays?",
                        "Welcome", "Ok", "Cancel")
                    .then([&answer](const std::vector<std::string>& texts) {
                        // The texts come in the order of the fields above. Of the password, only
                        // the length is shown.
                        answer.setText(texts[0] + ", " + std::to_string(texts[1].size()) + " secret letters");
                    });
            } },
        { "Tell", [=, &window] { open(window, make<core::Banner>()).show("The Bears have scored!"); } },
    };
    double x = 500;
    for (const auto& [text, callback] : buttons) {
        auto& label = scene.add<TextBox>(120, 40, text, TextFormat { .size = 24, .color = 0xf2ce00 });
        place(label, x, 540);
        core::onClick(scope, label, callback);
        x += 130;
    }
}

static Walk::Started start(Window& window)
{
    // The listeners hang on this scope. It is returned as the walk's program, so they last until
    // the walk lets go of it.
    const auto scope = std::make_shared<Scope>();
    auto& scene = window.stage().add<Group>();
    // Added first, so that all else is drawn above it.
    scene.add<Quad>(960, 640, 0x23303f);
    addFrames(scene);
    addPictures(scene);
    addTexts(scene);
    addButton(scene, *scope);
    addQuestions(window, scene, *scope);
    addTyped(window.stage(), *scope);
    return { scope };
}

int main(int argc, char** argv)
{
    return Walk::main(argc, argv, [] { return std::make_unique<Walk>(start); });
}
