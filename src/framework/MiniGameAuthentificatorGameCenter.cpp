/*
 * Signs in to Game Center in parallel with the boot, so that the connection to the server can
 * carry the player's id and name. init() keeps the promise of the running sign-in, login() waits
 * for it before the base class logs in, and onReady() links the account if the member's record
 * holds a different id. A failed sign-in is only logged and leaves no player, and the login then
 * goes on without one.
 */
#include "framework/MiniGameAuthentificatorGameCenter.h"

#include "framework/MiniGame.h"
#include "framework/MiniGameMember.h"
#include "services/ExternalAPI.h"
#include "services/gamecenter/GameCenterAPI.h"

namespace framework {

void MiniGameAuthentificatorGameCenter::init() { _signedIn = signIn(); }

Promise<> MiniGameAuthentificatorGameCenter::signIn()
{
    try {
        _player = co_await game.external().gamecenter->login();
        log<MiniGameAuthentificatorGameCenter>().debug("login: gamecenter login success");
    } catch (const Failure& failure) {
        log<MiniGameAuthentificatorGameCenter>().info("login: without game services:", failure);
    }
}

Promise<> MiniGameAuthentificatorGameCenter::login()
{
    if (!_signedIn) {
        log<MiniGameAuthentificatorGameCenter>().error("login: WAS NOT INIT");
        init();
    }
    co_await *_signedIn;
    co_await MiniGameAuthentificator::login();
}

Value MiniGameAuthentificatorGameCenter::getConnectParameters(bool isFirstConnection)
{
    auto parameters = MiniGameAuthentificator::getConnectParameters(isFirstConnection);
    if (_player && game.external().gamecenter->isConnected()) {
        parameters.set(_player->idName, _player->gameCenterId);
        parameters.set("pseudo", _player->username);
    }
    return parameters;
}

Promise<> MiniGameAuthentificatorGameCenter::onReady()
{
    if (!_player || game.member->me->get(_player->idName) == Value(_player->gameCenterId))
        co_return;
    log<MiniGameAuthentificatorGameCenter>().info("onReady: conflict");
    try {
        // A failure stops here, because the boot awaits onReady() and would otherwise show its
        // loading error.
        co_await linkGamecenter(resolvedWith(*_player));
    } catch (const Failure& failure) {
        log<MiniGameAuthentificatorGameCenter>().info("onReady: failed", failure);
    }
}

}
