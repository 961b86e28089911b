#pragma once

#include "game/player/Player.h"
#include "ui/ListOf.h"

namespace game {

// A player as a small tile: his post, name, quality and energy, and whether he has a yellow or red card.
class VPlayerStrategyItem : public RowOf<Player, InfiniteContainerItem> {
public:
    const Ref<Player>& player() const { return _player; }
    double w() const override;
    double h() const override; // height of the background picture, unless set
    void setW(double w) override;
    void setH(double h) override;
    // Returns the tile itself, never one of its parts.
    DisplayObject* hitTest(Point point) override;

protected:
    void construct() override;
    // Null shows a blank tile.
    void show(const Ref<Player>& player) override;

private:
    void alignRight();
    void alignMiddle();

    Ref<Player> _player;
    Image* _background = nullptr;
    VPlayerPost* _post = nullptr;
    Ref<Text> _name;
    Ref<IconLabel> _quality;
    Ref<IconLabel> _energy;
    Image* _card = nullptr; // his yellow or red card
};

}
