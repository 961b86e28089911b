#pragma once

#include "framework/facebook/MiniGameFacebook.h"
#include "game/Forward.h"

namespace game {

class VShareDialog;

// What friends ask for in the club manager: to play, a match, or heals. Matches are shared.
class CFacebook : public MiniGameFacebook {
public:
    explicit CFacebook(CMain& root);

    Promise<Requests> getPendingRequests() override;
    Promise<> acceptRequests(Requests requests) override;

    // True when the manager has shared it.
    Promise<bool> shareMatch(Ref<Match> match);
    Promise<> invite();
    Promise<> ask_heals();
    Promise<> challengeFriend(Ref<FacebookFriend> challenged);

protected:
    const RequestTypes& requestTypes() override;

private:
    Promise<> shareInChat(Ref<Match> match, Ref<VShareDialog> asking);

    CMain& _cmain;
    RequestTypes _types;
};

}
