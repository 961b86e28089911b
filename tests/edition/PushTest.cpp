/*
 * Checks which notifications the club leaves on the device, and when they are due. Device stands
 * in for the push service and keeps the pending ones by their id. The fixture gives the game this
 * device and a few texts, and offers helpers that lay out buildings and matches relative to the
 * program's clock. A test changes the club, lets the loop become idle, and compares the whole map,
 * so a notification too many fails it as well.
 */
#include "StartTest.h"
#include "framework/MiniGameMember.h"
#include "game/C.h"
#include "game/CPush.h"
#include "game/building/CBuilding.h"
#include "game/match/CMatch.h"
#include "game/team/Team.h"
#include "services/push/PushAPI.h"

namespace {

// Notes each notification, and in how many minutes it is due.
struct Device : PushAPI {
    Promise<> register_() override { return resolvedWith(); }
    void sendLocalNotification(int id, const std::string&, const std::string& text, Millis delay) override
    {
        // A notification with the same id replaces the former one. The delay is rounded to whole
        // minutes and added to the text, as in "Elks: 15".
        pending[id] = text + " " + textOf(nearest(delay / 1min));
    }
    void cancelLocalNotification(int id) override { pending.erase(id); }
    void cancelAllLocalNotifications() override { pending.clear(); }

    std::map<int, std::string> pending;
};

struct ClubPushTest : StartTest {
    using Pending = std::map<int, std::string>;

    ClubPushTest()
    {
        start();
        game().external().push = device;
        game().lang.change("en",
            { { "push.building.description", "{building} {level}:" }, { "push.league_match.description", "{team}:" },
                { "building.type.stadium.name", "Stadium" } });
        push = make<CPush>(main());
        main().team = make<Team>();
        main().team->setName("Bears");
        // The matches that the game has loaded by itself would mix with those of the tests.
        main().cmatch->matches.clear();
    }
    CMain& main() { return static_cast<CMain&>(game()); }

    void build(std::vector<Millis> left)
    {
        auto& grounds = *main().cbuilding;
        grounds.buildings.clear();
        for (const auto& time : left) {
            const auto building = make<Building>(grounds.buildingTypes.at("stadium"), 3);
            building->buildingId = 1;
            // A building stores the time at which it is finished, not the time left.
            building->buildingTime = program.clock.now() + time.count();
            grounds.buildings.push_back(building);
        }
        grounds.signalBuildingsUpdated.dispatch();
        // Runs what is waiting without a test having to let time pass, so the minutes stay exact.
        program.loop.runUntilIdle();
    }
    Ref<Match> match(const std::string& opponent, Millis left, int type = Match::TYPE_LEAGUE)
    {
        const auto made = make<Match>();
        made->type = type;
        made->startTime = program.clock.now() + left.count();
        made->dom = make<MatchTeam>();
        made->dom->team = make<Team>();
        made->dom->team->setName(opponent);
        made->ext = make<MatchTeam>();
        // The own team is the guest, so the name in the text must come from the home side, the
        // opponent.
        made->ext->team = main().team;
        return made;
    }
    void matches(const std::vector<Ref<Match>>& list)
    {
        push->matches(list);
        program.loop.runUntilIdle();
    }

    Ref<Device> device = make<Device>();
    Ref<CPush> push; // not connected to the club's own schedule
};

}

TEST_F(ClubPushTest, TellsOfTheNextBuildingThatTakesLong)
{
    build({ 90min, 10min, 40min });
    // 40 minutes is the nearest time that counts as long; 10 minutes is passed over. The text
    // names level 4, the one after the building's present level 3.
    EXPECT_EQ(device->pending, (Pending { { 0, "Stadium 4: 40" } }));
    build({ 10min });
    EXPECT_EQ(device->pending.size(), 1);
    // An empty list takes back what was pending.
    build({});
    EXPECT_TRUE(device->pending.empty());
}

TEST_F(ClubPushTest, TellsOfTheNextThreeLeagueMatches)
{
    const std::vector near { match("Owls", 4min), match("Foxes", 60min, Match::TYPE_TOURNAMENT) };
    matches(near);
    // The notice comes 5 minutes before a match, which is too late for one in 4 minutes. The
    // tournament match is left out for its type.
    EXPECT_TRUE(device->pending.empty());
    matches({ near[0], near[1], match("Elks", 20min) });
    EXPECT_EQ(device->pending, (Pending { { 1, "Elks: 15" } }));
    const std::vector many { match("A", 20min), match("B", 30min), match("C", 40min), match("D", 50min) };
    matches(many);
    EXPECT_EQ(device->pending, (Pending { { 1, "A: 15" }, { 2, "B: 25" }, { 3, "C: 35" } }));
    // The game may stay open for days.
    program.loop.advance(30min);
    matches(many);
    // A and B have begun. C has 40 - 30 = 10 minutes left and is told in 5, D has 20 left and is
    // told in 15. The ids are given out from 1 again, and the notice with id 3 is gone.
    EXPECT_EQ(device->pending, (Pending { { 1, "C: 5" }, { 2, "D: 15" } }));
}

TEST_F(ClubPushTest, TellsOfASingleBuildingOrMatch)
{
    build({ 10min });
    push->building(*main().cbuilding->buildings.front());
    main().team->me = true;
    push->match(*match("Elks", 20min));
    push->match(*match("Owls", 30min, Match::TYPE_TOURNAMENT));
    program.loop.runUntilIdle();
    // A building that is named directly is told of even if it takes only 10 minutes. The
    // tournament match leaves no trace here either.
    EXPECT_EQ(device->pending, (Pending { { 0, "Stadium 4: 10" }, { 1, "Elks: 15" } }));
}

TEST_F(ClubPushTest, RemindsOfATrainingThatBeganWhileSwitchedOff)
{
    push->setEnabled(false);
    main().team->trainingTime = program.clock.now() + Millis(50min).count();
    push->training(*main().team);
    program.loop.runUntilIdle();
    EXPECT_TRUE(device->pending.empty());
    push->setEnabled(true);
    program.loop.runUntilIdle();
    // The fixture defines no text for a training, so only the space and the minutes remain.
    EXPECT_EQ(device->pending, (Pending { { 5, " 50" } }));
}

TEST_F(ClubPushTest, TellsNothingBeforeTheMemberIsLoaded)
{
    // Takes the member out of the game and keeps him, so that he can be put back below.
    const auto me = std::exchange(game().member->me, nullptr);
    build({ 40min });
    EXPECT_TRUE(device->pending.empty());
    game().member->me = me;
    build({ 40min });
    EXPECT_EQ(device->pending.size(), 1);
}
