#pragma once

#include "core/Lang.h"
#include "game/G.h"
#include "game/player/VPlayerPost.h"
#include "game/view/VSelectItem.h"

namespace game {

// A post to choose, in a box as its code, or "*" for all of them.
class VPostSelectItem : public VSelectItem {
public:
    void setData(Ref<Object> item) override
    {
        const auto post = labelOf(item);
        _post->setPost(post);
        _post->setVisible(post != "*");
        label().setText(_post->visible() ? "" : G::lang().t("player.post.*"));
    }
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
