#pragma once

#include "framework/facebook/MiniGameFacebook.h"
#include "game/Forward.h"

namespace game {

class VShareDialog;

// The social features of the game: inviting and challenging friends, asking for heals, and sharing matches.
class CFacebook : public MiniGameFacebook {
public:
    explicit CFacebook(CMain& root);

    // Deletes invitations and challenges, and returns the other requests.
    Promise<Requests> getPendingRequests() override;
    Promise<> acceptRequests(Requests requests) override;

    // Returns true when the manager has shared the match outside the game; false also when only in the guild's chat.
    Promise<bool> shareMatch(Ref<Match> match);
    Promise<> invite();
    Promise<> ask_heals();
    // Sends the friend a request to play. Arranges no match.
    Promise<> challengeFriend(Ref<FacebookFriend> challenged);

protected:
    const RequestTypes& requestTypes() override;

private:
    Promise<> shareInChat(Ref<Match> match, Ref<VShareDialog> asking);

    CMain& _cmain;
    RequestTypes _types;
};

}
