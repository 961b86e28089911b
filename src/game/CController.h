#pragma once

#include "core/Await.h"
#include "game/Area.h"
#include "game/Forward.h"
#include "runtime/Numbers.h"

namespace game {

// Returns the id with this name in an answer of the server, 0 without one.
inline int idIn(const Value& json, const char* name) { return toInt(json[name].toNumber()); }

// Base of the controllers of the game's features. CMain owns them, some through other controllers.
class CController : public Object {
public:
    explicit CController(CMain& root)
        : cmain(root)
    {
    }

protected:
    CServer& server() const;
    // See CServer::inBackground().
    void inBackground(const Fn<void()>& calls) const;
    // Loads these areas of the manager's club anew.
    void reload(Areas areas) const;

    CMain& cmain;
};

}
