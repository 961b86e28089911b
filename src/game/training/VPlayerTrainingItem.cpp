#include "game/training/VPlayerTrainingItem.h"

#include "game/G.h"
#include "game/Theme.h"
#include "ui/IconLabel.h"

namespace game {

void VPlayerTrainingItem::construct()
{
    VPlayerSelectItem::construct();
    _energy->setVisible(true);
    _points = addIconLabel("icon_training");
    _points->setW(columnWidth);
    _progress = put(G::theme().createProgressBarTraining());
    _icon = &add<Image>(G::theme().texture("icon_training"));
    _progress->setW(columnWidth - half(_icon->width()));
    _progress->setY(half(h() - _progress->height()));
    _icon->setY(half(h() - _icon->height()));
}

void VPlayerTrainingItem::show(const Ref<Player>& shown)
{
    VPlayerSelectItem::show(shown);
    const double points = std::isnan(player->training) ? 0 : std::floor(player->training);
    _points->setVisible(points >= 1);
    _points->setText("+" + toText(points));
    _progress->setVisible(points < 1);
    _icon->setVisible(points < 1);
    _progress->setProgress(points < 1 && !std::isnan(player->training) ? player->training : 0);
}

void VPlayerTrainingItem::setW(double w)
{
    VPlayerSelectItem::setW(w);
    _energy->setX(columnX(0));
    _points->setX(columnX(1));
    _progress->setX(columnX(1));
    _icon->setX(columnX(1) + columnWidth - _icon->width());
}

}
