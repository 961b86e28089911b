/*
 * Sends a club server odd values, raw connections, oversized data and repeated calls, and checks
 * that it answers, refuses or cuts them while the clubs stay intact. The fixture lets three
 * managers play on the devices 0, 1 and 2 and keeps their sessions in sids and their clubs in
 * clubs, both under the same index. The member sid decides in whose name a call is made, so tests
 * change managers by assigning it or with play(). The records in clubs are copies from SetUp and
 * don't follow later changes. Where headers or unfinished requests matter, post() and sendTo()
 * write to a socket themselves.
 */
#include "ClubTest.h"
#include "Rounds.h"
#include "SameHash.h"
#include "Scratch.h"
#include "Worlds.h"
#include "core/JSONUtils.h"
#include "server/club/Dice.h"

#include <chrono>
#include <ctime>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace {

// The brackets are balanced, so nested(2) is "[[]]", valid JSON that is hard to read only for its
// depth. The casts need a count that isn't negative.
std::string nested(int levels) { return std::string(std::size_t(levels), '[') + std::string(std::size_t(levels), ']'); }

// Calls to a server with three managers that no game would make.
struct StrangerTest : ClubTest {
    void SetUp() override
    {
        // The third manager plays last, so a test that doesn't touch sid acts for clubs[2].
        host.world = played("city");
        for (std::size_t at = 0; at < 3; ++at) {
            play(std::to_string(at));
            sids.push_back(sid);
            clubs.push_back(team());
        }
    }
    // Returns mostly the id of a real club, since calls with a wrong one seldom get any further.
    std::string clubId(Dice& dice) const
    {
        // number(3) gives 0, 1 or 2, as its use as an index shows, so about one id in three comes
        // from this list and the others from the three clubs.
        const std::string ids[] { "7", "5000", "9999", "99999", "1000103", "0", "-1" };
        return dice.number(3) ? clubs[std::size_t(dice.number(3))]["teamId"].toText() : dice.pick(ids);
    }
    // Builds the whole list for each call and picks one entry. The field's kind plays no part, so
    // a number may get a play and a play a number.
    std::string oddValue(Dice& dice) const
    {
        if (dice.number(2000) == 0)
            return std::string(200000, 'W');
        const Value& club = clubs[std::size_t(dice.number(3))];
        // The player comes from the copy made in SetUp, so he may have changed clubs since an
        // earlier round.
        const auto playerId = club["players"][dice.number(club["players"].size())]["playerId"].toText();
        // strategyId runs from -6 to 2, as number(9) gives 0 to 8. The line-up itself comes from
        // the rules, so this play can get past a check of its players.
        const auto play = writeJson({ { "strategyId", dice.number(9) - 6 }, { "groupId", 1 }, { "type", "A1" },
            { "name", std::string(300, 'x') }, { "me", host.rules()["usRealStrategies"]["A1"] } });
        // This play has more players than a side.
        const auto crowded = writeJson({ { "type", "A1" }, { "me", std::vector<Value>(300, { { "xf", 60 } }) } });
        // The team's id and the play stand here twice, which doubles their chance of being picked.
        // The text with a zero byte needs its length of 3, or it would end after the "a".
        // "\xff\xfe" isn't valid UTF-8.
        const std::string values[] { "", "0", "1", "2", "3", "-1", "7", "30", "0.5", "1e99", "-1e99", "NaN", "null",
            "true", "false", "2147483647", "-2147483648", "99999999999999999999", "1000003", "1,1,1,2,-1,0", "A1", "D9",
            "QB", "stadium", "snack", "speed,speed,salary", "heals", "match", "facebook", "device", "guild", "us",
            "../../clubs.db", std::string("a\0b", 3), "\xff\xfe", "{", "{}", "[]", "[1]", "{\"--l\":1}",
            "{\"playerId\":" + playerId + ",\"name\":{\"a\":1}}", "{\"matchId\":1}", nested(90), nested(500),
            std::string(3000, 'W'), playerId, playerId + "," + playerId, club["teamId"].toText(),
            club["teamId"].toText(), play, play, crowded };
        return values[dice.number(std::size(values))];
    }

    // The session of each manager from SetUp. A manager who plays again can get another one, so
    // tests that call play() go on with sid instead.
    std::vector<std::string> sids;
    std::vector<Value> clubs;
};

}

