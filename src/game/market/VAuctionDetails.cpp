/*
 * Shows the state of an auction, its highest bidder, the prices and the time left, in rows below
 * each other. construct() builds the rows once, and setup() then fills them for an offer and plans
 * one more update of the state for its end.
 */
#include "game/market/VAuctionDetails.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/market/Offer.h"
#include "game/team/Team.h"
#include "game/view/createLeft.h"
#include "game/view/warn.h"
#include "runtime/Tween.h"
#include "ui/IconLabel.h"

namespace game {

constexpr double WIDTH = 350;

void VAuctionDetails::construct()
{
    Container::construct();
    // Must be added before the rows, since addRow() places each row below the last child.
    const auto state = put(G::theme().createTextWhite());
    state->setWidth(WIDTH);
    _state = state.get();
    _highestBidder = addRow("highestBidder");
    _maxOffer = addRow("maxOffer", _icon);
    _price = addRow("currentOffer", _icon);
    _timer = make<Timer>(
        addRow("time", "icon_time")->label(), _ended.empty() ? G::lang().t("auction.state.finished") : _ended);
    setW(WIDTH);
}

IconLabel* VAuctionDetails::addRow(const std::string& name, const std::string& icon)
{
    auto& theme = G::theme();
    const auto& above = *children().back();
    const auto title = createLeft(theme.textSettingsWhite);
    title->setText(G::lang().t("auction.carac." + name));
    title->setWidth(WIDTH);
    title->setY(above.y() + above.height() + theme.gap);
    const auto value = put(theme.createIconLabelWhite(icon.empty() ? nullptr : theme.texture(icon)));
    // A long club name shrinks to fit beside the title.
    value->label()->setAutoSizeH(false);
    // The value takes the width that the title's text leaves. If that text ends at 120 and the gap
    // is 10, the value starts at 130 and is 220 wide.
    value->setX(title->textBounds().right() + theme.gap);
    value->setW(WIDTH - value->x());
    value->setY(title->y() + half(title->height() - value->h()));
    // Added after the value, so that the next row finds this title as the last child and takes its
    // position from it.
    addChild(title);
    return value.get();
}

void VAuctionDetails::showState(const Offer& offer)
{
    constexpr Color BLUE = 0x0093ff, GREEN = 0x00ff00;
    _state->setText(offer.followed ? G::lang().t("auction.state." + (offer.own ? "own" : offer.state())) : "");
    // The club's own sale comes before a lead, and any other case has the warning colour.
    _state->setColor(offer.own ? BLUE : isSet(offer.valueMax) ? GREEN : WARNING_COLOR);
}

void VAuctionDetails::setup(const Ref<Offer>& shown)
{
    const auto& lang = G::lang();
    const Offer& offer = *shown;
    showState(offer);
    _highestBidder->setText(offer.team ? offer.team->name() : "");
    _highestBidder->label()->setColor(offer.team ? offer.team->color() : WHITE);
    _price->setText(lang.number(offer.value));
    _maxOffer->setText(isSet(offer.valueMax) ? lang.number(offer.valueMax) : "???");
    // Never negative, so an offer that has ended shows no time left, and its state is written once
    // more after 1 ms.
    const auto left = std::max(0.0, offer.relativeTime()) * 1ms;
    _timer->setTime(left);
    // An auction is finished only after its last millisecond.
    _onEnd = delayedCall(life(), left + 1ms, [this, shown] { showState(*shown); });
}

}
