#pragma once

#include "game/Forward.h"
#include "ui/Action.h"
#include "ui/Container.h"
#include "ui/IfGiven.h"
#include "ui/Image.h"
#include "ui/ProgressBar.h"

namespace game {

// The panel to heal a player of the manager's, by one heal or completely.
class VPlayerHealComponent : public Container {
public:
    // Uses that many heals for the player. May return a promise that the buttons wait for.
    using Heal = Fn<std::optional<Promise<>>(const Ref<Player>& player, int heals)>;
    struct Data {
        IfGiven<Ref<Player>> player {};
        IfGiven<Ref<Team>> team {}; // the team whose number of heals is shown
        IfGiven<Action> addHealsFn {}; // called by a tap on the number of heals
        IfGiven<Heal> healFn {};
    };
    void setup(const Data& data);
    void cleanup() override;
    void resize(double width, double height) override;

protected:
    void construct() override;

private:
    // `name` is the one by which automated walks find the button, not its text.
    void addHealButton(const Ref<Button>& button, const std::string& name);
    // Heals the player. Meanwhile the `other` button is disabled, since the answer changes what is left to heal.
    std::optional<Promise<>> heal(int heals, Button& other);
    void update();
    void showInjury();
    void showEnergy();
    void centerState();

    Ref<Player> _player;
    Ref<Team> _team;
    Heal _healFn;
    int _heals = 1; // needed to heal the player completely
    Handle _onPlayer;

    Ref<VHeaderCurrency> _stock;
    Image* _picture = nullptr;
    Ref<Text> _stateName; // title of the energy or of the injury
    Ref<ProgressBar> _energy;
    Image* _bolt = nullptr;
    Ref<IconLabel> _injury; // time until the injury ends
    Ref<Button> _healOne;
    Ref<Button> _healAll;
};

}
