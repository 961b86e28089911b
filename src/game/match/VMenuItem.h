#pragma once

#include "game/match/MenuItem.h"
#include "ui/InfiniteContainerItemButton.h"
#include "ui/ListOf.h"
#include "ui/Timer.h"

namespace game {

// A large tile of a menu: a picture over its title.
class VMenuItem : public RowOf<Boxed<MenuItem>, InfiniteContainerItemButton> {
public:
    void setW(double w) override;
    void setH(double h) override;

protected:
    void construct() override;
    void show(const Ref<Item>& item) override;

private:
    void placeNotification();

    Image* _img = nullptr;
    Ref<Text> _name; // title, shown above the countdown
    VNotification* _notification = nullptr;
    Ref<Timer> _timer;
};

}
