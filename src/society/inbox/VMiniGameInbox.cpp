/*
 * Shows the inbox as two pages side by side in one scroller: the list on the left and the open
 * letter on the right. showMessage() replaces the right page and slides to it, and the back button
 * refreshes the list and slides back. The back button's visibility also records which page is
 * showing, and layOut() relies on it.
 */
#include "society/inbox/VMiniGameInbox.h"

#include "core/Promises.h"
#include "society/SocietyMember.h"
#include "society/inbox/VMiniGameInboxMessage.h"
#include "ui/Button.h"

#include <algorithm>

namespace society {

constexpr double GAP = 20;
constexpr Millis SLIDES = 200ms;

void VMiniGameInbox::construct()
{
    _scroller = add<Scroller>();
    // The manager can't drag between the pages; slide() moves them and allows vertical scrolling
    // just for the letter.
    _scroller->scrollingX = _scroller->scrollingY = false;
}

void VMiniGameInbox::addWrite(Ref<Button> button) { _write = put(std::move(button)); }

void VMiniGameInbox::addBack(Ref<Button> button)
{
    _back = put(std::move(button));
    _back->setVisible(false);
    _back->click = [this] { return showList(); };
}

void VMiniGameInbox::addList(Ref<ListOf<MiniGameInboxMessage>> list)
{
    _list = _scroller->put(std::move(list));
    _list->select = [this](const Ref<MiniGameInboxMessage>& chosen) { showMessage(chosen); };
}

void VMiniGameInbox::setup(const Data& data)
{
    data.member.applyTo(_member);
    data.writeFn.applyTo(_write->click);
    data.replyFn.applyTo(_replyFn);
    _list->show(_member->inbox->messages);
}

Promise<> VMiniGameInbox::showMessage(Ref<MiniGameInboxMessage> shown)
{
    shown->isNew = false;
    // The previous letter stays in place until now, so that it remains visible while it slides
    // out.
    if (_message)
        _message->removeFromParent(true);
    _message = _scroller->put(theme->createInboxMessage(*shown));
    _message->setup({ .message = shown, .replyFn = _replyFn });
    // Lays out again at the same size to give the new letter its place and width before it slides
    // in.
    resize(w(), h());
    return slide(true);
}

Promise<> VMiniGameInbox::showList()
{
    // Opening a letter has changed its `isNew`, which its row must now reflect.
    _list->updateItems();
    return slide(false);
}

Promise<> VMiniGameInbox::slide(bool toMessage)
{
    _back->setVisible(toMessage);
    _scroller->scrollingY = toMessage;
    _scroller->update();
    return delayTween(&_scroller->scrollTo(toMessage ? -w() : 0, 0, SLIDES, cubicInOut));
}

void VMiniGameInbox::layOut(Room inner)
{
    ui::place(*_write, inner.takeTop(_write->h(), GAP), HorizontalAlign::Right);
    // The button and gap can take more than the available height, which would leave a negative
    // rest.
    inner.height = std::max(0.0, inner.height);
    _list->resize(inner.width, inner.height);
    auto& content = _scroller->content();
    content.resize(2 * inner.width, inner.height);
    if (_message) {
        _message->setX(inner.width);
        _message->setW(inner.width);
        // The letter's height is valid only after setW(). A letter of 650 in a view of 400 makes
        // the content 650 high, so that it can scroll; the list keeps the 400.
        content.setH(std::max(inner.height, _message->h()));
    }
    fill(*_scroller, inner);
    // A new width moves the right page, so the open letter is brought back into view at its
    // present vertical position.
    if (_back->visible())
        _scroller->scrollTo(-inner.width, content.y());
}

}
