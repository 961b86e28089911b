/*
 * Shows a text on a round-ended plate that disappears after a delay or a click. show() measures
 * the text, fits the plate around it, then places the panel and starts its animation. Both ways of
 * closing go through hide(), and the promise from show() resolves after the window is disposed.
 */
#include "core/windows/Banner.h"

#include "core/Deferred.h"
#include "core/windows/Click.h"
#include "core/windows/Palette.h"
#include "runtime/Numbers.h"
#include "runtime/Tween.h"

namespace core {

constexpr double BACKGROUND_ALPHA = 0.92; // readable above other texts
constexpr double MAX_WIDTH = 400, MARGIN = 80, PADDING_H = 30, PADDING_V = 15;

Banner::Banner()
    : _panel(&add<Group>())
    , _background(&_panel->add<Plate>(Plate::Style()))
    , _label(&_panel->add<TextBox>(u(MAX_WIDTH), 0, "", style(16, Palette::PURE, true, HorizontalAlign::Center)))
{
    _label->setAutoSize(AutoSize::Vertical);
    _label->setTouchable(false);
    _background->setAlpha(BACKGROUND_ALPHA);
}

Promise<bool> Banner::show(const std::string& text, double seconds)
{
    _label->setText(text);
    const Rectangle shown = _label->textBounds();
    const double paddingH = u(PADDING_H), paddingV = u(PADDING_V);
    const double width = shown.width + 2 * paddingH, height = shown.height + 2 * paddingV;
    _background->setStyle({ height / 2, height / 2, { { Palette::NIGHT } } });
    _background->setSize(width, height);
    // The label is wider than its centred text, so shown.x is the blank part on the left. With a
    // padding of 30 and a text that begins at 150, the label goes to -120 and the text starts at
    // 30.
    _label->setPosition(paddingH - shown.x, paddingV);
    reposition();
    appear(*_panel);

    if (seconds < 0) {
        _panel->setHandCursor(true);
        onClick(life(), *_panel, [this] { hide(); });
    } else {
        delayedCall(life(), Millis(seconds * 1000), [this] { hide(); });
    }
    return _gone.promise();
}

void Banner::hide()
{
    // Only the first call starts the animation. The callback holds its own copy of _gone because
    // the banner is already disposed when it runs.
    if (!std::exchange(_hiding, true))
        disappear(*_panel).then([gone = _gone] { gone.resolve(true); });
}

void Banner::reposition()
{
    const Point stage = stageSize();
    const double width = _background->width(), height = _background->height(), scale = scaleFor(width, height);
    const double margin = u(MARGIN) * scale;
    _panel->setScale(scale);
    _panel->setPosition(
        half(stage.x - width * scale), margin + before(position, stage.y - height * scale - 2 * margin));
}

}
