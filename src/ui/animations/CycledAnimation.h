#pragma once

#include "runtime/Color.h"
#include "ui/animations/BaseAnimation.h"

namespace ui {

// From play() on, moves back and forth until it is stopped; `time_` is that of one way. The target takes the first
// state already before play().
class CycledAnimation : public BaseAnimation {
public:
    CycledAnimation(
        WeakRef<DisplayObject> target, Properties from_, Properties to_, Millis time_ = 1s, Ease ease_ = sineInOut)
        : BaseAnimation(std::move(target), std::move(from_), std::move(to_), time_, ease_)
    {
    }

protected:
    void construct() override { stop(); }
    Animation& start(DisplayObject& target) override;
};

// Animates the colour of objects and of everything that is in them when this is created.
class CycledAnimationColor : public CycledAnimation {
public:
    CycledAnimationColor(
        DisplayObject& target, Color fromColor, Color toColor, Millis time_ = 1s, Ease ease_ = quadOut);
    CycledAnimationColor(const std::vector<Ref<DisplayObject>>& targets, Color fromColor, Color toColor,
        Millis time_ = 1s, Ease ease_ = quadOut);

    Color color() const { return _color; }
    void setColor(Color color);

protected:
    Animation& start(DisplayObject& target) override;
    void reset(DisplayObject&) override { setColor(_fromColor); }

private:
    void collect(DisplayObject& object);

    std::vector<Fn<void(Color)>> _coloured;
    Color _color = 0;
    Color _fromColor;
    Color _toColor;
};

class CycledAnimationScale : public CycledAnimation {
public:
    CycledAnimationScale(
        WeakRef<DisplayObject> target, double fromScale, double toScale, Millis time_ = 1s, Ease ease_ = quadOut)
        : CycledAnimation(std::move(target), both(fromScale), both(toScale), time_, ease_)
    {
    }

    // Takes effect with the next stop(), which restores this scale.
    void setFromScale(double scale) { from = both(scale); }
    // Takes effect with the next start.
    void setToScale(double scale) { to = both(scale); }

private:
    static Properties both(double scale) { return { { SCALE_X, scale }, { SCALE_Y, scale } }; }
};

// Shows a text letter by letter, and hides it again in the same way.
class CycleAnimationText : public CycledAnimation {
public:
    // Shows the letters of `end`. At first as many are visible as `start` has.
    CycleAnimationText(Text& text, const std::string& start, std::string end, Millis time_ = 1s, Ease ease_ = quadOut);

    // The number of visible characters.
    unsigned len() const { return _len; }
    void setLen(double length);

protected:
    Animation& start(DisplayObject& target) override;
    void reset(DisplayObject&) override { setLen(_startLength); }

private:
    WeakRef<Text> _text;
    std::string _end;
    double _startLength;
    unsigned _len = 0;
};

}
