#pragma once

#include "game/view/VItem.h"

namespace game {

// Something that happened in a match, on the side that it counts for.
class VMatchTimelineItem : public VItem {
public:
    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void update();

    Ref<StatisticEvent> event;

protected:
    void construct() override;

private:
    void showEvent();

    Image* _box = nullptr;
    Ref<Text> _time;
    IconLabel* _home = nullptr;
    IconLabel* _away = nullptr;
    Handle _onPlayer;
    Handle _onPlayer2;
};

}
