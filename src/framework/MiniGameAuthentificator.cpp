#include "framework/MiniGameAuthentificator.h"

#include "framework/Member.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameMember.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"

namespace framework {

Value MiniGameAuthentificator::getConnectParameters(bool isFirstConnection)
{
    const auto& me = *game.member->me;
    const auto orNone = [](const std::string& text) { return text.empty() ? Value() : Value(text); };
    return Value::record({
        { "c", orNone(me.c) },
        { "memberId", orNone(me.memberId) },
        { "version", game.build },
        { "device", game.external().device->type() },
        { "deviceSubType", game.external().device->subType() },
        { "lang", orNone(game.booter->getMemberLanguage()) },
        { "firstConnection", isFirstConnection ? Value(true) : Value() },
    });
}

}
