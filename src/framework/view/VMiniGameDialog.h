#pragma once

#include "core/Deferred.h"
#include "framework/view/MiniGameDialogSettings.h"
#include "ui/Action.h"
#include "ui/Layout.h"
#include "ui/Room.h"
#include "ui/Text.h"

namespace framework {

// Base class of all dialogs and pages: a background with a title, a row of buttons and the content between them.
// Created by the theme, shown by MiniGameUI.
class VMiniGameDialog : public Container {
public:
    Signal<> signalClosed; // closed by the manager
    Signal<> signalHide; // hidden, also behind another dialog
    // A dialog starts to appear or to disappear. Pages don't send these two.
    Signal<> signalForeground;
    Signal<> signalBackground;

    // The theme sets `game` and `settings` before it calls init().
    MiniGame* game = nullptr;
    MiniGameDialogSettings settings;

    // Whether the manager, and not the game, has closed the dialog.
    bool wasUserClosed = false;
    // Dims the screen behind the dialog. Touches there are blocked in any case. Set this before showing the dialog.
    bool isModal = false;
    // Names under which the theme looks up the dialog's size. The last one with a size narrower than the screen counts.
    // Without any, the dialog fills the screen.
    std::vector<std::string> classNames { "default" };
    // True when the theme has set the size. It is then set again when the window's size changes.
    bool autoSized = false;
    // Closes the dialog for the manager. Set whenever the dialog is shown; null for pages.
    Fn<void()> closeFn;
    // Called before the manager leaves: offers to save his changes, and rejects when he stays. Null when there is
    // nothing to save.
    Action confirmLeaveFn;

    // These parts are null when the dialog doesn't have them.
    Ref<Image> background;
    Ref<Text> title;
    Ref<Button> close;
    Ref<Image> icon;
    Ref<Text> message;
    Ref<Scroller> viewScroller;
    Ref<Container> view;
    Ref<Container> buttons;
    Ref<VMiniGameCurrency> currency;
    Ref<VMiniGameCurrency> currencyPremium;

    // Derived classes create their parts here, after calling the base class. Background, title and close button exist
    // already.
    virtual void init();
    // Calls init(), and from then on layOut() whenever necessary. The theme calls this once.
    void build();
    // Removes all listeners of the dialog's signals, and confirmLeaveFn. MiniGameUI::getDialog() calls this before the
    // dialog's next use; closing the dialog doesn't.
    void cleanup() override;

    // Resizes the dialog so that its inner area is as large as the object.
    virtual void fitTo(const DisplayObject& object);
    void resize(double width, double height) override;

    // Each kind of part is added once, except buttons: a second one doesn't replace the first.
    virtual void addBackground(const ScaleGridTexture& texture);
    virtual void addTitle(Ref<Text> text);
    // Sets the title, if the dialog has one. An empty text hides it and gives its room to the inner area.
    void showTitle(std::string text);
    virtual void addClose(Ref<Button> button);
    virtual void addIcon(Ref<Image> image);
    virtual void addMessage(Ref<Text> text);
    virtual void addButton(Ref<Button> button);
    virtual void addCurrency(Ref<VMiniGameCurrency> counter);
    // Like addCurrency(), for the balance of premium currency: it is kept up to date, and opens the store when it is
    // clicked. A dialog has room for one of the two.
    virtual void addPremium(Ref<VMiniGameCurrency> counter);
    // Adds a view that fills the inner area. With fitToView the dialog first takes the present size of the view; with
    // insertScroller the view can be scrolled up and down.
    virtual void addView(Ref<Container> content, bool fitToView = false, bool insertScroller = false);
    // Keeps the close button above all other children.
    void addChild(Ref<DisplayObject> child) override;

    // The inner area, which has the dialog's content.
    virtual double innerL() const { return settings.paddingL; }
    virtual double innerR() const { return w() - settings.paddingR; }
    virtual double innerT() const;
    virtual double innerB() const { return h() - settings.paddingB - buttonsRoom(); }
    double innerW() const { return innerR() - innerL(); }
    double innerH() const { return innerB() - innerT(); }

    // Closes the dialog as if the manager had.
    void closeByUser() { onClose(); }
    // Leaves the dialog by calling `way`, unless the manager stays because of unsaved changes. Returns nothing if there
    // is nothing to wait for. Further calls while the manager is asked about his changes only wait for his answer, and
    // then fail with "cancelled".
    std::optional<Promise<>> leaveBy(Action way);
    // Puts the cursor into the text that the dialog asks for, if any. Called whenever the dialog has appeared, also
    // from behind another one.
    virtual void focus() { }
    // Presses the button with `isMain`, as Enter does, if exactly one is visible.
    void pressMain();
    // Completes when the dialog is closed: true when the manager has closed it. Never rejects. A dialog that is only
    // covered by another one is not closed. Call this after showing the dialog.
    Promise<bool> promise() const { return _deferred.promise(); }

    // beforeShow() is called before the dialog is shown, but not when it returns from behind another one. afterHide()
    // is called when the dialog has disappeared, even if another one only covers it, and then afterRemove() if it was
    // closed. It may be shown again later.
    virtual void beforeShow();
    virtual void afterHide();
    virtual void afterRemove();

protected:
    // Places the content in the inner area. Called when the dialog's size changes, and before a frame when one of its
    // parts has changed its size or visibility. Changes inside a part don't count, except in the row of buttons.
    // Overrides must not call this version, which ends the calls before frames.
    virtual void layOut(Room inner);
    // Places the buttons again after a derived class has changed them.
    void layOutButtons();
    void onDispose() override;
    virtual void onClose();

private:
    // The height that the row of buttons takes from the inner area.
    double buttonsRoom() const;
    void arrange();
    // Returns true when the size or visibility of a part has changed since the last call.
    bool partsChanged();

    Deferred<bool> _deferred;
    std::optional<Promise<>> _confirmed; // present while the manager is asked about his changes
    std::optional<LayoutHorizontal> _buttonsLayout;
    Ref<FrameListener> _frames;
    std::vector<Point> _sizes;
};

}
