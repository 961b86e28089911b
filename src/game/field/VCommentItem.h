#pragma once

#include "game/match/MatchPhase.h"
#include "game/view/VItem.h"

namespace game {

// A row with a comment on a match. The text is on the left if the comment is about the home side, otherwise on the
// right, and the match clock in the middle.
class VCommentItem : public RowOf<Boxed<MatchComment>, VItem> {
public:
    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<Boxed<MatchComment>>& item) override;

private:
    bool _isHome = false;
    Image* _arrow = nullptr;
    Ref<Text> _clock;
    Text* _text = nullptr; // on two lines when it is long
    Image* _icon = nullptr;
};

}
