/*
 * Tests the squad decisions of a club by running the client against the test server in one program
 * loop with a simulated clock. The fixture starts the game from a stored world, answers its
 * dialogs by itself and offers helpers that let the loop run until a promise is settled or
 * refused. For the long test, a random manager makes decisions while replies are late or refused,
 * and then the client's records are compared with the server's. The other tests play fixed
 * decisions, and some put their own server calls in place. Replies arrive while the loop runs, so
 * a test runs it before it checks an outcome.
 */
#include "Seed.h"
#include "Worlds.h"
#include "core/ObjectUtils.h"
#include "core/Promises.h"
#include "edition/US.h"
#include "edition/USCMain.h"
#include "edition/USCTeam.h"
#include "framework/TestGame.h"
#include "game/CAssets.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/market/CAuction.h"
#include "game/match/CMatch.h"
#include "services/device/DeviceAPI.h"

#include <random>

using namespace edition;

namespace {

// In milliseconds. It bounds the delay that the random test causes and is also the tolerance for
// times in expectLikeTheServer(). The two belong together: a reply that is up to 2999 ms late may
// shift a time by nearly as much.
constexpr int LATEST = 3000;

// The real game against its server. The manager agrees to whatever he is asked, unless the test says no.
struct SquadTest : GameTest {
    struct Main;
    // Takes the place of the dialogs. Questions end in answer(), which notes them and replies
    // without a click, and errors are kept by their code. Since init() is empty, the screens of
    // the real game are not set up.
    struct Screen : CUI {
        using CUI::CUI;
        void init() override { }
        Promise<> showPremiumConfirm(int premium, std::string action, Value) override
        {
            // The note joins action and price, as in "buyHeals 5", so a test can check both with
            // one comparison.
            return answer(action + " " + std::to_string(premium));
        }
        Promise<> showConfirm(std::string text, Question) override { return answer(text); }
        Promise<> showError(Failure error, std::string) override
        {
            // The promise is resolved at once, so the caller goes on as if the message had been
            // closed.
            errors.push_back(error.code());
            return resolvedWith();
        }
        Promise<> answer(const std::string& question)
        {
            // Noted before the reply, so a question counts even while the manager is still
            // thinking.
            asked.push_back(question);
            // With a time to think, the reply is a late yes, and accepts is not looked at.
            if (thinks > 0ms)
                return delay(thinks);
            return accepts ? resolvedWith() : rejectedWith("cancelled");
        }
        bool accepts = true;
        Millis thinks { 0 }; // before he agrees
        std::vector<std::string> asked, errors;
    };
    struct NoAssets : CAssets {
        using CAssets::CAssets;
        // The start does not wait for pictures or sounds here.
        Promise<> loadRequired() override { return resolvedWith(); }
    };
    struct Main : USCMain {
        using USCMain::USCMain;
        Ref<CAssets> createCAssets() override { return make<NoAssets>(*this); }
        // Also kept in cui, from which screen() takes it.
        Ref<MiniGameUI> createUI() override { return cui = make<Screen>(*this); }
    };

    SquadTest()
        : GameTest(Folder(FILES))
    {
        // The world is chosen and US::init() called before start(), which creates the game and
        // connects it.
        host.world = played("city");
        US::init();
        start();
        // club() and player() dereference the team without a check, so it must be loaded before a
        // test uses them.
        settled(cteam().getMyTeam());
        // Scouts would find points during the test.
        for (const auto& building : settled(main().cbuilding->getBuildings()))
            if (building->typeName() == "auctions")
                settled(main().cserver->deleteBuilding(building->buildingId));
    }
    Ref<MiniGame> create(const Ref<ExternalAPI>& hub) override { return make<Main>(hub); }

