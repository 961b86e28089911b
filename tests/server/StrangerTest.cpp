#include "ClubTest.h"
#include "Rounds.h"
#include "Worlds.h"
#include "server/Dice.h"

#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace {

std::vector<Call> allCalls()
{
    std::vector<Call> all;
    for (const auto& calls : { memberCalls(), reportCalls(), teamCalls(), playerCalls(), buildingCalls(), marketCalls(),
             guildCalls(), warCalls(), worldCupCalls(), messageCalls(), competitionCalls(), challengeCalls(),
             tournamentCalls(), matchCalls(), strategyCalls() })
        all.insert(all.end(), calls.begin(), calls.end());
    return all;
}

std::string nested(int levels) { return std::string(std::size_t(levels), '[') + std::string(std::size_t(levels), ']'); }

// Of three managers at once.
struct StrangerTest : ClubTest {
    void SetUp() override
    {
        host.world = played("city");
        for (std::size_t at = 0; at < 3; ++at) {
            sid = call("POST", "/connect", "deviceId=" + std::to_string(at))["sid"].text();
            sids.push_back(sid);
            clubs.push_back(team());
        }
    }
    // Few calls with a wrong club get any further.
    std::string clubId(Dice& dice) const
    {
        const std::string ids[] { "7", "5000", "9999", "99999", "1000103", "0", "-1" };
        return dice.number(3) ? clubs[std::size_t(dice.number(3))]["teamId"].toText() : dice.pick(ids);
    }
    std::string oddValue(Dice& dice) const
    {
        if (dice.number(2000) == 0)
            return std::string(200000, 'W');
        const Value& club = clubs[std::size_t(dice.number(3))];
        const auto playerId = club["players"][dice.number(club["players"].size())]["playerId"].toText();
        const auto play = writeJson({ { "strategyId", dice.number(9) - 6 }, { "groupId", 1 }, { "type", "A1" },
            { "name", std::string(300, 'x') }, { "me", host.rules()["usRealStrategies"]["A1"] } });
        // With more players than a side has.
        const auto crowded = writeJson({ { "type", "A1" }, { "me", std::vector<Value>(300, { { "xf", 60 } }) } });
        const std::string values[] { "", "0", "1", "2", "3", "-1", "7", "30", "0.5", "1e99", "-1e99", "NaN", "null",
            "true", "false", "2147483647", "-2147483648", "99999999999999999999", "1000003", "1,1,1,2,-1,0", "A1", "D9",
            "QB", "stadium", "snack", "speed,speed,salary", "heals", "match", "facebook", "device", "guild", "us",
            "../../clubs.db", std::string("a\0b", 3), "\xff\xfe", "{", "{}", "[]", "[1]", "{\"--l\":1}",
            "{\"playerId\":" + playerId + ",\"name\":{\"a\":1}}", "{\"matchId\":1}", nested(90), nested(500),
            std::string(3000, 'W'), playerId, playerId + "," + playerId, club["teamId"].toText(),
            club["teamId"].toText(), play, play, crowded };
        return values[dice.number(std::size(values))];
    }

    std::vector<std::string> sids;
    std::vector<Value> clubs;
};

}

TEST_F(StrangerTest, NoCallEndsTheServerOrLocksAnybodyOut)
{
    const auto calls = allCalls();
    int accepted = 0;
    for (int round = 0; round < rounds(200); ++round) {
        Dice dice(round);
        const auto& asked = calls[std::size_t(dice.number(calls.size()))];
        Value fields = Value::record();
        for (const auto& [field, kind, least, most, input] : asked.fields)
            if (dice.number(3) > 0 && (field != "selectedTeamId" || dice.number(10) == 0))
                fields.set(field, kind == Field::Club ? clubId(dice) : oddValue(dice));
        sid = sids[std::size_t(dice.number(3))];
        const Value reply = call(std::string(asked.verb), std::string(asked.path), writeForm(fields));
        accepted += !reply.isText() && !reply.isNumber();
        EXPECT_NE(reply, Value(500)) << round << " " << asked.verb << " " << asked.path;
        if (dice.number(10) == 0)
            pass(Millis(dice.between(0, 1e8)));
    }
    EXPECT_GT(accepted, rounds(30)); // fewer when the clubs have spent all
    for (std::size_t at = 0; at < sids.size(); ++at) {
        sid = call("POST", "/connect", "deviceId=" + std::to_string(at))["sid"].text();
        const Value club = team();
        EXPECT_EQ(club["teamId"], clubs[at]["teamId"]);
        EXPECT_GE(club["players"].size(), 22);
        EXPECT_GE(club["money"].number(), 0);
        for (const auto* path : { "/strategy", "/buildings", "/matches", "/guilds/ranking", "/messages", "/auctions" })
            EXPECT_TRUE(call("GET", path).isRecord()) << path;
    }
}

// A connection on which that text was sent.
static int sendTo(const Host& host, const std::string& text)
{
    const auto port = std::uint16_t(std::stoi(host.address().substr(host.address().rfind(':') + 1)));
    const int line = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in server { .sin_family = AF_INET, .sin_port = htons(port), .sin_addr = { htonl(INADDR_LOOPBACK) } };
    if (!connect(line, reinterpret_cast<sockaddr*>(&server), sizeof server))
        send(line, text.data(), text.size(), 0);
    return line;
}

