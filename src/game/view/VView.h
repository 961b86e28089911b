#pragma once

#include "framework/view/VMiniGameDialog.h"
#include "game/Forward.h"
#include "ui/IfGiven.h"
#include "ui/ListOf.h"

namespace game {

// The base of every screen of the game.
class VView : public VMiniGameDialog {
public:
    // Shows the data of the last setup() again, in screens that override this.
    virtual void update() { }

    // Sets the visit that reacts to the buttons. It is disposed when the screen leaves or is opened anew.
    void setVisit(Ref<Object> visit);
    void afterRemove() override;

    virtual void showLoading();
    // A later call starts the delay anew.
    void showLoadingDelayed(Millis delay = 500ms);
    virtual void hideLoading();
    // Shows the loading display while `work` is under way, if that takes longer than the delay. If several works run at
    // once, the end of the one that began last hides it.
    template <class T> Promise<T> withLoading(Promise<T> work, Millis delay = 500ms)
    {
        startLoading(delay);
        return work.always(shown(), [this, number = ++_works] {
            if (number == _works)
                hideLoading();
        });
    }

protected:
    void onDispose() override;

    using VMiniGameDialog::addButton;
    Ref<Button> addButton(Ref<Button> button, double width);

    // Puts a header before the items. A null header shows the titles of the columns.
    static InfiniteContainer::Items insertHeader(InfiniteContainer::Items items, Ref<Object> header = nullptr);
    void endLoadingDelay() { _loadingDelay.end(); }

private:
    void startLoading(Millis delay);

    Ref<Object> _visit;
    Handle _loadingDelay;
    bool _loads = false; // whether withLoading() was called in this showing
    unsigned _works = 0; // how often withLoading() was called
};

}
