#pragma once

#include "runtime/display/Stage.h"
#include "ui/Image.h"
#include "ui/InfiniteContainer.h"
#include "ui/ViewStack.h"

namespace gallery {

using namespace ui;

// Shows every widget in every state, a page each. The gallery fills the stage, in the game's design units.
class Gallery : public Container {
public:
    explicit Gallery(Stage& stage)
        : _stage(stage)
    {
    }

protected:
    void construct() override;

private:
    void fit();
    void turn(int pages);
    void show();

    Stage& _stage;
    Ref<Image> _background;
    Ref<Image> _header;
    Ref<Text> _title;
    Ref<InfiniteList> _pages;
    Ref<ViewStack> _views;
};

}
