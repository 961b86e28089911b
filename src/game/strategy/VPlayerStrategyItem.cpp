/*
 * Builds the tile's parts once and then refills the same parts for each player that show receives.
 * Heights and widths are laid out apart: setH leads to alignMiddle, setW to alignRight. The
 * background picture holds the size of the tile, and both layouts read it back through w and h.
 */
#include "game/strategy/VPlayerStrategyItem.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/player/VPlayerItem.h"
#include "game/player/VPlayerPost.h"
#include "game/view/createLeft.h"
#include "ui/IconLabel.h"

namespace game {

constexpr double WIDTH = 160, PADDING = 10, ENERGY_GAP = 5;
constexpr int ICON_GAP = -3; // the icons have room around them, and 100% needs some
// Heights above the middle of the card, where the figures begin.
constexpr double NAME_RISE = 20, CARD_RISE = 14;

void VPlayerStrategyItem::construct()
{
    InfiniteContainerItem::construct();
    auto& theme = G::theme();
    _background = &add<Image>(theme.flatTexture);
    _background->setWidth(WIDTH);
    _post = &add<VPlayerPost>();
    _post->setX(PADDING);

    const double x = _post->x() + _post->width() + half(PADDING);
    _name = put(createLeft(theme.textSettingsWhiteSmall));
    _name->setX(x);
    const auto addFigure = [&](const char* icon) {
        const auto figure = put(theme.createIconLabelWhiteSmall(theme.texture(icon)));
        figure->setX(x);
        figure->gap = ICON_GAP;
        return figure;
    };
    _quality = addFigure("icon_small_quality");
    _energy = addFigure("icon_small_energy");
    _card = &add<Image>(theme.texture("icon_card_red"));
    _card->alignPivot();
    // Comes after all parts are added, since show writes to each of them.
    show(nullptr);
    alignMiddle();
}

void VPlayerStrategyItem::show(const Ref<Player>& player)
{
    _player = player;
    const bool injured = _player && _player->injured();
    _name->setText(_player ? _player->title() : "");
    _post->setPost(_player ? _player->post : "");
    _quality->setText(_player ? VPlayerItem::qualityText(*_player) : "");
    _energy->setText(_player ? VPlayerItem::energyText(*_player) : "");
    // Set on each call, because the tile may have shown an injured player before.
    _energy->iconImage()->setTexture(G::theme().texture(injured ? "icon_small_injury" : "icon_small_energy"));
    _card->setVisible(_player && _player->card > 0);
    // 1 is yellow, and anything higher is red.
    if (_card->visible())
        _card->setTexture(G::theme().texture(_player->card == 1 ? "icon_card_yellow" : "icon_card_red"));
    // The new energy text may have another width, and its right end has to stay in place.
    alignRight();
}

double VPlayerStrategyItem::w() const { return _background->width(); }
double VPlayerStrategyItem::h() const { return _background->height(); }

void VPlayerStrategyItem::setH(double h)
{
    InfiniteContainerItem::setH(h);
    // Must come before alignMiddle, which reads this height through h.
    _background->setHeight(h);
    alignMiddle();
}

void VPlayerStrategyItem::alignMiddle()
{
    const double middle = half(h());
    _post->setY(half(h() - _post->height()));
    _name->setY(middle - NAME_RISE);
    _quality->setY(middle);
    _energy->setY(middle);
    _card->setY(middle - CARD_RISE);
}

void VPlayerStrategyItem::setW(double w)
{
    InfiniteContainerItem::setW(w);
    _background->setWidth(w);
    alignRight();
}

void VPlayerStrategyItem::alignRight()
{
    _name->setWidth(w() - PADDING - _name->x());
    _card->setX(w() - PADDING);
    // Placed from its right end: in a tile 160 wide, a figure 40 wide starts at 115 and leaves 5
    // free.
    _energy->setX(w() - _energy->w() - ENERGY_GAP);
}

DisplayObject* VPlayerStrategyItem::hitTest(Point point)
{
    // A touch on a text or icon counts as one on the tile, so a search for tiles finds it.
    return InfiniteContainerItem::hitTest(point) ? this : nullptr;
}

}
