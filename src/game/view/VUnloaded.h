#pragma once

#include "game/view/VPage.h"
#include "ui/Action.h"

namespace game {

// In the place of a page whose data did not come.
class VUnloaded : public VPage {
public:
    struct Data {
        Given<Action> retryFn {};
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
