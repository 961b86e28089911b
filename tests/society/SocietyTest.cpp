/*
 * Plays guilds, chat rooms and letters against a host in the same process and checks both what the
 * player sees and what the objects hold. A test acts through the managers or by tapping a shown
 * form, then advances the program's loop so that calls, answers and animations can run before it
 * looks. Other members are just rows in the host's store, and callAs runs a handler directly in
 * their name. Troubles given to host.cause wait for a later call of their path, so they must be
 * set before the action that makes that call.
 */
#include "core/TimeUtils.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGamePolling.h"
#include "framework/MiniGameUI.h"
#include "framework/TestGame.h"
#include "server/host/Messages.h"
#include "society/Calls.h"
#include "society/SocietyGame.h"
#include "society/SocietyMember.h"
#include "society/SocietyTheme.h"
#include "society/chat/MiniGameChats.h"
#include "society/guild/MiniGameGuilds.h"
#include "society/guild/VMiniGameGuildEdit.h"
#include "society/inbox/MiniGameMessages.h"
#include "ui/Button.h"
#include "ui/Input.h"

using namespace society;

namespace {

struct SocietyTest : ShownGameTest {
    Ref<MiniGame> create(const Ref<ExternalAPI>& hub) override { return make<SocietyGame>(BUILD, hub); }

