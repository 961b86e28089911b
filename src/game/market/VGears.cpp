/*
 * Builds a page with three tabs and fills them. init() creates all parts once; setup() takes the
 * team, the callbacks and the auctions, while the shop's offers and their time come in through
 * setupShop(). setTab() shows the parts of one tab, hides the others and reports the tab to
 * _tabFn. The shop's offers also feed the tab of the club's own gear, where a type that the club
 * lacks appears with its cheapest offer, so showEquipped() runs after a change of the team or of
 * the offers. The filter only reports what is chosen to _filterFn; new auctions enter through
 * setup() or setupAuctions().
 */
#include "game/market/VGears.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "core/TimeUtils.h"
#include "framework/MiniGame.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/market/VGearCard.h"
#include "game/market/VGearItem.h"
#include "game/market/VOffersList.h"
#include "game/team/Team.h"
#include "game/view/VHeaderCurrency.h"
#include "game/view/VSelectItem.h"

#include <algorithm>

namespace game {

constexpr double REFRESH_WIDTH = 150, LEVEL_WIDTH = 230;
constexpr double BEST_LEVEL = 2;
constexpr int CARD_COLUMNS = 3;
constexpr Millis TYPE_FILTER_DELAY = 500ms, LEVEL_FILTER_DELAY = 200ms;
// Stands for "no filter" in the select only. It never reaches _filterFn, which gets an empty list
// instead.
constexpr auto ALL_TYPES = "*";

namespace {

    // Gear at an auction, with the present price and the time left.
    class AuctionRow : public VGearItem {
    public:
        void setW(double w) override
        {
            VGearItem::setW(w);
            _price->setX(columnX(1));
            _time->setX(columnX(2));
        }

    protected:
        // A null item makes the title row: the icons go and the columns show their names instead
        // of values.
        void show(const Ref<Gear>& item) override
        {
            VGearItem::show(item);
            for (auto* const column : { _price, _time })
                toggleIcon(*column, bool(gear));
            const Lang& lang = G::lang();
            if (!gear) {
                _price->setText(lang.t("auction.carac.value"));
                _time->setText(lang.t("auction.carac.time"));
                return;
            }
            _price->setText(lang.number(gear->value));
            // A finished auction has no time left to count down, so its state takes the place of
            // the time.
            _time->setText(gear->finished() ? lang.t("auction.state." + gear->state())
                                            : TimeUtils::time(gear->relativeTime() * 1ms));
            setShade(gear->shade());
        }
        void construct() override
        {
            VGearItem::construct();
            _bonus->setVisible(false);
            _price = addIconLabel("icon_money");
            _time = addIconLabel("icon_time");
            for (auto* const column : { _price, _time })
                column->setW(columnWidth);
            setHandCursor(true);
        }

    private:
        IconLabel* _price = nullptr;
        IconLabel* _time = nullptr;
    };

    // Gear in the shop, with its price.
    class ShopRow : public VGearItem {
    public:
        Fn<bool(const Gear& offer)> isUselessFn; // whether the club already has gear as good as this

        void setW(double w) override
        {
            VGearItem::setW(w);
            _price->setX(columnX(1));
            _type->setWidth(columnWidth);
            _level->setX(_type->x() + columnWidth);
            // The qualified name is the width from the base class, not the 230 that this file uses
            // for the filter's label.
            _bonus->setX(_level->x() + VGearItem::LEVEL_WIDTH + spacing);
            // The bonus gets what is left up to one spacing before the price. With columnX(1) at
            // 600, a spacing of 10 and the bonus at 350, it is 240 wide.
            _bonus->setWidth(columnX(1) - spacing - _bonus->x());
        }

