#pragma once

#include "game/player/VPlayerSelectPage.h"
#include "runtime/Box.h"
#include "ui/Timer.h"

namespace game {

// The page on which the manager trains marked players and spends their training points.
class VTraining : public VPlayerSelectPage {
public:
    struct Data {
        IfGiven<Ref<Team>> team {};
        IfGiven<Value> trainingTypes {}; // list from the configuration
        // Starts a training. `type` is an index in `trainingTypes`.
        IfGiven<Fn<std::optional<Promise<>>(unsigned type, const std::vector<Ref<Player>>& players)>> trainingFn {};
        IfGiven<PlayerFn> selectPlayerFn {}; // opens a player
        IfGiven<PlayersFn> allocateFn {}; // spends the training points of the marked players
        IfGiven<Action> instantTrainingFn {}; // opens the offer of instant training
        IfGiven<Fn<void()>> endFn {}; // called when a training ends while the page is open
    };

    VTraining();
    void init() override;
    void setup(const Data& data);
    void cleanup() override;

    const Ref<ListOf<Box>>& trainingButtons() const { return _types; }
    const Ref<Button>& allocateButton() const { return _allocate; }

protected:
    void layOut(Room inner) override;
    void show() override;

private:
    void showRemaining(double milliseconds); // 0 shows the types of training instead

    Fn<std::optional<Promise<>>(unsigned type, const std::vector<Ref<Player>>& players)> _trainingFn;
    PlayersFn _allocateFn;
    Fn<void()> _endFn;

    Ref<Button> _allocate;
    Ref<ListOf<Box>> _types;
    Ref<Button> _instant;
    Ref<Image> _ball; // shown during a training
    Ref<Text> _inProgress;
    Ref<Text> _remaining;
    Ref<Timer> _timer;
};

}
