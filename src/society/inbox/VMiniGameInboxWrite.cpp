/*
 * Edits a letter in a scrolling column of recipients, title and text. Recipients are written to
 * the message as soon as they are chosen or removed, whereas title and text are copied into it by
 * send(). Changes to the recipients trigger a new layout, because their buttons wrap into rows and
 * the text area takes the height that is left.
 */
#include "society/inbox/VMiniGameInboxWrite.h"

#include "ui/Button.h"

#include <algorithm>

namespace society {

constexpr double FIELDS_GAP = 10, RECIPIENTS_GAP = 4, LEAST_TEXT = 100;

void VMiniGameInboxWrite::construct()
{
    _scroller = add<Scroller>();
    _scroller->scrollingX = false;
}

void VMiniGameInboxWrite::addRecipientInput(Ref<Input> input)
{
    _recipientInput = _scroller->put(std::move(input));
    _recipients = _scroller->add<Container>();
}

void VMiniGameInboxWrite::addAutoComplete(Ref<InputAutoComplete> complete)
{
    _autoComplete = std::move(complete);
    // Needs the recipient input, so the theme must call addRecipientInput() first.
    _autoComplete->attachTo(*_recipientInput, this);
    _autoComplete->onSelected<Recipient>(life(), [this](const Ref<Recipient>& chosen) { addRecipient(chosen); });
}

void VMiniGameInboxWrite::addSend(Ref<Button> button)
{
    _send = _scroller->put(std::move(button));
    _send->click = [this] { return send(); };
}

void VMiniGameInboxWrite::setup(const Data& data)
{
    std::vector<Ref<Recipient>> eligible;
    data.eligible.applyTo(eligible);
    data.message.applyTo(_message);
    data.sendFn.applyTo(_sendFn);
    // When the list is not given, the earlier suggestions stay, rather than being replaced by the
    // empty local list.
    if (data.eligible.isGiven())
        _autoComplete->offer(eligible, &Recipient::name);
    // The buttons are rebuilt from the message, so a repeated setup() doesn't show them twice.
    _recipients->removeChildren(0, -1, true);
    for (const auto& recipient : _message->to)
        addButton(recipient);
    _titleInput->setText(_message->title());
    _messageTextarea->setText(_message->text());
    resize(w(), h());
}

void VMiniGameInboxWrite::addRecipient(const Ref<Recipient>& recipient)
{
    // Clears the typed name even if the recipient is already in the letter, so that the next one
    // can be entered.
    _recipientInput->setText("");
    if (_message->hasRecipient(recipient->id))
        return;
    _message->to.push_back(recipient);
    addButton(recipient);
    resize(w(), h());
}

// Adds a button that removes the recipient when it is clicked.
void VMiniGameInboxWrite::addButton(const Ref<Recipient>& recipient)
{
    const auto button = _recipients->put(theme->createInboxRecipient(*recipient));
    button->click = [this, recipient, pressed = button.get()] {
        std::erase(_message->to, recipient);
        pressed->removeFromParent(true);
        resize(w(), h());
    };
}

Promise<> VMiniGameInboxWrite::send()
{
    _message->setTitle(_titleInput->text());
    _message->setText(_messageTextarea->text());
    // The returned promise lets the button wait for the sending; without one from the callback it
    // is done at once.
    return _sendFn(_message).value_or(resolvedWith());
}

void VMiniGameInboxWrite::layOut(Room inner)
{
    // The order matters: the width decides how the buttons wrap, and the wrapped rows decide the
    // height that the column needs below.
    _recipients->setW(inner.width);
    LayoutFloat flow(*_recipients, RECIPIENTS_GAP);
    flow.update();
    _recipients->setH(flow.childrenHeight());
    _recipients->setVisible(!_recipients->children().empty());
    for (const auto& field : { _recipientInput, _titleInput, Ref<Input>(_messageTextarea) })
        field->setW(inner.width);
    LayoutVertical column(_scroller->content(), FIELDS_GAP);
    // This first pass measures the column with the text area's present height, which is then taken
    // out of the sum. With a height of 500, a column of 350 and a text area of 100, the area grows
    // to 250 and the column fills the 500.
    column.update();
    // The text area fills the remaining height, so that the send button is visible.
    const double room = _messageTextarea->h() + inner.height - column.childrenHeight();
    // If the other fields leave too little room, the area keeps its minimum, and the column
    // becomes higher than the view and scrolls.
    _messageTextarea->setH(std::max(LEAST_TEXT, room));
    // The new height shifts whatever is below the text area, so the column is laid out again.
    column.update(true);
    fill(*_scroller, inner);
}

}
