/*
 * Lays out a text bubble and reveals it through a mask whose height is animated. setup() measures
 * the text and resizes the bubble, which reaches setW() and setH() to fit background, button and
 * mask. show() and hide() then move only the mask, so the contents keep their places.
 */
#include "game/tutorial/VAdvice.h"

#include "core/Promises.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/view/createLeft.h"
#include "ui/Button.h"
#include "ui/breakEvenly.h"

namespace game {

constexpr Millis ROLLS = 400ms;

void VAdvice::construct()
{
    Container::construct();
    _background = &add<Image>(G::theme().flatTexture);
    _label = put(createLeft(G::theme().textSettingsWhiteSmall)).get();
    _label->setAutoSizeV(true);
    _label->setTouchable(false);
    _label->setX(PADDING);
    _show = put(G::theme().createButtonHelp()).get();
    _mask = make<Quad>(100, 100);
    _mask->setHeight(0);
    setMask(_mask);
    setHandCursor(true);
    _touch = make<TouchListener>(this);
    _touch->click = [this] { onTap(); };
}

void VAdvice::onDispose()
{
    _touch->dispose();
    Container::onDispose();
}

void VAdvice::setup(const Data& data)
{
    // Fields that aren't given keep their former values. cleanup() doesn't reset the width limit,
    // so that one survives reuse.
    data.text.applyTo(_text);
    data.showFn.applyTo(_showFn);
    data.maxWidth.applyTo(_maxWidth);

    _show->setVisible(bool(_showFn));
    const double button = _showFn ? _show->w() : 0;
    _label->setText(_text);
    // With a button 50 wide and high and a limit of 600, the text may take 534. If it then
    // measures 200 by 40, the bubble becomes 290 by 72.
    breakEvenly(*_label, _maxWidth - (_showFn ? button + PADDING : 0));
    const auto text = _label->textBounds();
    const double height = std::max(text.height + 2 * PADDING, _showFn ? _show->h() + PADDING : 0);
    resize(text.width + 2 * PADDING + (_showFn ? button + half(PADDING) : 0), height);
    _label->setY(half(height - text.height));
}

void VAdvice::cleanup()
{
    Container::cleanup();
    _text.clear();
    _showFn = nullptr;
}

void VAdvice::setW(double w)
{
    Container::setW(w);
    _mask->setWidth(w);
    _background->setWidth(w);
    _show->setX(w - _show->w() - half(PADDING));
}

void VAdvice::setH(double h)
{
    Container::setH(h);
    _background->setHeight(h);
    _show->setY(half(h - _show->h()));
    // The mask of a hidden bubble has no height, and must keep none.
    if (_mask->height() > 0)
        _mask->setHeight(h);
}

Rectangle VAdvice::boundsThrough(const Matrix& matrix) const
{
    // The background has the full size even when the mask has no height.
    return _background->boundsThrough(matrix * _background->matrix());
}

Promise<> VAdvice::show() { return roll(h()); }
Promise<> VAdvice::hide() { return roll(0); }

// Starts from the mask's present height, so a bubble can turn back halfway.
Promise<> VAdvice::roll(double height)
{
    auto& rolling = tween(*_mask, ROLLS).to(HEIGHT, height);
    _rolling = Handle(rolling);
    return delayTween(rolling);
}

void VAdvice::onTap() { _showFn(); }

}
