#pragma once

#include "core/Spacing.h"
#include "framework/Forward.h"
#include "runtime/Timeline.h"
#include "ui/Container.h"
#include "ui/Text.h"

namespace framework {

// A short message at the upper edge of the screen.
class VMiniGameNotification : public Container {
public:
    Spacing spacing;

    void addBackground(Ref<DisplayObject> background) { _background = put(std::move(background)); }
    void addIcon(Ref<DisplayObject> icon) { _icon = put(std::move(icon)); }
    void addText(Ref<Text> label) { _label = put(std::move(label)); }
    Text* label() const { return _label.get(); }

    void setW(double w) override; // arranges the parts, so call it after adding them
    Animation& play(); // fades in and out again; the caller then removes the notification

private:
    Ref<DisplayObject> _background;
    Ref<DisplayObject> _icon;
    Ref<Text> _label;
};

}