    // The static casts here and below hold because create() makes a Main, and Main in turn makes
    // the Screen.
    Main& main() { return static_cast<Main&>(game()); }
    Screen& screen() { return static_cast<Screen&>(*main().cui); }
    USCTeam& cteam() { return static_cast<USCTeam&>(*main().cteam); }
    Team& club() { return *main().team; }
    // The place is an index into the club's list and not a playerId.
    Ref<USPlayer> player(std::size_t place) { return static_cast<USPlayer*>(club().players[place].get()); }
    // Runs what is due now without letting time pass, so a promise that waits for a delay fails
    // the expectation. EXPECT is used because ASSERT needs a function that returns nothing.
    template <class T> T settled(const Promise<T>& promise)
    {
        program.loop.runUntilIdle();
        EXPECT_TRUE(promise.resolved());
        return promise.value();
    }
    // True for a refusal but not for a question that the manager declined, which is rejected as
    // cancelled. The failure is read after the check for rejection, as a pending promise has none.
    bool refused(const Promise<>& promise)
    {
        program.loop.runUntilIdle();
        return promise.rejected() && promise.failure().kind() == Failure::Kind::Refused;
    }

    // Lets time pass and loads what has changed, until nothing more falls due in the next minute.
    void refresh(Millis span)
    {
        program.loop.advance(span);
        // Both bounds are strict. A date 40 seconds ahead is due, and after one more minute it is
        // past and ends the loop. An unset date that is NaN compares false and does not hold the
        // loop up.
        const auto isDue
            = [this](double date) { return date > program.clock.now() && date < program.clock.now() + C::MINUTE; };
        // Both times are tested again after each minute, because the wait for one may bring the
        // other within reach.
        while (isDue(club().trainingTime) || isDue(club().salaryTime))
            program.loop.advance(1min);
        // Loaded last, so that the client also learns what fell due on the server during the wait.
        settled(cteam().loadTeam());
    }
    // Expects the client's records to have everything that the server tells of the club.
    void expectLikeTheServer()
    {
        // Fetched through cserver directly and compared as raw data. The client's records are not
        // updated from this reply here, which would hide a difference.
        const Value truth = settled(main().cserver->loadTeam());
        const auto expect = [](const Model& model, const Value& json, const std::string& whose) {
            for (const auto& [key, value] : json.entries()) {
                const Value shown = model.get(key);
                // Keys that the client's model does not have are skipped. Lists and records are
                // skipped as well, and of these the players and their positions are compared
                // further down.
                if (shown.isUndefined() || value.isList() || value.isRecord())
                    continue;
                // The times in a late reply are late, too.
                const double tolerance = key.ends_with("Time") ? LATEST : 0.001;
                // An unset value is null in the server's data but may be NaN in the client's
                // record, and the two count as equal.
                const bool areUnset = value.isNull() && std::isnan(shown.toNumber());
                EXPECT_TRUE(areUnset || ObjectUtils::equalLoosely(shown, value)
                    || std::abs(shown.toNumber() - value.toNumber()) < tolerance)
                    << whose << " " << key << ": " << shown.toText() << " instead of " << value.toText();
            }
        };
        expect(club(), truth, "club");
        // An ASSERT leaves this function and not the calling test. The random test therefore also
        // looks at HasFailure() before its next round.
        ASSERT_EQ(club().players.size(), truth["players"].size());
        for (const Value& json : truth["players"].items()) {
            // Found by id, so the order of the two lists does not matter.
            const auto& known = cteam().players[toInt(json["playerId"].number())];
            expect(*known, json, known->name);
            for (const auto& [type, slot] : json["positions"].entries())
                EXPECT_EQ(static_cast<USPlayer&>(*known).getPosition(type), slot.number()) << known->name << type;
        }
    }
};

// Makes a random decision about the squad.
class Manager {
public:
    // The engine's sequence is fixed by the C++ standard, so the same seed draws the same numbers
    // on every platform.
    Manager(SquadTest& test, unsigned seed)
        : _test(test)
        , _random(seed)
    {
    }

