#include "game/match/VMatchMenu.h"

#include "game/G.h"
#include "game/Theme.h"
#include "runtime/Numbers.h"

namespace game {

constexpr double TILE_HEIGHT = 230, SPACE = 2;
constexpr int COLUMNS = 3;

void VMatchMenu::init()
{
    VPage::init();
    title->setVisible(false);
    _list = make<InfiniteTiledList>(InfiniteContainer::rowsOf<VMenuItem>(), Theme::buttonLargeW, TILE_HEIGHT, SPACE);
    _list->setMask(nullptr);
    addChild(_list);
    _helpButton = G::theme().createButtonHelp();
    addChild(_helpButton);
    _bonus = make<VMatchBonus>();
    _bonus->setVisible(false);
    addChild(_bonus);
}

void VMatchMenu::setup(const Data& data)
{
    data.items.applyTo(_items);
    _list->setItems(_items | std::views::transform(VMenuItem::itemOf));
    data.helpFn.applyTo(_helpButton->click);
    _helpButton->setVisible(bool(_helpButton->click));
    _bonus->setup({ .team = data.team, .matchBonusFn = data.matchBonusFn });
}

void VMatchMenu::centerItems()
{
    const double rows = std::ceil(double(_items.size()) / COLUMNS), tiles = rows * (TILE_HEIGHT + SPACE) - SPACE;
    _list->setY(innerT() + half(innerH() - tiles));
}

void VMatchMenu::cleanup()
{
    VPage::cleanup();
    if (_bonus)
        _bonus->cleanup();
}

void VMatchMenu::resize(double width, double height)
{
    VPage::resize(width, height);
    if (!_list)
        return;
    const double listWidth = COLUMNS * Theme::buttonLargeW + (COLUMNS - 1) * SPACE;
    _list->setX(innerL() + half(innerW() - listWidth));
    _list->setY(innerT());
    _list->resize(listWidth, innerH());
    _helpButton->setX(innerL());
    _helpButton->setY(innerB() - _helpButton->h());
    _bonus->setX(_helpButton->x() + _helpButton->w() + 3 * G::theme().gap);
    _bonus->setY(innerB() - _bonus->height());
    _bonus->setW(width - 2 * _bonus->x());
}

}
