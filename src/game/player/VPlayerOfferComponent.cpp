/*
 * Shows one of two panels, depending on whether an auction is set: a description with buttons to
 * dismiss or sell the player, or the controls to bid. setup() passes the callbacks on and calls
 * update(), which sets what is visible and hands the auction to its parts. Each update() ends with
 * layOut(), because the space in the middle depends on the panel that is shown.
 */
#include "game/player/VPlayerOfferComponent.h"

#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/market/VAuctionDetails.h"
#include "game/market/VBid.h"
#include "game/team/Team.h"
#include "game/view/VHeaderCurrency.h"
#include "game/view/placeInside.h"

namespace game {

constexpr double SMALLEST_STEP = 10;

void VPlayerOfferComponent::construct()
{
    Container::construct();
    auto& theme = G::theme();
    _stock = add<VHeaderCurrency>("recruiterPoints");
    _picture = add<Image>(theme.texture("bank_recruitor_1", "misc"));
    _details = add<VAuctionDetails>();
    _bid = add<VBid>("recruiterPoints", SMALLEST_STEP);

    _description = put(theme.createTextWhite());
    _description->setAutoSizeV(true);
    _delete = put(theme.createButton(G::lang().t("auction.action.delete")));
    _sell = put(theme.createButtonMain(G::lang().t("auction.action.sell")));
    _sell->label()->setSettings(theme.textSettingsDefault.aligned(HorizontalAlign::Left));
    _sell->addTag(theme.createIconLabelBlack(theme.texture("icon_recruiterPoints")));
    // _sellFn is read at the tap, since setup() sets it after this.
    _sell->click = [this] { return _sellFn(0); };
}

void VPlayerOfferComponent::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.auction.applyTo(_auction);
    data.addRecruiterPointsFn.applyTo(_stock->click);
    data.bidFn.applyTo(_bid->bidFn);
    data.deleteFn.applyTo(_delete->click);
    data.sellFn.applyTo(_sellFn);
    // The tag shows the cost as a negative number. The rate is the percentage that remains after
    // the commission: a commission of 0.05 would give 100 * 0.95 = 95.
    if (data.sellPrice.isGiven()) {
        const double cost = data.sellPrice.value();
        _sell->setTextTag(G::lang().number(-cost));
        _description->setText(G::lang().t("auction.action.sell.description",
            Value::record({ { "cost", cost }, { "rate", nearest(100 * (1 - C::AUCTIONS_COMMISSION())) } })));
    }

    _stock->watch(_team);
    // A signal calls update() without a price, so the bid proposed to setup() isn't passed to the
    // controls again.
    _onAuction = _auction ? _auction->signalUpdated.listen(life(), [this] { update(); }) : Handle();
    update(data.price);
}

void VPlayerOfferComponent::cleanup()
{
    Container::cleanup();
    _bid->cleanup();
    _onAuction.end();
}

void VPlayerOfferComponent::update(const IfGiven<double>& price)
{
    const bool sells = !_auction;
    for (auto* part : each(_description, _delete, _sell))
        part->setVisible(sells);
    _bid->setVisible(!sells);
    // The test of `sells` must come first, since _auction is null for a sale. The picture takes
    // the place of the details whenever these are hidden.
    _details->setVisible(!sells && (_auction->team || _auction->own));
    _picture->setVisible(!_details->visible());
    if (!sells) {
        _details->setup(_auction);
        // The manager can't bid at his own auction, so the controls are disabled there.
        _bid->setup({ .offer = _auction, .team = _team, .enabled = !_auction->own, .price = price });
    }
    layOut();
}

void VPlayerOfferComponent::resize(double width, double height)
{
    Container::resize(width, height);
    layOut();
}

void VPlayerOfferComponent::layOut()
{
    const double gap = G::theme().gap;
    _stock->setX(half(w() - _stock->w()));
    _bid->setW(w());
    _bid->setY(h() - _bid->h());

    const double buttonW = half(w() - gap);
    _sell->setX(buttonW + gap);
    for (const auto& button : { _delete, _sell }) {
        button->setW(buttonW);
        button->setY(h() - button->h());
    }
    // The width comes first, because the text adapts its height to it, and that height decides how
    // far above the buttons it starts.
    _description->setWidth(w());
    _description->setY(_sell->y() - 2 * gap - _description->height());

    const double top = _stock->h() + gap;
    // Ends above the bid controls at an auction, or else above the description. The picture and
    // the details can share this space, as just one of them is visible.
    const Rectangle middle { 0, top, w(), (_auction ? _bid->y() : _description->y()) - gap - top };
    placeInside(*_picture, middle, GROWN);
    placeInside(*_details, middle);
}

}
