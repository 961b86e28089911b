#pragma once

#include "game/Forward.h"
#include "ui/Button.h"
#include "ui/InfiniteContainer.h"

namespace game {

// A kind of training: what it costs the players, and how long it takes. Its item is the entry of the configuration.
class VTrainingItem : public Button, public IInfiniteContainerItem {
public:
    static constexpr double HEIGHT = 140;

    void setList(InfiniteContainer&) override { }
    void setData(Ref<Object> item) override;
    void setW(double w) override;

protected:
    void construct() override;

private:
    Text* _title = nullptr;
    Text* _recommended = nullptr;
    Image* _ball = nullptr;
    IconLabel* _energy = nullptr;
    IconLabel* _time = nullptr;
};

}
