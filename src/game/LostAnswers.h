#pragma once

#include "game/CController.h"

#include <functional>
#include <map>

namespace game {

// A change whose answer got lost may have been made all the same. What it concerns is loaded anew, and the manager
// hears of it when he sees how things stand.
class LostAnswers : public CController {
public:
    using CController::CController;

    // False for a call that changes nothing which the game shows.
    static bool concerns(std::string_view path);

    void add(std::string_view path, const Value& params);
    // Whether the game still shows figures that are out of date. Nobody should decide by them.
    bool isStale() const { return _isStale; }
    // Whether the manager hears from here that the server doesn't answer: he needs no second word of it.
    bool tellsOfSilence() const { return _isLoading || _isStale; }
    // Loads at once, and tells how that went.
    void tell();

private:
    Promise<bool> load();
    Promise<> loadAndTell();

    std::map<std::string, std::function<Promise<>()>> _loads; // by what they load
    bool _isStale = false;
    bool _isLoading = false;
    bool _isTelling = false;
    Handle _later;
};

}
