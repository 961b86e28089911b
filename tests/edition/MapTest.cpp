/*
 * Drives the map of buildings with real touches and simulated time, and checks slots, taps, drags,
 * action buttons, traffic and birds. The fixture fills a shared list of buildings and hands it to
 * the map. Tests change the list or a building and call setup again, naming just the options that
 * change. The map's callbacks write what was hit into told, which tap() clears before and returns
 * after the touch. Places on the stage depend on where the map is centred, so a test centres it
 * first and then asks for a slot's ground.
 */
#include "StartTest.h"
#include "Tap.h"
#include "core/MathUtils.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/building/Building.h"
#include "game/building/VBuilding.h"
#include "game/building/VBuildingMapSky.h"
#include "game/building/VBuildingMapTraffic.h"
#include "game/building/VBuildings.h"
#include "game/building/VBuildingsUI.h"
#include "game/team/Team.h"
#include "ui/Button.h"
#include "ui/ProgressBar.h"

namespace {

// The map on a stage of its own, with a stadium, eight snack bars and a free slot.
struct MapTest : StartTest {
    MapTest()
    {
        start();
        map = &stage.add<VBuildings>();
        map->resize(960, 640);
        for (int position = 0; position < 10; ++position)
            add(position, position == 9 ? "" : position ? "snack" : "stadium");
        map->setup({ .buildings = buildings,
            .team = team,
            .home = true,
            .full = true,
            .selectFn = [this](const Ref<Building>& building) { told = std::to_string(building->position); },
            .clickFn = [this] { told = "ground"; } });
        program.loop.advance(1s);
    }
    // Runs before the members are destroyed, so the map goes while the buildings and told, which
    // its callbacks use, still exist.
    ~MapTest() override { stage.removeChildren(0, -1, true); }

    // The id follows from the position, so several buildings added at one position share an id. An
    // empty type leaves the building without a type, which is a free slot.
    Ref<Building> add(int position, const std::string& type)
    {
        const auto building = make<Building>();
        building->buildingId = position + 1;
        building->position = position;
        if (!type.empty()) {
            building->type = make<BuildingType>();
            building->type->type = type;
            building->type->levelMax = 10;
            building->level = 1;
        }
        buildings.push_back(building);
        return building;
    }
    // The middle of a slot's ground on the stage.
    Point ground(int position)
    {
        const VBuilding& view = *map->getVBuildingAt(position);
        // The ground's middle is measured from the lower edge of the view. The result holds for
        // the current position of the map and is out of date once the map moves.
        return view.toStage({ view.w() / 2, view.h() - view.groundMiddle() });
    }
    void drag(Point from, Point to, const Fn<void()>& meanwhile = {})
    {
        const std::vector<Ref<Stage>> stages { &stage };
        TouchInput input(stages);
        input.press(1, from);
        // The press is dispatched on its own, so that meanwhile runs while the finger is down.
        // Move and release follow together.
        input.dispatch(0);
        meanwhile();
        input.move(1, to);
        input.release(1, to);
        input.dispatch(0);
    }
    std::string tap(Point place, const Fn<void()>& meanwhile = {})
    {
        // An empty result thus means that neither a building nor the ground took the tap.
        told.clear();
        drag(place, place, meanwhile);
        return told;
    }

    Stage stage;
    VBuildings* map;
    std::vector<Ref<Building>> buildings;
    Ref<Team> team = make<Team>();
    std::string told;
};

}

TEST_F(MapTest, ShowsEverySlot)
{
    const auto misplaced = add(40, "bank");
    map->setup({ .buildings = buildings });
    // Position 40 is beyond the map, which has 35 slots from 0 to 34. The bank moves to 10, the
    // first position that no building holds, and the building itself is changed.
    EXPECT_EQ(misplaced->position, 10);
    EXPECT_EQ(map->getVBuildingAt(10)->building(), misplaced);
    for (int position = 11; position < 35; ++position)
        EXPECT_TRUE(map->getVBuildingAt(position)->building()->isLocked()) << position;
    EXPECT_FALSE(map->getVBuildingAt(35));
}

TEST_F(MapTest, ShowsOnlySomeOfManyBuildingsOnOneSlot)
{
    // All of these want slot 9, where the first one is already. The map must neither show them
    // without limit nor lose its other slots, of which 34 is the last.
    for (int i = 0; i < 2000; ++i)
        add(9, "");
    const auto last = add(9, "");
    map->setup({ .buildings = buildings });
    EXPECT_TRUE(map->getVBuilding(buildings[9]));
    EXPECT_FALSE(map->getVBuilding(last));
    EXPECT_TRUE(map->getVBuildingAt(34));
}

