/*
 * Shows a choice either as a post's badge or as a text for all posts, never both, and keeps the
 * badge in the middle when the size changes.
 */
#pragma once

#include "core/Lang.h"
#include "game/G.h"
#include "game/player/VPlayerPost.h"
#include "game/view/VSelectItem.h"
#include "ui/SelectOf.h"

namespace game {

// A choice of the select for posts: the code of a post, or "*" for all.
class VPostSelectItem : public ChoiceOf<std::string, VSelectItem> {
public:
    void setW(double w) override
    {
        VSelectItem::setW(w);
        // A badge 40 wide in an item 100 wide starts at 30.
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
    void show(const std::string& post) override
    {
        _post->setPost(post);
        _post->setVisible(post != "*");
        // The label is emptied for a post, since the item may have shown "*" before.
        label().setText(_post->visible() ? "" : G::lang().t("player.post.*"));
    }

private:
    VPlayerPost* _post = nullptr;
};

}
