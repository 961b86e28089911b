/*
 * Fits a text to its box and picks a font that has its letters. A new text passes through
 * setText(), which converts it, chooses the font, sets the text directly or through fill(), and
 * finally adjusts the line that strikes it. The stored settings are needed beyond setSettings(),
 * because useFontFor() switches between them and their fallback.
 */
#include "ui/Text.h"

#include "runtime/Text.h"
#include "runtime/text/Fonts.h"

namespace ui {

Text::Text(double width, double height, std::string text)
    : TextBox(width, height)
{
    setAutoScale(true);
    Text::setText(std::move(text));
}

Text::Text(const TextSettings& settings, std::string text)
    : Text()
{
    // The settings come first so that capitals, limits and fallback already apply to this text.
    setSettings(settings);
    Text::setText(std::move(text));
}

void Text::setSettings(const TextSettings& settings)
{
    _settings = settings;
    setFormat(settings);
    setAutoScale(settings.autoScale);
    setAutoSize(settings.autoSize);
    setAutoFill(settings.autoFill);
    maxWidth = settings.maxWidth;
    maxHeight = settings.maxHeight;
    capitalized = settings.capitalized;
    if (settings.width)
        TextBox::setWidth(settings.width);
    // An explicit height wins over the size. Otherwise, a size of 24 makes the box 24 high, a
    // negative size takes the font's own size, and 0 leaves the height as it is.
    if (settings.height)
        TextBox::setHeight(settings.height);
    else if (settings.size)
        TextBox::setHeight(settings.size > 0 ? settings.size : Fonts::shared().fontFor(settings)->size());
    setFilter(settings.style);
}

void Text::useSettings(const TextSettings& settings, bool isFallback)
{
    TextFormat used = format();
    if (!isFallback || used.color == WHITE)
        used.color = settings.color;
    used.font = settings.font;
    used.size = settings.size;
    used.bold = settings.bold;
    setFormat(std::move(used));
    setFilter(settings.style);
}

void Text::setText(std::string text)
{
    if (capitalized)
        text = toUpper(text);
    // Compared after the conversion, since the box holds converted text. The same text ends here,
    // so it doesn't cause a new choice of font either.
    if (text == this->text())
        return;
    useFontFor(text);
    if (_autoFill)
        fill(std::move(text));
    else
        TextBox::setText(std::move(text));
    updateStrike();
}

bool Text::isBitmapFont() const { return bool(Fonts::shared().bitmapFont(format().font)); }

void Text::useFontFor(const std::string& text)
{
    const auto& fallback = _settings.fallback;
    if (text.empty() || !fallback)
        return;
    // Goes back to the main font before testing the letters. Otherwise, one text with a missing
    // letter would leave all later ones in the fallback font. Only a bitmap font is tested; with
    // any other, the main font stays.
    if (format().font == fallback->font)
        useSettings(_settings);
    const auto font = Fonts::shared().bitmapFont(format().font);
    if (font && !font->hasAll(text))
        useSettings(*fallback, true);
}

void Text::setAutoFill(bool on)
{
    _autoFill = on;
    // Without a former fill() there is nothing to restore.
    if (on || !_fitting)
        return;
    setAutoSize(_fitting->autoSize);
    setAutoScale(_fitting->autoScale);
    _fitting.reset();
}

void Text::fill(std::string text)
{
    // Saved only by the first fill(). A later one would save the modes that fill() itself has set.
    if (!_fitting)
        _fitting = { autoSize(), autoScale() };
    setAutoSize(AutoSize::Both);
    setAutoScale(false);
    TextBox::setText(std::move(text));
    // The width is limited before the height, because breaking lines makes the text higher. With
    // limits of 200 and 50, a text of 500 by 20 first becomes 200 wide; if it is then 60 high, the
    // box is fixed at 50 and the letters shrink.
    if (maxWidth && boxWidth() > maxWidth) {
        setAutoSize(AutoSize::Vertical);
        TextBox::setWidth(maxWidth);
    }
    if (maxHeight && boxHeight() > maxHeight) {
        setAutoSize(AutoSize::None);
        setAutoScale(true);
        TextBox::setHeight(maxHeight);
    }
}

void Text::setFittedSides(bool width, bool height)
{
    setAutoSize(sidesThatFollow(width, height));
    setAutoScale(autoSize() == AutoSize::None);
}

void Text::centerPivot() { setPivot(half(boxWidth()), half(boxHeight())); }

void Text::strike(const Ref<DisplayObject>& line)
{
    if (_strike)
        removeChild(*_strike);
    _strike = line;
    if (!line)
        return;
    // The line turns around the middle of its left end, which updateStrike() puts at the lower
    // left corner.
    line->alignPivot(0, 0.5);
    updateStrike();
    addChild(line);
}

void Text::updateStrike()
{
    if (!_strike)
        return;
    const Rectangle bounds = textBounds();
    _strike->setRotation(0);
    _strike->setWidth(std::hypot(bounds.width, bounds.height));
    _strike->setRotation(-std::atan2(bounds.height, bounds.width));
    _strike->setPosition(bounds.x, bounds.bottom());
}

Tween<Text>& Text::tweenNumber(double from, double to, Millis time, Format format, Millis interval)
{
    // Going through setText() means that a number with unchanged text costs no new layout.
    const auto show
        = [this, format = std::move(format)](double number) { setText(format ? format(number) : toText(number)); };
    return TweenUtils::tweenNumber(*this, show, from, to, time, interval);
}

Tween<Text>& Text::tweenInt(double from, double to, Millis time, Format format, Millis interval)
{
    // Rounds before formatting, so the format gets whole numbers only: 2.6 arrives as 3.
    const auto whole = [format = std::move(format)](
                           double number) { return format ? format(nearest(number)) : toText(nearest(number)); };
    return tweenNumber(from, to, time, whole, interval);
}

}