    protected:
        void show(const Ref<Gear>& item) override
        {
            VGearItem::show(item);
            toggleIcon(*_price, bool(gear));
            _buy->setVisible(bool(gear));
            _price->setText(gear ? G::lang().number(gear->price) : G::lang().t("auction.carac.value"));
            if (!gear)
                return;
            // The type of price is part of the texture's name, so each type needs both an "icon_"
            // and an "icon_small_" texture.
            _price->iconImage()->setTexture(G::theme().texture("icon_" + gear->priceType));
            _buy->setIconTexture(G::theme().texture("icon_small_" + gear->priceType));
            // Needs isUselessFn, which createShopRow() sets before it hands out the row.
            _buy->setEnabled(!isUselessFn(*gear));
        }
        void construct() override
        {
            VGearItem::construct();
            _price = addIconLabel("icon_money");
            _price->setW(columnWidth);
        }

    private:
        IconLabel* _price = nullptr;
    };

    class TypeItem : public ChoiceOf<std::string, VSelectItem> {
        void show(const std::string& type) override { label().setText(VGearItem::typeName(type)); }
    };

}

static std::vector<std::string> allTypes()
{
    std::vector<std::string> types;
    for (const Value& type : C::GEAR_TYPES().items())
        types.emplace_back(type["type"].text());
    // This sorts the codes, not the translated names, so the order is the same in each language.
    std::ranges::sort(types);
    return types;
}

void VGears::init()
{
    VPage::init();
    auto& theme = G::theme();
    const Lang& lang = G::lang();
    auto settings = theme.textSettingsWhite;
    settings.horizontalAlign = HorizontalAlign::Left;
    _title = put(theme.createText(settings));
    _warning = put(theme.createIconLabelWhiteSmall(theme.texture("danger_yellow")));
    _warning->setHorizontalAlign(HorizontalAlign::Left);
    _warning->setIconAlign(HorizontalAlign::Left);
    _warning->setText(lang.t("gears.expiration"));
    _equipped = add<ListOf<GearPlace, InfiniteTiledList>>(
        [this] { return createCard(); }, 0, VGearCard::HEIGHT, theme.gap, CARD_COLUMNS);

    _shop = put(theme.createTableOf<ShopRow>([this] { return createShopRow(); }));
    // The settings are used again from here on, now for a text that ends at the right, beside the
    // button.
    settings.horizontalAlign = HorizontalAlign::Right;
    _refreshTime = put(theme.createText(settings));
    _refresh = put(theme.createButtonShort(lang.t("gears.refresh"), theme.texture("icon_premium")));
    _refresh->setName("refresh");
    _refresh->setW(REFRESH_WIDTH);

    _auctions = add<VOffersList<Gear>>(InfiniteContainer::rowsOf<AuctionRow>());
    _none = put(theme.createTextWhite());
    _none->setText(lang.t("auction.none"));
    addFilter();

    addTab(EQUIPPED, "gears.title");
    // Without this tab there is just no button for it. The list and the filter exist all the same,
    // because setup(), setTab() and layOut() use them in either case.
    if (!game->config["gearRemoveAuctions"])
        addTab(AUCTIONS, "auction.title");
    addTab(SHOP, "gears.shop");
    // Has to come last, since setTab() touches the parts and the buttons created above.
    setTab(EQUIPPED);
}

void VGears::addTab(int tab, const std::string& text)
{
    const auto button = G::theme().createButton(G::lang().t(text));
    button->setW(Theme::buttonMediumW);
    button->click = [this, tab] { setTab(tab); };
    addButton(button);
    _tabs[tab] = button;
}

void VGears::addFilter()
{
    auto& theme = G::theme();
    _filter = add<Container>();
    const auto filterTitle = _filter->put(theme.createTextWhite());
    filterTitle->setAutoSizeH(true);
    filterTitle->setText(LangUtils::label(G::lang(), "auction.filter.title"));
    _types = _filter->put(theme.createHorizontalSelect<TypeItem>());
    auto types = allTypes();
    // Goes in after the sorting, so that it has index 0. filterLater() relies on this to tell "all
    // types" from a real one.
    types.insert(types.begin(), ALL_TYPES);
    _types->show(types);
    _types->setSelectedIndex(0);
    _types->signalClick.listen(life(), [this] { filterLater(TYPE_FILTER_DELAY); });
    _types->resize(Theme::buttonLargeW, _types->left()->h());
    _level = _filter->put(theme.createSlider());
    // With a step of 1, the slider gives 0, 1 or 2, which showLevel() shows as 1, 2 or 3.
    _level->max = BEST_LEVEL;
    _level->step = 1;
    // The label follows the slider at once, while the filter waits until the slider rests for the
    // delay.
    _level->signalChange.listen(life(), [this] {
        showLevel();
        filterLater(LEVEL_FILTER_DELAY);
    });
    _levelMin = _filter->add<VHeaderCurrency>("quality");
    _levelMin->badge().setVisible(false);
    _levelMin->setTouchable(false);
    _levelMin->setW(LEVEL_WIDTH);
    _filter->setH(_types->h());
    showLevel();
}

Ref<Container> VGears::createCard()
{
    return make<VGearCard>([this] { setTab(SHOP); });
}

Ref<Container> VGears::createShopRow()
{
    const auto row = make<ShopRow>();
    // Both functions read the members when they are called, so rows that already exist follow a
    // later setup() with another team or buyFn.
    row->buyFn = [this](const Ref<Gear>& gear) { return _buyFn(gear); };
    row->isUselessFn = [this](const Gear& gear) { return _team && _team->hasAsGood(gear); };
    return row;
}

// Values that are absent keep their former state, except for the auctions: without them the list
// becomes empty. The new tab and tabFn are stored before setTab() runs, so the new callback hears
// of the new tab.
void VGears::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.tab.applyTo(_tab);
    data.selectFn.applyTo(_auctions->select);
    data.filterFn.applyTo(_filterFn);
    data.refreshFn.applyTo(_refresh->click);
    data.buyFn.applyTo(_buyFn);
    data.tabFn.applyTo(_tabFn);
    setupAuctions(data.auctions.value());
    // Without a team there is nothing to listen to, and the empty handle takes the place of a
    // former one.
    _onTeam = _team ? _team->signalUpdated.listen(shown(), [this] { showEquipped(); }) : Handle();
    showEquipped();
    for (auto* const list : each<Scroller>(_equipped, _auctions, _shop))
        list->scrollTo(0, 0);
    setTab(_tab);
    _types->setSelectedIndex(0);
    _level->setProgress(0);
    showLevel();
}

