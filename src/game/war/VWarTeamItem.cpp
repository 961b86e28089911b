/*
 * Draws one row of the war's club tables, with a button that fits the state of the war. show()
 * first brings the row into a neutral state, then showFighter() adds what depends on the war and
 * the manager's rights, both asked from the VWar page that holds the row. The buttons call the
 * page's swapFn and challengeFn.
 */
#include "game/war/VWarTeamItem.h"

#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/team/Team.h"
#include "game/war/VWar.h"
#include "ui/Button.h"

namespace game {

constexpr double WIDTH = 110;
// The last column is empty, and leaves room for a button.
constexpr Column<Team> COLUMNS[] { VTeamItem::level(WIDTH), VTeamItem::quality(WIDTH), VTeamItem::fans(WIDTH),
    { "", WIDTH, [](const Team&) { return std::string(); } } };

void VWarTeamItem::construct()
{
    VTeamItem::construct();
    const auto& lang = G::lang();
    addColumns(COLUMNS);
    _attacks = addText(HorizontalAlign::Right);
    _attacks->setWidth(WIDTH);
    _defeated = addText(HorizontalAlign::Right);
    // Spans all four columns and the three gaps between them, because the text replaces them once
    // the club is beaten.
    _defeated->setWidth(4 * WIDTH + 3 * spacing);
    // Doesn't wait for the manager's choice: meanwhile the war may be loaded anew, and this row show another club.
    _swap = addAction(lang.t("war.action.swap"), [this] { holder<VWar>()->swapFn(_warTeam); });
    _play = addAction(lang.t("war.action.play"), [this] { return holder<VWar>()->challengeFn(team); });
    setHandCursor(true);
}

Ref<Button> VWarTeamItem::addAction(const std::string& text, Action act)
{
    const auto button = put(G::theme().createButtonShort(text));
    button->setW(WIDTH);
    button->setY(half(h() - button->h()));
    button->keepsTaps = true;
    button->click = std::move(act);
    return button;
}

void VWarTeamItem::show(const Ref<WarTeam>& fighter)
{
    _warTeam = fighter;
    setTeam(_warTeam ? _warTeam->team : nullptr);
    showColumns(COLUMNS, team);
    setColumnsVisible(true);
    // A row without a fighter acts as the heading, and shows the caption of the attacks instead of
    // a number.
    _attacks->setVisible(!_warTeam);
    _attacks->setText(G::lang().t("war.tab.matches"));
    // Hidden each time, as the row may have shown another club or state before.
    for (auto* part : each(_defeated, _swap, _play))
        part->setVisible(false);
    if (_warTeam && team)
        showFighter();
}

void VWarTeamItem::showFighter()
{
    const auto* const page = holder<VWar>();
    const auto war = page ? page->war : nullptr;
    if (!war)
        return;
    const bool own = war->isOurs(_warTeam);
    // Clubs are swapped only during the preparation, and only those of the shown guild.
    if (war->state == War::STATE_PREPARATION)
        return _swap->setVisible(own && page->canSwap());
    if (war->state != War::STATE_RUNNING)
        return;
    _attacks->setVisible(true);
    _attacks->setText(toText(_warTeam->attacksMade()) + "/" + toText(C::WAR_MAX_MATCHES()));
    // Only undefeated clubs of the other side can be attacked. An own club gets no button here.
    if (!_warTeam->defeated())
        return _play->setVisible(!own && page->canPlay());
    setShade("red", true);
    setColumnsVisible(false);
    _defeated->setVisible(true);
    // The defeater needs no check: War::parseMatches() sets it whenever it counts a lost defense.
    _defeated->setText(G::lang().t("war.state.defeated", { { "team", _warTeam->defeater->name() } }));
}

void VWarTeamItem::setW(double w)
{
    VTeamItem::setW(w);
    // The attacks stand left of the first column. They are placed before the name, whose width
    // ends where they begin.
    _attacks->setX(columnX(0) - spacing - WIDTH);
    _name->setW(_attacks->x() - spacing - _name->x());
    _defeated->setX(columnX(0));
    for (const auto& button : { _swap, _play })
        button->setX(columnX(3));
}

}
