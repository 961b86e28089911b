#include "game/match/VMenuItem.h"

#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/Building.h"
#include "game/view/VNotification.h"
#include "runtime/Numbers.h"
#include "ui/ButtonBackground.h"

#include <algorithm>

namespace game {

constexpr double GAP = 10, TITLE_Y = 190, NAME_Y = 169, PICTURE_RISES = 20, LOCKED_ALPHA = 0.5;

void VMenuItem::construct()
{
    InfiniteContainerItemButton::construct();
    auto& theme = G::theme();
    const auto tile
        = make<ButtonBackgroundImage>(theme.texture("menu_tile_up", "misc"), theme.texture("menu_tile_down", "misc"));
    tile->scale9Grid = theme.mediumBlackUpTexture.scale9Grid;
    addBackground(tile);
    _img = &add<Image>();
    _img->setTouchable(false);
    addLabel(theme.createTextWhite());
    _name = put(theme.createTextWhiteSmall());
    _name->setY(NAME_Y);
    _notification = &add<VNotification>();
    _notification->setVisible(false);
    _timer = make<Timer>(label());
    _timer->signalComplete.listen(life(), [this] { _name->setVisible(false); });
    _timer->formatter = [](Millis time) { return Building::timeString(time / 1ms); };
}

void VMenuItem::show(const Ref<Item>& item)
{
    const MenuItem& data = item->value;
    click = data.clickFn;
    setEnabled(bool(click));
    _img->setAlpha(click ? 1 : LOCKED_ALPHA);
    _img->setTexture(G::theme().texture(data.icon, "misc"));
    _img->readjustSize();
    _img->centerPivot();
    _name->setText(data.text);
    const Millis left(std::max(data.endTime - TimeUtils::now(), 0.0));
    _name->setVisible(left > 0ms);
    _timer->finalText = data.text;
    _timer->setTime(left);
    _notification->setVisible(data.notification != 0);
    _notification->label().setText(G::lang().number(data.notification));
    placeNotification();
}

void VMenuItem::placeNotification()
{
    _notification->setX(label()->x() + label()->textBounds().x - _notification->width() - GAP);
}

void VMenuItem::setW(double w)
{
    InfiniteContainerItemButton::setW(w);
    _img->setX(half(w));
    _name->setWidth(w);
    placeNotification();
}

void VMenuItem::setH(double h)
{
    InfiniteContainerItemButton::setH(h);
    _img->setY(half(h) - PICTURE_RISES);
    label()->setY(TITLE_Y);
    _notification->setY(label()->y() + half(label()->height() - _notification->height()));
}

}
