#pragma once

#include "game/view/VItem.h"

namespace game {

// A comment on the half of its row that belongs to the side it is about, with the clock of the match in the middle.
class VCommentItem : public VItem {
public:
    // A boxed MatchComment.
    void setData(Ref<Object> item) override;
    void setW(double w) override;

protected:
    void construct() override;

private:
    bool _isHome = false;
    Image* _arrow = nullptr;
    Ref<Text> _clock;
    IconLabel* _home = nullptr;
    IconLabel* _away = nullptr;
};

}
