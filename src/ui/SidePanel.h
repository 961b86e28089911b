#pragma once

#include "runtime/Align.h"
#include "runtime/Tween.h"
#include "ui/Button.h"
#include "ui/Container.h"

namespace ui {

// A panel that slides in and out at an edge of the screen, with a handle that stays visible. Sliding changes only the
// pivot, so the panel's position is the edge.
class SidePanel : public BackedContainer {
public:
    // The padding around the content.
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

    // Dispatched when the panel starts to open or close.
    Signal<> signalOpen;
    Signal<> signalClose;
    Signal<bool> signalToggle; // passes whether the panel opens
    // The animations of opening and closing. Callers may add handlers for their start and end.
    Ref<Tween<Container>> showAnimation;
    Ref<Tween<Container>> hideAnimation;

    // Adds the handle, which stays above all other children. setW() and setH() place it, so call them afterwards.
    void addButton(Ref<Button> button);
    void addChild(Ref<DisplayObject> child) override;
    Button* button() const { return _button.get(); }

    // The edge of the screen: Left, or the right edge for any other value.
    HorizontalAlign hAlign() const { return _hAlign; }
    void setHAlign(HorizontalAlign align);

    bool open() const { return _open; }
    void setOpen(bool open) { toggle(open); }
    // Opens or closes the panel. Without a state, switches to the other one.
    void toggle(std::optional<bool> open = {}, bool animate = true);

    void setW(double w) override;
    void setH(double h) override;

protected:
    void construct() override;

    // Called when the handle is dragged and released, and when its icon must show the new direction.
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
