/*
 * Shows a chat room in a list of reusable rows and posts what the manager types. The theme adds
 * the input and the button, then setup() supplies the room and the posting function, and
 * watchChat() ties the list to the room's signals. A posted text gets no row here; rows come only
 * from the room's items.
 */
#include "society/chat/VMiniGameChat.h"

#include "runtime/display/Keyboard.h"
#include "ui/Button.h"
#include "ui/animations/OnceAnimationShake.h"

#include <algorithm>

namespace society {

constexpr double ROWS_SPACING = 20;
constexpr Millis SCROLLS = 500ms;

void VMiniGameChat::construct()
{
    _list = add<ListOf<MiniGameChatItem, InfiniteDynamicListInverted>>(
        InfiniteDynamicList::poolsOf<MiniGameChatItem>([this](const auto& item) { return poolOf(item); }),
        ROWS_SPACING);
}

InfiniteDynamicList::Pool* VMiniGameChat::poolOf(const MiniGameChatItem& item)
{
    // A row is reused only among items with the same factory. Each pool has its own allocation, so
    // the returned pointer stays valid when the vector grows.
    const auto& factory = theme->getChatItemFactory(item);
    auto found = std::ranges::find(_pools, factory, [](const auto& pool) { return pool.first; });
    if (found == _pools.end())
        found = _pools.emplace(found, factory, std::make_unique<Pool>(factory));
    return found->second.get();
}

void VMiniGameChat::addInput(Ref<Input> i)
{
    _input = put(std::move(i));
    _input->signalKeyUp.listen(life(), [this](const KeyEvent& event) {
        if (event.code == Key::ENTER)
            onSubmit();
    });
}

void VMiniGameChat::addSubmit(Ref<Button> s)
{
    _submit = put(std::move(s));
    _submit->click = [this] { onSubmit(); };
}

void VMiniGameChat::setup(const Data& data)
{
    data.chat.applyTo(_chat);
    data.postFn.applyTo(_postFn);
    _list->show(_chat->items);
    _list->tail();
    watchChat();
}

void VMiniGameChat::watchChat()
{
    using Item = Ref<MiniGameChatItem>;
    // setup() can run again. With the listeners of the last run still in place, a new item in the
    // same room would be listed twice.
    _room.end();
    _chat->signalItemAdded.listen(_room, [this](const Item& item) {
        _list->addItem(item);
        _list->tail(SCROLLS);
    });
    _chat->signalItemRemoved.listen(_room, [this](const Item& item) { _list->removeItem(item); });
    _chat->signalItemUpdated.listen(_room, [this](const Item& item) { _list->updateItem(item); });
}

void VMiniGameChat::cleanup()
{
    _room.end();
    VMiniGameView::cleanup();
}

// Posts the text. If that fails, the text returns to the input.
void VMiniGameChat::onSubmit()
{
    if (!_postFn || _posting)
        return;
    _posting = true;
    const auto text = _input->text();
    _input->setText("");
    _postFn(text)
        .value_or(resolvedWith())
        .then(
            life(), [this] { _posting = false; },
            [this, text](const Failure&) {
                _posting = false;
                _input->setText(text);
                make<OnceAnimationShake>(_input)->play();
            });
}

void VMiniGameChat::layOut(Room inner)
{
    // The order decides who gets what. In a room of 400 by 600, with a button of 80 by 50 and gaps
    // of 10, the input gets 310 by 50 and the list 400 by 540.
    Room line = inner.takeBottom(_submit->h(), spacing.gapV);
    ui::place(*_submit, line.takeRight(_submit->w(), spacing.gapH));
    fill(*_input, line);
    fill(*_list, inner);
    // A new height shifts the end of the list, so it returns to the newest item.
    _list->tail();
}

}
