#pragma once

#include "game/Forward.h"
#include "ui/InfiniteContainer.h"

namespace game {

// A player's card: his post, name, quality, energy and card. A tap opens his dialog.
class VPlayerStrategyItem : public InfiniteContainerItem {
public:
    const Ref<Player>& player() const { return _player; }
    // Blank for anything but a player.
    void setData(Ref<Object> item) override;
    double w() const override;
    double h() const override; // of its picture, unless set
    void setW(double w) override;
    void setH(double h) override;
    DisplayObject* hitTest(Point point) override;

protected:
    void construct() override;

private:
    void alignRight();
    void alignMiddle();

    Ref<Player> _player;
    Ref<TouchListener> _touch;
    Image* _background = nullptr;
    VPlayerPost* _post = nullptr;
    Ref<Text> _name;
    Ref<IconLabel> _quality;
    Ref<IconLabel> _energy;
    Image* _card = nullptr;
};

}
