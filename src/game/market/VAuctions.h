#pragma once

#include "game/market/Auction.h"
#include "game/view/VPage.h"
#include "ui/Action.h"
#include "ui/SelectOf.h"
#include "ui/Slider.h"

namespace game {

template <class Offer> class VOffersList;
class VPostFilter;

// The market of players, filtered by post and quality.
class VAuctions : public VPage {
public:
    using Auctions = std::vector<Ref<Auction>>;
    struct Data {
        IfGiven<Ref<Team>> team {};
        IfGiven<Auctions> auctions {};
        IfGiven<double> production {}; // scout points an hour
        IfGiven<Fn<void(const Ref<Auction>& auction)>> selectFn {};
        // Shows players of these posts, or of all posts if the list is empty, and of at least this quality.
        IfGiven<Fn<void(const std::vector<std::string>& posts, double quality)>> filterFn {};
        IfGiven<Action> productionFn {}; // lets the manager raise the production; null if it can't grow
        IfGiven<Action> recruiterPointsFn {}; // opens the shop for scout points
        IfGiven<Action> videoFn {}; // null without a video to watch
    };

    void init() override;
    void setup(const Data& data);
    void setupAuctions(const Auctions& fresh) { setup({ .auctions = fresh }); }
    void cleanup() override;
    void update() override { setup({}); }

    Auctions auctions;
    const Ref<VHeaderCurrency>& recruiterPoints() const { return _points; }
    const Ref<VHeaderCurrency>& recruiterPointsProduction() const { return _producing; }

protected:
    void layOut(Room inner) override;

private:
    void addPosts();
    std::vector<std::string> chosenPosts() const; // empty for all
    double quality() const;
    void showQuality();
    void filterLater(Millis delay);
    void filter();

    Ref<Team> _team;
    double _production = 0;
    Fn<void(const std::vector<std::string>& posts, double quality)> _filterFn;
    Handle _onFilter;

    Ref<VHeaderCurrency> _producing;
    Ref<Button> _video;
    Ref<VHeaderCurrency> _points;
    Ref<VOffersList<Auction>> _list;
    Ref<Text> _none;
    Ref<Text> _filterTitle;
    Ref<Container> _postFilter; // a select, or toggles if there are few posts
    Ref<SelectOf<std::string>> _posts;
    std::vector<Ref<VPostFilter>> _toggles;
    Ref<Slider> _quality;
    Ref<VHeaderCurrency> _qualityMin;
};

}
