#pragma once

#include "framework/MiniGameErrors.h"
#include "game/Forward.h"

namespace game {

struct Side;

// Shows errors. When the server refuses a call, what the manager sees is out of date, and that part of the game is
// loaded anew.
class CErrors : public MiniGameErrors {
public:
    using MiniGameErrors::MiniGameErrors;

    // For all errors but those that concern the national team.
    void handleError(const Failure& error, const std::string& text = {}, bool rebootOnError = false) override;
    // For errors of the manager's club or national team, as `side` says.
    void handleErrorOf(const Side& side, const Failure& error);
    // Loads the part of the game anew that the error shows to be out of date. Returns the error to show.
    Failure reloadOutdated(const Side& side, const Failure& error);

private:
    CMain& cmain() const;
};

}
