#pragma once

#include "game/player/VPlayerSelectPage.h"
#include "runtime/Box.h"
#include "ui/Timer.h"

namespace game {

// Trains the marked players, and spends the points of all.
class VTraining : public VPlayerSelectPage {
public:
    struct Data {
        Given<Ref<Team>> team {};
        Given<Value> trainingTypes {}; // the list of the configuration
        Given<Fn<std::optional<Promise<>>(unsigned type, const std::vector<Ref<Player>>& players)>> trainingFn {};
        Given<PlayerFn> selectPlayerFn {};
        Given<PlayersFn> allocateFn {};
        Given<Action> instantTrainingFn {};
        Given<Fn<void()>> endFn {}; // the time of the training is over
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
    void showRemaining(double milliseconds);

    Fn<std::optional<Promise<>>(unsigned type, const std::vector<Ref<Player>>& players)> _trainingFn;
    PlayersFn _allocateFn;
    Fn<void()> _endFn;

    Ref<Button> _allocate;
    Ref<ListOf<Box>> _types;
    Ref<Button> _instant;
    Ref<Image> _ball; // while they train
    Ref<Text> _inProgress;
    Ref<Text> _remaining;
    Ref<Timer> _timer;
};

}
