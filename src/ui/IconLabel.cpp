/*
 * Places an icon and a text in one line and aligns them as a unit. Setters only mark the positions
 * as outdated and ask for a redraw; place() does the work once, when the label is drawn or its
 * bounds are needed. A side without a set size follows the contents, while a set width may force
 * the text to shrink.
 */
#include "ui/IconLabel.h"

#include "runtime/Numbers.h"

namespace ui {

IconLabel::IconLabel(const IconLabelSettings& settings, std::string text, const Ref<Texture>& icon)
    : gap(settings.gap)
    , _horizontalAlign(settings.textSettings.horizontalAlign)
{
    addLabel(make<Text>(settings.textSettings, std::move(text)));
    if (const auto& texture = icon ? icon : settings.iconTexture)
        addIcon(make<Image>(texture));
    setIconAlign(settings.iconAlign);
    if (settings.width >= 0)
        IconLabel::setW(settings.width);
    if (settings.height >= 0)
        IconLabel::setH(settings.height);
}

const std::string& IconLabel::text() const
{
    static const std::string none;
    return _label ? _label->text() : none;
}

void IconLabel::setText(std::string text)
{
    if (_label)
        _label->setText(std::move(text));
    placeLater();
}

Tween<Text>& IconLabel::tweenNumber(double from, double to, Millis time, Text::Format format, Millis interval)
{
    // Needs a label, since the tween belongs to it.
    return placedWith(_label->tweenNumber(from, to, time, std::move(format), interval));
}

Tween<Text>& IconLabel::tweenInt(double from, double to, Millis time, Text::Format format, Millis interval)
{
    return placedWith(_label->tweenInt(from, to, time, std::move(format), interval));
}

Tween<Text>& IconLabel::placedWith(Tween<Text>& count)
{
    // Each new number can change the width of the text, so the line has to be placed again on
    // every update.
    return count.onUpdate([this] { placeLater(); });
}

double IconLabel::textRight() const
{
    place();
    return _label ? _label->x() + _label->textBounds().right() : 0;
}

void IconLabel::setHorizontalAlign(HorizontalAlign align)
{
    _horizontalAlign = align;
    placeLater();
}

void IconLabel::setIconAlign(HorizontalAlign align)
{
    if (align == HorizontalAlign::Center)
        return;
    _iconAlign = align;
    placeLater();
}

static std::int32_t wholeWidth(const DisplayObject* object) { return object ? toInt(object->width()) : 0; }
static std::int32_t wholeHeight(const DisplayObject* object) { return object ? toInt(object->height()) : 0; }

double IconLabel::w() const
{
    // Uses the same whole widths as reposition(), so that without a set width the contents fill
    // the line exactly.
    return _fixedWidth ? Container::w() : std::max(0.0, wholeWidth(icon()) + wholeWidth(label()) + gapBetween());
}

double IconLabel::h() const
{
    return _fixedHeight ? Container::h() : std::max(wholeHeight(icon()), wholeHeight(label()));
}

void IconLabel::setW(double w)
{
    Container::setW(w);
    _fixedWidth = true;
    placeLater();
}

void IconLabel::setH(double h)
{
    Container::setH(h);
    _fixedHeight = true;
    placeLater();
}

void IconLabel::placeLater()
{
    _misplaced = true;
    redraw();
}

void IconLabel::place() const
{
    // The flag is cleared before the work starts, so a call of place() from within reposition()
    // returns at once.
    if (std::exchange(_misplaced, false))
        reposition();
}

// Fits the label into the room beside the icon. If the text is too long for that, its letters shrink.
void IconLabel::fitLabel() const
{
    // Undoes an earlier shrinking first, so that the text is measured at its natural width and can
    // grow back when it has become shorter or the room larger.
    if (std::exchange(_shrinks, false))
        _label->setAutoSizeH(true);
    // With a width of 200, an icon of 40 and a gap of 10, the room is 150. An automatically sized
    // text of 120 keeps its width, while one of 180 is fixed at 150. A label that had a fixed
    // width from the start always gets the whole room.
    const double room = std::max(0.0, w() - (_icon ? _icon->width() + gap : 0));
    if (_label->autoSizeH()) {
        if (room == 0 || _label->boxWidth() <= room)
            return;
        _shrinks = true;
        _label->setAutoSizeH(false);
    }
    _label->setWidth(room);
}

void IconLabel::reposition() const
{
    const bool widthFollows = _label && _label->autoSizeH();
    if (_label) {
        // The label's own format gets the alignment too, for letters that don't fill their box.
        TextFormat format = _label->format();
        format.horizontalAlign = _horizontalAlign;
        _label->setFormat(std::move(format));
        if (_fixedWidth)
            fitLabel();
    }
    const bool nothingLeft = !_fixedWidth && (widthFollows || _horizontalAlign == HorizontalAlign::Center);
    const auto align = nothingLeft ? HorizontalAlign::Left : _horizontalAlign;

    // What icon, text and gap leave of the width. With a width of 200, an icon of 40, a text of
    // 100 and a gap of 10, 50 are left, so a centered line starts at 25.
    const double left = w() - wholeWidth(icon()) - wholeWidth(label()) - gapBetween();
    double x = align == HorizontalAlign::Center ? half(left) : before(align, left);
    DisplayObject* line[] { icon(), label() };
    if (_iconAlign == HorizontalAlign::Right)
        std::swap(line[0], line[1]);
    // Goes from left to right and centers each part vertically. A missing part is skipped along
    // with its gap, so a lone icon or text stands at the start of the line.
    for (DisplayObject* object : line) {
        if (!object)
            continue;
        object->setPosition(x, half(h() - wholeHeight(object)));
        x += wholeWidth(object) + gap;
    }
}

Rectangle IconLabel::boundsThrough(const Matrix& matrix) const
{
    // The bounds depend on the children's positions, which may be outdated if nothing was drawn
    // since the last change.
    place();
    return Container::boundsThrough(matrix);
}

void IconLabel::draw(Painter& painter, const Look& look)
{
    place();
    Container::draw(painter, look);
}

}
