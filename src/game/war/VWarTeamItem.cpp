#include "game/war/VWarTeamItem.h"

#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/team/Team.h"
#include "game/war/VWar.h"
#include "ui/Button.h"

namespace game {

void VWarTeamItem::construct()
{
    VTeamItem::construct();
    const auto& lang = G::lang();
    for (auto* const column : { _level, _quality, _fans })
        column->setVisible(true);
    _attacks = addText(HorizontalAlign::Right);
    _attacks->setWidth(columnWidth);
    _defeated = addText(HorizontalAlign::Right);
    _defeated->setWidth(4 * columnWidth + 3 * spacing);
    _swap = addAction(lang.t("war.action.swap"), [this] { return holder<VWar>()->swapFn(_warTeam); });
    _play = addAction(lang.t("war.action.play"), [this] { return holder<VWar>()->challengeFn(team); });
    setHandCursor(true);
}

Ref<Button> VWarTeamItem::addAction(const std::string& text, Action act)
{
    const auto button = put(G::theme().createButtonShort(text));
    button->setW(columnWidth);
    button->setY(half(h() - button->h()));
    button->keepsTaps = true;
    button->click = std::move(act);
    return button;
}

void VWarTeamItem::show(const Ref<WarTeam>& fighter)
{
    _warTeam = fighter;
    setTeam(_warTeam ? _warTeam->team : nullptr);
    for (auto* const column : { _level, _quality, _fans })
        column->setVisible(true);
    _attacks->setVisible(!_warTeam);
    _attacks->setText(G::lang().t("war.tab.matches"));
    for (auto* part : each(_defeated, _swap, _play))
        part->setVisible(false);
    if (_warTeam && team)
        showFighter();
}

void VWarTeamItem::showFighter()
{
    const auto* const page = holder<VWar>();
    const auto war = page ? page->war : nullptr;
    const bool own = team->guild && team->guild->own;
    if (!war)
        return;
    if (war->state == War::STATE_PREPARATION)
        return _swap->setVisible(own && page->canSwap());
    if (war->state != War::STATE_RUNNING)
        return;
    _attacks->setVisible(true);
    _attacks->setText(toText(_warTeam->attacks()) + "/" + toText(C::WAR_MAX_MATCHES()));
    if (!_warTeam->defeated())
        return _play->setVisible(!own && page->canPlay());
    setShade("red", true);
    for (auto* const column : { _level, _quality, _fans })
        column->setVisible(false);
    _defeated->setVisible(true);
    _defeated->setText(G::lang().t("war.state.defeated", { { "team", _warTeam->defeater->name() } }));
}

void VWarTeamItem::setW(double w)
{
    VTeamItem::setW(w);
    unsigned column = 0;
    for (auto* part : each(_attacks, _level, _quality, _fans, _swap))
        part->setX(columnX(column++));
    _play->setX(_swap->x());
    _defeated->setX(columnX(1));
}

}
