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
        IfGiven<Fn<void(double share)>> matchBonusFn {}; // gets the part of the highest bonus
    };

    void init() override;
    void setup(const Data& data);
    void cleanup() override;
    void afterHide() override;
    void save() { _bonus->save(); } // saves the bonus for matches

    const Ref<ListOf<Boxed<MenuItem>, InfiniteTiledList>>& list() const { return _list; }
    const Ref<Button>& helpButton() const { return _helpButton; }

protected:
    void layOut(Room inner) override;
    // Centres the tiles vertically. By default they are at the top.
    void centerItems(Room inner);

private:
    std::vector<MenuItem> _items;
    Ref<ListOf<Boxed<MenuItem>, InfiniteTiledList>> _list;
    Ref<Button> _helpButton;
    Ref<VMatchBonus> _bonus;
};

}
