#pragma once

#include "core/Deferred.h"
#include "framework/view/MiniGameDialogSettings.h"
#include "ui/Action.h"
#include "ui/Layout.h"
#include "ui/Room.h"
#include "ui/Text.h"

namespace framework {

// The base of every dialog and page: a background with a title, a row of buttons and whatever stands between them. The
// theme makes it, MiniGameUI shows it.
class VMiniGameDialog : public Container {
public:
    Signal<> signalClosed; // by the manager
    Signal<> signalHide; // out of sight, also behind another dialog
    Signal<> signalForeground;
    Signal<> signalBackground;

    // Set before init().
    MiniGame* game = nullptr;
    MiniGameDialogSettings settings;

    bool wasUserClosed = false;
    // Dims what lies behind it.
    bool isModal = false;
    // For its size in the theme, where the last one counts that has any and fits the screen.
    std::vector<std::string> classNames { "default" };
    // It has that size, which may be another one in a new window.
    bool autoSized = false;
    // What the manager's way out does; set by each showing.
    Fn<void()> closeFn;
    // Settles first what he has not saved; it fails when he stays. Null where nothing can be lost.
    Action settleFn;

    // Null where it has none.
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

    // Makes its own parts, once background, title and close button stand.
    virtual void init();
    // All of it: init(), and from then on layOut() whenever there is a need.
    void build();
    void cleanup() override;

    // As large as this and all around it need.
    virtual void fitTo(const DisplayObject& object);
    void resize(double width, double height) override;

    virtual void addBackground(const ScaleGridTexture& texture);
    virtual void addTitle(Ref<Text> text);
    // An empty one hides it, and makes room.
    void showTitle(std::string text);
    virtual void addClose(Ref<Button> button);
    virtual void addIcon(Ref<Image> image);
    virtual void addMessage(Ref<Text> text);
    virtual void addButton(Ref<Button> button);
    virtual void addCurrency(Ref<VMiniGameCurrency> counter);
    // It follows the manager's account, and opens the store.
    virtual void addPremium(Ref<VMiniGameCurrency> counter);
    virtual void addView(Ref<Container> content, bool fitToView = false, bool insertScroller = false);
    // The close button stays above all others.
    void addChild(Ref<DisplayObject> child) override;

    // The area for its own parts.
    virtual double innerL() const { return settings.paddingL; }
    virtual double innerR() const { return w() - settings.paddingR; }
    virtual double innerT() const;
    virtual double innerB() const { return h() - settings.paddingB - buttonsRoom(); }
    double innerW() const { return innerR() - innerL(); }
    double innerH() const { return innerB() - innerT(); }

    // As the manager does.
    void closeByUser() { onClose(); }
    // Goes there, unless he stays with what he has not saved.
    std::optional<Promise<>> leaveBy(Action way);
    // As Enter does: its one button that says yes, if it has just one.
    void pressMain();
    // Of this showing: whether the manager has closed it. It never rejects, and a dialog that is only covered goes on.
    Promise<bool> promise() const { return _deferred.promise(); }

    // The layer of the dialogs tells it these: it will show; it went out of sight; it has left the layer, which ends
    // the showing.
    virtual void beforeShow();
    virtual void afterHide();
    virtual void afterRemove();

protected:
    // Places its own parts in the inner area: for a new size, and before a frame in which a part has another size than
    // before, shows or hides. What is in a part counts for itself.
    virtual void layOut(Room inner);
    // Again, where that has changed them.
    void layOutButtons();
    void onDispose() override;
    virtual void onClose();

private:
    // How much the row of buttons takes from the inner area.
    double buttonsRoom() const;
    void arrange();
    // Since the last call.
    bool partsChanged();

    Deferred<bool> _deferred;
    std::optional<LayoutHorizontal> _buttonsLayout;
    Ref<FrameListener> _frames;
    std::vector<Point> _sizes;
};

}