    // Gives 0 to end - 1, so below(3) is 0, 1 or 2. The end must be above zero because of the
    // modulo. A standard distribution is avoided here, as its results may differ between
    // libraries.
    int below(int end) { return int(_random() % unsigned(end)); }

    // Draws two players, then picks one action and starts it without waiting for its end.
    // Decisions of successive calls can therefore overlap. Both draws may give the same player, so
    // the squad's methods also meet a player paired with himself.
    void act()
    {
        auto& cteam = _test.cteam();
        const auto one = any(), other = any();
        const Value& posts = C::TRAINING_TYPES();
        const auto caracs = one->attackCaracs();
        // The actions are closures, so the arguments inside them are drawn when one is called and
        // not for the whole list. They refer to locals of act() and must not outlive it. Deletion
        // goes through for one draw in four, as below(4) is nonzero for 1, 2 and 3, which keeps
        // the squad from shrinking fast.
        const std::function<Promise<>()> actions[] {
            [&] { return cteam.swapPlayers(one, other); },
            [&] { return cteam.swapPlayersUS(one, other, below(2) ? "A1" : "D1"); },
            [&] { return cteam.allocateTrainingPoint(caracs[std::size_t(below(int(caracs.size())))]); },
            [&] { return cteam.allocateTrainingPoint(caracs[0]); },
            [&] { return cteam.allocateTrainingPoints({ one, other }); },
            [&] { return cteam.healPlayer(one, 1 + below(3)); },
            [&] { return cteam.healPlayers({ one, other }); },
            [&] { return cteam.changePlayerPost(one, C::POSTS[std::size_t(below(int(C::POSTS.size())))]); },
            [&] { return cteam.startTraining(unsigned(below(int(posts.size()))), { one, other }); },
            [&] { return cteam.premiumTraining(1 + unsigned(below(3))); },
            [&] { return cteam.setSalaries(below(101)); },
            [&] { return cteam.setMatchBonus(below(11) / 10.0); },
            [&] { return cteam.buyHeals(10); },
            [&] { return cteam.buyRecruiterPoints(50); },
            [&] { return cteam.buyMoney(1 + below(5000)); },
            [&] { return cteam.buyBuilder(); },
            [&] {
                one->name = "N. " + std::to_string(below(1000));
                return cteam.savePlayer(one);
            },
            [&] { return below(4) ? resolvedWith() : Promise<>(cteam.deletePlayer(one)); },
        };
        actions[below(int(std::size(actions)))]().silent();
    }

private:
    // Needs at least one player in the club, as below() divides by the number of them.
    Ref<USPlayer> any() { return _test.player(std::size_t(below(int(_test.club().players.size())))); }

    SquadTest& _test;
    std::mt19937 _random;
};

}

TEST_F(SquadTest, AgreesWithTheServerWhateverThePlayerDoes)
{
    Manager manager(*this, seedOr(72));
    for (int round = 0; round < 20 && !HasFailure(); ++round) {
        // Either no time passes or a whole hour, 3600000 ms, in which trainings and salaries may
        // fall due.
        refresh(Millis(manager.below(2) * 3600000));
        // Several decisions are made at a time, and some are answered late or refused.
        if (manager.below(3) == 0)
            host.cause({ .times = 1, .late = Millis(manager.below(LATEST)) });
        if (manager.below(4) == 0)
            host.cause({ .times = 1, .code = "player.busy" });
        // Counts down to zero inclusive, so a round has one to eight decisions.
        for (int times = manager.below(8); times >= 0; --times) {
            manager.act();
            // The first factor is zero half of the time, and then the next decision follows
            // without a pause.
            program.loop.advance(Millis(manager.below(2) * manager.below(3000)));
        }
        // Longer than LATEST, so delayed replies have arrived before the comparison. Troubles that
        // no call has met are then ended, or they would hit the loading in expectLikeTheServer().
        program.loop.advance(10s);
        host.endTroubles();
        expectLikeTheServer();
    }
}

