#pragma once

#include "game/player/VPlayerHealComponent.h"
#include "game/player/VPlayerOfferComponent.h"
#include "game/view/VBrowseDialog.h"

namespace game {

class VPlayerHeading;
struct PlayerTab;

// All about a player. For his own club it is also where he is trained, healed and sold, at an auction where others bid
// for him.
class VPlayerDialog : public VBrowseDialog {
public:
    // Tabs that other screens open it with.
    static inline int TAB_HEALTH = 5;
    static inline int TAB_AUCTION = 6;

    using PlayerFn = Fn<void(const Ref<Player>& player)>;
    using CaracFn = Fn<void(const Ref<PlayerCarac>& carac)>;
    struct Data {
        Given<int> tab {};
        Given<Ref<Player>> player {};
        Given<Ref<Auction>> auction {};
        Given<Ref<Team>> team {}; // the manager's own
        Given<double> price {};
        Given<double> sellPrice {};
        Given<Action> helpFn {};
        Given<CaracFn> allocateFn {};
        Given<PlayerFn> postFn {};
        Given<PlayerFn> saveFn {};
        Given<PlayerFn> resetFn {};
        Given<Action> prevPlayerFn {};
        Given<Action> nextPlayerFn {};
        Given<Action> addHealsFn {};
        Given<VPlayerHealComponent::Heal> healFn {};
        Given<Action> addRecruiterPointsFn {};
        Given<VPlayerOfferComponent::Offer> bidFn {};
        Given<Action> deleteFn {};
        Given<VPlayerOfferComponent::Offer> sellFn {};
    };

    void init() override;
    void setup(const Data& data);
    void cleanup() override;
    void afterHide() override;
    // A changed style: once, with the next tab, the next player or at the end.
    void save();
    // After a change of the player.
    void update() override;

    const Ref<Player>& player() const { return _player; }
    // That the panel bids for.
    const Ref<Auction>& auction() const { return _auction; }
    int tab() const { return _tab; }
    const Ref<Button>& helpButton() const { return _help; }

protected:
    void layOut(Room inner) override;
    void onBrowse() override { save(); }

private:
    bool own() const;
    void showTabs(bool canSell);
    void showTab();

    int _tab = 0;
    Ref<Player> _player;
    Ref<Auction> _auction;
    CaracFn _allocateFn;
    PlayerFn _postFn;
    PlayerFn _saveFn;
    PlayerFn _resetFn;
    Handle _onPlayer;
    bool _sells = false; // players of the own club
    bool _unsaved = false;

    Ref<VPlayerHeading> _heading;
    Ref<IconLabel> _warning; // he stops at the end of the season
    std::vector<Ref<PlayerTab>> _contents;
    Ref<InfiniteList> _tabs;
    Ref<Image> _divider;
    Ref<ListOf<PlayerCarac>> _caracs;
    Ref<ListOf<PlayerCarac>> _style;
    Ref<VPlayerHealComponent> _health;
    Ref<VPlayerOfferComponent> _offer;
    Ref<Button> _help;
    Ref<Button> _reset;
    Ref<Button> _changePost;
};

}
