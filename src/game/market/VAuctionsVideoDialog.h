#pragma once

#include "game/view/VDialog.h"
#include "ui/animations/CycledAnimation.h"

namespace game {

// Offers scout points for watching a video. The dialog opens while a video is still being searched for.
class VAuctionsVideoDialog : public VDialog {
public:
    struct Data {
        IfGiven<Ref<Team>> team {};
        IfGiven<Action> showVideoFn {}; // absent during the search, null if there is no video
    };

    void init() override;
    void setup(const Data& data);
    void cleanup() override;

protected:
    void layOut(Room inner) override;

private:
    Ref<Team> _team;
    Ref<Image> _picture;
    Ref<Text> _description;
    Ref<Text> _remaining; // number of videos that the manager can still watch
    Ref<Button> _watch;
    Ref<CycleAnimationText> _search;
};

}
