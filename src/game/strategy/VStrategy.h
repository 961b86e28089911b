#pragma once

#include "game/view/VPage.h"
#include "ui/Action.h"
#include "ui/FrameListener.h"
#include "ui/SelectOf.h"

#include <optional>

namespace game {

// The page on which the manager places his players: a formation on the field, and the bench beside it. A player who is
// dragged onto another one swaps places with him. The choice of a game plan and the layout serve other sports; American
// football has its own in VUSStrategy.
class VStrategy : public VPage {
public:
    struct Data {
        IfGiven<Ref<Team>> team {};
        IfGiven<std::vector<Ref<StrategyGroup>>> strategyGroups {}; // the game plans
        IfGiven<Fn<void(const Ref<StrategyGroup>& group)>> selectStrategyFn {};
        IfGiven<Fn<void(const Ref<Player>& player)>> selectPlayerFn {};
        // `player2` is null if `player1` was dragged to a place without a player.
        IfGiven<Fn<void(const Ref<Player>& player1, const Ref<Player>& player2)>> swapPlayersFn {};
        IfGiven<Action> advancedFn {}; // opens the page that edits the game plans
    };

    void init() override;
    void setup(const Data& data);
    void update() override { show(); }
    void cleanup() override;

    // A suggested swap: from the first player of the bench to a player of the same post, both in stage coordinates.
    struct Swap {
        Point from;
        Point to;
    };
    std::optional<Swap> findSwap() const;

    const Ref<ListOf<Player>>& substitutes() const { return _bench; }
    const Ref<VField>& vfield() const { return _vfield; }
    const Ref<Team>& team() const { return _team; }

protected:
    void layOut(Room inner) override;

    using Players = std::vector<Ref<Player>>;

    // Shows the players on the field and on the bench.
    virtual void show();
    // `player2` is null for a place without a player.
    virtual void swapPlayers(const Ref<Player>& player1, const Ref<Player>& player2);

    // Places the players on the field. `placeOf` returns a player's place in the formation, from 0; players with other
    // places are left out.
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
    // Scrolls towards the end of the bench that the finger is near.
    void scrollBench();
    void endDrag();

    Ref<Team> _team;
    Players _waiting; // players on the bench
    std::vector<Ref<StrategyGroup>> _strategyGroups;
    Fn<void(const Ref<StrategyGroup>&)> _selectStrategyFn;
    Fn<void(const Ref<Player>&)> _selectPlayerFn;
    Fn<void(const Ref<Player>&, const Ref<Player>&)> _swapPlayersFn;
    Handle _onTeam;

    Ref<Field> _field;
    Ref<TouchListener> _touch;
    Ref<FrameListener> _frames; // active while a player is dragged over the bench
    Ref<VPlayerStrategyItem> _ghost; // card of the dragged player, under the finger
    Ref<VPlayerStrategyItem> _source;
    Ref<VPlayerStrategyItem> _destination;
    double _benchOffset = 0; // y of the bench's content during a drag: 0 at the top, negative when scrolled down
};

}
