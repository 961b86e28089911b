/*
 * Plays through the login of the desktop version: the menu at the first start, the return of a
 * known player, and the change from one player to another. The fixture's game creates its own
 * server object, which in turn creates the desktop authentificator. Starting again means shutting
 * the running game down, letting time pass and booting anew on the same storage, so only what was
 * saved connects two starts.
 */
#include "TestGame.h"
#include "framework/MiniGameAuthentificatorDesktop.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameServer.h"
#include "runtime/display/TextEditor.h"

namespace {

struct DesktopLoginTest : GameTest {
    struct Server : MiniGameServer {
        using MiniGameServer::MiniGameServer;
        Ref<MiniGameAuthentificator> createAuthentificator() override
        {
            return make<MiniGameAuthentificatorDesktop>(game);
        }
    };
    struct Game : MiniGame {
        using MiniGame::MiniGame;
        Ref<MiniGameServer> createServer() override { return make<Server>(*this); }
    };
    Ref<MiniGame> create(const Ref<ExternalAPI>& hub) override { return make<Game>(BUILD, hub); }

    // Belongs to the running game. Values needed after a restart have to be copied before it, as
    // the tests do with the id and the code.
    Member& me() { return *game().member->me; }
    void startAgain()
    {
        Roots::current().shutdown();
        program.loop.advance(1s);
        start();
    }
    void logOut()
    {
        // Resets the member before the restart, so the next game finds nobody to continue with.
        game().member->reset();
        startAgain();
    }
    void choose(const std::string& option)
    {
        windows.choose(option);
        program.loop.advance(2s);
    }
    // Searches depth first and returns the first editor it meets, or null if the object and
    // everything inside it have none.
    static TextEditor* editorIn(DisplayObject& object)
    {
        if (auto* editor = dynamic_cast<TextEditor*>(&object))
            return editor;
        if (auto* group = dynamic_cast<Group*>(&object))
            for (const auto& child : group->children())
                if (auto* editor = editorIn(*child))
                    return editor;
        return nullptr;
    }
};

}

TEST_F(DesktopLoginTest, AsksOnceWhoPlays)
{
    const std::string menu = "Log in|Select an option|Login with Facebook|Login with email|Login with code|New user";
    start();
    EXPECT_EQ(windows.last(), menu);
    choose("New user");
    ASSERT_TRUE(isReady());
    const std::string first = me().memberId, code = me().c;

    startAgain();
    ASSERT_TRUE(isReady());
    EXPECT_EQ(me().memberId, first);

    // A manager who logs out can come back with his code. If the social network can't be reached, the menu opens again.
    logOut();
    choose("Login with Facebook");
    EXPECT_EQ(windows.last(), menu);
    choose("Login with code");
    // The window opened last is the last child of the stage, so the search begins there.
    auto* const editor = editorIn(*windows.system->stage().children().back());
    ASSERT_TRUE(editor);
    editor->setText(code);
    choose("Ok");
    ASSERT_TRUE(isReady());
    EXPECT_EQ(me().memberId, first);
    // The code is enough to log in as this manager, so it must not show up in the log.
    EXPECT_FALSE(logged(code));
}

TEST_F(DesktopLoginTest, UnsavedDataOfOnePlayerReachesNoOther)
{
    start();
    choose("New user");
    const auto known = Value::record({ { "memberId", me().memberId }, { "c", me().c } });
    game().server->authentificator->unlinkDevice(); // or this device would log the first manager in again
    program.loop.advance(1s);
    logOut();
    choose("New user");
    // Makes sure that there really are two players, or the checks at the end would prove nothing.
    ASSERT_NE(me().memberId, known["memberId"].text());
    // Leaves a changed value and a waiting action behind, and the game is shut down straight away.
    me().data.set("mark", 1);
    game().member->addAction("/premium", { { "quantity", 5 } }, true);
    Roots::current().shutdown();
    program.loop.advance(1s);

    // Written while no game runs: the next start reads the first manager's login from here and
    // asks nothing. The data left by the second one must then stay out of his account.
    const auto kept = make<LocalData>("auth_desktop");
    kept->data() = known;
    kept->saveNow();
    start();
    ASSERT_TRUE(isReady());
    EXPECT_EQ(me().memberId, known["memberId"].text());
    EXPECT_FALSE(me().data.has("mark"));
    EXPECT_EQ(me().actions.size(), 0);
}
