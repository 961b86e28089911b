#pragma once

#include "framework/MiniGameErrors.h"
#include "game/Forward.h"

namespace game {

struct Side;

// A refusal of the server tells that what the manager sees is out of date: that part of the game is loaded anew.
class CErrors : public MiniGameErrors {
public:
    using MiniGameErrors::MiniGameErrors;

    // What only the club can have asked for.
    void handleError(const Failure& error, const std::string& text = {}, bool rebootOnError = false) override;
    void handleErrorOf(const Side& side, const Failure& error);

private:
    CMain& cmain() const;

    // Gives what is shown.
    Failure follow(const Side& side, const Failure& error);
};

}
