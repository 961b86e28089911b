#include "game/view/VNotification.h"

#include "game/G.h"
#include "game/Theme.h"

namespace game {

void VNotification::construct()
{
    Container::construct();
    const auto& background = add<Image>(G::theme().texture("notification_background"));
    const auto label = G::theme().createTextWhite();
    label->setWidth(background.width());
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