// The status of a request with those headers.
static int post(const Host& host, const std::string& headers)
{
    int status = 0;
    std::thread browser([&, arrive = Loop::current().expect()] {
        char reply[13] {}; // "HTTP/1.1 200"
        const int line
            = sendTo(host, "POST /rest/connect HTTP/1.1\r\nContent-Length: 11\r\n" + headers + "\r\nmethod=POST");
        if (recv(line, reply, 12, MSG_WAITALL) == 12)
            status = std::atoi(reply + 9);
        close(line);
        arrive([] { });
    });
    Loop::current().settle();
    browser.join();
    return status;
}

TEST_F(StrangerTest, OnlyItsOwnGameIsHeard)
{
    const std::string own = "Host: " + host.address().substr(7) + "\r\n";
    EXPECT_EQ(post(host, own), 200);
    EXPECT_EQ(post(host, own + "Origin: " + host.address() + "\r\n"), 200);
    EXPECT_EQ(post(host, own + "Origin: https://example.com\r\n"), 403);
    EXPECT_EQ(post(host, own + "Origin: null\r\n"), 403);
    EXPECT_EQ(post(host, "Host: example.com\r\n"), 403);
}

TEST_F(StrangerTest, APlayIsCheckedBeforeItIsShown)
{
    Value ways = Value::list();
    for (int way = 0; way < 300; ++way)
        ways.push({ { "xf", way < 299 ? 50 : 60 } });
    const Value known = host.rules()["usRealStrategies"]["A1"];
    const struct {
        Value play;
        bool isShown;
    } plays[] { { { { "type", "A1" }, { "me", ways } }, false }, { { { "type", "A9" }, { "me", known } }, false },
        { nullptr, false }, { { { "type", "A1" }, { "me", known } }, true } };
    for (const auto& [play, isShown] : plays)
        for (int time = 0; time < 2; ++time)
            EXPECT_EQ(call("GET", "/matches/test", "strategy=" + writeJson(play)).isRecord(), isShown)
                << writeJson(play);
}

TEST_F(StrangerTest, WhatComesInHasItsLimits)
{
    const std::string text(3000, 'W');
    const auto playerId = clubs[2]["players"][0]["playerId"];
    const Value player { { "playerId", playerId }, { "name", text } };
    EXPECT_EQ(call("POST", "/players", "player=" + writeJson(player))["name"].text().size(), 50);
    EXPECT_EQ(call("POST", "/teams/edit", "country=us&name=" + text)["name"].text().size(), 50);
    EXPECT_EQ(call("GET", "/guilds/recommended", "limit=-2147483648")["list"].size(), 0);
    EXPECT_LE(call("GET", "/guilds/ranking", "limit=2147483647&offset=-5")["list"].size(), 100);
    EXPECT_EQ(call("GET", "/teams", "teamId=-1"), Value(400));
    EXPECT_EQ(call("POST", "/connect", std::string(2'000'000, 'W')), Value(413));
    // A list of friends is asked for each of them.
    call("POST", "/connect", "deviceId=2&friends=" + std::string(900'000, ','));
    EXPECT_LE(host.store().load("friends", host.store().load("device", "2").text()).text().size(), 10'000);
}

TEST_F(StrangerTest, ADeviceStaysWithWhomItPlaysFor)
{
    const Host shared({ .files = Folder(FILES) });
    asked = &shared;
    const Value owner = call("POST", "/connect", "deviceId=mine")["memberId"];
    const Value thief = call("POST", "/connect", "deviceId=his");
    call("POST", "/connect", "deviceId=mine&c=" + thief["c"].toText());
    EXPECT_EQ(call("POST", "/connect", "deviceId=mine")["memberId"], owner);
}

TEST_F(StrangerTest, NoTwoClubsHaveOneName)
{
    const auto rename = [this](std::size_t who, const Value& name) {
        sid = sids[who];
        return call("POST", "/teams/edit", "country=us&name=" + name.toText());
    };
    EXPECT_EQ(rename(0, clubs[1]["name"]), "team.nameTaken");
    EXPECT_EQ(rename(0, "Wolves")["name"], "Wolves");
    EXPECT_EQ(rename(1, "Wolves"), "team.nameTaken");
    EXPECT_EQ(rename(1, clubs[0]["name"])["name"], clubs[0]["name"]);
    EXPECT_EQ(rename(2, clubs[0]["name"]), "team.nameTaken");
}

TEST_F(StrangerTest, SlowConnectionsBlockNobody)
{
    std::vector<int> lines;
    for (int count = 0; count < 300; ++count)
        lines.push_back(sendTo(host, "POST /rest/connect HTTP/1.1\r\nContent-Length: 11\r\n"));
    const auto start = std::chrono::steady_clock::now();
    EXPECT_EQ(post(host, "Host: " + host.address().substr(7) + "\r\n"), 200);
    EXPECT_LT(std::chrono::steady_clock::now() - start, 3s);
    pollfd slowest { lines.front(), POLLIN, 0 };
    EXPECT_EQ(poll(&slowest, 1, 3000), 1) << "It has lost its connection.";
    for (const int line : lines)
        close(line);
}
