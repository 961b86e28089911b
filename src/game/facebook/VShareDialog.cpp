/*
 * Adds a chat button to the framework's share dialog. It stays disabled until setup() provides an
 * action, and layOut() arranges the row of buttons anew after the base class has done so.
 */
#include "game/facebook/VShareDialog.h"

#include "game/G.h"
#include "game/Theme.h"
#include "ui/Button.h"

namespace game {

void VShareDialog::addChat(Ref<Button> button)
{
    chat = std::move(button);
    chat->setEnabled(false);
    addButton(chat);
}

void VShareDialog::setup(const Data& data)
{
    data.chatFn.applyTo(chat->click);
    chat->setEnabled(bool(chat->click));
}

void VShareDialog::layOut(Room inner)
{
    VMiniGameFacebookShareDialog::layOut(inner);
    // With a width of 410, a gap of 10 and no share button, the other two are 200 wide each.
    const double gap = G::theme().gap;
    // Without a social network, the other buttons fill the row.
    const double narrow = share->visible() ? Theme::buttonSmallW : (inner.width - gap) / 2;
    Room row { { 0, 0, inner.width, buttons->h() } };
    spread(*chat, row.takeLeft(narrow, gap));
    spread(*tweet, row.takeRight(narrow, gap));
    if (share->visible())
        spread(*share, row);
}

}
