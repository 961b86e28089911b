#pragma once

#include "runtime/Animation.h"
#include "ui/CalloutSettings.h"
#include "ui/Container.h"
#include "ui/Text.h"

#include <variant>

namespace ui {

// A bubble beside what it points at. It stays on the screen, and its arrow goes on pointing there.
class Callout : public BackedContainer {
public:
    CalloutSettings settings;
    // The bubble takes its size from its content.
    bool autoResize = true;
    // By whoever removed it.
    Signal<> signalRemoved;
    // While it waits for a tap that closes it.
    Ref<NextTap> nextTap;

    void addArrow(Ref<DisplayObject> arrow);
    void addLabel(Ref<Text> label);
    void addContent(Ref<DisplayObject> content);
    DisplayObject* arrow() const { return _arrow.get(); }
    Text* label() const { return _label.get(); }
    DisplayObject* content() const { return _content.get(); }

    std::string text() const { return _label ? _label->text() : std::string(); }
    void setText(std::string text);

    // An object, or a point of the root view: the one on the stage in which the callout lies.
    using Target = std::variant<std::monostate, Ref<DisplayObject>, Point>;
    const Target& target() const { return _target; }
    void setTarget(Target target) { _target = std::move(target); }
    void position();
    // Positions itself in every frame.
    bool follow() const { return bool(_frames); }
    void setFollow(bool follow);

    static constexpr Millis AS_SET { -1 };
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
    Placement choose(double top, const DisplayObject& root) const;
    Point anchorOn(const DisplayObject& target, const DisplayObject& root) const;
    Point fromAnchor() const;
    void pointArrow(Point moved);
    void fitContent();
    Point away() const;
    Animation& start(Animation& animation);

    Ref<DisplayObject> _arrow;
    Ref<Text> _label;
    Ref<DisplayObject> _content;
    double _arrowLength = 0;
    Placement _placement = Placement::Auto;
    Target _target;
    Ref<FrameListener> _frames;
    // Others may wait for its end, which therefore comes also when the callout is disposed.
    Scope _motion;
    Ref<Animation> _animation;
};

}