TEST_F(SquadTest, ShowsADecisionAtOnceAndRevertsItWhenRefused)
{
    const auto first = player(0), second = player(1);
    // Read before the swap, since both slots change with it. The second case also requires them to
    // differ, as equal slots would make a swap invisible.
    const int place = second->getPosition("A1"), formerPlace = first->getPosition("A1");
    const auto post = first->post;
    // The check in shows is evaluated twice for a case: it must hold while the reply is pending
    // and fail after the refusal.
    const struct {
        const char* path;
        std::function<Promise<>()> decide;
        std::function<bool()> shows;
    } cases[] {
        { "/players/swap", [&] { return cteam().swapPlayers(first, second); }, [&] { return first->position == 1; } },
        { "/players/swap", [&] { return cteam().swapPlayersUS(first, second, "A1"); },
            [&] { return first->getPosition("A1") == place && place != formerPlace; } },
        { "/players/post", [&] { return cteam().changePlayerPost(first, post == "K" ? "QB" : "K"); },
            [&] { return first->post != post; } },
    };
    for (const auto& [path, decide, shows] : cases) {
        // The delay keeps the refusal out of runUntilIdle(). Without it, the change and its
        // reversal would both be over before the first check.
        host.cause({ .path = path, .late = 1s, .code = "player.busy" });
        const auto decision = decide();
        program.loop.runUntilIdle();
        EXPECT_TRUE(shows() && !decision.completed()) << path;
        program.loop.advance(10s);
        EXPECT_TRUE(!shows() && decision.rejected()) << path;
        host.endTroubles();
    }
    // Here the decision ends at the question. It counts as cancelled rather than refused, and the
    // post stays as it was.
    screen().accepts = false;
    const auto declined = cteam().changePlayerPost(first, "K");
    program.loop.runUntilIdle();
    EXPECT_TRUE(declined.failure().isCancelled());
    EXPECT_EQ(first->post, post);
    expectLikeTheServer();
}

TEST_F(SquadTest, SwapsNobodyWhoIsSoldWhileTheManagerIsAsked)
{
    // The result of the search is dereferenced at once, so both names must exist in the stored
    // world.
    const auto named
        = [&](const char* name) { return Ref<USPlayer>::of(*std::ranges::find(club().players, name, &Player::name)); };
    const auto sold = named("L. West"), substitute = named("Q. Cruz");
    // The sale is answered after one second and the manager agrees to the swap after two. The
    // player is thus still free when the question is asked and sold when it is answered, so the
    // swap has to check again after the question.
    host.cause({ .path = "/auctions", .times = 1, .late = 1s });
    const auto sale = main().cauction->createAuction(sold, 0);
    screen().thinks = 2s;
    const auto swap = cteam().swapPlayersUS(sold, substitute, "A1");
    program.loop.advance(5s);
    // One question in total: the swap asked for consent, and the sale did not.
    EXPECT_TRUE(sale.resolved() && screen().asked.size() == 1);
    EXPECT_TRUE(refused(swap));
}

TEST_F(SquadTest, PaysTheSalariesThatWereShown)
{
    // A fraction, so a different rounding in the display and in the payment could show up.
    constexpr double MORAL = 37.9;
    std::map<int, int> shown;
    // Noted before the decision and by playerId, so the later comparison does not depend on the
    // order of the players.
    for (const auto& player : club().players)
        shown[player->playerId] = player->neededSalary(MORAL);
    settled(cteam().setSalaries(MORAL));
    for (const auto& player : club().players)
        EXPECT_EQ(player->salary, shown[player->playerId]) << player->name;
}

