#pragma once

#include "core/Err.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CReload.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/team/Side.h"
#include "game/worldcup/CWorldCup.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"

namespace game {

// One showing of a screen: opens it, and has a member function for each of its buttons. Leaving the screen ends the
// visit, and with it each of its functions that still waits. So a function that opens another screen does that last,
// without waiting for it.
template <std::derived_from<VView> Screen> class Visit : public Object {
public:
    Visit(CMain& root, Side whose)
        : cmain(root)
        , ui(*root.cui)
        , side(std::move(whose))
        , page(*ui.getDialog<Screen>())
    {
    }
    // For screens of the manager's club.
    explicit Visit(CMain& root)
        : Visit(root, Side::of(root))
    {
    }

protected:
    void construct() override
    {
        page.setVisit(this);
        // A screen that saves when it is left also saves before the game ends.
        if constexpr (requires { page.save(); })
            cmain.cserver->signalLeaving.listen(life(), [this] { page.save(); });
    }

    // Shows the page while its data loads, and resolves to the data. If that fails, the promise fails, too, and another
    // page lets the manager open the screen again.
    template <class T> Promise<T> enter(Promise<T> loading)
    {
        arrived = ui.addView(page);
        const auto loaded = loading.otherwise(life(), [this](const Failure& failure) {
            ui.showUnloaded();
            return rejectedWith(failure);
        });
        return page.withLoading(loaded.always(life(), [this] { watchReloads(); }));
    }
    // Waits for what a dialog shows. Fails with "cancelled" if the manager leaves the page or the map on which he asked
    // for it, so that the dialog doesn't open over something else.
    template <class T> Promise<T> loadDialog(Promise<T> loading, Millis delay = 1s)
    {
        return ui.withLoadingModal(loading.then(ui.shown(), [](const T& data) { return data; }), delay);
    }
    // Calls updatePage() whenever data of the game was loaded anew by CReload, until the visit ends. enter() does this,
    // too.
    void watchReloads()
    {
        cmain.creload->signalLoaded.listen(life(), [this] {
            const bool isOver = side.isNation() && !cmain.cworldcup->team;
            isOver ? ui.leaveWorldCup() : updatePage();
        });
    }
    // Reloads the areas every C::AUCTIONS_POLLING_DELAY until the visit ends, since other clubs change them.
    void keepLoading(Areas areas)
    {
        _nextLoading = Loop::current().after(life(), Millis(C::AUCTIONS_POLLING_DELAY()), [this, areas] {
            cmain.creload->reload(areas, side);
            keepLoading(areas);
        });
    }
    // Calls back each minute, and when the manager comes back to the game, until the visit ends. A page needs this if
    // it shows what changes with time alone, such as the energy of players.
    void eachMinute(const Fn<void()>& call)
    {
        cmain.external().device->signalActivated.listen(life(), call);
        callLater(call);
    }
    // Called when data was loaded anew. What the page shows may no longer exist.
    virtual void updatePage() { page.update(); }

    // Asks the manager a question, and resolves when he accepts. The question closes with the screen.
    Promise<> confirm(std::string text, Question question = {})
    {
        question.asker = &life();
        return ui.showConfirm(std::move(text), std::move(question));
    }

    // Returns an action that closes this dialog and opens the shop at offers of one type.
    Action toShop(std::string type)
    {
        return [&screens = ui, &left = page, type, team = side.team()] {
            screens.hideDialog(left);
            screens.leavePage([&screens, type, team] { return screens.showShop(type, team); });
        };
    }

    // Asks whether to save changes before the screen is left. Resolves to false if the manager discards them, and fails
    // if he prefers to stay.
    Promise<bool> wantsToSave()
    {
        return ui.showChoice(cmain.lang.t("lib.general.unsaved"),
            { .accept = cmain.lang.t("lib.general.save"),
                .reject = cmain.lang.t("lib.general.discard"),
                .asker = &life() });
    }

    // Returns a member function as an action for a button. Once the visit has ended, the action does nothing, and its
    // promise fails with "cancelled".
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
    Screen& page; // the page holds this visit
    Promise<> arrived = resolvedWith(); // resolves when the page of enter() is shown

private:
    void callLater(const Fn<void()>& call)
    {
        Loop::current().after(life(), 1min, [this, call] {
            callLater(call);
            call();
        });
    }

    Handle _nextLoading;
};

}
