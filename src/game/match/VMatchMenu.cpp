/*
 * Builds a page of tiles in three columns, with a help button and the bonus slider at its foot.
 * setup() hands the given data to these parts, and layOut() places them in the room that the page
 * has. When the page is hidden, a bonus that still waits to be saved is sent at once.
 */
#include "game/match/VMatchMenu.h"

#include "game/G.h"
#include "game/Theme.h"
#include "game/match/VMenuItem.h"
#include "runtime/Numbers.h"

namespace game {

constexpr double TILE_HEIGHT = 230, SPACE = 2;
constexpr int COLUMNS = 3;

void VMatchMenu::init()
{
    VPage::init();
    _list = add<ListOf<Boxed<MenuItem>, InfiniteTiledList>>(
        InfiniteContainer::rowsOf<VMenuItem>(), Theme::buttonLargeW, TILE_HEIGHT, SPACE);
    _list->setMask(nullptr);
    _helpButton = put(G::theme().createButtonHelp());
    _bonus = add<VMatchBonus>();
    _bonus->setVisible(false);
}

void VMatchMenu::setup(const Data& data)
{
    data.items.applyTo(_items);
    _list->show(_items);
    data.helpFn.applyTo(_helpButton->click);
    _helpButton->setVisible(bool(_helpButton->click));
    _bonus->setup({ .team = data.team, .matchBonusFn = data.matchBonusFn });
}

void VMatchMenu::cleanup()
{
    VPage::cleanup();
    // Null until init() has run.
    if (_bonus)
        _bonus->cleanup();
}

void VMatchMenu::afterHide()
{
    save();
    VPage::afterHide();
}

void VMatchMenu::layOut(Room inner)
{
    Room foot = inner;
    // takeLeft() cuts the button's strip and a gap off the foot, so that the bonus can start at
    // foot.x, to the right of the button.
    ui::place(*_helpButton, foot.takeLeft(_helpButton->w(), 3 * G::theme().gap).takeBottom(_helpButton->h()));
    _bonus->setPosition(foot.x, inner.bottom() - _bonus->height());
    // Leaves the same margin on the right as on the left, which centres the bonus on the page.
    _bonus->setW(w() - 2 * _bonus->x());
    // Three tiles have only two spaces between them, so the last one is taken off.
    const double tiles = COLUMNS * (Theme::buttonLargeW + SPACE) - SPACE;
    fill(*_list, { inner.x + half(inner.width - tiles), inner.y, tiles, inner.height });
}

void VMatchMenu::centerItems(Room inner)
{
    // Seven tiles need ceil(7 / 3) = 3 rows, which are 3 * 232 - 2 = 694 high. Without the cast
    // the integer division would lose the row that isn't full.
    const double rows = std::ceil(double(_items.size()) / COLUMNS), tiles = rows * (TILE_HEIGHT + SPACE) - SPACE;
    _list->setY(inner.y + half(inner.height - tiles));
}

}
