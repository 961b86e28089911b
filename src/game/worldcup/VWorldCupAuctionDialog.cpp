/*
 * Shows one auction with the manager's balance, the nation, the auction's details and the controls
 * for a bid. init() builds the parts and setup() fills them. setup() keeps what earlier calls
 * gave, so update() can call it without data to refresh everything. The auction's own signal
 * triggers that update.
 */
#include "game/worldcup/VWorldCupAuctionDialog.h"

#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/country/VFlag.h"
#include "game/market/VAuctionDetails.h"
#include "game/team/Team.h"
#include "game/view/VHeaderCurrency.h"
#include "game/view/VItem.h"
#include "game/view/placeInside.h"

namespace game {

constexpr double SMALLEST_STEP = 100;

namespace {

    // Shows the name and quality of a national team.
    class NationCard : public RowOf<WorldCupAuction, VItem> {
    public:
        NationCard()
        {
            columnWidth = 100;
            columnNumber = 1;
        }
        void setW(double w) override
        {
            VItem::setW(w);
            // A flag without width gets no gap either, so the name starts right at the flag's x.
            // The name then takes what is left up to the quality column.
            _name->setX(_flag->x() + _flag->w() + (_flag->w() ? spacing : 0));
            _quality->setX(columnX(0));
            _name->setWidth(_quality->x() - spacing - _name->x());
        }

    protected:
        void construct() override
        {
            VItem::construct();
            _flag = &add<VFlag>();
            _flag->setPosition(padding, half(h() - _flag->h()));
            _name = addText(HorizontalAlign::Left);
            _quality = addIconLabel("icon_quality");
            _quality->setW(columnWidth);
        }
        void show(const Ref<WorldCupAuction>& auction) override
        {
            VItem::setData(auction);
            _flag->setCountry(auction->country);
            _name->setText(auction->name());
            _quality->setText(G::lang().number(auction->quality));
        }

    private:
        VFlag* _flag = nullptr;
        Text* _name = nullptr;
        IconLabel* _quality = nullptr;
    };

}

void VWorldCupAuctionDialog::init()
{
    VDialog::init();
    title->setVisible(false);
    _points = add<VHeaderCurrency>("recruiterPoints");
    _card = add<NationCard>();
    _details = add<VAuctionDetails>("icon_recruiterPoints", TimeUtils::time(0ms));
    _bid = add<VBid>("recruiterPoints", SMALLEST_STEP);
}

void VWorldCupAuctionDialog::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.auction.applyTo(_auction);
    data.currentAuction.applyTo(_currentAuction);
    data.bidFn.applyTo(_bid->bidFn);
    data.recruiterPointsFn.applyTo(_points->click);
    _points->watch(_team);
    // The parts below need an auction, so they are left alone until one is given.
    if (!_auction)
        return;
    _onAuction = _auction->signalUpdated.listen(shown(), [this] { update(); });
    _card->setData(_auction);
    _details->setup(_auction);
    // The check for the leading auction compares objects and not ids, which works because auctions
    // keep their objects when they are reloaded.
    _bid->setup({ .offer = _auction,
        .team = _team,
        .enabled = !_currentAuction || _currentAuction == _auction,
        .price = data.price });
}

void VWorldCupAuctionDialog::cleanup()
{
    VDialog::cleanup();
    _bid->cleanup();
}

void VWorldCupAuctionDialog::layOut(Room inner)
{
    // The order matters: each call cuts its part off the room, and the details get what remains
    // between the card and the bid.
    const double gap = G::theme().gap;
    ui::place(*_points, inner.takeTop(_points->h(), gap), HorizontalAlign::Center);
    spread(*_card, inner.takeTop(_card->h(), gap));
    spread(*_bid, inner.takeBottom(_bid->h(), gap));
    placeInside(*_details, inner);
}

}
