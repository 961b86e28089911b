#pragma once

#include "game/view/VPage.h"
#include "ui/Action.h"

namespace game {

// A page that replaces one whose data failed to load, with a button to try again.
class VUnloaded : public VPage {
public:
    struct Data {
        IfGiven<Action> retryFn {};
    };

    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    Ref<Text> _text;
    Ref<Button> _retry;
};

}
