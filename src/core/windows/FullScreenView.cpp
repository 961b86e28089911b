/*
 * Lays a dark cover over the stage, with a light header for the title and the buttons. Constructor
 * and addButton() only create the parts; reposition() gives them their sizes and places, and has
 * to run again after a button is added or the stage changes. The close button and the back key
 * both dispose the window at once, without an animation.
 */
#include "core/windows/FullScreenView.h"

#include "core/windows/Click.h"
#include "core/windows/Palette.h"

namespace core {

constexpr double OVERLAY_ALPHA = 0.8;
constexpr double HEADER_HEIGHT = 50, HEADER_MARGIN = 10;
constexpr double HEADER_BUTTON_WIDTH = 70, HEADER_BUTTON_HEIGHT = 30, HEADER_BUTTON_RADIUS = 10;

FullScreenView::FullScreenView(const std::string& title)
    : _overlay(&add<Quad>(1, 1, Palette::NIGHT))
    , _header(&add<Quad>(1, 1, Palette::WHITE))
    , _title(&add<TextBox>(
          0, u(HEADER_HEIGHT - 2 * HEADER_MARGIN), title, style(18, Palette::INK, true, HorizontalAlign::Left)))
{
    _overlay->setAlpha(OVERLAY_ALPHA);
    _title->setTouchable(false);
}

void FullScreenView::construct()
{
    onClick(life(), addButton(Palette::RED), [this] { dispose(); });
}

Plate& FullScreenView::addButton(Color color)
{
    const double radius = u(HEADER_BUTTON_RADIUS);
    Plate& button = add<Plate>(Plate::Style { radius, radius, Plate::buttonLayers(color) });
    button.setHandCursor(true);
    _buttons.push_back(&button);
    return button;
}

double FullScreenView::headerHeight() const { return u(HEADER_HEIGHT); }

void FullScreenView::reposition()
{
    const Point stage = stageSize();
    const double padding = u(HEADER_MARGIN);
    _overlay->setSize(stage.x, stage.y);
    _header->setSize(stage.x, headerHeight());
    double x = stage.x;
    // Goes from the right edge to the left, so the first button added is the rightmost. On a stage
    // 960 units wide, two buttons start at 880 and 800, and the title gets the remaining 780, with
    // a margin on both sides.
    for (Plate* button : _buttons) {
        x -= padding + u(HEADER_BUTTON_WIDTH);
        button->setPosition(x, padding);
        button->setSize(u(HEADER_BUTTON_WIDTH), u(HEADER_BUTTON_HEIGHT));
    }
    _title->setPosition(padding, padding);
    _title->setWidth(x - 2 * padding);
}

}
