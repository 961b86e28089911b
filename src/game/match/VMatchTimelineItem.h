#pragma once

#include "game/view/VItem.h"

namespace game {

// A row with an event of a match, on the side that the event counts for.
class VMatchTimelineItem : public RowOf<StatisticEvent, VItem> {
public:
    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<StatisticEvent>& event) override;

private:
    Image* _timeBox = nullptr;
    Ref<Text> _time;
    IconLabel* _home = nullptr;
    IconLabel* _away = nullptr;
    Handle _onPlayer;
    Handle _onPlayer2;
};

}
