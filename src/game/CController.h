#pragma once

#include "core/Await.h"
#include "game/Area.h"
#include "game/Forward.h"

namespace game {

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