TEST_F(SquadTest, SendsThePointsOfAPlayerTogether)
{
    std::vector<std::string> calls;
    // Takes the place of the real call and notes the list of skills that arrives, so one entry
    // stands for one request.
    const server::Call call { "POST", "/trainings/allocate", [&](server::Session&, const Value& fields) {
                                 calls.emplace_back(fields["carac"].text());
                                 return Value();
                             } };
    host.add({ &call, 1 });
    const auto spend = [&](std::size_t place, std::size_t carac) {
        return cteam().allocateTrainingPoint(player(place)->attackCaracs()[carac]);
    };
    // Set on the client's records directly. Two points can be spent from 2.5, which leaves 0.5,
    // too little for a third.
    player(0)->training = player(1)->training = 2.5;
    const double speed = player(0)->attackSpeed;
    spend(0, 0);
    program.loop.advance(1s);
    spend(1, 1);
    spend(0, 0);
    EXPECT_EQ(player(0)->attackSpeed, speed + 2);
    // The points count once, whatever the server sends meanwhile.
    const Value partial { { "playerId", player(0)->playerId }, { "energy", 80 } };
    // Repeats the values from before the spending, like a reply sent before the points arrived.
    // The client must take off its two unsent points again: 2.5 - 2 = 0.5.
    Value all = partial;
    all.set("training", 2.5);
    all.set("attackSpeed", speed);
    // Full and partial records alternate, and the full one comes twice in a row, so points that
    // are counted again or forgotten would show.
    for (const auto& json : { partial, all, all, partial }) {
        cteam().handlePlayer(json);
        EXPECT_EQ(player(0)->attackSpeed, speed + 2);
        EXPECT_EQ(player(0)->training, 0.5);
    }
    EXPECT_TRUE(refused(spend(0, 0)));
    // By now 2.9 seconds have passed since the first point and 1.9 since the last, and nothing has
    // been sent yet.
    program.loop.advance(1900ms);
    EXPECT_TRUE(calls.empty());
    // The points are also sent when the manager leaves the game.
    main().external().device->signalDeactivated.dispatch();
    program.loop.advance(5s);
    // Sorted because the order in which the two players' points are sent does not matter here.
    std::ranges::sort(calls);
    EXPECT_EQ(calls, (std::vector<std::string> { "attackSpeed,attackSpeed", "passPrecision" }));
}

TEST_F(SquadTest, SendsAPlayersPointsBeforeHeIsSold)
{
    std::string calls;
    const auto answer = [&](const char* name) {
        // The name is captured by value, as the parameter is gone when the server calls the
        // handler. The comma expression appends the name and then returns an empty record.
        return [&calls, name](server::Session&, const Value&) { return calls += name, Value::record(); };
    };
    const server::Call both[] { { "POST", "/trainings/allocate", answer("points ") },
        { "PUT", "/auctions", answer("sale ") } };
    host.add(both);
    player(0)->training = 1;
    cteam().allocateTrainingPoint(player(0)->attackCaracs()[0]);
    // Settled without time passing, so the sale does not wait for the delay that otherwise gathers
    // points.
    settled(main().cauction->createAuction(player(0)));
    // Leaves time for a second sending of the same point, which would add another "points " to the
    // text.
    program.loop.advance(5s);
    EXPECT_EQ(calls, "points sale ");
}