void VGears::setupAuctions(const Gears& gears)
{
    _auctions->refill(gears);
    showNone();
}

void VGears::setupShop(const Gears& offers, double time)
{
    _offers = offers;
    _shop->refill(offers);
    _shopTime = time;
    showShopTime();
    // The places of gear that the club lacks show offers of the shop, so they are built again from
    // the new ones.
    showEquipped();
}

// The list has a title row, which counts too: a count of 1 means that there are no auctions.
void VGears::showNone() { _none->setVisible(_tab == AUCTIONS && _auctions->count() == 1); }

// Sorts offers by how easily most clubs can pay them.
static std::pair<int, double> dearness(const Gear& offer)
{
    // Pairs compare by their first value, and by the price only if those are equal. So 5000 in
    // money, { 0, 5000 }, comes before 1 in premium, { 2, 1 }; each other currency lies between
    // them.
    return { offer.priceType == "money" ? 0 : offer.priceType == "premium" ? 2 : 1, offer.price };
}

// Returns the place of a type of gear that the club lacks, with the cheapest offer.
static Ref<GearPlace> emptyPlace(const Value& type, const VGears::Gears& offers)
{
    const auto place = make<GearPlace>();
    place->gear = make<Gear>(std::string(type["type"].text()), -1);
    for (const auto& offer : offers)
        if (offer->type == place->gear->type && (!place->offer || dearness(*offer) < dearness(*place->offer)))
            place->offer = offer;
    return place;
}

// Lists the club's gear, then the types that it lacks.
void VGears::showEquipped()
{
    std::vector<Ref<GearPlace>> places;
    // Without a team the list is empty, so each type then gets an empty place.
    const Gears own = _team ? _team->gears : Gears();
    for (const auto& gear : own) {
        places.push_back(make<GearPlace>());
        places.back()->gear = gear;
    }
    for (const Value& type : C::GEAR_TYPES().items())
        if (std::ranges::none_of(own, [&](const auto& gear) { return gear->type == type["type"].text(); }))
            places.push_back(emptyPlace(type, _offers));
    _equipped->refill(places);
}

