/*
 * Passes keys from the stage to the topmost open element. dispatchKey() tells whether a key was
 * used, and a used key is stopped so that nothing after this stack reacts to it. add() keeps
 * _stack sorted by layer, so its last entry is the topmost.
 */
#include "framework/BackHandlerStack.h"

#include "runtime/Loop.h"
#include "runtime/display/Stage.h"

#include <algorithm>

namespace framework {

// Keys reach text fields first, then this stack, and last the system, which would end the program.
constexpr int PRIORITY = 1;

static Millis now() { return Loop::current().clock().elapsed(); }

void BackHandlerStack::listen(Stage& stage)
{
    const auto onKey = [this](KeyEvent& event) {
        if (!event.stopped() && dispatchKey(event))
            event.stopAtOnce();
    };
    stage.signalKeyDown.listen(life(), onKey, PRIORITY);
}

bool BackHandlerStack::dispatchKey(const KeyEvent& event)
{
    const bool isBack = event.code == Key::BACK || event.code == Key::ESCAPE;
    if (!isBack && event.code != Key::ENTER)
        return false;
    if (_stack.empty())
        return isBack && leaveScreen();
    // A copy, because the handler may close its element, and remove() would then destroy the entry
    // while its handler runs.
    const auto handler = isBack ? _stack.back().goBack : _stack.back().enter;
    // A repeated key, or an Enter that comes too soon after a change, runs nothing but still
    // counts as used.
    if (!event.repeat && (isBack || now() - _changed >= UNTIL_SEEN))
        handler();
    return true;
}

void BackHandlerStack::add(Layer layer, Handler goBack, Handler enter)
{
    // Inserts behind entries of the same layer: a new Dialogs entry goes between an older Dialogs
    // entry and a Messages entry.
    const auto above = std::ranges::upper_bound(_stack, layer, {}, &Entry::layer);
    _stack.insert(above, { layer, std::move(goBack), std::move(enter) });
    _changed = now();
}

void BackHandlerStack::remove(const Handler& goBack)
{
    const auto last
        = std::find_if(_stack.rbegin(), _stack.rend(), [&](const Entry& entry) { return entry.goBack == goBack; });
    if (last == _stack.rend())
        return;
    _stack.erase(std::next(last).base());
    _changed = now();
}

void BackHandlerStack::pop(const Handler& goBack)
{
    if (!_stack.empty() && (!goBack || goBack == _stack.back().goBack))
        remove(_stack.back().goBack);
}

}
