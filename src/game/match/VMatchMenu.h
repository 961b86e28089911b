#pragma once

#include "game/match/VMenuItem.h"
#include "game/view/VPage.h"

namespace game {

// The way to all kinds of matches.
class VMatchMenu : public VPage {
public:
    struct Data {
        Given<std::vector<VMenuItem::Data>> items {};
        Given<Action> helpFn {};
    };

    void init() override;
    void setup(const Data& data);
    void resize(double width, double height) override;

    Button* helpButton() const { return _helpButton.get(); }

private:
    std::vector<VMenuItem::Data> _items;
    Ref<InfiniteTiledList> _list;
    Ref<Button> _helpButton;
};

}
