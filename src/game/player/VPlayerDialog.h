#pragma once

#include "game/player/VPlayerHealComponent.h"
#include "game/player/VPlayerOfferComponent.h"
#include "game/view/VBrowseDialog.h"

namespace game {

class VPlayerHeading;
struct PlayerTab;

// Shows everything about a player. The manager also trains, heals and sells his own players here, and bids for players
// at an auction.
class VPlayerDialog : public VBrowseDialog {
public:
    // Indices of the tabs that other screens open. The edition sets them, because some tabs depend on the sport.
    static inline int TAB_HEALTH = 5;
    static inline int TAB_AUCTION = 6;

    using PlayerFn = Fn<void(const Ref<Player>& player)>;
    using CaracFn = Fn<void(const Ref<PlayerCarac>& carac)>;
    struct Data {
        IfGiven<int> tab {};
        IfGiven<Ref<Player>> player {};
        IfGiven<Ref<Auction>> auction {}; // null or absent if the player isn't at an auction
        IfGiven<Ref<Team>> team {}; // the manager's own club
        IfGiven<double> price {}; // bid that is proposed
        IfGiven<double> sellPrice {}; // scout points that it costs to sell a player
        IfGiven<Action> helpFn {};
        IfGiven<CaracFn> allocateFn {}; // spends a training point on a skill
        IfGiven<PlayerFn> postFn {}; // lets the manager change the player's post
        IfGiven<PlayerFn> saveFn {}; // saves the style of play
        IfGiven<PlayerFn> resetFn {}; // resets the style of play
        IfGiven<Action> prevPlayerFn {};
        IfGiven<Action> nextPlayerFn {};
        IfGiven<Action> addHealsFn {};
        IfGiven<VPlayerHealComponent::Heal> healFn {};
        IfGiven<Action> addRecruiterPointsFn {};
        IfGiven<VPlayerOfferComponent::Offer> bidFn {};
        IfGiven<Action> deleteFn {}; // dismisses the player
        IfGiven<VPlayerOfferComponent::Offer> sellFn {}; // null if the team can't sell players
    };

    void init() override;
    // Call save() before, or the manager's changes to the style of play are lost.
    void setup(const Data& data);
    void cleanup() override;
    void afterHide() override;
    // Saves the style of play if the manager has changed it. Called when the manager changes the tab or the player, or
    // closes the dialog.
    void save();
    // Called when the player has changed.
    void update() override;

    // Explains a figure in a bubble below its row, until the manager taps that or changes the tab.
    void showHelp(int row);

    const Ref<Player>& player() const { return _player; }
    // The auction at which the player is offered, or null.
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
    void hideHelp();

    int _tab = 0;
    Ref<Player> _player;
    Ref<Auction> _auction;
    CaracFn _allocateFn;
    PlayerFn _postFn;
    PlayerFn _saveFn;
    PlayerFn _resetFn;
    Handle _onPlayer;
    bool _sells = false; // whether the manager can sell his own players
    bool _unsaved = false;

    Ref<VPlayerHeading> _heading;
    Ref<IconLabel> _warning; // shown if the player retires at the end of the season
    std::vector<Ref<PlayerTab>> _contents;
    Ref<InfiniteList> _tabs;
    Ref<Image> _divider;
    Ref<ListOf<PlayerCarac>> _caracs;
    Ref<ListOf<PlayerCarac>> _style;
    Ref<VPlayerHealComponent> _health;
    Ref<VPlayerOfferComponent> _offer;
    Ref<VTooltip> _tooltip; // null until it is first shown
    Ref<Button> _help;
    Ref<Button> _reset;
    Ref<Button> _changePost;
};

}
