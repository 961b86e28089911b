/*
 * Checks that a member's data and actions reach the server once and as the game last had them, in
 * spite of lost answers, expired sessions, restarts, a full disk and other devices. A test changes
 * the data of the running game, makes the server fail in a chosen way and compares the data with
 * what the server has stored, read past the game. SetUp starts a game before each test; restart
 * ends it and starts another from the files it left. Requests need the loop to advance, so
 * promises are looked at after that.
 */
#include "TestGame.h"
#include "core/Err.h"
#include "framework/MiniGameAuthentificator.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameServer.h"
#include "runtime/Json.h"

namespace {

struct MemberTest : GameTest {
    void SetUp() override { start(); }
    MiniGameMember& member() { return *game().member; }
    Value& data() { return member().me->data; }
    // Returns the manager's data on the server.
    Value saved() { return host.store().load("member", game().memberId())["data"]; }
    std::string actions()
    {
        std::string names;
        const auto all = host.store().list("action", game().memberId());
        for (const auto& action : all.items())
            names += action["_a"].toText();
        return names;
    }
    // Saves a value as another device of the same manager would.
    void saveElsewhere(const std::string& key, int value)
    {
        // Changes the stored record behind the game's back, which learns of it by its next reload
        // or start.
        auto stored = host.store().load("member", game().memberId());
        stored.at("data").set(key, value);
        host.store().save("member", game().memberId(), stored);
    }
    Promise<> save()
    {
        const auto saved = member().save();
        program.loop.advance(100ms);
        return saved;
    }
    void restart()
    {
        Roots::current().shutdown();
        program.loop.advance(100ms);
        start();
    }
    // Counts the log lines of all requests to a path so far, so tests compare with an earlier
    // count. The space at the end keeps longer paths out.
    static int requests(std::string_view path)
    {
        int count = 0;
        const auto line = "http: POST " + std::string(path) + " ";
        for (auto at = Log::traces().find(line); at != std::string::npos; at = Log::traces().find(line, at + 1))
            ++count;
        return count;
    }
};

TEST_F(MemberTest, ClosingTheGameWhileItStartsKeepsTheLogIn)
{
    Roots::current().shutdown();
    program.loop.advance(100ms);
    const auto stored = program.files.storage().folder("stores").file("game_1.amf");
    const auto before = stored.read();
    const auto starting = create(localHub(host.address()));
    starting->member->initShared().silent();
    starting->dispose();
    program.loop.advance(100ms);
    EXPECT_EQ(stored.read(), before);
}

// A file stands where the folder would be, as if the disk were full.
TEST_F(MemberTest, NoClubBeginsWhoseLogInCannotBeStored)
{
    Roots::current().shutdown();
    program.loop.advance(100ms);
    program.files.storage().remove();
    File(program.files.storage().path()).write("");
    const auto starting = create(localHub(host.address()));
    const auto started = starting->member->initShared();
    program.loop.advance(100ms);
    EXPECT_TRUE(started.rejected());
    starting->dispose();
}

TEST_F(MemberTest, AnExpiredSessionLosesNoChange)
{
    data().set("level", 1);
    host.endSessions();
    game().server->get("/times"); // meets the expired session first
    program.loop.advance(100ms);
    EXPECT_EQ(data()["level"], 1);

    host.endSessions();
    EXPECT_TRUE(save().resolved());
    data().set("name", "Bears");
    EXPECT_TRUE(save().resolved());
    EXPECT_EQ(saved(), Value::record({ { "level", 1 }, { "name", "Bears" } }));
}

TEST_F(MemberTest, ARepeatedSaveSendsTheSameData)
{
    // An error and a cut reply both make the game send the save again. One action is added for
    // each, so a "/won" stored twice would show as a third one.
    for (const server::Trouble& trouble : { server::Trouble { .path = "/save", .times = 1, .status = 500 },
             { .path = "/save", .times = 1, .reply = server::Trouble::Cut } }) {
        data().set("level", data()["level"].number(0) + 1);
        member().addAction("/won");
        host.cause(trouble);
        EXPECT_TRUE(save().resolved());
        EXPECT_EQ(saved(), data());
    }
    EXPECT_EQ(actions(), "/won/won");
}

TEST_F(MemberTest, UnsentChangesSurviveARestart)
{
    data().set("tutorial", { { "intro", 1 } });
    save();
    host.goDown();
    data().at("tutorial").set("match", 1);
    data().set("level", 3);
    member().addAction("/won");
    EXPECT_TRUE(save().rejected());
    member().addAction("/lost");
    restart();
    EXPECT_EQ(data()["level"], 3);

    host.goUp();
    // Another device sets a level that is unsent here and a value unknown here. The unsent 3 wins
    // over its 2, and its stars are taken over.
    saveElsewhere("level", 2);
    saveElsewhere("stars", 5);
    restart();
    const auto all = readJson(R"({"tutorial":{"intro":1,"match":1},"level":3,"stars":5})");
    EXPECT_EQ(data(), all);
    EXPECT_TRUE(save().resolved());
    EXPECT_EQ(saved(), all);
    EXPECT_EQ(actions(), "/won/lost");
    EXPECT_EQ(member().me->actions.size(), 0u);
}

// A manager who has bought something must not wait for it until his disk has room again.
TEST_F(MemberTest, DataOfTheServerArrivesEvenIfTheDiskIsFull)
{
    data().set("level", 1);
    save();
    saveElsewhere("gift", 5);
    namespace fs = std::filesystem;
    std::vector<fs::path> written;
    for (const auto& entry : fs::recursive_directory_iterator(program.files.storage().path()))
        if (entry.is_regular_file())
            written.push_back(entry.path());
    ASSERT_FALSE(written.empty());
    for (const auto& file : written)
        fs::create_directory(fs::path(file) += ".new"); // blocks the next write
    data().set("level", 2);
    // One reload does both: it sends the level and brings the gift, although the files on the disk
    // cannot be replaced.
    member().reload().silent();
    program.loop.advance(100ms);
    EXPECT_EQ(data()["gift"], 5);
    EXPECT_EQ(saved()["level"], 2);
}

TEST_F(MemberTest, OldDataDoesNotOverwriteWhatAnotherDeviceSaved)
{
    data().set("level", 1);
    save();
    saveElsewhere("level", 2);
    restart();
    // Only what changed since the last known data is sent. The level was not touched here, so the
    // old 1 must not replace the other device's 2.
    data().set("name", "Bears");
    save();
    EXPECT_EQ(saved()["level"], 2);
    saveElsewhere("level", 3);
    const auto reloaded = member().reload();
    program.loop.advance(100ms);
    EXPECT_EQ(reloaded.value()["level"], 3);
}

TEST_F(MemberTest, AGameCanKeepTheYoungerData)
{
    data().set("level", 1);
    save();
    restart();
    const Value sent { { "level", 2 } };
    const auto fill = [&](double age, const std::string& memberId) {
        // With this local time, a sent one of 13001 keeps the local level 1 and 13000 takes the
        // sent 2, so the limit is a difference of 3000. Data of another member is taken even at
        // 99000.
        member().me->dataSaveTime = 10'000;
        member().fromJSON({ { "memberId", memberId }, { "data", sent }, { "dataSaveTime", age } });
        return data()["level"].number();
    };
    const auto mine = game().memberId();
    member().canUseLocalDataOnConnect = true;
    EXPECT_EQ(fill(13'001, mine), 1);
    EXPECT_EQ(fill(13'000, mine), 2);
    data().set("level", 1);
    EXPECT_EQ(fill(99'000, "another member"), 2);
    // The first data after a change of account.
    data() = Value::record();
    member().me->oldData = Value();
    EXPECT_EQ(fill(99'000, "another member"), 2);
}

TEST_F(MemberTest, AChangeUndoneAfterALostAnswerIsUndoneOnTheServer)
{
    // The server takes the second state but its answer is lost, so the game knows only the first
    // for certain. A change back to that first state looks like no change at all; the game must
    // still send it, or the server would keep the lost values.
    const auto before = readJson(R"({"level":1,"list":[1],"cup":{"won":1}})");
    const auto lost = readJson(R"({"level":2,"list":[1,2,3],"cup":{"won":1,"lost":1},"new":{"a":1,"b":1}})");
    // Undone in part, undone entirely, changed between list and record, and emptied.
    for (const auto* now :
        { R"({"level":1,"list":[1,9],"cup":{"won":1},"new":{"a":1}})", R"({"level":1,"list":[1],"cup":{"won":1}})",
            R"({"list":{"0":5},"cup":[7]})", R"({"level":{},"cup":{},"new":{"c":1}})" }) {
        for (const bool restarts : { false, true }) {
            data() = before;
            EXPECT_TRUE(save().resolved());
            data() = lost;
            // Cut twice, because a single cut is repaired by the repeated save.
            host.cause({ .path = "/save", .times = 2, .reply = server::Trouble::Cut });
            EXPECT_TRUE(save().rejected());
            EXPECT_EQ(saved(), lost);
            if (restarts) {
                // Offline, the new game has only its files to learn from that a save was under
                // way.
                host.goDown();
                restart();
            }
            data() = readJson(now);
            host.goUp();
            EXPECT_TRUE(save().resolved());
            EXPECT_EQ(saved(), readJson(now)) << restarts;
        }
    }
}

TEST_F(MemberTest, AChangeUndoneDuringAReconnectionIsUndoneOnTheServer)
{
    data().set("level", 1);
    host.endSessions();
    host.cause({ .path = "/connect", .times = 1, .late = 1s });
    // The save meets the expired session and waits a second for the new connection, so the level
    // is removed while it waits. It still goes out with level 1 and its answer is cut; the next
    // save must remove the level there.
    const auto saving = save();
    data().remove("level");
    host.cause({ .path = "/save", .times = 1, .reply = server::Trouble::Cut });
    program.loop.advance(2s);
    EXPECT_TRUE(saving.rejected());
    EXPECT_EQ(saved()["level"], 1);
    EXPECT_TRUE(save().resolved());
    EXPECT_EQ(saved(), Value::record());
}

TEST_F(MemberTest, ReadsDataAndConfigurationSentAsText)
{
    data().set("level", 1);
    member().fromJSON({ { "data", R"({"stars":5})" }, { "config", R"({"cars":3})" } });
    EXPECT_EQ(data(), Value::record({ { "stars", 5 }, { "level", 1 } }));
    EXPECT_EQ(game().config["cars"], 3);
    member().fromJSON({ { "pseudo", "Ann" }, { "config", "{" } });
    EXPECT_EQ(data()["level"], 1);
    EXPECT_EQ(member().me->pseudo, "Ann");
}

TEST_F(MemberTest, QueuesOneMoreSaveAtMost)
{
    const int before = requests("/save");
    host.cause({ .path = "/save", .times = 1, .late = 1s });
    data().set("level", 1);
    save();
    // The first save is answered late. The ten that follow share one more request, which carries
    // the newest level, 11.
    for (int level = 2; level <= 11; ++level) {
        data().set("level", level);
        save();
    }
    const auto reloaded = member().reload();
    program.loop.advance(2s);
    EXPECT_EQ(requests("/save"), before + 2);
    EXPECT_EQ(reloaded.value()["level"], 11);
    EXPECT_EQ(saved()["level"], 11);
    save();
    EXPECT_EQ(requests("/save"), before + 2);
}

TEST_F(MemberTest, ActionsAreSentTogetherAndOptionalOnesWait)
{
    const int before = requests("/save");
    member().addAction("/seen", Value::record(), true);
    program.loop.advance(5s);
    EXPECT_EQ(requests("/save"), before);
    member().addAction("/won");
    program.loop.advance(1900ms);
    member().addAction("/won");
    // A second action starts the wait anew: 3.8 seconds after the first and 1.9 after the second
    // nothing is sent, at 4.0 and 2.1 it is. The optional action goes along with it.
    program.loop.advance(1900ms);
    EXPECT_EQ(requests("/save"), before);
    program.loop.advance(200ms);
    EXPECT_EQ(requests("/save"), before + 1);
    EXPECT_EQ(actions(), "/seen/won/won");
}

TEST_F(MemberTest, ADelayedSaveIsNeverPutOff)
{
    const int before = requests("/save");
    data().set("level", 1);
    member().saveDelayed();
    program.loop.advance(1s);
    // Unlike an action, this second call does not move the time: the save goes out within 2.1
    // seconds of the first.
    member().saveDelayed();
    program.loop.advance(1100ms);
    EXPECT_EQ(requests("/save"), before + 1);
}

TEST_F(MemberTest, InvalidDataIsDroppedOnce)
{
    data().set("level", 1);
    save();
    data().set("level", 1e9);
    // The trouble lasts for one save, so the level of 1e9 would get through if it were sent again.
    // The game must return to the saved 1.
    host.cause({ .path = "/save", .times = 1, .code = "dataMofidied" });
    EXPECT_EQ(save().failure().code(), "dataMofidied");
    EXPECT_TRUE(logged("showError: Invalid member data"));
    program.loop.advance(1s);
    EXPECT_TRUE(isReady());
    EXPECT_EQ(data()["level"], 1);
}

TEST_F(MemberTest, AnotherAccountStartsWithItsOwnData)
{
    const auto first = game().memberId();
    const auto code = member().me->c;
    data().set("level", 5);
    save();
    data().set("level", 6); // not saved
    host.store().save("code", "other", "m2");
    host.store().save("member", "m2", { { "memberId", "m2" }, { "c", "other" }, { "data", { { "stars", 2 } } } });
    member().changeAccount("m2", "other");
    program.loop.advance(1s);
    EXPECT_EQ(game().memberId(), "m2");
    EXPECT_EQ(data(), Value::record({ { "stars", 2 } }));
    save();
    EXPECT_EQ(saved(), Value::record({ { "stars", 2 } }));

    // A code in the address that started the game leads to an account, too.
    game().options.loginC = code;
    // Makes the game connect again, as the code is used then. The unsaved 6 is gone, and the saved
    // 5 comes back.
    host.endSessions();
    game().server->get("/times");
    program.loop.advance(1s);
    EXPECT_EQ(game().memberId(), first);
    EXPECT_EQ(data()["level"], 5);
}

TEST_F(MemberTest, NobodyLosesHisAccountToABrokenAnswer)
{
    const auto first = game().memberId();
    static const char* reply;
    const server::Call calls[] { { "POST", "/connect", [](server::Session&, const Value&) { return readJson(reply); },
        server::Call::Anybody } };
    host.add(calls);
    // No object, no session, no member id, an empty code and data that cannot be read. Each must
    // fail before the account here is replaced.
    for (const auto* each :
        { "5", "{}", R"({"sid":"s","memberId":null})", R"({"sid":"s","c":""})", R"({"sid":"s","data":"{"})" }) {
        reply = each;
        const auto connected = game().server->reconnection();
        program.loop.advance(100ms);
        EXPECT_TRUE(connected.rejected()) << reply;
        EXPECT_EQ(game().memberId(), first) << reply;
        EXPECT_FALSE(member().me->c.empty()) << reply;
    }
}

TEST_F(MemberTest, ARunningSaveDoesNotRestoreAForgottenMember)
{
    const auto first = game().memberId();
    game().server->authentificator->unlinkDevice();
    program.loop.advance(100ms);
    host.cause({ .path = "/save", .times = 1, .late = 5ms });
    data().set("level", 1);
    const auto saving = member().save();
    // Sends the save before the member is forgotten; its answer comes 5 ms later and must not
    // write him back.
    program.loop.runUntilIdle();
    member().reset();
    game().booter->reboot();
    program.loop.advance(1s);
    EXPECT_TRUE(saving.rejected());
    EXPECT_NE(game().memberId(), first);
}

}
