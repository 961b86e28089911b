#pragma once

#include "game/Forward.h"
#include "ui/Image.h"
#include "ui/InfiniteContainer.h"
#include "ui/Text.h"

namespace game {

// A former season: its cup, without colours unless it was won, and a medal for the first places.
class VRecordItem : public InfiniteContainerItem {
public:
    static constexpr double HEIGHT = 200;

    void setData(Ref<Object> item) override;
    void setW(double w) override;

protected:
    void construct() override;

private:
    Image* _background = nullptr;
    Ref<Filter> _grey; // of a cup that was not won
    Image* _cup = nullptr;
    Image* _medal = nullptr;
    Ref<Text> _label;
};

}
