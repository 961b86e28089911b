#include "game/view/VNotification.h"

#include "game/G.h"
#include "game/Theme.h"
#include "ui/Image.h"

namespace game {

void VNotification::construct()
{
    Container::construct();
    const auto& background = add<Image>(G::theme().texture("notification_background"));
    _label = put(G::theme().createTextWhite()).get();
    // The bubble is round, so the text needs a margin at both sides.
    constexpr double MARGIN = 5;
    _label->setX(MARGIN);
    _label->setSize(background.width() - 2 * MARGIN, background.height());
    _touch = make<TouchListener>(this);
    _touch->click = [this] { click(); };
}

void VNotification::onDispose()
{
    _touch->dispose();
    Container::onDispose();
}

}
