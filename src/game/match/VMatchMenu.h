#pragma once

#include "game/match/MenuItem.h"
#include "game/match/VMatchBonus.h"
#include "game/view/VPage.h"

namespace game {

// The menu of all kinds of matches.
class VMatchMenu : public VPage {
public:
    struct Data {
        IfGiven<std::vector<MenuItem>> items {};
        IfGiven<Ref<Team>> team {};
        IfGiven<Action> helpFn {};
        // Saves the bonus for matches, as a share of the highest one, from 0 to 1. Null hides the slider.
        IfGiven<Fn<void(double share)>> matchBonusFn {};
    };

    void init() override;
    void setup(const Data& data);
    void cleanup() override;
    void afterHide() override;
    void save() { _bonus->save(); } // saves a changed bonus now instead of a moment later

    const Ref<ListOf<Boxed<MenuItem>, InfiniteTiledList>>& list() const { return _list; }
    const Ref<Button>& helpButton() const { return _helpButton; }

protected:
    void layOut(Room inner) override;
    // Centres the tiles vertically. Call this after VMatchMenu::layOut(), which puts them at the top.
    void centerItems(Room inner);

private:
    std::vector<MenuItem> _items;
    Ref<ListOf<Boxed<MenuItem>, InfiniteTiledList>> _list;
    Ref<Button> _helpButton;
    Ref<VMatchBonus> _bonus;
};

}
