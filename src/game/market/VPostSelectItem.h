#pragma once

#include "game/player/VPlayerPost.h"
#include "game/view/VSelectItem.h"

namespace game {

// A post to choose, in a box as its code.
class VPostSelectItem : public VSelectItem {
public:
    void setData(Ref<Object> item) override { _post->setPost(labelOf(item)); }
    void setW(double w) override
    {
        VSelectItem::setW(w);
        _post->setX(half(w - _post->width()));
    }
    void setH(double h) override
    {
        VSelectItem::setH(h);
        _post->setY(half(h - _post->height()));
    }

protected:
    void construct() override
    {
        VSelectItem::construct();
        _post = &add<VPlayerPost>();
    }

private:
    VPlayerPost* _post = nullptr;
};

}
