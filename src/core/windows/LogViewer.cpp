/*
 * Shows the log in a scrolled text and reloads it by a timer that refresh() renews on each run.
 * The flag _staysAtEnd links the parts: while it is set, reloading and resizing scroll to the end;
 * touching the text or turning the wheel clears it, so that new entries don't pull the reader
 * away.
 */
#include "core/windows/LogViewer.h"

#include "core/Log.h"
#include "core/windows/Click.h"
#include "core/windows/Palette.h"
#include "runtime/Loop.h"
#include "runtime/display/Clipboard.h"

namespace core {

constexpr double TEXT_MARGIN = 10, TEXT_BOTTOM = 30;
constexpr double LETTERS = 13;

LogViewer::LogViewer(Millis interval)
    : FullScreenView("Log")
    , _interval(interval)
    , _log(&add<ScrolledText>(style(LETTERS, Palette::PURE, true, HorizontalAlign::Left)))
{
}

void LogViewer::construct()
{
    // Comes first so that the close button is the rightmost one.
    FullScreenView::construct();
    onClick(life(), addButton(Palette::FIELD), [this] { toggleEnd(); });
    onClick(life(), addButton(Palette::ROYAL), [this] { copy(); });
    _log->signalTouched.listen(life(), [this] { _staysAtEnd = false; });
    refresh();
}

void LogViewer::refresh()
{
    _log->text().setText(Log::logs());
    if (_staysAtEnd)
        _log->scrollToEnd();
    // Moves the viewer above everything that was added later.
    if (Group* const above = parent(); above && above->children().back().get() != this)
        above->addChild(this);
    _refreshing = Loop::current().after(life(), _interval, [this] { refresh(); });
}

void LogViewer::toggleEnd()
{
    // After scrolling by hand the flag is false, so the next click leads to the end and not to the
    // start.
    _staysAtEnd = !_staysAtEnd;
    if (_staysAtEnd)
        _log->scrollToEnd();
    else
        _log->scrollTo(0);
}

void LogViewer::copy() const
{
    try {
        Clipboard::setText(Log::logs());
    } catch (const std::exception&) {
        // The user still sees the log itself.
    }
}

void LogViewer::reposition()
{
    FullScreenView::reposition();
    const Point stage = stageSize();
    const double padding = u(TEXT_MARGIN), top = headerHeight() + padding;
    _log->setPosition(padding, top);
    _log->resize(stage.x - 2 * padding, stage.y - top - u(TEXT_BOTTOM));
    // ScrolledText::resize() only keeps the old offset within its limits, so the end could slip
    // out of sight when a narrower text wraps into more lines.
    if (_staysAtEnd)
        _log->scrollToEnd();
}

}
