#pragma once

#include "runtime/Animation.h"
#include "ui/CalloutSettings.h"
#include "ui/Container.h"
#include "ui/Text.h"

#include <variant>

namespace ui {

// A bubble with an arrow that points at a target. Near an edge the bubble shifts to stay on the screen, and the arrow
// still points at the target.
class Callout : public BackedContainer {
public:
    // Themes read the pictures and textSettings only when they create the callout.
    CalloutSettings settings;
    // Whether show() and setText() fit the bubble to its content. Otherwise, the content gets the size of the bubble.
    bool autoResize = true;
    // Not sent by the callout itself: whoever removes it must dispatch this, as MiniGameUI::removeCallout() does.
    Signal<> signalRemoved;
    // Set by MiniGameUI while a tap elsewhere would close the callout.
    Ref<NextTap> nextTap;

    // Call addArrow() once, and either addLabel() or addContent() once: they don't remove former parts.
    void addArrow(Ref<DisplayObject> arrow);
    void addLabel(Ref<Text> label);
    void addContent(Ref<DisplayObject> content);
    DisplayObject* arrow() const { return _arrow.get(); }
    Text* label() const { return _label.get(); }
    DisplayObject* content() const { return _content.get(); }

    std::string text() const { return _label ? _label->text() : std::string(); }
    void setText(std::string text); // does nothing without a label

    // What the callout points at: an object, or a point in the coordinates of the root view, which is the stage's child
    // that contains the callout.
    using Target = std::variant<std::monostate, Ref<DisplayObject>, Point>;
    const Target& target() const { return _target; }
    void setTarget(Target target) { _target = std::move(target); }
    // Moves the callout to its target. Does nothing while it is off the stage or has no target.
    void position();
    // Whether the callout calls position() in every frame. hide() turns this off.
    bool follow() const { return bool(_frames); }
    void setFollow(bool follows);

    static constexpr Millis AS_SET { -1 }; // as a duration below, stands for settings.animationDuration
    Animation& show(Millis duration = 300ms);
    Animation& hide(Millis duration = 300ms);

    double innerW() const { return w() - 2 * settings.padding; }
    double innerH() const { return h() - 2 * settings.padding; }
    void setW(double w) override;
    void setH(double h) override;

protected:
    void construct() override { setVisible(false); }
    void onDispose() override;

private:
    Placement choosePlacement(double targetTop, const DisplayObject& root) const;
    Point anchorOn(const DisplayObject& target, const DisplayObject& root) const;
    Point arrowTip() const;
    // Points the arrow at the target, although the bubble was moved by `shift` to stay on the screen.
    void pointArrow(Point shift);
    void fitContent();
    Point hiddenPivot() const; // from which show() slides in, and to which hide() slides out
    Animation& start(Animation& animation);

    Ref<DisplayObject> _arrow;
    Ref<Text> _label;
    Ref<DisplayObject> _content;
    double _arrowLength = 0;
    Placement _placement = Placement::Auto;
    Target _target;
    Ref<FrameListener> _frames;
    // Animations run in their own scope: others may wait for their end, so they complete even when the callout is
    // disposed.
    Scope _motion;
    Ref<Animation> _animation;
};

}
