/*
 * Lays out a text field and an optional button at its right that clears it. updateCancel() shows
 * the button only while there is a text, and runs on focus, on changes and after setText(). The
 * positions are computed in setW() and setH(), so a button added later needs another resize.
 */
#include "ui/Input.h"

#include "runtime/Numbers.h"
#include "ui/Button.h"

namespace ui {

// setH() centres a single line by moving the field, so the text itself stays at the top.
static TextSettings fromTheTop(TextSettings settings)
{
    settings.verticalAlign = VerticalAlign::Top;
    return settings;
}

Input::Input(const InputSettings& settings_, bool multiline)
    : settings(settings_)
    , inputText(add<InputTextField>(fromTheTop(settings_.textSettings), multiline))
{
}

void Input::construct()
{
    inputText.setSelectionColor(settings.selectionColor);
    inputText.listenOn(*this);
    signalFocus.listen(life(), [this] { updateCancel(); });
    signalChange.listen(life(), [this] { updateCancel(); });
}

void Input::setText(const std::string& text)
{
    inputText.setText(text);
    // No signalChange comes from setText(), so the button is updated here, and clear() sends the
    // signal itself.
    updateCancel();
}

void Input::clear()
{
    setText({});
    focus();
    signalChange.dispatch();
    signalClear.dispatch();
}

Ref<Button> Input::createCancelButton(double size)
{
    auto button = make<Button>();
    button->add<Quad>(size, size, 0xff0000);
    return button;
}

void Input::addCancel(Ref<Button> button)
{
    _cancel = put(std::move(button));
    _cancel->click = [this] { clear(); };
    updateCancel();
}

void Input::updateCancel()
{
    if (_cancel)
        _cancel->setVisible(!text().empty());
}

void Input::setW(double w)
{
    BackedContainer::setW(w);
    // Works from right to left. At width 300, with paddings of 10, a button of 20 and a gap of 5,
    // the button is at 270 and the text is 255 wide.
    double end = w - settings.paddingR;
    if (_cancel) {
        _cancel->setX(end - getWidth(*_cancel));
        end = _cancel->x() - settings.gap;
    }
    inputText.setX(settings.paddingL);
    inputText.setW(std::max(end - settings.paddingL, 0.0));
}

void Input::setH(double h)
{
    BackedContainer::setH(h);
    const double top = std::max(half(h - inputText.lineHeight()), 0);
    inputText.setY(top);
    inputText.setH(std::max(h - top, 0.0));
    if (!_cancel)
        return;
    if (settings.cancelCentered) {
        _cancel->setY(half(h - getHeight(*_cancel)));
        return;
    }
    _cancel->setY(settings.paddingT);
    // Undoes the scale of the last resize, which would otherwise distort the measured height.
    _cancel->setScale(1);
    const double room = h - settings.paddingT - settings.paddingB, height = getHeight(*_cancel);
    if (room > 0 && height > 0)
        _cancel->setScale(room / height);
}

void TextArea::setH(double h)
{
    Input::setH(h);
    inputText.setY(settings.paddingT);
    inputText.setH(std::max(h - settings.paddingT - settings.paddingB, 0.0));
}

}
