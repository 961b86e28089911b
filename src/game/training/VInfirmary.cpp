/*
 * Fills and lays out a page of players to heal, with the average energy they regain, the stock of
 * heals and a button priced for the marked ones. setup() stores the callbacks and the team and
 * then calls show(), which refills the list and the marks. It writes to widgets made by init(), so
 * init() has to come first.
 */
#include "game/training/VInfirmary.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/team/Team.h"
#include "game/training/VPlayerInfirmaryItem.h"
#include "game/view/VHeaderCurrency.h"
#include "ui/ButtonToggle.h"

namespace game {

VInfirmary::VInfirmary()
    : VPlayerSelectPage(VPlayerInfirmaryItem::isTreatable)
{
}

void VInfirmary::init()
{
    VPage::init();
    auto& theme = G::theme();
    title->setText(G::lang().t("infirmary.title"));
    _recovery = put(theme.createIconLabelWhite(theme.texture("icon_energy")));
    _recovery->setHorizontalAlign(HorizontalAlign::Left);
    _recovery->setIconAlign(HorizontalAlign::Left);
    _stock = add<VHeaderCurrency>("heals");
    addList(theme.createTableOf<VPlayerInfirmaryItem>());

    _heal = put(theme.createButtonMain(G::lang().t("infirmary.action.fullHeal")));
    _heal->addTag(theme.createIconLabelBlack(theme.texture("icon_heals")));
    _heal->setW(Theme::buttonLargeW);
    // The marked players are read at the tap, so later changes to the marks count.
    _heal->click = [this] { return _healAllFn(team()->selectedPlayers()); };
}

void VInfirmary::setup(const Data& data)
{
    data.addHealsFn.applyTo(_stock->click);
    data.selectPlayerFn.applyTo(_selectPlayerFn);
    data.healAllFn.applyTo(_healAllFn);
    setTeam(data.team);
    _stock->watch(team());
    show();
}

void VInfirmary::show()
{
    // Without a team there is nothing to average or list, so the page stays as it is.
    if (!team())
        return;
    const auto& lang = G::lang();
    _recovery->setText(
        LangUtils::label(lang, "team.carac.energySpeed", VPlayerItem::perHour(team()->avgEnergyPerHour())));
    _players->refill(team()->players);
    showMarks();
}

void VInfirmary::onMarked()
{
    // One sum drives both tag and button: at 3 the button shows 3 and can be pressed; at 0 the tag
    // vanishes and the button is disabled.
    const int heals = Team::neededHeals(team()->selectedPlayers());
    _heal->setTextTag(G::lang().number(heals));
    _heal->tag()->setVisible(heals > 0);
    _heal->setEnabled(heals > 0);
}

void VInfirmary::layOut(Room inner)
{
    // Each take shrinks `inner`, so the list has to come last to get the space between the two
    // bars.
    const double gap = G::theme().gap;
    Room top = inner.takeTop(_stock->h(), gap);
    ui::place(*_stock, top, HorizontalAlign::Right);
    ui::place(*_recovery, top);
    Room foot = inner.takeBottom(_heal->h(), gap);
    ui::place(*_heal, foot, HorizontalAlign::Right);
    ui::place(*_selectAll, foot);
    fill(*_players, inner);
}

}