TEST_F(StrangerTest, NoCallEndsTheServerOrLocksAnybodyOut)
{
    // A refusal comes back as a text such as "team.nameTaken" and an error as its status number,
    // so a reply that is neither counts as accepted.
    int accepted = 0;
    for (int round = 0; round < rounds(200); ++round) {
        // The round is the seed, so a failed round can be repeated with the same choices. The
        // clubs it meets still depend on the rounds before it.
        Dice dice(round);
        const Call& asked = std::next(host.calls().begin(), dice.number(host.calls().size()))->second;
        Value fields = Value::record();
        // A field is left out one time in three, so calls with missing fields are tried as well.
        // selectedTeamId passes a second throw of one in ten and is sent in about one call of
        // fifteen.
        for (const auto& [field, kind, least, most, input] : asked.fields)
            if (dice.number(3) > 0 && (field != "selectedTeamId" || dice.number(10) == 0))
                fields.set(field, kind == Field::Club ? clubId(dice) : oddValue(dice));
        sid = sids[std::size_t(dice.number(3))];
        const Value reply = call(std::string(asked.verb), std::string(asked.path), writeForm(fields));
        accepted += !reply.isText() && !reply.isNumber();
        // Other statuses, such as 400, are proper answers to nonsense. A 500 isn't, and the round
        // in the message tells which seed to run again.
        EXPECT_NE(reply, Value(500)) << round << " " << asked.verb << " " << asked.path;
        // About every tenth round the game's time leaps by up to 1e8 milliseconds, nearly 28
        // hours, so that the next calls meet clubs in another state.
        if (dice.number(10) == 0)
            pass(Millis(dice.between(0, 1e8)));
    }
    // Without this limit the test would also pass if the server refused every call at the door,
    // and nothing behind the first checks would have been tried.
    EXPECT_GT(accepted, rounds(30)); // fewer when the clubs have spent all
    for (std::size_t at = 0; at < sids.size(); ++at) {
        // The manager connects anew, as the calls may have ended his session or cut his device
        // loose, and must still be led to the club he had in SetUp.
        play(std::to_string(at));
        const Value club = team();
        EXPECT_EQ(club["teamId"], clubs[at]["teamId"]);
        EXPECT_GE(club["players"].size(), 22);
        EXPECT_GE(club["money"].number(), 0);
        for (const auto* path : { "/strategy", "/buildings", "/matches", "/guilds/ranking", "/messages", "/auctions" })
            EXPECT_TRUE(call("GET", path).isRecord()) << path;
    }
}

// Returns a connection on which the text was sent.
static int sendTo(const Host& host, const std::string& text)
{
    // stoi stops at the first character that is no digit, so a path behind the port does no harm:
    // ":8080/x" gives 8080.
    const auto port = std::uint16_t(std::stoi(host.address().substr(host.address().rfind(':') + 1)));
    // The caller owns the descriptor and has to close it. It is returned even if the connection
    // fails, in which case nothing was sent and a later recv() gets no reply.
    const int line = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in server { .sin_family = AF_INET, .sin_port = htons(port), .sin_addr = { htonl(INADDR_LOOPBACK) } };
    if (!connect(line, reinterpret_cast<sockaddr*>(&server), sizeof server))
        send(line, text.data(), text.size(), 0);
    return line;
}

// Returns the status of a request with these headers.
static int post(const Host& host, const std::string& headers)
{
    // Stays 0 if the connection ends before a whole status has arrived, which equals none of the
    // expected ones.
    int status = 0;
    // The socket calls block, so they run on a thread of their own while this one runs the loop.
    // The capture calls expect() here, before the thread starts, and the thread calls what it got
    // as its last act.
    std::thread browser([&, arrive = Loop::current().expect()] {
        char reply[13] {}; // "HTTP/1.1 200"
        // The address without the site leaves the path that belongs to this host, and the call
        // goes below it. "method=POST" has the 11 bytes that Content-Length promises. Each of the
        // headers must end with its own line break, since only the empty line is added here.
        const int line = sendTo(host,
            "POST " + host.address().substr(host.site().size()) + "/rest/connect HTTP/1.1\r\nContent-Length: 11\r\n"
                + headers + "\r\nmethod=POST");
        // MSG_WAITALL waits for all 12 bytes even if they come in pieces. The status begins at the
        // tenth, and the 13th stays zero and ends the text for atoi().
        if (recv(line, reply, 12, MSG_WAITALL) == 12)
            status = std::atoi(reply + 9);
        close(line);
        arrive([] { });
    });
    // The loop has to run before the join, or this thread would wait for a browser that itself
    // waits for an answer. Reading status is right only after the join, because the other thread
    // writes it.
    Loop::current().runUntilIdle();
    browser.join();
    return status;
}

