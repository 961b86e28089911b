#pragma once

#include "framework/MiniGame.h"
#include "society/Forward.h"

namespace society {

// The root of a game that uses this library's guilds, chats and letters.
class SocietyGame : public MiniGame {
public:
    using MiniGame::MiniGame;
    ~SocietyGame() override;

    Ref<MiniGameMessages> messages;
    Ref<MiniGameGuilds> guilds;

    Ref<SocietyMember> me() const; // null until the boot has loaded the member from the device
    SocietyTheme& theme() const;
    Ref<MiniGameTheme> createTheme(const std::string& language) override;

protected:
    void construct() override;
    void onDispose() override;

    Ref<MiniGameMember> createMember() override;
    virtual Ref<MiniGameMessages> createMessages();
    virtual Ref<MiniGameGuilds> createGuilds();
};

}
