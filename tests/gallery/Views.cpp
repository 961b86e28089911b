/*
 * Builds three pages: a stack of views with transitions, callouts with a drawer, and a map to
 * zoom. Their classes make the children in construct() and place them in setH(), which also reads
 * the width, so the width has to be set first. Controlled joins a row of buttons to the view below
 * it, and Views fills both. The buttons act through lambdas that refer to the page or its
 * children, and thus rely on the page outliving them.
 */
#include "Looks.h"
#include "Page.h"
#include "runtime/display/TextureGraphics.h"
#include "ui/ButtonSettings.h"
#include "ui/Callout.h"
#include "ui/SidePanel.h"
#include "ui/ViewStack.h"
#include "ui/ZoomManager.h"

namespace gallery {

constexpr double GAP = 10, BUTTON = 52;

namespace {

    // A row of buttons above the view that they change.
    class Controlled : public Container {
    public:
        // Needs a stage, so a derived class must have called show() by the time a height is set.
        // At a height of 600 the stage starts at 62 and is 538 high.
        void setH(double h) override
        {
            Container::setH(h);
            LayoutHorizontal(*_buttons, GAP).update(true);
            _stage->setY(BUTTON + GAP);
            _stage->resize(w(), h - BUTTON - GAP);
        }

    protected:
        void construct() override { _buttons = &add<Container>(); }
        void control(const std::string& text, Action click) { _buttons->addChild(button(text, std::move(click))); }
        // Remembers the view as the stage that setH() sizes. A second call would add another view
        // and leave the first one without a size.
        template <class T> T& show()
        {
            auto& made = add<T>();
            _stage = &made;
            return made;
        }

    private:
        Container* _buttons = nullptr;
        Container* _stage = nullptr;
    };

    class Card : public Container {
    public:
        // Only stores the arguments. The children are made later, in construct(), and would
        // otherwise have nothing to read.
        Card(std::string text, const std::string& plate)
            : _text(std::move(text))
            , _plate(plate)
        {
        }
        void setW(double w) override
        {
            Container::setW(w);
            _background->setWidth(w);
            _label->setWidth(w);
        }
        void setH(double h) override
        {
            Container::setH(h);
            _background->setHeight(h);
            _label->setHeight(h);
        }

    protected:
        void construct() override
        {
            _background = &add<Image>(stretched(_plate, { 1, 2, 2, 42 }));
            _label = &add<Text>(letters(), _text);
        }

    private:
        std::string _text;
        std::string _plate;
        Image* _background = nullptr;
        Text* _label = nullptr;
    };

    // Each button shows the next view with another transition.
    class Views : public Controlled {
    protected:
        void construct() override
        {
            // Must come first: it makes the row of buttons that control() adds to.
            Controlled::construct();
            auto& stack = show<ViewStack>();
            for (const auto& [name, type] : { std::pair("Fade", ViewStack::TRANSITION_DEFAULT),
                     std::pair("Land", ViewStack::TRANSITION_LAND), std::pair("Left", ViewStack::TRANSITION_SLIDE_LEFT),
                     std::pair("Right", ViewStack::TRANSITION_SLIDE_RIGHT) }) {
                control(name, [this, &stack, type] {
                    // Read before addView(), which makes the new card the current one.
                    const auto former = stack.current;
                    const char* const plates[] { "item_background_blue_light", "item_background_green_light" };
                    // The counter gives the number and the plate: the first press makes "View 2"
                    // with plate 2 % 2 = 0, blue, after the green first card. Neighbours in the
                    // sequence thus differ in color, which makes the transition visible.
                    ++_count;
                    const auto shown
                        = stack.addView(make<Card>("View " + std::to_string(_count), plates[_count % 2]), true, type);
                    // The former card goes only after addView() has reported that it is done, so
                    // that it stays in the stack during the transition. Returning the result
                    // passes this wait on to the button.
                    return shown.then([&stack, former] { stack.removeView(former, true); });
                });
            }
            // This card is made by hand, so the counter starts at 1.
            stack.addView(make<Card>("View 1", "item_background_green_light"), true);
        }

    private:
        int _count = 1;
    };

    CalloutSettings bubble(Placement placement)
    {
        CalloutSettings settings;
        settings.placement = placement;
        settings.backgroundTexture = TextureGraphics::create().fill(0xf5f6f8).rect(40, 40, 0, 0, 20).end().toTexture();
        settings.backgroundScale9Grid = { 12, 12, 16, 16 };
        // Draws a triangle 24 wide and 14 high, with its tip at the bottom in the middle. It has
        // the color of the background, so that the two look like one shape.
        settings.arrowTexture
            = TextureGraphics::create().fill(0xf5f6f8).move(0, 0).line(24, 0).line(12, 14).end().toTexture();
        settings.arrowPadding = 20;
        settings.padding = 16;
        return settings;
    }