TEST_F(StrangerTest, RefusesRequestsOfOtherWebSites)
{
    const std::string own = "Host: " + host.site().substr(7) + "\r\n";
    EXPECT_EQ(post(host, own), 200);
    EXPECT_EQ(post(host, own + "Origin: " + host.site() + "\r\n"), 200);
    // Here the Host is right and only the Origin differs. In the last case the Origin is missing
    // and the Host differs, so each of the two headers is enough for a refusal.
    EXPECT_EQ(post(host, own + "Origin: https://example.com\r\n"), 403);
    EXPECT_EQ(post(host, own + "Origin: null\r\n"), 403);
    EXPECT_EQ(post(host, "Host: example.com\r\n"), 403);
}

// Other users of the computer can reach the port, too.
TEST_F(StrangerTest, OnlyItsGameCanUseTheServerOfOnePlayer)
{
    const auto statusOf = [this](const std::string& address) {
        // Only a failure changes the status, so 200 here means that none was reported.
        int status = 200;
        transfers.start({ address, "POST" }, nullptr, [&](const TransferFailure& failure) { status = failure.status; });
        loop.runUntilIdle();
        return status;
    };
    for (const std::string path :
        { "/rest/connect", "/rest/action/payment", "/config/config.json", "/assets/lang/en.json" }) {
        // Under its full address a call may fail for other reasons, for example for want of a
        // session, so only 403 is ruled out. Below the bare site, or below another value from
        // Host::secret(), the same path has to give 403.
        EXPECT_NE(statusOf(host.address() + path), 403) << path;
        EXPECT_EQ(statusOf(host.site() + path), 403) << path;
        EXPECT_EQ(statusOf(host.site() + "/" + Host::secret() + path), 403) << path;
    }
    EXPECT_EQ(statusOf(host.site() + "/graph/login"), 403);
    EXPECT_EQ(statusOf(host.site() + "/support.php"), 200) << "Browsers open the pages.";
    // Decoded, these are a zero byte and "/../x.php". Both end like a page that browsers may open,
    // and must be refused for the path itself.
    for (const std::string path : { "/%00.php", "/..%2fx.php" })
        EXPECT_EQ(statusOf(host.site() + path), 400) << path;
}

TEST_F(StrangerTest, APlayIsCheckedBeforeItIsShown)
{
    // The first 299 players are alike and only the last one differs, so a look at the beginning of
    // the list doesn't tell what is wrong with it.
    Value ways = Value::list();
    for (int way = 0; way < 300; ++way)
        ways.push({ { "xf", way < 299 ? 50 : 60 } });
    // The same line-up is used twice below. It is refused under the type A9 and shown under its
    // own type A1, so the type must fit the players.
    const Value known = host.rules()["usRealStrategies"]["A1"];
    const struct {
        Value play;
        bool isShown;
    } plays[] { { { { "type", "A1" }, { "me", ways } }, false }, { { { "type", "A9" }, { "me", known } }, false },
        { nullptr, false }, { { { "type", "A1" }, { "me", known } }, true } };
    // Each play is sent twice, since the second answer must not differ from the first, whatever
    // the server has kept of it. The last play shows that the call doesn't simply refuse
    // everything.
    for (const auto& [play, isShown] : plays)
        for (int time = 0; time < 2; ++time)
            EXPECT_EQ(call("GET", "/matches/test", "strategy=" + writeJson(play)).isRecord(), isShown)
                << writeJson(play);
}

