#pragma once

#include "game/view/VPage.h"
#include "ui/Action.h"
#include "ui/FrameListener.h"
#include "ui/SelectOf.h"

#include <optional>

namespace game {

// Who plays where: the places of a formation on the field, and beside it those who wait. Dragged onto another player,
// a player takes his place.
class VStrategy : public VPage {
public:
    struct Data {
        Given<Ref<Team>> team {};
        Given<std::vector<Ref<StrategyGroup>>> strategyGroups {};
        Given<Fn<void(const Ref<StrategyGroup>& group)>> selectStrategyFn {};
        Given<Fn<void(const Ref<Player>& player)>> selectPlayerFn {};
        Given<Fn<void(const Ref<Player>& player1, const Ref<Player>& player2)>> swapPlayersFn {};
        Given<Action> advancedFn {};
    };

    void init() override;
    void setup(const Data& data);
    void update() override { show(); }
    void cleanup() override;

    // Where the first one of the bench could be dragged to, both on the stage.
    struct Swap {
        Point from;
        Point to;
    };
    std::optional<Swap> findSwap() const;

    const Ref<ListOf<Player>>& substitutes() const { return _bench; }
    const Ref<VField>& vfield() const { return _vfield; }

protected:
    void layOut(Room inner) override;

    using Players = std::vector<Ref<Player>>;

    // Puts the players onto the field and the bench.
    virtual void show();
    // The second one is null for a place that nobody has.
    virtual void swapPlayers(const Ref<Player>& player1, const Ref<Player>& player2);

    const Ref<Team>& team() const { return _team; }
    // Everybody has a place from 0 on; others wait.
    void lineUp(const Strategy& formation, const Fn<int(const Player&)>& placeOf);
    void setBench(const Players& waiting);

    Ref<SelectOf<Ref<StrategyGroup>>> _plans;
    Ref<ListOf<Player>> _bench;
    Ref<Button> _advanced;
    Ref<VField> _vfield;

private:
    void mouseDown();
    void mouseMove();
    void mouseUp();
    void startDrag();
    // Towards the edge that the finger is near to.
    void scrollBench();
    void endDrag();

    Ref<Team> _team;
    Players _waiting; // on the bench
    std::vector<Ref<StrategyGroup>> _strategyGroups;
    Fn<void(const Ref<StrategyGroup>&)> _selectStrategyFn;
    Fn<void(const Ref<Player>&)> _selectPlayerFn;
    Fn<void(const Ref<Player>&, const Ref<Player>&)> _swapPlayersFn;
    Handle _onTeam;

    Ref<Field> _field;
    Ref<TouchListener> _touch;
    Ref<FrameListener> _frames; // while the finger rests on the bench
    Ref<VPlayerStrategyItem> _ghost; // follows the finger
    Ref<VPlayerStrategyItem> _source;
    Ref<VPlayerStrategyItem> _destination;
    double _benchOffset = 0;
};

}