    // A button opens a callout for each side and for a corner. There is a drawer, too.
    class Callouts : public Container {
    public:
        void setH(double h) override
        {
            Container::setH(h);
            // The 160 is the width that button() gives. On a page of 800 by 600, the middle is 320
            // and the center 150, a quarter of the height: "Left" then stands at 150, "Right" at
            // 490 and "Corner" at 640, 548.
            const double middle = half(w() - 160), center = half(h / 2);
            const Point places[] { { middle, center }, { middle, center - 120 }, { middle - 170, center },
                { middle + 170, center }, { w() - 160, h - BUTTON } };
            // Places and buttons are matched by index, so the list of places must have the order
            // of the list in construct(). A further button needs a further place, or the loop
            // would read past the array.
            for (std::size_t i = 0; i < _buttons.size(); ++i) {
                _buttons[i]->setX(places[i].x);
                _buttons[i]->setY(places[i].y);
            }
            // The mask follows the size of the page, so that the parts of the drawer beyond its
            // edge stay hidden.
            _edge->setWidth(w());
            _edge->setHeight(h);
            _drawer->resize(260, h);
        }

    protected:
        void construct() override
        {
            for (const auto& [name, placement] :
                { std::pair("Below", Placement::S), std::pair("Above", Placement::N), std::pair("Left", Placement::W),
                    std::pair("Right", Placement::E), std::pair("Corner", Placement::Auto) }) {
                const auto pressed = button(name);
                // The action belongs to the button itself, so it holds a plain pointer. A Ref
                // would make the button keep itself alive.
                pressed->click = [this, target = pressed.get(), placement] { point(*target, placement); };
                _buttons.push_back(pressed);
                addChild(pressed);
            }
            _edge = make<Quad>(1, 1);
            // Added after the buttons, so that the drawer slides over them. The mask is on this
            // container alone and doesn't cut off the buttons or callouts.
            auto& clipped = add<Container>();
            clipped.setMask(_edge);
            _drawer = &clipped.add<SidePanel>();
            _drawer->addBackground(make<Quad>(1, 1, NIGHT));
            const auto text = label("The drawer");
            text->setX(20);
            text->setY(20);
            _drawer->addChild(text);
            ButtonSettings look = buttons();
            look.w = look.h = 52;
            const auto handle = make<Button>(look, "", picture("icon_black_play"));
            handle->setName("drawer");
            _drawer->addButton(handle);
        }

    private:
        // Shows one callout at a time: a new press first disposes of the one before. The new
        // callout is then built from scratch, as its settings depend on the side.
        void point(DisplayObject& target, Placement placement)
        {
            if (_callout)
                _callout->dispose();
            _callout = &add<Callout>();
            // The settings come first because the background and the arrow below are made from the
            // textures in them.
            _callout->settings = bubble(placement);
            _callout->addBackground(make<Image>(
                ScaleGridTexture(_callout->settings.backgroundTexture, _callout->settings.backgroundScale9Grid)));
            _callout->addArrow(make<Image>(_callout->settings.arrowTexture));
            _callout->addLabel(label("Points at its button", "font_black"));
            _callout->setTarget(Ref<DisplayObject>(target));
            _callout->show();
        }

        std::vector<Ref<Button>> _buttons;
        Ref<Quad> _edge;
        SidePanel* _drawer = nullptr;
        Callout* _callout = nullptr;
    };

    // A map full of flags to pan, pinch and zoom.
    class Map : public Container {
    public:
        void setH(double h) override
        {
            Container::setH(h);
            _window->setWidth(w());
            _window->setHeight(h);
            // The new size has to be handed over before the smallest scale is updated, since
            // updateScaleMin() gets no size of its own.
            _zoom->updateParentSize(Rectangle { 0, 0, w(), h });
            _zoom->updateScaleMin();
        }

    protected:
        void construct() override
        {
            _window = make<Quad>(1, 1);
            setMask(_window);
            auto& map = add<Container>();
            map.setName("map");
            constexpr int ACROSS = 16, DOWN = 12, CELL = 120;
            const char* const flags[] { "us", "ca", "mx", "fr", "de", "jp", "br", "ie", "it" };
            for (int i = 0; i < ACROSS * DOWN; ++i) {
                // Turns the running number into a column and a row: 17 gives column 1 and row 1.
                // With 16 by 12 cells of 120, the map measures 1920 by 1440.
                const int x = i % ACROSS, y = i / ACROSS;
                auto& cell = map.add<Quad>(CELL, CELL, (x + y) % 2 ? 0x48a042 : 0x7ac04c);
                cell.setX(x * CELL);
                cell.setY(y * CELL);
                // Steps of 2 across and 5 down keep equal flags apart: neighbours, even diagonal
                // ones, differ. Cell 1, 1 gets (2 + 5) % 9 = 7, the flag "ie".
                auto& flag = map.add<Image>(picture(std::string("flag_") + flags[(x * 2 + y * 5) % 9]));
                // Moves the pivot to the middle of the picture, so that the position set next is
                // the center of the cell whatever the size of the flag.
                flag.alignPivot();
                flag.setX((x + 0.5) * CELL);
                flag.setY((y + 0.5) * CELL);
            }
            _zoom = make<ZoomManager>(&map);
            _zoom->setScaleMax(3);
        }
        void onDispose() override
        {
            // The zoom manager works on the map through a plain pointer, so it is disposed of
            // before the container and its children.
            _zoom->dispose();
            Container::onDispose();
        }

    private:
        Ref<Quad> _window;
        Ref<ZoomManager> _zoom;
    };

    const Page views("Views", [] { return Ref<Container>(make<Views>()); });
    const Page callouts("Callouts", [] { return Ref<Container>(make<Callouts>()); });
    const Page map("Map", [] { return Ref<Container>(make<Map>()); });

}

}
