#pragma once

#include "game/view/VDialog.h"
#include "ui/FrameListener.h"

namespace game {

class VFirework;

// A special offer of the store to this club, for a limited time. The dialog is as wide as its tiles.
class VPremiumPackDialog : public VDialog {
public:
    struct Data {
        IfGiven<Ref<Team>> team {};
        IfGiven<Ref<League>> league {}; // where the team plays
        IfGiven<Action> buyFn {};
    };

    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    void addTiles();
    void slideTilesIn();
    std::string promotionText() const; // empty if the pack doesn't lift the club to a higher league
    void showTime();
    void closeIfOver();

    Ref<Team> _team;
    Ref<League> _league;

    Ref<Container> _tiles;
    Ref<Text> _description;
    Ref<IconLabel> _remaining;
    Ref<Button> _buy;
    Ref<VFirework> _firework;
    Ref<FrameListener> _frames;
    double _sinceUpdate = 0; // seconds since the remaining time was updated
};

}
