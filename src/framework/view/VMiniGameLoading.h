#pragma once

#include "framework/Forward.h"
#include "runtime/display/FrameClip.h"
#include "ui/Container.h"
#include "ui/FrameListener.h"
#include "ui/Text.h"

namespace framework {

// Covers the screen while something is loading, with a turning symbol.
class VMiniGameLoading : public BackedContainer {
public:
    // The theme adds each part at most once, before the first resize().
    void addQuadBackground(Color color, double alpha);
    void addLogo(Ref<DisplayObject> logo) { _logo = put(std::move(logo)); }
    void addLoading(Ref<DisplayObject> loading); // the symbol that turns
    void addAnimation(Ref<FrameClip> clip) { _animationClip = put(std::move(clip)); } // in place of the symbol
    void addText(Ref<Text> text) { _text = put(std::move(text)); }
    Text* text() const { return _text.get(); } // null unless one was added

    void show() { setVisible(true); }
    void hide() { setVisible(false); }
    void resize(double width, double height) override;

protected:
    void construct() override;

private:
    void update(double seconds);

    Ref<DisplayObject> _logo;
    Ref<DisplayObject> _loading;
    Ref<FrameClip> _animationClip;
    Ref<Text> _text;
    Ref<FrameListener> _frameListener;
};

}