void VGears::setTab(int tab)
{
    _tab = tab;
    // Drops a filter call that still waits, so that it can't arrive after the change of tab.
    _onFilter.end();
    _title->setVisible(tab != AUCTIONS);
    _title->setText(G::lang().t(tab == SHOP ? "gears.shop" : "gears.equipped"));
    _warning->setVisible(tab != AUCTIONS);
    _equipped->setVisible(tab == EQUIPPED);
    _auctions->setVisible(tab == AUCTIONS);
    showNone();
    _filter->setVisible(tab == AUCTIONS);
    _shop->setVisible(tab == SHOP);
    _refresh->setVisible(tab == SHOP);
    for (const auto& [each, button] : _tabs)
        button->setEnabled(each != tab);
    showShopTime();
    _tabFn(tab);
}

// Shows when the shop has new offers, or what it costs to have them now.
void VGears::showShopTime()
{
    // Until setupShop() is called, _shopTime is NAN. The difference is then NAN too and isn't
    // greater than 0, so the button offers the refresh without a price.
    const double remaining = _shopTime - TimeUtils::now();
    const bool early = remaining > 0;
    _refreshTime->setVisible(_tab == SHOP && early);
    _refresh->setIconTexture(early ? G::theme().texture("icon_premium") : G::assets().emptyTexture);
    _refresh->setTextLabel(early ? toText(C::GEAR_REFRESH_PRICE()) : G::lang().t("gears.refresh"));
    // With 5,400,000 ms remaining, the text tells 1 hour and 30 minutes. Otherwise the old text
    // stays, but it is hidden.
    if (early)
        _refreshTime->setText(G::lang().t(
            "gears.refreshTime", Value::record({ { "time", TimeUtils::time(remaining * 1ms, "{H}:{m}") } })));
}

void VGears::showLevel()
{
    const auto& lang = G::lang();
    _levelMin->setTextLabel(LangUtils::label(lang, "auction.filter.qualityMin", toText(_level->value() + 1)));
}

void VGears::filterLater(Millis delay)
{
    // The choices are read when the delay ends, not when it starts, so several quick changes lead
    // to one call with the last state.
    _onFilter = delayedCall(shown(), delay, [this] {
        std::vector<std::string> types;
        if (_types->selectedIndex() > 0)
            types.push_back(*_types->selected());
        _filterFn(types, toInt(_level->value()));
    });
}

void VGears::layOut(Room inner)
{
    const double gap = G::theme().gap;
    // A copy, because the filter takes room from the auctions only. The club's gear and the shop
    // use `inner` down to the bottom.
    Room offers = inner;
    // The strip is one gap higher than the filter, which takes its top, so that a gap stays free
    // below it.
    fill(*_filter, offers.takeBottom(_filter->h() + gap, gap).takeTop(_filter->h()));
    fill(*_auctions, offers);
    spread(*_none, offers);
    // The slider gets the width that the other parts leave. With a width of 1000, a gap of 10 and
    // other parts of 120, 300 and 230, that is 1000 - 130 - 310 - 10 - 240 = 310. It must be set
    // before the row is arranged.
    double room = inner.width;
    for (const auto& part : _filter->children())
        room -= part == _level ? gap : part->layoutWidth() + gap;
    _level->setW(room);
    LayoutHorizontal(*_filter, gap, "center", "center").update();

    // Another copy: the button and its time share the top of the page with the title, which takes
    // its own height from `inner` below.
    Room corner = Room(inner).takeTop(_refresh->h());
    ui::place(*_refresh, corner.takeRight(REFRESH_WIDTH, gap));
    spread(*_refreshTime, corner.takeRight(half(inner.width)));
    spread(*_title, inner.takeTop(_title->height()));
    spread(*_warning, inner.takeTop(_warning->h(), gap));
    fill(*_equipped, inner);
    fill(*_shop, inner);
}

}
