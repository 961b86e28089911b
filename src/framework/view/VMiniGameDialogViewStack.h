#pragma once

#include "framework/Forward.h"
#include "ui/TouchListener.h"
#include "ui/ViewStack.h"

namespace framework {

// Shows one dialog at a time above an overlay, which blocks touches of the pages below. A covered dialog returns when
// the one above it has closed.
class VMiniGameDialogViewStack : public ViewStack {
public:
    // Call this once, before the first resize(). The alpha that the overlay has now is used behind modal dialogs.
    void addOverlay(Ref<DisplayObject> overlay);
    DisplayObject* overlay() const { return _overlay.get(); }
    // Blocks touches of the screen behind, and dims it if isModal.
    void showOverlay(bool isModal);
    void hideOverlay();

    // Removes a dialog after its animation. `dispose` also disposes it.
    Promise<> remove(VMiniGameDialog& dialog, bool dispose);
    // If remove() is still hiding the dialog, ends that at once.
    void finishRemoval(VMiniGameDialog& dialog);
    // Removes all dialogs without an animation, the newest first, and disposes those whose settings say so.
    void removeAll();
    // Lets the manager save or drop his changes in all open dialogs, the newest first, but doesn't close them. Rejects
    // when he stays.
    Promise<> leaveAll();

    void resize(double width, double height) override;

protected:
    void construct() override;
    // Closes the dialog if its settings allow that by a tap outside.
    virtual void onOverlayClick();

    void removeChildView(View view) override;
    void positionView(Container& view) override;
    Animation& getShowAnimation(Container& view, Transition type) override;
    Animation& getHideAnimation(Container& view, Transition type) override;

private:
    std::vector<View> _leaving; // removed, but still visible
    Ref<DisplayObject> _overlay;
    double _overlayDefaultAlpha = 1;
    Ref<TouchListener> _overlayTouchListener;
};

}
