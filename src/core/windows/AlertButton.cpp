#include "core/windows/AlertButton.h"

#include "core/windows/Click.h"
#include "core/windows/Palette.h"
#include "core/windows/UIContainer.h"
#include "runtime/Numbers.h"
#include "runtime/display/Touch.h"

namespace core {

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

void AlertButton::place(double y, double width, double height, double bottomRadius)
{
    const double padding = UIContainer::u(20);
    _bottomRadius = bottomRadius;
    update();
    setY(y);
    _face->setSize(width, height);
    _label->setX(padding);
    _label->setWidth(width - 2 * padding);
    _label->setHeight(height - UIContainer::u(4));
}

void AlertButton::update()
{
    const Color color = _settings.backgroundColor ? _settings.backgroundColor : Palette::WHITE;
    _face->setStyle({ 0, _bottomRadius, Plate::key(color, _down) });
}

}
