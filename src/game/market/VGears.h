#pragma once

#include "game/market/Gear.h"
#include "game/view/VPage.h"
#include "ui/Action.h"
#include "ui/SelectOf.h"
#include "ui/Slider.h"

namespace game {

template <class Offer> class VOffersList;
struct GearPlace;

// The club's gear, gear at auction, and the shop of the day.
class VGears : public VPage {
public:
    enum Tab { EQUIPPED, AUCTIONS, SHOP };

    using Gears = std::vector<Ref<Gear>>;
    using GearFn = Fn<std::optional<Promise<>>(const Ref<Gear>& gear)>;
    struct Data {
        IfGiven<Ref<Team>> team {};
        IfGiven<Gears> auctions {}; // if absent, none are shown
        IfGiven<int> tab {};
        IfGiven<Fn<void(const Ref<Gear>& gear)>> selectFn {}; // called for a tap on an auction
        // Shows auctions of these types of gear, or of all types if the list is empty, and of at least this level,
        // which counts from 0.
        IfGiven<Fn<void(const std::vector<std::string>& types, int level)>> filterFn {};

        IfGiven<Action> refreshFn {}; // gets new offers for the shop
        IfGiven<GearFn> buyFn {};
        IfGiven<Fn<void(int tab)>> tabFn {}; // called when a tab is shown, also by setup()
    };

    void init() override;
    void setup(const Data& data);
    void setupAuctions(const Gears& gears);
    // `time` is when the shop has new offers, in milliseconds since 1970.
    void setupShop(const Gears& offers, double time);
    void update() override { showShopTime(); }

protected:
    void layOut(Room inner) override;

private:
    void addTab(int tab, const std::string& text);
    void addFilter();
    Ref<Container> createShopRow();
    Ref<Container> createCard(); // for gear that the club wears or lacks
    void setTab(int tab);
    void showShopTime();
    void showEquipped();
    void showNone();
    void showLevel();
    // Calls filterFn after the delay, unless another call replaces this one or the tab changes before.
    void filterLater(Millis delay);

    Ref<Team> _team;
    Gears _offers; // offers of the shop
    double _shopTime = NAN;
    int _tab = EQUIPPED;
    Fn<void(const std::vector<std::string>& types, int level)> _filterFn;
    GearFn _buyFn;
    Fn<void(int tab)> _tabFn;
    Handle _onTeam;
    Handle _onFilter;

    std::map<int, Ref<Button>> _tabs;
    Ref<Text> _title;
    Ref<IconLabel> _warning; // tells that gear wears out
    Ref<ListOf<GearPlace, InfiniteTiledList>> _equipped;
    Ref<ListOf<Gear>> _shop;
    Ref<Text> _refreshTime;
    Ref<Button> _refresh;
    Ref<VOffersList<Gear>> _auctions;
    Ref<Text> _none; // shows if no auction fits the filter
    Ref<Container> _filter;
    Ref<SelectOf<std::string>> _types;
    Ref<Slider> _level;
    Ref<VHeaderCurrency> _levelMin;
};

}
