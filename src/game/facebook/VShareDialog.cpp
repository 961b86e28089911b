#include "game/facebook/VShareDialog.h"

#include "game/G.h"
#include "game/Theme.h"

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
    chat->setW(Theme::buttonSmallW);
    tweet->setW(Theme::buttonSmallW);
    share->setW(innerW() - chat->w() - tweet->w() - 2 * gap);
    chat->setX(0);
    share->setX(chat->w() + gap);
    tweet->setX(share->x() + share->w() + gap);
}

}
