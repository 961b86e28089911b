#pragma once

#include "game/match/VMatchmakerRewardItem.h"
#include "game/view/VPage.h"
#include "ui/Action.h"

namespace game {

// A page on which the manager searches for an opponent for a match that begins at once.
class VMatchmaker : public VPage {
public:
    // What a victory, a draw and a defeat bring.
    struct Rewards {
        std::array<double, VMatchmakerRewardItem::OUTCOMES> money;
        std::array<double, VMatchmakerRewardItem::OUTCOMES> fans;
    };
    struct Data {
        Rewards rewards;
        IfGiven<Action> searchFn {};
    };

    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    Ref<Image> _panel;
    Ref<Image> _picture;
    Ref<Text> _description;
    Ref<ListOf<Boxed<VMatchmakerRewardItem::Reward>>> _rewards;
    Ref<Button> _search;
};

}
