/*
 * Draws a button as a plate with a label on top and passes clicks on to the callback given to the
 * constructor. Each touch event works out anew whether the button is held down and repaints the
 * face to match. The owner must call place(), which sets position and size of both parts.
 */
#include "core/windows/AlertButton.h"

#include "core/windows/Click.h"
#include "core/windows/Palette.h"
#include "core/windows/UIContainer.h"
#include "runtime/display/Touch.h"

namespace core {

constexpr double SIDE = 12, LABEL_SIDE = 20, GAP = 6, CORNER = 6, LIP = 4;

AlertButton::AlertButton(const std::string& text, AlertOption settings, Fn<void()> click)
    : _settings(std::move(settings))
    , _click(std::move(click))
    , _face(&add<Plate>(Plate::Style()))
    , _label(&add<TextBox>(
          0, 0, text, UIContainer::style(20, _settings.color.value_or(Palette::INK), true, HorizontalAlign::Center)))
{
    _label->setAutoScale(true);
    setHandCursor(true);
}

void AlertButton::construct()
{
    onClick(life(), *this, [this] { _click(); });
    signalTouch.listen(life(), [this](const TouchEvent& event) {
        _down = isPressed(event, *this);
        update();
    });
}

void AlertButton::place(double y, double width, double height)
{
    const double edge = UIContainer::u(SIDE), padding = UIContainer::u(LABEL_SIDE);
    update();
    setY(y);
    _face->setX(edge);
    // The face ends GAP above the given height, which keeps stacked buttons apart. The label stops
    // LIP earlier still, to stay clear of the lower edge: at a height of 60 units, the face has 54
    // and the label 50.
    _face->setSize(width - 2 * edge, height - UIContainer::u(GAP));
    _label->setX(padding);
    _label->setSize(width - 2 * padding, height - UIContainer::u(GAP + LIP));
}

void AlertButton::update()
{
    const double radius = UIContainer::u(CORNER);
    const Color color = _settings.backgroundColor ? _settings.backgroundColor : Palette::WHITE;
    _face->setStyle({ radius, radius, Plate::buttonLayers(color, _down) });
}

}
