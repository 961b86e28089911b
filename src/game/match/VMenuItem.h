#pragma once

#include "game/Forward.h"
#include "ui/InfiniteContainerItemButton.h"
#include "ui/Timer.h"

namespace game {

// A large tile of a menu: a picture over its title.
class VMenuItem : public InfiniteContainerItemButton {
public:
    struct Data {
        std::string text;
        std::string icon; // of the atlas "misc"
        Action clickFn {}; // without it the tile can't be pressed
        int notification = 0;
        Millis time { 0 }; // runs down in the place of the title
    };
    static Ref<Object> itemOf(Data data);

    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void setH(double h) override;

protected:
    void construct() override;

private:
    void placeNotification();

    Image* _img = nullptr;
    VNotification* _notification = nullptr;
    Ref<Timer> _timer;
};

}
