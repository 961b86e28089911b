#include "game/CController.h"

#include "game/CMain.h"
#include "game/CServer.h"

namespace game {

CServer& CController::server() const { return *cmain.cserver; }
void CController::inBackground(const Fn<void()>& calls) const { server().inBackground(calls); }

}
