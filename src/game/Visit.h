#pragma once

#include "core/Err.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CReload.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/team/Side.h"

namespace game {

// One showing of a screen: it opens it, and its members are what the buttons do. It ends when the screen leaves, and
// with it whatever still waits: so what leads elsewhere is called last, and not waited for.
template <std::derived_from<VView> Screen> class Visit : public Object {
public:
    Visit(CMain& root, Side whose)
        : cmain(root)
        , ui(*root.cui)
        , side(std::move(whose))
        , page(*ui.getDialog<Screen>())
    {
    }
    // Of a screen that only the club has.
    explicit Visit(CMain& root)
        : Visit(root, Side::of(root))
    {
    }

protected:
    void construct() override
    {
        page.setVisit(this);
        // What a screen keeps until it leaves, it also sends before the game ends.
        if constexpr (requires { page.save(); })
            cmain.cserver->signalLeaving.listen(life(), [this] { page.save(); });
    }

    // A page shows at once, and is set up when this is there. If that fails, the manager may try again.
    template <class T> Promise<T> enter(Promise<T> loading)
    {
        arrived = ui.addView(page);
        const auto loaded = loading.otherwise(life(), [this](const Failure& failure) {
            ui.showUnloaded();
            return rejectedWith(failure);
        });
        return page.withLoading(loaded.always(life(), [this] { follow(); }));
    }
    void follow()
    {
        cmain.creload->signalLoaded.listen(life(), [this] { catchUp(); });
    }
    // For what others change meanwhile: loads it anew as often as an auction.
    void keepLoading(Areas areas)
    {
        _nextLoading = Loop::current().after(life(), Millis(C::AUCTIONS_POLLING_DELAY()), [this, areas] {
            cmain.creload->reload(areas, side);
            keepLoading(areas);
        });
    }
    // The game has loaded anew what the page shows. What it is about may be gone.
    virtual void catchUp() { page.update(); }

    // Ends when the manager accepts. The question goes with the screen.
    Promise<> confirm(std::string text, Question question = {})
    {
        question.asker = &life();
        return ui.showConfirm(std::move(text), std::move(question));
    }

    // From a dialog to what the shop has of that.
    Action toShop(std::string type)
    {
        return [&screens = ui, &left = page, type, team = side.team()] {
            screens.hideDialog(left);
            screens.showShop(type, team);
        };
    }

    // Before the manager leaves what he has changed: whether to save it. Fails when he stays.
    Promise<bool> wantsToSave()
    {
        return ui.showChoice(cmain.lang.t("lib.general.unsaved"),
            { .accept = cmain.lang.t("lib.general.save"),
                .reject = cmain.lang.t("lib.general.discard"),
                .asker = &life() });
    }

    // An action for a button. The screen keeps it, but when the visit has ended it does nothing.
    template <class V, class R, class... Args> auto on(R (V::*action)(Args...))
    {
        return [visit = WeakRef<V>(static_cast<V*>(this)), action](Args... args) -> R {
            const auto open = visit.lock();
            if (open && !open->disposed())
                return (open.get()->*action)(std::forward<Args>(args)...);
            if constexpr (!std::is_void_v<R>)
                return rejectedWith(Err::CANCELLED);
        };
    }

    CMain& cmain;
    CUI& ui;
    const Side side;
    Screen& page; // which holds the visit
    Promise<> arrived = resolvedWith(); // when the page stands

private:
    Handle _nextLoading;
};

}
