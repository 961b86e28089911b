#pragma once

#include "runtime/display/Stage.h"
#include "ui/Image.h"
#include "ui/InfiniteContainer.h"
#include "ui/ViewStack.h"

namespace gallery {

using namespace ui;

// Shows every kind of widget on a page of its own, beside a list of all pages. Fills the stage.
class Gallery : public Container {
public:
    explicit Gallery(Stage& stage)
        : _stage(stage)
    {
    }

protected:
    void construct() override;

private:
    void fitToStage();
    // Goes on by that many pages, or back if the number is negative.
    void turn(int pages);
    void showSelected();

    Stage& _stage;
    Ref<Image> _background;
    Ref<Image> _header;
    Ref<Text> _title;
    Ref<InfiniteList> _pages;
    Ref<ViewStack> _views;
};

}
