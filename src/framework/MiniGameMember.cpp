#include "framework/MiniGameMember.h"

#include "framework/Member.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameAuthentificator.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameServer.h"

namespace framework {

Promise<> MiniGameMember::initShared()
{
    if (!me)
        me = createMember();
    return resolvedWith();
}

void MiniGameMember::fromJSON(Value json, bool dispatch)
{
    if (json["config"].isRecord())
        game.booter->addConfig(json["config"]);
    me->fromJSON(json, {});
    if (dispatch)
        me->signalChanged.dispatch();
}

void MiniGameMember::reset()
{
    cleanShared();
    game.server->authentificator->reset();
}

Promise<> MiniGameMember::changeAccount(std::string memberId, std::string c)
{
    reset();
    me = createMember();
    me->memberId = std::move(memberId);
    me->c = std::move(c);
    return game.booter->reboot();
}

Ref<Member> MiniGameMember::createMember() { return make<Member>(); }

}
