/*
 * Runs the inbox page. setup() stores what it is given, and update() refills the list and then
 * adapts the mailbox picture and the button that marks everything as read. A tap on a message
 * marks it as read on the page before the caller's function gets it.
 */
#include "game/inbox/VMessages.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/inbox/Message.h"
#include "game/view/placeInside.h"
#include "ui/Button.h"

#include <algorithm>

namespace game {

constexpr double SMALLEST_MAILBOX = 100;

void VMessages::init()
{
    VPage::init();
    auto& theme = G::theme();
    _mailbox = add<Image>(theme.texture("mailbox", "misc"));
    _none = put(theme.createTextWhite());
    _none->setText(G::lang().t("message.none"));
    _list = add<ListOf<Message, InfiniteDynamicList>>(InfiniteDynamicList::only(_rows));
    // The flag has to change first, because both the redrawn row and enableReadAll() read it.
    _list->select = [this](const Ref<Message>& message) {
        message->read = true;
        _list->updateItem(message);
        enableReadAll();
        _selectFn(message);
    };
    _readAll = put(theme.createButtonMain(G::lang().t("message.action.markAllAsRead")));
    _readAll->setW(Theme::buttonLargeW);
    // Gives the page the same empty state before the first visit as after a later one.
    cleanup();
}

void VMessages::setup(const Data& data)
{
    data.messages.applyTo(_messages);
    data.selectFn.applyTo(_selectFn);
    data.readAllFn.applyTo(_readAll->click);
    update();
}

void VMessages::update()
{
    _none->setVisible(_messages.empty());
    _list->refill(_messages);
    fitMailbox();
    enableReadAll();
}

void VMessages::cleanup()
{
    VPage::cleanup();
    _list->show({});
    // Until the letters are loaded, nobody knows whether there are any.
    _none->setVisible(false);
    _readAll->setEnabled(false);
}

void VMessages::enableReadAll()
{
    // Without messages any_of() is false, so the button is disabled for an empty inbox, too.
    _readAll->setEnabled(std::ranges::any_of(_messages, [](const auto& message) { return !message->read; }));
}

// The mailbox fills the space below the messages.
void VMessages::fitMailbox()
{
    double room = _list->h() - _none->height();
    // No row is lower than listItemHeight, so the rows before the last one give a lower bound. If
    // that height were 60 and the room 500, the last of ten rows would start at 540 or below, and
    // no room is left.
    if (const int last = _list->count() - 1; last >= 0)
        // Avoids measuring a long list.
        room = last * Theme::listItemHeight > room ? 0 : _list->h() - _list->getItemY(last) - _list->getItemH(last);
    const double gap = G::theme().gap;
    _mailbox->setVisible(room >= SMALLEST_MAILBOX);
    placeInside(*_mailbox, { _list->x(), _list->y() + _list->h() - room + gap, _list->w(), room - gap });
}

void VMessages::layOut(Room inner)
{
    // Each take shrinks `inner`, so the button gets its strip before the list fills the rest. The
    // mailbox comes last, as it is measured against the list and the text.
    ui::place(*_readAll, inner.takeBottom(_readAll->h(), G::theme().gap), HorizontalAlign::Right);
    fill(*_list, inner);
    spread(*_none, inner.takeTop(_none->height()));
    fitMailbox();
}

}
