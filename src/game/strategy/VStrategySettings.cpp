/*
 * Shows a game plan's settings as a list above two buttons. Each change in a row reaches the owner
 * through changedFn, while the buttons pass on the plan from the last show.
 */
#include "game/strategy/VStrategySettings.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/strategy/VStrategyCarac.h"
#include "ui/Button.h"

namespace game {

void VStrategySettings::construct()
{
    Container::construct();
    auto& theme = G::theme();
    _caracs = put(theme.createListOf<VStrategyCarac>());
    _caracs->signalClick.listen(life(), [this] { changedFn(); });
    _delete = put(theme.createButton(G::lang().t("strategy.action.delete")));
    _delete->setW(Theme::buttonSmallW);
    _delete->click = [this] { deleteFn(_group); };
    _reset = put(theme.createButton(G::lang().t("strategy.action.reset")));
    _reset->setW(Theme::buttonMediumW);
    _reset->click = [this] { resetFn(_group); };
}

void VStrategySettings::show(Ref<StrategyGroup> group, bool canDelete)
{
    // Compared before _group is overwritten. The same object is needed, so a copy of the plan
    // counts as another plan and is shown afresh.
    const bool isSame = group == _group;
    _group = std::move(group);
    isSame ? _caracs->refill(_group->caracs()) : _caracs->show(_group->caracs());
    _delete->setEnabled(canDelete);
    _reset->setEnabled(_group->editable);
}

void VStrategySettings::resize(double width, double height)
{
    Container::resize(width, height);
    // With a height of 400, buttons of 40 and a gap of 10, the buttons start at 360 and the list
    // gets 350.
    const double foot = height - _reset->h();
    _caracs->resize(width, foot - G::theme().gap);
    _delete->setY(foot);
    _reset->setPosition(width - _reset->w(), foot);
}

}
