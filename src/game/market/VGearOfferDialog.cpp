/*
 * Shows one piece of gear on offer and lets the club bid for it with money. setup() passes the
 * gear to the card, the details and the bid controls, and listens to it, so that a change of the
 * gear calls update() and refreshes them all.
 */
#include "game/market/VGearOfferDialog.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/market/VAuctionDetails.h"
#include "game/market/VBid.h"
#include "game/market/VGearItem.h"
#include "game/team/Team.h"
#include "game/view/VHeaderCurrency.h"
#include "game/view/placeInside.h"

namespace game {

constexpr double SMALLEST_STEP = 1000;

namespace {

    // Shows only the type of the gear and what it improves.
    class GearCard : public VGearItem {
    public:
        GearCard()
        {
            columnWidth = 200;
            columnNumber = 1;
        }
        void setW(double w) override
        {
            // The base class must go first, as it places the bonus for three columns; the lines
            // below move it into the only one.
            VGearItem::setW(w);
            _bonus->setX(columnX(0));
            _bonus->setWidth(columnWidth);
        }

    protected:
        void show(const Ref<Gear>& item) override
        {
            VGearItem::show(item);
            _level->setVisible(false);
            _buy->setVisible(false);
        }
    };

}

void VGearOfferDialog::init()
{
    VBrowseDialog::init();
    auto& theme = G::theme();
    title->setVisible(false);
    _money = add<VHeaderCurrency>();
    _card = add<GearCard>();
    _picture = add<Image>(theme.texture("bank_money_1", "misc"));
    _details = add<VAuctionDetails>("icon_money");
    _bid = add<VBid>("money", SMALLEST_STEP);
}

// The first call must give the team and the gear, as both are dereferenced here; later calls may
// leave them out.
void VGearOfferDialog::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.gear.applyTo(_gear);
    data.bidFn.applyTo(_bid->bidFn);
    data.addMoneyFn.applyTo(_money->click);
    setNeighbours(data.prevGearFn, data.nextGearFn);
    _money->watch(_team);
    _onGear = _gear->signalUpdated.listen(shown(), [this] { update(); });

    const Gear& gear = *_gear;
    _card->setData(_gear);
    // Details and picture share the same room in layOut(), so just one of them is visible,
    // depending on whether the gear has a team.
    _details->setVisible(bool(gear.team));
    _picture->setVisible(!gear.team);
    _details->setup(_gear);
    const bool useless = _team->hasAsGood(gear);
    _bid->setNotice(useless ? G::lang().t("gears.notice.useless") : "");
    // Gear that is no better than what the club has can't be bid for, unless its valueMax is set.
    _bid->setup({ .offer = _gear, .team = _team, .enabled = !useless || isSet(gear.valueMax), .price = data.price });
}

void VGearOfferDialog::cleanup()
{
    VBrowseDialog::cleanup();
    // VBid ties its listeners and timers to its own life and not to the time the dialog is shown,
    // so they have to be ended here.
    _bid->cleanup();
}

void VGearOfferDialog::layOut(Room inner)
{
    VBrowseDialog::layOut(inner);
    const double gap = G::theme().gap;
    ui::place(*_money, inner.takeTop(_money->h(), gap), HorizontalAlign::Center);
    spread(*_card, inner.takeTop(_card->h(), gap));
    spread(*_bid, inner.takeBottom(_bid->h(), gap));
    placeInside(*_picture, inner, GROWN);
    placeInside(*_details, inner);
}

}
