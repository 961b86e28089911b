/*
 * Extends the match menu with a button to leave the national team, placed at the bottom right.
 */
#include "game/worldcup/VWorldCupMenu.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "ui/Button.h"

namespace game {

void VWorldCupMenu::init()
{
    VMatchMenu::init();
    _leave = put(G::theme().createButton(G::lang().t("tournament.action.leave")));
    _leave->setW(Theme::buttonLargeW);
    _leave->setVisible(false);
}

void VWorldCupMenu::setup(const Data& data)
{
    VMatchMenu::setup({ .items = data.items, .helpFn = data.helpFn });
    data.leaveFn.applyTo(_leave->click);
    // The button shows just while it has a click function. A call that gives no leaveFn keeps the
    // former one.
    _leave->setVisible(bool(_leave->click));
    resize(w(), h()); // the place of the tiles depends on their number
}

void VWorldCupMenu::layOut(Room inner)
{
    VMatchMenu::layOut(inner);
    centerItems(inner);
    ui::place(*_leave, inner.takeBottom(_leave->h()), HorizontalAlign::Right);
}

}
