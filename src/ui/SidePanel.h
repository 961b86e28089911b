#pragma once

#include "runtime/Align.h"
#include "runtime/Tween.h"
#include "ui/Button.h"
#include "ui/Container.h"

namespace ui {

// A drawer at an edge of the screen, pulled out and in by a handle that sticks out of it. It moves by its pivot alone,
// so its place is the edge.
class SidePanel : public BackedContainer {
public:
    // Around its content.
    int paddingT = 0;
    int paddingL = 0;
    int paddingR = 0;
    int paddingB = 0;
    void setPadding(int all) { paddingT = paddingL = paddingR = paddingB = all; }
    double innerT() const { return paddingT; }
    double innerL() const { return paddingL; }
    double innerR() const { return w() - paddingR; }
    double innerB() const { return h() - paddingB; }
    double innerW() const { return innerR() - innerL(); }
    double innerH() const { return innerB() - innerT(); }

    Signal<> signalOpen;
    Signal<> signalClose;
    Signal<bool> signalToggle;
    // Their start and end may call something.
    Ref<Tween<Container>> showAnimation;
    Ref<Tween<Container>> hideAnimation;

    // The handle stays above all else.
    void addButton(Ref<Button> button);
    void addChild(Ref<DisplayObject> child) override;
    Button* button() const { return _button.get(); }

    // Any but Left is the right edge.
    HorizontalAlign hAlign() const { return _hAlign; }
    void setHAlign(HorizontalAlign align);

    bool open() const { return _open; }
    void setOpen(bool open) { toggle(open); }
    // Without a state, to the other one.
    void toggle(std::optional<bool> open = {}, bool animate = true);

    void setW(double w) override;
    void setH(double h) override;

protected:
    void construct() override;

    // What the handle does: it is dragged, it is let go, and it shows where it leads.
    virtual void onMove();
    virtual void onUp();
    virtual void updateButton();

private:
    double pivotFor(bool open) const { return open == (_hAlign == HorizontalAlign::Left) ? 0 : w(); }

    HorizontalAlign _hAlign = HorizontalAlign::Left;
    bool _open = false;
    double _width = 0;
    Ref<Button> _button;
    Ref<TouchListener> _touch;
};

}
