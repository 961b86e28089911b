#pragma once

#include "framework/MiniGameErrors.h"
#include "game/Forward.h"

#include <set>

namespace game {

// A refusal of the server tells that what the player sees is out of date: that part of the game is loaded anew.
class CErrors : public MiniGameErrors {
public:
    using MiniGameErrors::MiniGameErrors;

    void handleError(const Failure& error, const std::string& text = {}, bool rebootOnError = false) override;

private:
    CMain& cmain() const;

    void reload(const std::string& area);
    Promise<> load(std::string_view area);
    Promise<> loadGuild();
    void takeBalances(const Value& params);

    std::set<std::string, std::less<>> _reloading;
};

}