    // The calls and both members are in place before start(), so nothing that it sets off can find
    // the host without them.
    SocietyTest()
    {
        host.add(server::societyCalls());
        for (const auto* id : { "ann", "bob" })
            host.store().save("member", id, { { "memberId", id }, { "pseudo", id } });
        start();
    }
    SocietyGame& game() { return static_cast<SocietyGame&>(ShownGameTest::game()); }
    SocietyMember& me() { return *game().me(); }
    MiniGameGuilds& guilds() { return *game().guilds; }
    MiniGameMessages& letters() { return *game().messages; }
    Stage& stage() { return *game().display->root()->stage(); }
    // This game has no texts, so it shows their keys.
    static std::string text(const std::string& key) { return "!{" + key + "}"; }
    // "Ok" is shown as it is, while other labels appear as keys, hence the two ways to look for a
    // label. The second that follows lets the answer come and forms open or close before the
    // caller goes on.
    void press(const std::string& key)
    {
        tap(stage(), key == "Ok" ? key : text(key));
        program.loop.advance(1s);
    }
    // The field is found by its placeholder and dereferenced at once, so its form must already be
    // on the stage.
    Input& field(const std::string& key)
    {
        return *first<Input>(stage(), [&](const Input& input) { return input.placeHolder() == text(key); });
    }
    // Makes a call as another member.
    void callAs(const char* memberId, const std::string& path, const Value& fields)
    {
        // The session carries the loop's present time and the other member's id, so the handler
        // sees that member as the caller. A path without a matching POST call does nothing, and
        // the answer is dropped.
        server::Session session { host, host.store(), program.loop.clock().now(), memberId };
        for (const auto& call : server::societyCalls())
            if (call.verb == "POST" && call.path == path)
                call.answer(session, fields);
    }
    // Makes the player the founder of a guild. mine() is set once the answer has come, so the
    // tests that use it rely on the second spent here.
    void found()
    {
        guilds().create({ .name = "Bears", .country = "US" });
        program.loop.advance(1s);
    }
};

TEST_F(SocietyTest, AGuildIsFoundedByItsForm)
{
    // This promise outlives the refused attempt and resolves when the second submit has founded
    // the guild.
    const auto created = guilds().showCreate();
    program.loop.advance(1s);
    field("lib.guilds.edit.name").setText("Bea");
    field("lib.guilds.recruiting.points").setText("150");
    press("lib.general.submit");
    EXPECT_FALSE(guilds().mine()) << "a name needs four letters";

    // The refused form stays open with its fields, so only the name is typed again. The 150 points
    // from the first attempt must reach the guild.
    field("lib.guilds.edit.name").setText("Bears");
    press("lib.general.submit");
    ASSERT_TRUE(created.resolved());
    const auto& guild = *guilds().mine();
    EXPECT_EQ(created.value(), guilds().mine());
    EXPECT_EQ(guild.name, "Bears");
    EXPECT_EQ(guild.requiresPoints, 150);
    EXPECT_TRUE(guild.isOpen());
    EXPECT_TRUE(guild.isAdmin(me().memberId));
    EXPECT_FALSE(find(stage(), text("lib.general.submit"))) << "the form has closed";
}

TEST_F(SocietyTest, AGuildFormShowsItsPresentPrice)
{
    const auto form = game().theme().createGuildEdit();
    stage().addChild(form);
    // The same form is set up three times. A later price must take the place of the earlier one,
    // not stand beside it, and a price of 0 must remove the 70.
    for (const double price : { 50, 70 })
        form->setup({ .member = game().me(), .price = price });
    EXPECT_TRUE(find(stage(), "70"));
    EXPECT_FALSE(find(stage(), "50"));
    form->setup({ .price = 0 });
    EXPECT_FALSE(find(stage(), "70"));
}

TEST_F(SocietyTest, TheServerDecidesWhoBelongsToAGuild)
{
    found();
    const auto guild = guilds().mine();
    // Ann's request exists on the host alone until the list of requests is shown and loads it into
    // the guild.
    callAs("ann", "/guilds/request", { { "guildId", guild->guildId } });
    guilds().showRequestsList(guild);
    program.loop.advance(1s);
    ASSERT_EQ(guild->requests.size(), 1);

    // The call failed, so the member still waits.
    host.cause({ .path = "/guilds/accept", .times = 1, .code = "guild.full" });
    // This opens a question, and the "Ok" after it makes the call. The planted refusal is used up
    // by this first attempt, so the second one succeeds.
    press("lib.guilds.accept");
    press("Ok");
    EXPECT_EQ(guild->requests.size(), 1);
    press("Ok"); // closes the warning
    press("lib.guilds.accept");
    press("Ok");
    EXPECT_TRUE(guild->requests.empty());

    // Loads into the guild object that the test already holds, which is how Ann turns up in it as
    // a member.
    guilds().load(guild->guildId, guild);
    program.loop.advance(1s);
    ASSERT_TRUE(guild->getMember("ann"));
    guilds().memberKick("ann");
    program.loop.advance(1s);
    EXPECT_FALSE(guild->getMember("ann"));
}

TEST_F(SocietyTest, AMembersFormCanBeClosedBeforeItsAnswerComes)
{
    found();
    guilds().showMemberEdit(guilds().mine()->getMember(me().memberId));
    program.loop.advance(1s);
    // The answer takes 2 s, but press() spends just 1 s, so the form is still waiting when BACK
    // closes it. The 5 s at the end let the answer arrive for a form that has gone.
    host.cause({ .path = "/guilds/rights", .times = 1, .late = 2s });
    press("lib.general.submit");
    program.loop.enter([this] { window.pressKey({ .code = Key::BACK }); });
    program.loop.enter([this] { window.releaseKey({ .code = Key::BACK }); });
    program.loop.advance(5s);
    EXPECT_FALSE(find(stage(), text("lib.general.submit")));
}

TEST_F(SocietyTest, CountsTheLettersThatComeWhileThePlayerIsThere)
{
    const auto letter = [](const char* id, const char* type) {
        return Value::record({ { "id", id }, { "type", type }, { "isNew", true }, { "time", -1000 },
            { "from", Value::record({ { "memberId", "ann" }, { "pseudo", "Ann" } }) },
            { "data", Value::record({ { "title", "Hello" }, { "message", "How are you?" } }) } });
    };
    // Two of the three letters share the id 1 and one is an advert. The inbox ends up with one
    // listed letter but two unread ones, so the two numbers must not be derived from each other.
    for (const auto& data : { letter("1", "message"), letter("2", "advert"), letter("1", "message") })
        server::Messages(host.store(), me().memberId).send("message", data);
    game().polling->get();
    program.loop.advance(1s);
    const auto& inbox = *me().inbox;
    ASSERT_EQ(inbox.messages.size(), 1);
    EXPECT_EQ(inbox.unread, 2);
    EXPECT_EQ(inbox.messages[0]->from->name, "Ann");
    EXPECT_EQ(inbox.messages[0]->title(), "Hello");
    EXPECT_NEAR(inbox.messages[0]->time(), 2000, 1000);
}

TEST_F(SocietyTest, AReplyCountsInItsTitleAndQuotes)
{
    // A title without the prefix gets it plain, a plain prefix counts as the first reply and
    // becomes (2), and a number goes up by one, also from one digit to two. The prefix may stand
    // inside the title, and the spaces after it stay. Its open bracket means that it has to be
    // matched as plain text, not as a pattern.
    const std::pair<const char*, const char*> titles[] {
        { "Hello", "Re(: Hello" },
        { "Re(: Hello", "Re(: (2) Hello" },
        { "Re(: (2) Hello", "Re(: (3) Hello" },
        { "About Re(: (9)  this", "About Re(: (10)  this" },
    };
    for (const auto& [title, expected] : titles) {
        MiniGameInboxMessage message, reply;
        message.setTitle(title);
        message.setText("12345678901234567890123\r\n\r\nbye");
        message.from = make<MiniGameInboxRecipient>("ann", "Ann");
        // Ann is both the sender and a recipient, yet she must appear once among the ids of the
        // reply, ahead of Bob.
        message.to = { make<MiniGameInboxRecipient>("bob", "Bob"), message.from };
        letters().replyTo(message, reply, "Re(: ", true);
        EXPECT_EQ(reply.title(), expected);
        // Three line breaks leave room for the answer above the sender's name. The line of 23
        // characters is quoted as 20 and 3, and the empty line between the paragraphs is dropped.
        EXPECT_EQ(reply.text(), "\n\n\nAnn\n>12345678901234567890\n>123\n>bye\n");
        EXPECT_EQ(reply.toIds(), (std::vector<std::string> { "ann", "bob" }));
    }
}

TEST_F(SocietyTest, ALetterThatCannotBeDeliveredStaysOpen)
{
    // The store has no member with this id, so the host can't deliver the letter.
    letters().showNewMessage({ make<MiniGameInboxRecipient>("nobody", "Nobody") });
    program.loop.advance(1s);
    field("lib.inbox.write.message").setText("Hello");
    // The button may be out of sight on a small screen.
    dynamic_cast<Button&>(*find(stage(), text("lib.inbox.write.send"))->parent()).click();
    program.loop.advance(1s);
    ASSERT_TRUE(find(stage(), text("lib.inbox.undelivered")));
    press("Ok");
    // The text must survive the refusal, or the player would have to write it again.
    EXPECT_EQ(field("lib.inbox.write.message").text(), "Hello");
    EXPECT_FALSE(find(stage(), "Message")) << "he has been told already";
}

TEST_F(SocietyTest, ANewLetterCanBeClosedWhileItAppears)
{
    game().ui->showAlert("Hello").silent();
    program.loop.advance(1s);
    // The presses of BACK come 100 ms and 200 ms after this, while the letter may still be moving
    // in. Neither may leave it open.
    letters().showNewMessage({});
    for (int i = 0; i < 2; ++i) {
        program.loop.advance(100ms);
        program.loop.enter([this] { window.pressKey({ .code = Key::BACK }); });
        program.loop.enter([this] { window.releaseKey({ .code = Key::BACK }); });
    }
    program.loop.advance(1s);
    EXPECT_FALSE(find(stage(), text("lib.inbox.write.send")));
}

TEST_F(SocietyTest, ARoomIsPolledMoreOftenWhileItIsBusyOrSeen)
{
    found();
    auto& room = *guilds().guildChat;
    int asked = 0;
    // Takes the place of the real call of this name to count requests. One with "m" is a post and
    // gets its message back with two ids, while a plain poll gets an empty list.
    const server::Call calls[] { { "POST", "/chats",
        [&](server::Session&, const Value& fields) -> Value {
            ++asked;
            return { { "list",
                fields.has("m")
                    ? Value::list({ Value::record({ { "id", 12 }, { "id2", 40 }, { "t", 0 }, { "m", fields["m"] } }) })
                    : Value::list() } };
        } } };
    host.add(calls);
    // Starts from zero each time, so it counts just the requests within the given span. The 100 ms
    // spent before a count keep out a request that the change itself may set off.
    const auto askedWithin = [&](Millis time) {
        asked = 0;
        program.loop.advance(time);
        return asked;
    };
    room.startPolling();
    program.loop.advance(100ms);
    // Two requests in 30 s mean a gap of about 15 s. A visible room asks twice in 10 s, so about
    // every 5 s, and a busy one at least three times in 3 s.
    EXPECT_EQ(askedWithin(30s), 2) << "empty and hidden";
    room.setVisible(true);
    program.loop.advance(100ms);
    EXPECT_EQ(askedWithin(10s), 2);
    room.post("Hello");
    program.loop.advance(5s);
    // The latest id comes from "id2", not from "id", which is 12.
    EXPECT_EQ(room.chat->latestId, 40);
    room.post("Again");
    program.loop.advance(100ms);
    room.setVisible(true);
    EXPECT_GE(askedWithin(3s), 3) << "busy";

    // The next poll within the 6 s meets this refusal. It happens once, so the silence of the
    // following 30 s shows that the room has stopped asking, not that its calls fail.
    host.cause({ .path = "/chats", .times = 1, .code = "guild.noGuild" });
    program.loop.advance(6s);
    EXPECT_EQ(askedWithin(30s), 0) << "nobody is there any more";
}

TEST_F(SocietyTest, ARoomCountsUnseenMessages)
{
    found();
    const auto guildId = guilds().mine()->guildId;
    auto& room = *guilds().guildChat;
    // Keeps the order of the signals, so the test can tell that items are added before the room
    // reports them as new.
    std::string told;
    room.chat->signalNew.listen(room.life(), [&](bool isNew) { told += isNew ? "new " : "seen "; });
    room.chat->signalItemAdded.listen(
        room.life(), [&](const Ref<MiniGameChatItem>& item) { told += item->getText(game()) + " "; });
    // Returns what was told since the last reading and empties it, so each check sees its own step
    // alone.
    const auto load = [&] {
        room.load();
        program.loop.advance(1s);
        return std::exchange(told, "");
    };
    // Its result is dropped, so whatever the room holds from the founding stays out of the checks.
    load();
    callAs("ann", "/guilds/join", { { "guildId", guildId } });
    EXPECT_EQ(load(), text("lib.chat.events.guild.join") + " new ");
    callAs("ann", "/chats", { { "m", std::string(300, 'a') } });
    // The 300 letters come back as 252 and three dots, which is 255 characters in all.
    EXPECT_EQ(load(), std::string(252, 'a') + "... new ");
    // Showing the room marks its messages as seen at once, without a load. The kick that comes
    // while it is visible is therefore added without a "new".
    room.setVisible(true);
    EXPECT_EQ(std::exchange(told, ""), "seen ");
    EXPECT_FALSE(room.hasUnseenMessages());
    guilds().memberKick("ann");
    program.loop.advance(1s);
    EXPECT_EQ(load(), text("lib.chat.events.guild.kick") + " ");
    EXPECT_FALSE(room.hasUnseenMessages());

    // After a restart, the messages come again, and this reply takes longer.
    const auto next = make<MiniGameChats>(game());
    // The reply is late but still within the second below. The old messages are unknown to this
    // new object, yet must not count as unseen again.
    host.cause({ .path = "/chats", .times = 1, .late = 300ms });
    next->load();
    program.loop.advance(1s);
    EXPECT_TRUE(next->chat->isLoaded);
    EXPECT_FALSE(next->hasUnseenMessages());
    next->dispose();
}

}
