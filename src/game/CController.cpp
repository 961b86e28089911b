/*
 * Passes the controllers' shared requests on to CMain's cserver and creload, which must both exist
 * by the first call.
 */
#include "game/CController.h"

#include "game/CMain.h"
#include "game/CReload.h"
#include "game/CServer.h"
#include "game/team/Side.h"

namespace game {

CServer& CController::server() const { return *cmain.cserver; }
void CController::inBackground(const Fn<void()>& calls) const { server().inBackground(calls); }
void CController::reload(Areas areas) const { cmain.creload->reload(areas, Side::of(cmain)); }

}