TEST_F(MapTest, ABuildingStopsWaitingForAPictureThatCannotBeLoaded)
{
    // Names no path, so the picture of the bank fails whichever path it has.
    host.cause({ .status = 404 });
    add(10, "bank");
    map->setup({ .buildings = buildings });
    const auto& parts = map->getVBuildingAt(10)->children();
    // A building that waits shows a progress bar among its direct children. It must go once
    // loading has failed for good, or the building would seem to load for ever.
    const auto waits = [&] {
        return std::ranges::any_of(
            parts, [](const auto& part) { return part->visible() && dynamic_cast<ProgressBar*>(part.get()); });
    };
    EXPECT_TRUE(waits());
    program.loop.advance(1min);
    EXPECT_FALSE(waits());
}

TEST_F(MapTest, ANewClubCannotTapLockedSlots)
{
    // Brings slot 17 onto the stage, since a touch outside it would hit nothing. The second
    // centring does the same for slot 1.
    map->centerAt(1055, 369);
    EXPECT_EQ(tap(ground(17)), "17");
    // The locked slot lets the tap through to the ground. Slot 1 has a building and keeps taking
    // taps.
    map->setup({ .full = false });
    EXPECT_EQ(tap(ground(17)), "ground");
    map->centerAt(820, 768);
    EXPECT_EQ(tap(ground(1)), "1");
}

TEST_F(MapTest, ATapCountsWhileTheBuildingsAreLoadedAgain)
{
    // Runs between press and release. It reads the list at that moment, so it also hands over the
    // list after the removal below.
    const auto reload = [this] { map->setup({ .buildings = buildings }); };
    add(11, "snack");
    EXPECT_EQ(tap(ground(3), reload), "3");
    // Index and position are the same here, so this removes the building under the finger. The tap
    // must then tell nothing, neither the old building nor the ground.
    buildings.erase(buildings.begin() + 3);
    EXPECT_EQ(tap(ground(3), reload), "");
}

TEST_F(MapTest, TheGroundOfABuildingTakesTouches)
{
    VBuilding& view = *map->getVBuildingAt(9);
    const Point middle { view.w() / 2, view.h() - view.groundMiddle() };
    // At the height of the ground's middle the touch area reaches exactly 10 beyond the left edge.
    // The lower corner is inside the view's rectangle but beside the ground, so it doesn't count.
    EXPECT_TRUE(view.hitTest({ -10, middle.y }));
    EXPECT_FALSE(view.hitTest({ -11, middle.y }));
    EXPECT_FALSE(view.hitTest({ 5, view.h() - 5 }));
}

TEST_F(MapTest, DropsABuildingOnAnotherOne)
{
    map->centerAt(900, 850);
    // From now on buildings[1] can be dragged. The callback gets the building under the finger, or
    // null if there is none.
    map->setup({ .dragBuilding = buildings[1],
        .dropFn = [this](const Ref<Building>& on) { told = on ? std::to_string(on->position) : "nothing"; } });
    drag(ground(1), ground(2));
    EXPECT_EQ(told, "2");
    drag(ground(1), { 480, 20 });
    EXPECT_EQ(told, "nothing");
    // Other buildings can still be tapped while one is ready to be dragged.
    EXPECT_EQ(tap(ground(3)), "3");
}

TEST_F(MapTest, ButtonsLeaveTheirBuildingInSight)
{
    const VBuilding& low = *map->getVBuildingAt(1);
    const auto bottom = [&] { return low.getBounds(*map).bottom(); };
    // The centre lies 250 above the building. At scale 1 on a map 640 high the building's y is
    // then at 320 + 250 = 570, low enough for the buttons to cover it.
    const Point center { low.x(), low.y() - 250 };
    map->centerAt(center.x, center.y, 1);
    ASSERT_EQ(bottom(), 570);
    // With false the map stays where it is. Without it the map moves until the building ends about
    // where the buttons begin.
    map->showActions({ .building = buildings[1] }, false);
    program.loop.advance(1s);
    EXPECT_EQ(map->getCenter().y, center.y);
    map->showActions({ .building = buildings[1] });
    program.loop.advance(1s);
    const double top = map->ui().actions().getBounds(*map).y;
    EXPECT_NEAR(bottom(), top, 15);
    // The stadium must not be pushed out at the top when the map makes room for the buttons.
    map->showActions({ .building = buildings[0] });
    program.loop.advance(1s);
    EXPECT_GT(map->getVBuildingAt(0)->getBounds(*map).y, 0);
}

TEST_F(MapTest, OffersWhatCanBeDone)
{
    const auto locked = make<Building>(nullptr, 0, 12);
    const auto built = buildings[1], site = buildings[2];
    // One minute ahead in milliseconds, which makes this snack bar a building site.
    site->buildingTime = TimeUtils::now() + 60'000;
    const struct {
        const char* what;
        Ref<Building> building;
        double premium;
        std::string buttons;
    } cases[] {
        { "locked", locked, 12, "unlock unlockPremium" },
        { "locked, for money only", locked, NAN, "unlock" },
        { "free", buildings[9], 12, "move build" },
        { "built", built, 12, "details move upgrade open" },
        { "under construction", site, 12, "details move cancel accelerate open" },
        { "stadium", buildings[0], 12, "details upgrade open" },
    };
    const Action act = [] { };
    for (const auto& [what, building, premium, buttons] : cases) {
        // The callbacks are the same in each case, so the buttons depend on the building and the
        // premium price alone.
        map->showActions({ .building = building,
            .team = team,
            .unlockPrice = 5000.0,
            .unlockPremiumPrice = premium,
            .detailsFn = act,
            .moveFn = act,
            .cancelFn = act,
            .unlockFn = [](bool) { return std::nullopt; },
            .buildFn = act,
            .upgradeFn = act,
            .accelerateFn = act,
            .pickupFn = act,
            .openFn = act });
        // Joins the names of the visible buttons in the order of the children, so the comparison
        // checks their order as well.
        std::string shown;
        for (const auto& button : map->ui().actions().children())
            shown += button->visible() ? (shown.empty() ? "" : " ") + button->name() : "";
        EXPECT_EQ(shown, buttons) << what;
    }
}

