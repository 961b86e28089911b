#pragma once

#include "game/CController.h"

#include <array>

namespace game {

struct Side;

// Loads anew what only the server knows: each part once, however many ask for it, and again until it comes.
class CReload : public CController {
public:
    using CController::CController;

    // Ends after the first attempt. Nobody hears of its failures.
    Promise<> reload(Areas areas, const Side& side);
    // All that was asked for is here. What is shown may be gone.
    Signal<> signalLoaded;

    // The answer to a change got lost, which may have been made all the same: the manager hears of it when he sees how
    // things stand.
    void recover(Areas changes, const Side& side);
    // Whether the game still shows figures from before that. Nobody should decide by them.
    bool isStale() const { return _isStale; }
    // Whether the manager hears from here that the server doesn't answer: he needs no second word of it.
    bool tellsOfSilence() const { return _isLost; }

private:
    Promise<> load();
    Promise<> load(const Side& side, Areas areas);
    Promise<> settle(Promise<> loading, Areas area, bool isNation);
    Promise<> tell(Promise<> loaded);

    // For the club, and for the national team.
    using Wanted = std::array<Areas, 2>;

    Wanted _wanted {};
    Wanted _missing {}; // what did not come
    Promise<> _loading = resolvedWith();
    bool _isLoading = false;
    bool _isLost = false;
    bool _isStale = false;
    bool _isTelling = false;
    Handle _later;
};

}
