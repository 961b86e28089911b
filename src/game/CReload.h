#pragma once

#include "game/CController.h"

#include <array>

namespace game {

struct Side;

// Loads areas of the game anew. An area is loaded only once for several callers. If that fails, it is tried again,
// unless the server refuses.
class CReload : public CController {
public:
    using CController::CController;

    // Resolves after the first attempt. Shows no failures but errors of the program. Does nothing until the game has
    // loaded.
    Promise<> reload(Areas areas, const Side& side);
    // Sent when no area is left to load: all are loaded, or the server has refused them. What a screen shows may no
    // longer exist.
    Signal<> signalLoaded;

    // Call this when the answer to a change got lost, which the server may have made all the same. Loads the changed
    // areas anew and tells the manager how things stand.
    void recover(Areas changes, const Side& side);
    // Returns whether an answer got lost and its areas could not be reloaded so far. The manager can't change anything
    // then, since the figures that he sees may be wrong.
    bool isStale() const { return _isStale; }
    // Returns whether an answer got lost and its areas are still being reloaded. The manager is told of that, and needs
    // no other message.
    bool isNotifyingOfLoss() const { return _isLost; }

private:
    Promise<> load();
    Promise<> load(const Side& side, Areas areas);
    Promise<> loadArea(Promise<> loading, Areas area, bool isNation);
    // Blocks the screen until `loaded` resolves, then tells the manager that an answer was lost. Resolves when he has
    // closed the message.
    Promise<> notifyManager(Promise<> loaded);

    // Areas for the club, and for the national team.
    using Wanted = std::array<Areas, 2>;

    Wanted _wanted {};
    Wanted _missing {}; // areas that failed to load
    Promise<> _loading = resolvedWith();
    bool _isLoading = false;
    bool _isLost = false;
    bool _isStale = false;
    bool _isNotifying = false; // whether notifyManager() is under way
    Handle _next; // timer of the next attempt or, after a success, of signalLoaded
};

}
