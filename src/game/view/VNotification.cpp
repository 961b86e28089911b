#include "game/view/VNotification.h"

#include "game/G.h"
#include "game/Theme.h"
#include "ui/Button.h"
#include "ui/Image.h"

namespace game {

void VNotification::construct()
{
    Container::construct();
    const auto& background = add<Image>(G::theme().texture("notification_background"));
    const auto label = G::theme().createTextWhite();
    // Round as it is.
    constexpr double MARGIN = 5;
    label->setX(MARGIN);
    label->setWidth(background.width() - 2 * MARGIN);
    label->setHeight(background.height());
    _label = label.get();
    addChild(label);
    _touch = make<TouchListener>(this);
    _touch->click = [this] {
        if (click)
            click();
    };
}

void VNotification::onDispose()
{
    _touch->dispose();
    Container::onDispose();
}

}
