#include "game/market/VAuctionDetails.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/market/Offer.h"
#include "game/team/Team.h"
#include "game/view/createLeft.h"
#include "ui/IconLabel.h"

namespace game {

constexpr double WIDTH = 350;

void VAuctionDetails::construct()
{
    Container::construct();
    const auto state = put(G::theme().createTextWhite());
    state->setWidth(WIDTH);
    _state = state.get();
    _highestBidder = addRow("highestBidder");
    _maxOffer = addRow("maxOffer", _icon);
    _currentOffer = addRow("currentOffer", _icon);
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
    // A long name shrinks beside its title.
    value->label()->setAutoSizeH(false);
    value->setX(title->textBounds().right() + theme.gap);
    value->setW(WIDTH - value->x());
    value->setY(title->y() + half(title->height() - value->h()));
    addChild(title);
    return value.get();
}

void VAuctionDetails::setup(const Offer& offer)
{
    constexpr Color BLUE = 0x0093ff, GREEN = 0x00ff00, RED = 0xff0000;
    const auto& lang = G::lang();
    const bool leads = isSet(offer.valueMax);
    const auto* const state = offer.own ? "own" : leads ? "winning" : "losing";
    _state->setText(offer.followed ? lang.t(std::string("auction.state.") + state) : "");
    _state->setColor(offer.own ? BLUE : leads ? GREEN : RED);
    _highestBidder->setText(offer.team ? offer.team->name() : "");
    _highestBidder->label()->setColor(offer.team ? offer.team->color() : WHITE);
    _currentOffer->setText(lang.number(offer.value));
    _maxOffer->setText(leads ? lang.number(offer.valueMax) : "???");
    _timer->setTime(std::max(0.0, offer.relativeTime()) * 1ms);
}

}
