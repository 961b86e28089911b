/*
 * Shows recent comments as lines that move up and fade. The first `_visible` entries of `_lines`
 * are in use, newest first, and the rest are hidden and wait for reuse. addComment() shifts the
 * lines in use and puts a new one at the bottom; update() advances the clock, and showLines()
 * drops faded lines from the end.
 */
#include "game/field/VCommentStack.h"

#include "core/MathUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "runtime/Numbers.h"
#include "ui/Image.h"
#include "ui/Text.h"

#include <map>

namespace game {

// Durations on the match clock, in milliseconds.
constexpr double READING = 2000, FADING = 500, JUMP = 1000;
// The plate that keeps a line readable on the grass is nearly black, for letters in the colours of the teams.
constexpr double PLATE_MARGIN_X = 14, PLATE_MARGIN_Y = 3;
constexpr Color PLATE_SHADE = 0x707070;
constexpr Color HOME_COLOR = 0x1585ff, AWAY_COLOR = 0xff3333, NEUTRAL_COLOR = 0xffffff;

class VCommentStack::Line : public Container {
public:
    void show(const MatchComment& comment, double time)
    {
        _text->setText(comment.text);
        _text->setColor(getCommentColor(comment));
        _since = time;
        placePlate();
    }
    // Updates the line for the match clock. Returns false once the line has faded.
    bool fade(double time, double top)
    {
        // A comment from 10000 stays opaque until 12000, has alpha 0.5 at 12250 and is gone at
        // 12500.
        setAlpha(MathUtils::clamp(1 - (time - _since - READING) / FADING, 0, 1));
        _plate->setAlpha(alpha()); // the alpha of the line counts twice, so that the plate fades before the letters
        // A line above `top` is hidden but still counts as unfaded, so it can reappear when the
        // limit moves.
        setVisible(alpha() > 0 && nearest(y()) >= top);
        return alpha() > 0;
    }
    void setW(double w) override
    {
        Container::setW(w);
        _text->setX(PLATE_MARGIN_X);
        _text->setWidth(w - 2 * PLATE_MARGIN_X);
        placePlate();
    }

protected:
    void construct() override
    {
        Container::construct();
        _plate = &add<Image>(G::theme().insetTexture);
        _plate->setColor(PLATE_SHADE);
        _text = put(G::theme().createTextWhite());
        _text->setY(PLATE_MARGIN_Y);
        setH(_text->boxHeight() + 2 * PLATE_MARGIN_Y);
        _plate->setHeight(h());
    }

private:
    // Must run after each change of text or width, because both alter the bounds of the letters.
    void placePlate()
    {
        const Rectangle letters = _text->textBounds();
        _plate->setX(_text->x() + letters.x - PLATE_MARGIN_X);
        _plate->setWidth(letters.width + 2 * PLATE_MARGIN_X);
    }

    Image* _plate = nullptr;
    Ref<Text> _text;
    double _since = 0;
};

static double spacing() { return half(G::theme().gap); }

void VCommentStack::construct()
{
    Container::construct();
    // This hidden line is there to measure the height, and the first comment then reuses it.
    _lines.push_back(make<Line>());
    _lines.front()->setVisible(false);
    addChild(_lines.front());
    // Five lines have four gaps between them, so one spacing is taken off.
    setH(MAX_LINES * (_lines.front()->h() + spacing()) - spacing());
}

Color VCommentStack::getCommentColor(const MatchComment& comment)
{
    static const std::map<std::string, Color, std::less<>> COLORS { { "dom", HOME_COLOR }, { "ext", AWAY_COLOR },
        { "out", NEUTRAL_COLOR }, { "card_red", 0xff0000 }, { "card_yellow", 0xfff200 } };
    // The type takes precedence over the side, so a red card has the same colour for both teams.
    if (const auto found = COLORS.find(comment.type); found != COLORS.end())
        return found->second;
    return !comment.dom ? NEUTRAL_COLOR : *comment.dom ? HOME_COLOR : AWAY_COLOR;
}

void VCommentStack::addComment(const MatchComment& comment)
{
    for (unsigned n = 0; n < _visible; ++n)
        _lines[n]->setY(_lines[n]->y() - _lines[n]->h() - spacing());
    const auto line = retrieveLine();
    _lines.insert(_lines.begin(), line);
    ++_visible;
    line->setW(w());
    line->setY(h() - line->h());
    line->show(comment, _time);
    showLines();
}

// Returns a faded line, a new one, or the oldest one.
Ref<VCommentStack::Line> VCommentStack::retrieveLine()
{
    // Grows only while all lines are in use and the limit is not reached. Otherwise the last entry
    // is taken, which is a faded line if there is one.
    if (_lines.size() < MAX_LINES && _lines.size() == _visible)
        return add<Line>();
    const auto line = _lines.back();
    _lines.pop_back();
    // Matters when all five lines are in use: the count drops to 4 here, and addComment() raises
    // it to 5 again.
    _visible = std::min(_visible, unsigned(_lines.size()));
    return line;
}

void VCommentStack::update(double matchTime)
{
    // From 60000, a step to 58000 clears the stack and continues from there, while 59500 is
    // ignored and `_time` stays at 60000.
    if (matchTime < _time - JUMP)
        cleanup();
    else if (!(matchTime > _time))
        return;
    _time = matchTime;
    showLines();
}

void VCommentStack::showLines()
{
    // Older lines fade first, so checking from the end finds all that are done. The loop below
    // updates those that remain.
    while (_visible && !_lines[_visible - 1]->fade(_time, _top))
        --_visible;
    for (unsigned n = 0; n < _visible; ++n)
        _lines[n]->fade(_time, _top);
}

void VCommentStack::setTop(double y)
{
    _top = y;
    showLines();
}

void VCommentStack::cleanup()
{
    Container::cleanup();
    for (const auto& line : _lines)
        line->setVisible(false);
    // The lines stay in the list as children, ready for retrieveLine().
    _visible = 0;
}

void VCommentStack::setW(double w)
{
    Container::setW(w);
    // Hidden lines can be skipped, since addComment() sets the width when it reuses one.
    for (unsigned n = 0; n < _visible; ++n)
        _lines[n]->setW(w);
}

}
