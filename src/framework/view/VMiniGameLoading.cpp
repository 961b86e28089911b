/*
 * Arranges a loading screen from optional parts and keeps it moving. The frame listener from
 * construct() passes the elapsed seconds to update(), which turns the symbol and advances the
 * clip, while resize() places the parts around the center, each depending on those placed before
 * it.
 */
#include "framework/view/VMiniGameLoading.h"

#include "runtime/Numbers.h"
#include "runtime/display/Quad.h"

#include <numbers>

namespace framework {

// A quarter turn per second, so a full turn takes four seconds.
constexpr double TURN = std::numbers::pi / 2; // radians per second

void VMiniGameLoading::construct()
{
    Container::construct();
    _frameListener = make<FrameListener>(this, [this](double seconds) { update(seconds); });
}

void VMiniGameLoading::addQuadBackground(Color color, double alpha)
{
    addBackground(make<Quad>(1, 1, color));
    background()->setAlpha(alpha);
}

void VMiniGameLoading::addLoading(Ref<DisplayObject> loading)
{
    _loading = put(std::move(loading));
    // With the pivot in its middle, the symbol turns on the spot, and resize() can place it by its
    // center.
    _loading->alignPivot();
}

void VMiniGameLoading::resize(double width, double height)
{
    Container::resize(width, height);
    const auto center
        = [&](DisplayObject& part) { part.setPosition(half(width - part.width()), half(height - part.height())); };
    if (_logo)
        center(*_logo);
    // The symbol's center is one logo height below the logo: a logo at 300 that is 100 high ends
    // at 400 and puts it at 500.
    if (_loading)
        _loading->setPosition(half(width), _logo ? _logo->y() + 2 * _logo->height() : half(height));
    if (_animationClip)
        center(*_animationClip);
    if (!_text)
        return;
    center(*_text);
    const double line = 2 * _text->settings().size;
    // The symbol's y is its center, so only half its height is added; the clip's y is its upper
    // edge. With neither of them, the text stays in the center.
    if (_loading)
        _text->setY(_loading->y() + half(_loading->layoutHeight()) + line);
    else if (_animationClip)
        _text->setY(_animationClip->y() + _animationClip->height() + line);
}

void VMiniGameLoading::update(double seconds)
{
    if (_loading)
        _loading->setRotation(_loading->rotation() + seconds * TURN);
    if (_animationClip)
        _animationClip->advanceTime(seconds);
}

}
