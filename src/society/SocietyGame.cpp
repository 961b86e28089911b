/*
 * Extends MiniGame with messages and guilds, and puts the society's own member and theme classes
 * in place of the framework's. The create functions decide which classes are used; construct() and
 * onDispose() tie the lifetime of the parts to the game.
 */
#include "society/SocietyGame.h"

#include "framework/MiniGameMember.h"
#include "society/SocietyMember.h"
#include "society/SocietyTheme.h"
#include "society/guild/MiniGameGuilds.h"
#include "society/inbox/MiniGameMessages.h"

namespace society {

namespace {

    // Makes each member that the framework creates a SocietyMember, which the cast in me() relies
    // on.
    class Members : public MiniGameMember {
    public:
        using MiniGameMember::MiniGameMember;

    protected:
        Ref<Member> createMember() override { return make<SocietyMember>(); }
    };

}

SocietyGame::~SocietyGame() = default;

void SocietyGame::construct()
{
    MiniGame::construct();
    // The base is constructed first, and the messages exist before the guilds are created.
    messages = createMessages();
    guilds = createGuilds();
}

void SocietyGame::onDispose()
{
    // The parts hold a reference to the game, so they are disposed of before its base.
    messages->dispose();
    guilds->dispose();
    MiniGame::onDispose();
}

// Neither cast is checked: an override of createMember() or createTheme() must still supply a
// SocietyMember or a SocietyTheme.
Ref<SocietyMember> SocietyGame::me() const { return static_cast<SocietyMember*>(member->me.get()); }
SocietyTheme& SocietyGame::theme() const { return static_cast<SocietyTheme&>(MiniGame::theme()); }

Ref<MiniGameTheme> SocietyGame::createTheme(const std::string& language) { return make<SocietyTheme>(*this, language); }

Ref<MiniGameMember> SocietyGame::createMember() { return make<Members>(*this); }
Ref<MiniGameMessages> SocietyGame::createMessages() { return make<MiniGameMessages>(*this); }
Ref<MiniGameGuilds> SocietyGame::createGuilds() { return make<MiniGameGuilds>(*this); }

}
