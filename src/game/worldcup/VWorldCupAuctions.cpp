/*
 * Shows either the list of auctions, the rewards of the cup, or a text and a globe if there are no
 * auctions. showRewards() makes that choice from its argument and from whether the list is empty,
 * so it has to run again when the auctions change, as setup() does. Data that a call to setup()
 * leaves out keeps its former value.
 */
#include "game/worldcup/VWorldCupAuctions.h"

#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/market/VOffersList.h"
#include "game/team/Team.h"
#include "game/view/VHeaderCurrency.h"
#include "game/view/createLeft.h"
#include "game/view/placeInside.h"
#include "game/worldcup/VWorldCupAuctionItem.h"

#include <algorithm>

namespace game {

void VWorldCupAuctions::init()
{
    VPage::init();
    auto& theme = G::theme();
    _description = put(createLeft(theme.textSettingsWhiteSmall));
    _description->setText(G::lang().t("worldcup.description"));
    _points = add<VHeaderCurrency>("recruiterPoints");

    _list = add<VOffersList<WorldCupAuction>>(InfiniteContainer::rowsOf<VWorldCupAuctionItem>());
    _globe = &add<Image>(theme.texture("menu_worldcup", "misc"));
    _over = put(theme.createTextWhite());
    _over->setAutoSizeV(true);
    _over->setText(G::lang().t("worldcup.over"));
    _rewards = add<VHCupRewards>();

    _help = put(theme.createButtonHelp());
    _hoursLeft = put(createLeft(theme.textSettingsWhiteSmall));
    _switch = put(theme.createButton(G::lang().t("auction.title")));
    _switch->setW(Theme::buttonMediumW);
    _switch->click = [this] { showRewards(!_rewards->visible()); };
    showHoursLeft();
    showRewards(false);
    // With no auctions yet, showRewards(false) has just turned on the text for an empty list. It
    // is hidden again, so that it doesn't appear before setup() has run.
    showNoAuctions(false);
}

void VWorldCupAuctions::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.auctions.applyTo(_auctions);
    data.selectFn.applyTo(_list->select);
    data.playerFn.applyTo(_rewards->selectPlayerFn);
    data.recruiterPointsFn.applyTo(_points->click);
    data.helpFn.applyTo(_help->click);
    data.lastTime.applyTo(_lastTime);
    showHoursLeft();
    if (data.rewards.isGiven())
        _rewards->show(data.rewards.value());
    // Without new rewards, the rewards stay open if they were. _auctions must be up to date by
    // now, as the choice between list and text depends on it.
    showRewards(_rewards->visible() && !data.rewards.isGiven());
    _points->watch(_team);
    _list->refill(_auctions);
}

void VWorldCupAuctions::showHoursLeft()
{
    // The order of the arguments matters: while _lastTime is NAN, std::max returns its first
    // argument, 0, and the text is hidden. With exactly 5 hours left, "h" is 5 and "within" is 6.
    const double hours = std::max(0.0, (_lastTime - TimeUtils::now()) / C::HOUR);
    _hoursLeft->setVisible(hours > 0);
    _hoursLeft->setText(
        G::lang().t("worldcup.hoursRemaining", { { "h", toInt(hours) }, { "within", toInt(hours) + 1 } }));
}

void VWorldCupAuctions::showRewards(bool shown)
{
    _rewards->setVisible(shown);
    _list->setVisible(!shown && !_auctions.empty());
    showNoAuctions(!shown && _auctions.empty());
    _switch->setTextLabel(G::lang().t(shown ? "auction.title" : "league.rewards.title"));
}

// Shows or hides the text that replaces the list when there are no auctions.
void VWorldCupAuctions::showNoAuctions(bool shown)
{
    _globe->setVisible(shown);
    _over->setVisible(shown);
    _description->setVisible(!shown);
}

void VWorldCupAuctions::cleanup()
{
    VPage::cleanup();
    showNoAuctions(false);
}

void VWorldCupAuctions::layOut(Room inner)
{
    const double gap = G::theme().gap;
    Room top = inner.takeTop(_points->h(), gap);
    ui::place(*_points, top.takeRight(_points->w(), gap));
    spread(*_description, top);
    Room foot = inner.takeBottom(_switch->h(), gap);
    ui::place(*_help, foot.takeLeft(_help->w(), gap));
    ui::place(*_switch, foot.takeRight(_switch->w(), gap));
    spread(*_hoursLeft, foot);
    // The list and the rewards get the same room, since they never show together.
    fill(*_list, inner);
    fill(*_rewards, inner);
    inner.takeBottom(2 * gap);
    // The width comes first, because the text fits its own height to it and that height is used
    // next.
    _over->setWidth(inner.width);
    ui::place(*_over, inner.takeBottom(_over->height(), 2 * gap));
    placeInside(*_globe, inner, GROWN);
}

}