TEST_F(SquadTest, BuysWhatIsMissing)
{
    // Runs a check and gives the first question it led to. Without a question it tells a refusal
    // from a check that passed. The exchange empties the notes, so a question is not taken for
    // that of the next check.
    const auto asks = [this](const Promise<>& check) {
        program.loop.runUntilIdle();
        const auto asked = std::exchange(screen().asked, {});
        return asked.empty() ? check.rejected() ? "refused" : "nothing" : asked.front();
    };
    // The server tells no balances, so that those below stay.
    Value bought;
    const server::Call calls[] {
        { "GET", "/teams",
            [&](server::Session&, const Value&) { return Value::record({ { "teamId", club().teamId } }); } },
        { "POST", "/teams/money",
            [&](server::Session&, const Value& fields) { return bought = fields["money"], Value::record(); } },
    };
    host.add(calls);
    club().updateBalances({ { "heals", 0 } });
    EXPECT_EQ(asks(cteam().hasHeals(0)), "nothing");
    // Nine missing heals lead to the pack for 5, and ten already to the next one for 11. The
    // balance is set back to zero between the checks, so that they do not build on each other.
    EXPECT_EQ(asks(cteam().hasHeals(9)), "buyHeals 5");
    club().updateBalances({ { "heals", 0 } });
    // A pack must hold more than is missing.
    EXPECT_EQ(asks(cteam().hasHeals(10)), "buyHeals 11");
    club().updateBalances({ { "heals", 0 } });
    EXPECT_EQ(asks(cteam().hasHeals(300)), "refused");
    club().updateBalances({ { "money", 1000 } });
    club().setMoneyMax(20000);
    EXPECT_EQ(asks(cteam().hasMoney(1000)), "nothing");
    // The club holds 1000 and needs 11000, so 10000 are missing and the pack of 12499 covers them.
    EXPECT_EQ(asks(cteam().hasMoney(11000)), "moneySelling 5");
    EXPECT_EQ(bought, 12499);
    // The banks have no room for more.
    EXPECT_EQ(asks(cteam().hasMoney(19000)), "moneySelling 7");
    // Room for 20000 less the 1000 held leaves 19000, and the purchase is cut to that.
    EXPECT_EQ(bought, 19000);
    // Now 19000 would be missing, exactly the room that is left, and no purchase can hold more
    // than that.
    EXPECT_EQ(asks(cteam().hasMoney(20000)), "refused");
    EXPECT_EQ(screen().errors, (std::vector<std::string> { "lackHeals", "lackMoneyMax" }));
    EXPECT_EQ(asks(cteam().hasPremium(0)), "nothing");
}

TEST_F(SquadTest, UpdatesMatchesAndFindsTheNextOne)
{
    const auto store = make<CMatch>(main());
    // The hours count from now, and negative ones lie in the past. The data has no second team,
    // for which the store puts in "BOT".
    const auto match = [this](int id, double hours, bool running, int score) {
        return Value::record({ { "matchId", id }, { "startTime", program.clock.now() + hours * C::HOUR },
            { "running", running }, { "dom", Value::record({ { "teamId", club().teamId }, { "score", score } }) } });
    };
    const auto played = store->handleMatch(match(1, -1, true, 1));
    EXPECT_EQ(played->ext->name(), "BOT");
    EXPECT_EQ(store->findNextMatch({ played }), played);
    auto silent = match(1, -1, true, 0);
    silent.set("ext", Value::record({ { "teamId", 7 }, { "score", 0 } }));
    // The same id gives the same record again, updated in place. While the match runs, a score of
    // 0 does not replace the known 1, but once it has ended the 0 is taken over.
    EXPECT_EQ(store->handleMatch(silent), played);
    EXPECT_EQ(played->dom->score, 1);
    silent.set("running", false);
    store->handleMatch(silent);
    EXPECT_EQ(played->dom->score, 0);
    const auto next = store->handleMatch(match(2, 1, false, 0)), later = store->handleMatch(match(3, 2, false, 0));
    // The match that has ended is passed over, and of the coming ones the earliest is chosen. If
    // none is left, the result is null.
    EXPECT_EQ(store->findNextMatch({ played, next, later }), next);
    EXPECT_EQ(store->findNextMatch({ next, later }), next);
    EXPECT_FALSE(store->findNextMatch({ played }));
    EXPECT_FALSE(store->findNextMatch({}));
    const auto longer = store->handleMatch(match(4, -2, true, 0));
    // A running match goes before a coming one, even if it began two hours ago.
    EXPECT_EQ(store->findNextMatch({ longer, played, next }), longer);
    // A match that has begun since the server told of it may still be going on.
    played->readTime = played->startTime - 1;
    EXPECT_EQ(store->findNextMatch({ played, next }), played);
}