TEST_F(MapTest, CarsStayAwayFromBuildingSites)
{
    auto& traffic = stage.add<VBuildingMapTraffic>();
    const auto frames = make<FrameListener>(&traffic, [&](double seconds) { traffic.enterFrame(seconds); });
    // A site on slot 26 closes roads 17 and 28.
    buildings[9]->position = 26;
    buildings[9]->buildingTime = TimeUtils::now() + C::HOUR;
    traffic.setup({ .buildings = buildings });
    const auto onClosed = [&traffic] { return traffic.roads()[17].cars.size() + traffic.roads()[28].cars.size(); };
    // Gives the traffic a minute to settle before the number of cars is checked each second.
    program.loop.advance(1min);
    for (int second = 0; second < 300; ++second) {
        program.loop.advance(1s);
        ASSERT_EQ(onClosed(), 0) << second;
        ASSERT_EQ(traffic.cars().size(), 20) << second;
    }
    buildings[9]->buildingTime = NAN;
    // The traffic learns of the end of the work through this signal, the changed time alone
    // doesn't tell it.
    buildings[9]->signalUpdated.dispatch();
    std::size_t seen = 0;
    for (int second = 0; second < 300; ++second) {
        program.loop.advance(1s);
        // Keeps the highest count, since the reopened roads may well be empty at a given second.
        seen = std::max(seen, onClosed());
    }
    EXPECT_GT(seen, 0);
}

TEST_F(MapTest, CarsGiveWayAtAJunctionHoweverLongAStepLasts)
{
    // Leaves the roads without cars of their own, so that just the two added below meet.
    game().config.set("cars", 0);
    for (const double seconds : { 1 / 30., 1 / 25., 0.2 }) {
        auto& traffic = stage.add<VBuildingMapTraffic>();
        // Adds a car at full speed, so far before the junction of roads 0 and 21.
        const auto add = [&](int road, double distance) {
            const double length = traffic.roads()[std::size_t(road)].length;
            // The distance before the junction becomes a share of the road: 50 before the end of a
            // road of 200 is 0.75.
            Car& car = *traffic.addCar("cadillac", road, road == 21, 1 - distance / length);
            car.speed = car.speedMax;
            return &car;
        };
        const auto* const crossing = add(0, Car::TRANSITION_DISTANCE);
        traffic.enterFrame(seconds);
        // The arriving car starts nine tenths of a step before the point where the crossing one
        // chose its next road. At a speed of 100 and a step of 0.2 s that is 18 of 20, so it would
        // pass the point in the next step if it didn't give way.
        const auto* const arriving = add(21, Car::TRANSITION_DISTANCE + 0.9 * crossing->speedMax * seconds);
        traffic.enterFrame(seconds);
        EXPECT_TRUE(crossing->nextRoad);
        EXPECT_FALSE(arriving->nextRoad) << seconds;
    }
}

TEST_F(MapTest, BirdsCrossNowAndThen)
{
    const auto& birds = *first<VBuildingMapSky>(*map)->children().front();
    // Advances frame by frame until the birds are visible or hidden as asked, and returns whole
    // seconds. It gives up after 60 * 60 frames, one minute, so birds that don't come fail the
    // test instead of hanging it.
    const auto wait = [&](bool fly) {
        int frames = 0;
        for (; birds.visible() != fly && frames < 60 * 60; ++frames)
            program.loop.advance(Millis(1000 / 60.0));
        return frames / 60;
    };
    // Starts from a moment without birds, so that the position taken below is the beginning of a
    // flight and not its middle.
    wait(false);
    EXPECT_LE(wait(true), 20);
    const Point start { birds.x(), birds.y() };
    Point end;
    // Remembers the last place where the birds were seen, since their position after they have
    // disappeared need not be the end of the flight.
    const auto followed = make<FrameListener>(map, [&] {
        if (birds.visible())
            end = { birds.x(), birds.y() };
    });
    EXPECT_NEAR(wait(false), 15, 1);
    // The map's diagonal is about 1154 for 960 x 640. A longer way means that the birds cross the
    // whole map rather than vanish in sight.
    EXPECT_GT(MathUtils::distance(start, end), std::hypot(map->w(), map->h()));
}
