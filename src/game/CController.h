#pragma once

#include "core/Await.h"
#include "game/Area.h"
#include "game/Forward.h"

namespace game {

// One feature of the game. The root owns it, and disposes it with itself.
class CController : public Object {
public:
    explicit CController(CMain& root)
        : cmain(root)
    {
    }

protected:
    CServer& server() const;
    // As the server's.
    void inBackground(const Fn<void()>& calls) const;
    // What the server has of the club by now.
    void reload(Areas areas) const;

    CMain& cmain;
};

}