TEST_F(StrangerTest, LimitsTheSizeOfRequestsAndTheirFields)
{
    const std::string text(3000, 'W');
    const auto playerId = clubs[2]["players"][0]["playerId"];
    const Value player { { "playerId", playerId }, { "name", text } };
    // A name that is too long is cut and not refused, so the call succeeds and the reply holds the
    // first 50 of 3000 letters.
    EXPECT_EQ(call("POST", "/players", "player=" + writeJson(player))["name"].text().size(), 50);
    EXPECT_EQ(call("POST", "/teams/edit", "country=us&name=" + text)["name"].text().size(), 50);
    // The lowest and the highest 32-bit number are the limits where a change of sign or an
    // addition would overflow. The one gives an empty list, the other no more than 100 entries.
    EXPECT_EQ(call("GET", "/guilds/recommended", "limit=-2147483648")["list"].size(), 0);
    EXPECT_LE(call("GET", "/guilds/ranking", "limit=2147483647&offset=-5")["list"].size(), 100);
    EXPECT_EQ(call("GET", "/teams", "teamId=-1"), Value(400));
    EXPECT_EQ(call("POST", "/connect", std::string(2'000'000, 'W')), Value(413));
    // Each entry in a list of friends is looked up, so the list is cut.
    call("POST", "/connect", "deviceId=2&friends=" + std::string(900'000, ','));
    // The record of the device leads to the key under which the friends are kept. The 900,000
    // commas pass the limit that stopped the 2,000,000 bytes above, and only what is stored of
    // them is cut.
    EXPECT_LE(host.store().load("friends", host.store().load("device", "2").text()).text().size(), 10'000);
}

TEST_F(StrangerTest, NobodyTakesOverTheDeviceOfAnotherMember)
{
    const Host shared({ .files = Folder(FILES) });
    // From here on the calls go to this second host, which has none of the three managers.
    asked = &shared;
    const Value owner = call("POST", "/connect", "deviceId=mine")["memberId"];
    // The second member has a device of his own. He first connects with the owner's device and his
    // own c, then tries to unlink that device in his own session. Neither may lead the device away
    // from the owner.
    const Value thief = call("POST", "/connect", "deviceId=his");
    call("POST", "/connect", "deviceId=mine&c=" + thief["c"].toText());
    sid = thief["sid"].text();
    call("POST", "/unlinkService", "service=device&deviceId=mine");
    EXPECT_EQ(call("POST", "/connect", "deviceId=mine")["memberId"], owner);
}

TEST_F(StrangerTest, NoTwoClubsHaveOneName)
{
    const auto rename = [this](std::size_t who, const Value& name) {
        sid = sids[who];
        return call("POST", "/teams/edit", "country=us&name=" + name.toText());
    };
    // The name is compared with those of other clubs, and a refused call changes nothing, so the
    // first club can still choose another one.
    EXPECT_EQ(rename(0, clubs[1]["name"]), "team.nameTaken");
    EXPECT_EQ(rename(0, "Wolves")["name"], "Wolves");
    EXPECT_EQ(rename(1, "Wolves"), "team.nameTaken");
    // The first club gave up this name when it became "Wolves". The copy in clubs still holds it,
    // so the second club can take it, and then it is taken for the third one.
    EXPECT_EQ(rename(1, clubs[0]["name"])["name"], clubs[0]["name"]);
    EXPECT_EQ(rename(2, clubs[0]["name"]), "team.nameTaken");
}

TEST_F(StrangerTest, SlowConnectionsBlockNobody)
{
    // The empty line that ends the headers is never sent, so the server has to keep 300 unfinished
    // requests open while it answers a whole one.
    std::vector<int> lines;
    for (int count = 0; count < 300; ++count)
        lines.push_back(sendTo(host, "POST /rest/connect HTTP/1.1\r\nContent-Length: 11\r\n"));
    // These connections stay as they are, so a request that had to wait for them would never get its answer.
    constexpr std::chrono::milliseconds LONGEST = 30s;
    const auto start = std::chrono::steady_clock::now();
    EXPECT_EQ(post(host, "Host: " + host.site().substr(7) + "\r\n"), 200);
    EXPECT_LT(std::chrono::steady_clock::now() - start, LONGEST);
    // A connection that the server closes becomes readable, too, so poll() returns 1 whether an
    // answer or the end has come, and 0 if neither has within 30 seconds.
    pollfd slowest { lines.front(), POLLIN, 0 };
    EXPECT_EQ(poll(&slowest, 1, LONGEST.count()), 1) << "It has lost its connection.";
    for (const int line : lines)
        close(line);
}

// A call arrives so late that the game has already repeated it or given it up, and made other calls.
TEST_F(StrangerTest, ACallThatWasDelayedCountsOnce)
{
    // qid numbers the calls of a game. The same number means the same call once more, and a higher
    // one a new call.
    const auto ask = [this](const std::string& path, const std::string& fields, int number) {
        return call("POST", path, fields + "&qid=" + std::to_string(number));
    };
    int number = 0;
    // Each entry is a path, a space and the fields. The first becomes "/teams/heals" and
    // "heals=10".
    for (const std::string fields : { "/teams/heals heals=10", "/teams/recruiterPoints recruiterPoints=50",
             "/premium/pack nothing=0", "/teams/builders nothing=0" }) {
        const auto gap = fields.find(' ');
        const auto buy = [&](int at) { return ask(fields.substr(0, gap), fields.substr(gap + 1), at); };
        const double before = team()["premium"].number();
        // Each purchase uses up two numbers, 1 and 2 for the first, 3 and 4 for the second. The
        // higher one is for the call that comes between the repetitions.
        const int first = ++number, next = ++number;
        buy(first);
        EXPECT_LT(team()["premium"].number(), before) << fields;
        const double paid = team()["premium"].number();
        buy(first);
        EXPECT_EQ(team()["premium"], Value(paid)) << fields;
        // Now a later call has been answered, so it isn't enough for the server to compare a
        // number with that of the very last call.
        ask("/teams/matchBonus", "bonus=0", next);
        buy(first);
        EXPECT_EQ(team()["premium"], Value(paid)) << fields;
    }
    // A refused call stays refused, even if the club could pay by now.
    const auto id = clubs[2]["teamId"].toText();
    // The club is changed directly in the store. Each setHeals() saves this whole copy again,
    // which would undo what the server had changed in between, so only refused calls stand between
    // the two saves.
    Value club = host.store().load("club", id);
    club.at("players").at(0).set("energy", 0);
    const auto setHeals = [&](int heals) {
        club.set("heals", heals);
        host.store().save("club", id, club);
    };
    setHeals(0);
    const auto heal = "quantity=1&playerId=" + clubs[2]["players"][0]["playerId"].toText();
    EXPECT_EQ(ask("/players/heal", heal, ++number), "lackHeals");
    setHeals(5);
    // The number is the one that was refused, so the old answer comes back although 5 heals are
    // there now, and none is spent. Only a new number is judged anew.
    EXPECT_EQ(ask("/players/heal", heal, number), "lackHeals");
    EXPECT_EQ(team()["heals"], Value(5));
    EXPECT_TRUE(ask("/players/heal", heal, ++number).isRecord());
}

TEST_F(StrangerTest, NoNameCanBeTakenForAnotherOne)
{
    // writeForm() encodes the name. Pasted in as it is, a line break or a character outside ASCII
    // might not arrive as written.
    const auto rename = [this](std::size_t who, const std::string& name) {
        sid = sids[who];
        return call("POST", "/teams/edit", writeForm({ { "country", "us" }, { "name", name } }));
    };
    ASSERT_EQ(rename(0, "Paul's Wolves")["name"], "Paul's Wolves");
    for (const std::string alike : { "paul's wolves", "PAUL'S WOLVES", "PauI's WoIves", "Paul's W\u043elves",
             "Paul's  Wolves ", "Paul\u2019s Wolves", "\u202ePaul's Wolves", "Paul's\u200b Wolves",
             "Paul\u200d's Wolves", "Paul's\nWolves" })
        EXPECT_EQ(rename(1, alike), "team.nameTaken") << alike;
    // Without a visible character nothing is left of the name. This includes the blank Braille
    // pattern and the Hangul filler, which don't count as spaces in Unicode.
    for (const std::string nothing : { "\u200b", " \u2800\n", "\u202e", "\u200d", "\u3164" })
        EXPECT_EQ(rename(1, nothing), "team.nameEmpty") << nothing;
    // A name with something to show is cleaned and accepted: the invisible characters go, and the
    // tab becomes a space.
    EXPECT_EQ(rename(1, "\u202eWild\tBears\u200b")["name"], "Wild Bears");
    // Five marks on one letter are kept, and of the ten that are sent the last five are dropped.
    const std::string marks = "\u0301\u0301\u0301\u0301\u20dd";
    EXPECT_EQ(rename(1, "Be" + marks + marks + "ars")["name"], "Be" + marks + "ars") << "more would cover other rows";
    for (const std::string sound : { "Étoile d'Orléans", "ذئاب", "می\u200cروم", "👩\u200d🚀 Stars" })
        EXPECT_EQ(rename(1, sound)["name"], Value(sound));

    sid = sids[0];
    call("PUT", "/guilds", "name=Lions");
    sid = sids[1];
    EXPECT_EQ(call("PUT", "/guilds", "name=LIONS"), "guild.nameTaken");
    call("PUT", "/guilds", "name=Tigers");
    // The 400 line breaks have to shrink to a single space, or one message would push the others
    // out of sight.
    call("POST", "/chats", writeForm({ { "message", "a" + std::string(400, '\n') + "b" } }));
    const Value lines = call("GET", "/chats", "d=0")["list"];
    EXPECT_TRUE(std::ranges::any_of(lines.items(), [](const Value& line) { return line["m"] == "a b"; }));
}

TEST_F(StrangerTest, AManagerWhoStartsOverCanUseHisNameAgain)
{
    const auto rename = [this] { return call("POST", "/teams/edit", "country=us&name=Wolves"); };
    play("0");
    rename();
    play("1");
    EXPECT_EQ(rename(), "team.nameTaken");
    play("0");
    // Without its link the device leads to no club, so playing on it again begins a new one. The
    // name passes to the new club, and the former one gets another that isn't empty.
    call("POST", "/unlinkService", "service=device&deviceId=0");
    play("0");
    EXPECT_NE(team()["teamId"], clubs[0]["teamId"]);
    EXPECT_EQ(rename()["name"], "Wolves");
    const Value former = call("GET", "/teams", "teamId=" + clubs[0]["teamId"].toText())["name"];
    EXPECT_FALSE(former == "Wolves" || former.text().empty());

    // The same goes for a game whose account now leads to his new one, and for the new one if he goes back.
    const auto link = [this](const char* override) {
        return call("POST", "/linkService", std::string("service=playstore&login=me&override=") + override);
    };
    // The club is linked to the account before its device is cut loose, so it can still be reached
    // and keeps its name. Only link("true"), which leads the account to the new club, frees it.
    link("false");
    call("POST", "/unlinkService", "service=device&deviceId=0");
    play("0");
    EXPECT_EQ(rename(), "team.nameTaken");
    link("true");
    EXPECT_EQ(rename()["name"], "Wolves");
    play("2");
    // The account already leads to a club, so the reply describes that one, "Wolves", and not the
    // club of this device.
    const Value linked = link("false");
    EXPECT_EQ(linked["name"], "Wolves");
    call("POST", "/teams/edit", "country=us&name=Bears");
    call("POST", "/linkService/reboot");
    // The device goes over to the linked club with the c from the reply. The club it had until now
    // was named "Bears", and that name has to be free again.
    sid = std::string(call("POST", "/connect", "deviceId=2&c=" + linked["c"].toText())["sid"].text());
    EXPECT_EQ(call("POST", "/teams/edit", "country=us&name=Bears")["name"], "Bears");
    rename();

    // Whoever plays on after all keeps his name.
    const Value account = call("POST", "/load");
    call("POST", "/unlinkService", "service=device&deviceId=0");
    call("POST", "/connect", "c=" + account["c"].toText());
    play("1");
    EXPECT_EQ(rename(), "team.nameTaken");
}

TEST_F(StrangerTest, AGameThatIsLinkedKeepsItsNameThoughItWasGivenUp)
{
    const auto rename = [this] { return call("POST", "/teams/edit", "country=us&name=Wolves"); };
    play("0");
    rename();
    call("POST", "/unlinkService", "service=device&deviceId=0"); // its answer gets lost, so he plays on
    // The session outlives the unlinking, so the club can still be linked. From then on the
    // account leads to it, and its name must not be given away.
    EXPECT_EQ(call("POST", "/linkService", "service=playstore&login=me&override=false")["ok"], Value(true));
    play("1");
    EXPECT_EQ(rename(), "team.nameTaken");
}

// A second club, played on another device, spends all its points on the worst player.
TEST_F(StrangerTest, AClubGetsNoMoreForAPlayerThanHeIsWorth)
{
    const Value player = clubs[0]["players"][5];
    const auto offered = "playerId=" + player["playerId"].toText();
    // The worth is computed from the reply by the game's own Player, so the test holds no price of
    // its own.
    const double worth = core::JSONUtils::fromJSON(make<Player>(), player)->worth(host.rules());
    sid = sids[0];
    set("recruiterPoints", 100);
    // The least price lies 5000 above the worth, so the other club has to bid far too much.
    ASSERT_TRUE(call("PUT", "/auctions", offered + "&value=" + std::to_string(int(worth) + 5000)).isRecord());
    sid = sids[1];
    set("recruiterPoints", 20000);
    ASSERT_TRUE(call("POST", "/auctions", offered + "&value=20000")["valueMax"].isNumber());
    sid = sids[0];
    // The auction ends after 6 hours. Reading the points a minute before and a minute after leaves
    // only two minutes of scouting in the difference.
    pass(6h - 1min);
    const double before = team()["recruiterPoints"].number();
    pass(2min);
    // The seller gets 95 percent of the worth and not of the bid. For a worth of 1000 that is 950,
    // give or take 53.
    EXPECT_NEAR(team()["recruiterPoints"].number() - before, worth * 0.95, 3 + worth / 20);
}

// A manager sells a player to a club of his own on another device, buys him back cheaply, and sells him once more.
TEST_F(StrangerTest, APlayerWhoWasBoughtCheaplyBringsNoMoreThanHisPrice)
{
    // It also leaves sid with that manager, which the callers have to expect.
    const auto points = [this](std::size_t who) {
        sid = sids[who];
        return team()["recruiterPoints"].number();
    };
    for (const auto& each : sids) {
        sid = each;
        set("recruiterPoints", 20000);
    }
    const Value player = clubs[0]["players"][5];
    const double worth = core::JSONUtils::fromJSON(make<Player>(), player)->worth(host.rules());
    const auto offered = "playerId=" + player["playerId"].toText();
    // Returns the price, and what the seller gets.
    const auto sell = [&](std::size_t seller, std::size_t buyer, double least) {
        sid = sids[seller];
        call("PUT", "/auctions", offered + "&value=" + Value(least).toText());
        sid = sids[buyer];
        const double price = call("POST", "/auctions", offered + "&value=15000")["value"].number();
        pass(6h - 1min);
        const double before = points(seller);
        pass(2min);
        // The buyer's club is asked for before the seller's, so both have called since the auction
        // ended when the gain is read.
        points(buyer);
        return std::pair(price, points(seller) - before);
    };
    const auto rest = 3 + worth / 20; // of scouting, and of the commission
    EXPECT_NEAR(sell(0, 1, worth).second, worth * 0.95, rest);
    // With no least price and a single bidder, the first club gets its player back for less than
    // half his worth.
    const double price = sell(1, 0, 0).first;
    EXPECT_LT(price, worth / 2);
    // He is offered for his full worth again, but the seller gets 95 percent of what he last paid.
    // Had he paid 100 for a player worth 1000, he would get about 95 and not 950.
    EXPECT_NEAR(sell(0, 2, worth).second, price * 0.95, rest);
}

TEST_F(StrangerTest, ALanguageThatDoesNotExistIsEnglish)
{
    // texts() returns a reference, so equal addresses show that the very same English texts are
    // used and not a second copy.
    const auto* const english = &host.texts("en");
    EXPECT_NE(&host.texts("fr"), english);
    // Some of these would lead to an existing file if they were put into a path, so a name has to
    // be one of the known languages and not merely one that can be opened.
    for (const auto* name : { "", "xx", "en_1", "en_2", "fr_1", "../lang/fr", "./fr", "fr.json" })
        EXPECT_EQ(&host.texts(name), english) << name;
}

TEST_F(StrangerTest, LargeFilesHoldUpNobody)
{
    const Scratch files;
    files.file("assets/large").write("");
    // The file grows to 100 MB of zeros without the test writing them.
    std::filesystem::resize_file(files.file("assets/large").path(), 100'000'000);
    const Host archive({ .files = files });
    const std::string own = "Host: " + archive.address().substr(7) + "\r\n";
    // These clients ask for the file and never read it, so their buffers fill up and the server
    // can't finish sending. The request after them must still be answered within 3 seconds.
    std::vector<int> readers;
    for (int count = 0; count < 100; ++count)
        readers.push_back(sendTo(archive, "GET /assets/large HTTP/1.1\r\n" + own + "\r\n"));
    const auto start = std::chrono::steady_clock::now();
    EXPECT_EQ(post(archive, own), 200);
    EXPECT_LT(std::chrono::steady_clock::now() - start, 3s);
    for (const int reader : readers)
        close(reader);
}

// No data that somebody sends or has saved keeps the server busy for long.
TEST_F(StrangerTest, NoRequestHoldsUpTheOthers)
{
    // Joins the parts with commas and none in front, so three plain numbers give "0,1,2".
    const auto repeated = [](int count, const auto& write) {
        std::string text;
        for (int number = 0; number < count; ++number)
            text += (number ? "," : "") + write(std::to_string(number));
        return text;
    };
    // For example, keys(2, "1", "a") gives {"a0":1,"a1":1}. Other starts give other keys, so later
    // saves add to the earlier ones instead of replacing them.
    const auto keys = [&](int count, const std::string& value, const std::string& start = "") {
        return "{" + repeated(count, [&](const std::string& key) { return "\"" + start + key + "\":" + value; }) + "}";
    };
    // Keys with one hash make a hash table compare each new key with those before it, which for
    // 5000 keys is about 12.5 million comparisons.
    std::string chosen = "{\"chosen\":1";
    for (const auto& key : sameHash(5000))
        chosen += ",\"" + key + "\":1";
    std::string form;
    for (int number = 0; number < 150'000; ++number)
        form += "&" + std::to_string(number);
    // The 2500 numbers with their commas take 11,389 characters, so the end is cut off, perhaps
    // within a number. The limit is the one that a stored list of friends has, too.
    const auto friends = repeated(2500, [](const std::string& number) { return number; }).substr(0, 10'000);
    const std::string save = "actions=[]&data=";
    // The order matters, as each request finds what the earlier ones have saved: "all again"
    // writes the keys of "many keys" once more, and each "/load" has to return what has gathered
    // by then.
    const struct {
        const char* name;
        std::string verb, path, fields;
    } requests[] {
        { "many fields", "POST", "/connect", form },
        { "one long field", "POST", "/connect", "source=" + std::string(1'000'000, 'W') },
        { "chosen keys", "POST", "/save", save + chosen + "}" },
        { "what was saved", "POST", "/load", "" },
        { "many keys", "POST", "/save", save + keys(40'000, "1") },
        { "as many others", "POST", "/save", save + keys(40'000, "1", "a") },
        { "still more", "POST", "/save", save + keys(20'000, "1", "b") },
        { "all again", "POST", "/save", save + keys(40'000, "2") },
        { "what was saved", "POST", "/load", "" },
        { "a call of his club", "GET", "/teams", "" },
        { "all gone", "POST", "/save", save + keys(24'000, "\"--delete\"") },
        { "gaps", "POST", "/save", save + keys(15'000, "{\"--l\":1,\"999\":1}") },
        { "actions", "POST", "/save",
            "actions=["
                + repeated(15'000, [](const std::string& number) { return "{\"_a\":\"a\",\"_d\":" + number + "}"; })
                + "]" },
        { "long actions", "POST", "/save",
            "actions=["
                + repeated(120,
                    [](const std::string& number) {
                        return "{\"_a\":\"" + std::string(3900, 'W') + "\",\"_d\":" + number + "}";
                    })
                + "]" },
        { "friends", "POST", "/connect", "deviceId=0&friends=" + friends },
        { "their scores", "POST", "/load/friends", "prefix=1" },
        { "their clubs", "GET", "/teams/friends", "" },
        { "times", "POST", "/times", "time=0&keys=" + friends },
    };
    sid = sids[0];
    for (const auto& [name, verb, path, fields] : requests) {
        const auto start = std::clock(); // processor time, so that other programs don't count
        const Value reply = call(verb, path, fields);
        EXPECT_LT(std::clock() - start, 5 * CLOCKS_PER_SEC) << name;
        // A successful connection brings a new session, and the calls after it belong to that one.
        // If it is refused, the old session stays in use.
        if (path == "/connect" && reply.isRecord())
            sid = reply["sid"].text();
    }
}
