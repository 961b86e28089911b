#include "game/facebook/VShareDialog.h"

#include "game/G.h"
#include "game/Theme.h"
#include "game/market/Auction.h"
#include "ui/Button.h"
#include "ui/Image.h"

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

void VShareDialog::resize(double width, double height)
{
    VMiniGameFacebookShareDialog::resize(width, height);
    const double gap = G::theme().gap;
    // Where there is no social network the others take its room.
    const double narrow = share->visible() ? Theme::buttonSmallW : (innerW() - gap) / 2;
    chat->setW(narrow);
    tweet->setW(narrow);
    share->setW(std::max(innerW() - 2 * (narrow + gap), 0.0));
    chat->setX(0);
    share->setX(narrow + gap);
    tweet->setX(innerW() - narrow);
}

}
