#include "core/windows/LogViewer.h"

#include "core/Log.h"
#include "core/windows/Click.h"
#include "core/windows/Palette.h"
#include "runtime/Loop.h"
#include "runtime/display/Clipboard.h"
#include "runtime/display/Mouse.h"
#include "runtime/display/Touch.h"

namespace core {

constexpr double PADDING = 10, PADDING_BOTTOM = 30;
constexpr double LETTERS = 13;

LogViewer::LogViewer(Millis interval)
    : FullScreenView("Log")
    , _interval(interval)
    , _view(&add<Group>())
    , _ground(&_view->add<Quad>(1, 1))
    , _text(&_view->add<TextBox>(0, 0, "", style(LETTERS, Palette::PURE, true, HorizontalAlign::Left)))
{
    _ground->setAlpha(0);
    _text->setTouchable(false);
    _text->setAutoSize(AutoSize::Vertical);
    _view->setMask(make<Quad>(1, 1));
}

void LogViewer::construct()
{
    FullScreenView::construct();
    onClick(life(), addButton(Palette::FIELD), [this] { toggle(); });
    onClick(life(), addButton(Palette::ROYAL), [this] { copy(); });
    _view->signalTouch.listen(life(), [this](const TouchEvent& event) {
        for (const Touch* touch : event.touchesOn(*_view)) {
            if (touch->phase == Touch::Phase::Began)
                _tail = false;
            if (touch->phase == Touch::Phase::Moved)
                scrollTo(_text->y() + touch->movement(*_view).y);
        }
    });
    _view->signalWheel.listen(life(), [this](const WheelEvent& event) {
        _tail = false;
        scrollTo(_text->y() + event.delta * u(LETTERS));
    });
    refresh();
}

void LogViewer::refresh()
{
    _text->setText(Log::logs());
    if (_tail)
        follow();
    // Nothing that was added later covers it.
    if (Group* const above = parent(); above && above->children().back().get() != this)
        above->addChild(this);
    _refreshing = Loop::current().after(life(), _interval, [this] { refresh(); });
}

void LogViewer::toggle()
{
    _tail = !_tail;
    if (_tail)
        follow();
    else
        scrollTo(0);
}

void LogViewer::copy() const
{
    try {
        Clipboard::setText(Log::logs());
    } catch (const std::exception&) {
        // There is nobody to tell who could not read the log itself.
    }
}

void LogViewer::follow() { scrollTo(-_text->boxHeight()); }

void LogViewer::scrollTo(double y)
{
    const double hidden = std::max(_text->boxHeight() - _ground->height(), 0.0);
    _text->setY(std::clamp(y, -hidden, 0.0));
}

void LogViewer::reposition()
{
    FullScreenView::reposition();
    const Point stage = stageSize();
    const double padding = u(PADDING), top = headerHeight() + padding;
    _view->setX(padding);
    _view->setY(top);
    for (DisplayObject* area : { static_cast<DisplayObject*>(_ground), _view->mask() }) {
        area->setWidth(stage.x - 2 * padding);
        area->setHeight(stage.y - top - u(PADDING_BOTTOM));
    }
    _text->setWidth(stage.x - 2 * padding);
    scrollTo(_tail ? -_text->boxHeight() : _text->y());
}

}
