#pragma once

#include "framework/Forward.h"
#include "ui/TouchListener.h"
#include "ui/ViewStack.h"

namespace framework {

// Shows one dialog at a time over an overlay, which keeps the touches from the pages beneath. What is covered comes
// back when the dialog above has gone.
class VMiniGameDialogViewStack : public ViewStack {
public:
    // Behind a modal dialog it has the alpha that it has now.
    void addOverlay(Ref<DisplayObject> overlay);
    DisplayObject* overlay() const { return _overlay.get(); }
    // The screen behind is dim, or only out of reach.
    void showOverlay(bool isModal);
    void hideOverlay();

    // Takes it off the screen, in a moment unless at once.
    Promise<> remove(VMiniGameDialog& dialog, bool dispose);
    // Ends the way of a removed dialog that still can be seen.
    void finish(VMiniGameDialog& dialog);
    // All that are listed, the newest first, each disposed as its settings say.
    void removeAll();
    // Asks what becomes of all that the manager has not saved in them, the newest first. Fails when he stays.
    Promise<> leaveAll();

    void resize(double width, double height) override;

protected:
    void construct() override;
    virtual void onOverlayClick();

    void removeChildView(View view) override;
    void positionView(Container& view) override;
    Animation& getShowAnimation(Container& view, Transition type) override;
    Animation& getHideAnimation(Container& view, Transition type) override;

private:
    std::vector<View> _leaving; // removed, but still to be seen
    Ref<DisplayObject> _overlay;
    double _overlayDefaultAlpha = 1;
    Ref<TouchListener> _overlayTouchListener;
};

}
