/*
 * Keeps a hint and a text editor at the same size and switches the editor between two states.
 * Without the focus the editor cannot be touched, so a tap goes to the touch listener, which hands
 * its place to the editor. With the focus the editor takes touches itself, until it is blurred.
 * Its signals are sent on from here, and the hint is updated first where the text may have
 * changed.
 */
#include "ui/InputTextField.h"

namespace ui {

constexpr double HINT_ALPHA = 0.6;

InputTextField::InputTextField(const TextSettings& settings, bool multiline)
    : _placeHolder(&add<Text>(settings))
    , _editor(&add<TextEditor>(_placeHolder->boxWidth(), _placeHolder->boxHeight(), settings, multiline))
    , _touch(own(make<TouchListener>(this)))
{
    _placeHolder->setAlpha(HINT_ALPHA);
    _placeHolder->setTouchable(false);
    _placeHolder->setWraps(multiline);
    // The children have this size already, so the overrides, which would set it on them again, are
    // bypassed.
    Container::setW(_placeHolder->boxWidth());
    Container::setH(_placeHolder->boxHeight());
}

void InputTextField::construct()
{
    // Without the focus, the text can be dragged together with the list that contains it.
    _editor->setTouchable(false);
    // Touches on the focused editor do not bubble to the objects around it.
    _editor->signalTouch.listen(life(), [](TouchEvent& event) { event.stopPropagation(); });
    _touch->click = [this] { tapped(); };
    _editor->signalFocus.listen(life(), [this] {
        _editor->setTouchable(true);
        signalFocus.dispatch();
    });
    _editor->signalBlur.listen(life(), [this] {
        _editor->setTouchable(false);
        update();
        signalBlur.dispatch();
    });
    _editor->signalChange.listen(life(), [this] {
        update();
        signalChange.dispatch();
    });
    _editor->signalCompose.listen(life(), [this] { update(); });
    _editor->signalKeyUp.listen(life(), [this](KeyEvent& event) { signalKeyUp.dispatch(event); });
}

void InputTextField::listenOn(DisplayObject& box)
{
    _touch->listen(&box);
    _editor->setBox(&box);
}

void InputTextField::tapped()
{
    _touch->event()->stopAtOnce();
    if (!hasFocus())
        _editor->pointAt(_touch->touches().front()->place, _touch->event()->timestamp);
}

void InputTextField::setText(const std::string& text)
{
    _editor->setText(text);
    // signalChange stands for changes by the user, so the hint is updated here as well.
    update();
}

void InputTextField::focus()
{
    // If the focus is here already, the signal is sent directly. Otherwise it follows from that of
    // the editor.
    if (hasFocus())
        signalFocus.dispatch();
    else
        _editor->focus();
}

void InputTextField::blur()
{
    if (hasFocus())
        _editor->blur();
    else
        signalBlur.dispatch();
}

void InputTextField::setW(double w)
{
    Container::setW(w);
    _placeHolder->setWidth(std::max(w, 0.0));
    _editor->setWidth(std::max(w, 0.0));
}

void InputTextField::setH(double h)
{
    Container::setH(h);
    _placeHolder->setHeight(std::max(h, 0.0));
    _editor->setHeight(std::max(h, 0.0));
}

DisplayObject* InputTextField::hitTest(Point point)
{
    if (!visible() || !touchable())
        return nullptr;
    if (DisplayObject* hit = Container::hitTest(point))
        return hit;
    // Without the focus neither child is touchable, so the whole area counts as this object.
    return Rectangle { 0, 0, w(), h() }.contains(point) ? this : nullptr;
}

}
