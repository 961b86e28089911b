#pragma once

#include "game/Forward.h"
#include "game/view/Boxed.h"
#include "ui/InfiniteContainerItemButton.h"
#include "ui/ListOf.h"
#include "ui/Timer.h"

namespace game {

struct MenuItem {
    std::string text;
    std::string icon; // of the atlas "misc"
    Action clickFn {}; // without it the tile can't be pressed
    int notification = 0;
    Millis time { 0 }; // runs down in the place of the title
};

// A large tile of a menu: a picture over its title.
class VMenuItem : public RowOf<Boxed<MenuItem>, InfiniteContainerItemButton> {
public:
    using Data = MenuItem;
    static Ref<Item> itemOf(Data data) { return make<Item>(std::move(data)); }

    void setW(double w) override;
    void setH(double h) override;

protected:
    void construct() override;
    void show(const Ref<Item>& item) override;

private:
    void placeNotification();

    Image* _img = nullptr;
    Ref<Text> _name; // above the time left
    VNotification* _notification = nullptr;
    Ref<Timer> _timer;
};

}
