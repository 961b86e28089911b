/*
 * Simulates cars on a network of roads. construct() builds the roads and the first cars from the
 * static tables, and setup() adds what depends on buildings and the match. In each frame, drive()
 * moves every car: isBlocked() brakes it, chooseRoad() picks its way near a junction, and the
 * result tells whether it stays. Cars and _lockedRoads point into _roads, so that vector mustn't
 * grow after construct().
 */
#include "game/building/VBuildingMapTraffic.h"

#include "core/ArrayUtils.h"
#include "core/MathUtils.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/building/Building.h"
#include "game/building/MapData.h"
#include "game/match/Match.h"
#include "runtime/Tween.h"
#include "runtime/display/Quad.h"

namespace game {

// Rates per frame, such as BRAKE, are meant for so many frames a second.
constexpr double FRAMES = 60;
// Braking multiplies the speed, which by itself never gives 0, so a car slower than SPEED_MIN
// counts as standing.
constexpr double BRAKE = 0.8, SPEED_MIN = 5;
constexpr int CHANGES_MAX = 20;
// How many frames cars look ahead at least, also while the map is paused.
constexpr double LOOK_AHEAD = 2;

static Millis randomTime(Millis most) { return most * MathUtils::random(); }

void VBuildingMapTraffic::construct()
{
    Container::construct();
    setTouchable(false);
    for (const auto& [from, to, oneWay, curve, hide, show] : ROADS)
        _roads.emplace_back(
            INTERSECTIONS.at(std::size_t(from)), INTERSECTIONS.at(std::size_t(to)), oneWay, curve, hide, show);
    // Needs the complete vector, since a road can lead to roads that come later in the table.
    for (Road& road : _roads)
        road.initConnexions(_roads);
    // Without roads there would be no valid index to draw.
    for (int i = 0; i < C::NUMBER_OF_CARS() && !_roads.empty(); ++i) {
        const int roadId = MathUtils::randomInt(0, int(_roads.size()) - 1);
        const bool reverse = !road(roadId)->oneWay && MathUtils::random() < 0.5;
        addCar(randomColor(), roadId, reverse, MathUtils::random());
    }
}

void VBuildingMapTraffic::setup(const MapData& data)
{
    data.buildings.applyTo(_buildings);
    data.nextMatch.applyTo(_nextMatch);
    // Drops the listeners of an earlier setup() and a departure to the match that is still
    // waiting, or both would run twice.
    _listeners.end();
    for (const auto& building : _buildings)
        building->signalUpdated.listen(_listeners, [this] { lockRoads(); });
    lockRoads();
    watchMatch();
}

void VBuildingMapTraffic::cleanup()
{
    Container::cleanup();
    _listeners.end();
    _buildings.clear();
    _nextMatch = nullptr;
}

// Sends cars to the stadium shortly before the match, and away when it is over.
void VBuildingMapTraffic::watchMatch()
{
    if (!_nextMatch || !road(STADIUM_ROAD_ID))
        return;
    const Millis delay(C::MATCH_CARS_DELAY()), left(_nextMatch->relativeTime());
    // With a delay of 10 minutes and a match in 25, the first cars may start after 15 minutes, and
    // all within the next 5. If the match is nearer than the delay, none are sent there.
    if (left > delay)
        delayedCall(_listeners, left - delay, [this, delay] {
            sendCars(delay / 2, [this](const std::string& color, const Spawn& spawn) {
                addCar(color, spawn.roadId, spawn.reverse, 0, road(STADIUM_ROAD_ID));
            });
        });
    // The way back starts on the stadium road and ends at the road of a random spawn, with
    // departures spread over the whole delay.
    _nextMatch->signalEnd.listen(_listeners, [this, delay] {
        sendCars(delay, [this](const std::string& color, const Spawn& spawn) {
            addCar(color, STADIUM_ROAD_ID, false, 0, road(spawn.roadId));
        });
    });
}

void VBuildingMapTraffic::sendCars(Millis within, const Fn<void(const std::string& color, const Spawn& spawn)>& send)
{
    for (int i = 0; i < C::MATCH_CARS(); ++i) {
        // The callback runs after this method has returned, so it holds copies of `send` and the
        // color. It is bound to life(), so a new setup() doesn't cancel cars already scheduled.
        if (const Spawn* spawn = ArrayUtils::randomItem(SPAWNS))
            delayedCall(life(), randomTime(within), [=, color = randomColor()] { send(color, *spawn); });
    }
}

void VBuildingMapTraffic::lockRoads()
{
    std::vector<int> positions;
    for (const auto& building : _buildings) {
        if (building->isUnderConstruction())
            positions.push_back(building->position);
    }
    // Sorted, the positions can be compared whatever the order of the buildings.
    std::ranges::sort(positions);
    // Most updates of a building don't change which ones are under construction, and then roads
    // and destinations stay as they are.
    if (positions == _lockingPositions)
        return;
    _lockingPositions = std::move(positions);
    // Starts from open connexions, so that roads beside finished buildings are free again, before
    // the current ones are locked.
    for (Road& road : _roads)
        road.initConnexions(_roads);
    _lockedRoads.clear();
    for (const int position : _lockingPositions) {
        const auto found = LOCKED_ROADS_PER_POSITION.find(position);
        if (found == LOCKED_ROADS_PER_POSITION.end())
            continue;
        for (const int roadId : found->second) {
            if (Road* const locked = road(roadId)) {
                locked->lock();
                _lockedRoads.push_back(locked);
            }
        }
    }
    // A car that heads for a closed road gets a random new destination. Cars without one aren't
    // affected, as null isn't among the locked roads.
    for (const auto& car : _cars) {
        const Spawn* const spawn = isLocked(car->dest) ? ArrayUtils::randomItem(SPAWNS) : nullptr;
        if (spawn)
            car->dest = road(spawn->roadId);
    }
}

std::string VBuildingMapTraffic::randomColor()
{
    const auto* const color = ArrayUtils::randomItem(CAR_COLORS);
    return color ? *color : std::string();
}

Car* VBuildingMapTraffic::addCar(const std::string& color, int roadId, bool reverse, double progress, Road* dest)
{
    Road* const start = road(roadId);
    const auto texture = G::assets().getAtlasTexture(C::buildingAtlas(), "car_" + color + "_down");
    // Cars with a destination don't start if a closed road is in the way.
    if (!start || !texture || (dest && (isLocked(start) || isLocked(dest))))
        return nullptr;
    const auto speedMax = CAR_SPEED_MAX_PER_COLOR.find(color);
    // Roads keep plain pointers to their cars. Each car is allocated by itself, so its address
    // stays the same when _cars grows.
    _cars.push_back(std::make_unique<Car>(color,
        speedMax == CAR_SPEED_MAX_PER_COLOR.end() ? CAR_SPEED_MAX : speedMax->second, dest, takeSprite(texture)));
    Car& car = *_cars.back();
    car.enter(*start, reverse, progress);
    return &car;
}

// Returns a hidden picture, which shows when its car moves.
Ref<Image> VBuildingMapTraffic::takeSprite(const Ref<Texture>& texture)
{
    if (_sprites.empty())
        _sprites.push_back(make<Image>());
    const auto sprite = put(_sprites.back());
    _sprites.pop_back();
    // A reused picture still has the turn and the scale of its former car. Both are reset before
    // it is measured and centred, and the new scale follows.
    sprite->setRotation(0);
    sprite->setScale(1);
    sprite->setTexture(texture);
    sprite->readjustSize();
    sprite->centerPivot();
    sprite->setScale(CAR_SCALE);
    sprite->setVisible(false);
    return sprite;
}

void VBuildingMapTraffic::debugDrawRoad(const Road& road, Color color, double thickness)
{
    auto& line = add<Quad>(road.length, thickness, color);
    // Centres the thickness of the line on the road.
    line.setPivotY(thickness / 2);
    line.setPosition(road.x0, road.y0);
    line.setRotation(road.angle);
}

void VBuildingMapTraffic::enterFrame(double seconds)
{
    // New cars wait until the loop is over, because addCar() appends to _cars, which erase_if() is
    // still going through.
    int replaced = 0;
    std::erase_if(_cars, [&](const auto& car) {
        if (drive(*car, seconds))
            return false;
        // The road must forget the car before erase_if() deletes it.
        car->leave();
        car->sprite->setVisible(false);
        _sprites.push_back(car->sprite);
        // A car without a destination is replaced, to keep the traffic going; one that drove to or
        // from a match isn't.
        replaced += !car->dest;
        return true;
    });
    for (; replaced > 0; --replaced) {
        if (const Spawn* const spawn = ArrayUtils::randomItem(SPAWNS))
            addCar(randomColor(), spawn->roadId, spawn->reverse);
    }
}

bool VBuildingMapTraffic::drive(Car& car, double seconds)
{
    const double frames = seconds * FRAMES;
    const bool blocked = isBlocked(car, frames);
    // Any frame in which the car isn't blocked starts the count anew. A limit of 1000 is reached
    // after about 17 seconds, and removing the car can dissolve a jam.
    car.stopTime = blocked ? car.stopTime + frames : 0;
    if (car.stopTime > STOP_TIME_MAX)
        return false;
    // Speed grows by 1 per 60th of a second, so a car reaches 50 from a stand in 50 frames.
    car.speed = blocked ? 0 : std::min(car.speed + frames, car.speedMax);
    // Progress is a part of the road: at speed 50, 0.02 seconds on a road 200 long add 0.005.
    car.progress += car.speed * seconds / car.road->length;
    // The next road is chosen shortly before the end and entered as far behind it. In between, the
    // car is on the junction and has both roads. If no road follows, it leaves the map at the end.
    if (!car.nextRoad && car.remaining() < Car::TRANSITION_DISTANCE)
        chooseRoad(car);
    if (!car.nextRoad && car.remaining() < 0)
        return false;
    if (car.nextRoad && car.remaining() < -Car::TRANSITION_DISTANCE)
        car.changeRoad();
    car.updatePicture();
    return true;
}

bool VBuildingMapTraffic::isBlocked(Car& car, double frames) const
{
    // Slows the car down behind others on a road, and returns whether it stands.
    const auto brakes = [&](const Road& road, bool reverse, double from) {
        bool stands = false;
        for (const Car* other : road.cars) {
            // What counts is a car in the same direction, further ahead and close by.
            if (other == &car || other->reverse != reverse || other->progress <= from
                || MathUtils::distance(car.point(), other->point()) >= CAR_DISTANCE_MIN * CAR_SCALE)
                continue;
            // The exponent makes braking independent of the frame rate: 2 frames at once give
            // 0.64, the same as 0.8 twice.
            car.speed = std::min(car.speed, other->speed) * std::pow(BRAKE, frames);
            stands |= car.speed < SPEED_MIN;
        }
        return stands;
    };
    if (brakes(*car.road, car.reverse, car.progress))
        return true;
    // A car on the junction also watches the road it turns into. From -1, every car there counts
    // as ahead, and the distance decides.
    if (car.nextRoad)
        return brakes(*car.nextRoad, car.reverseOnNext(), -1);

    // Cars that already cross the junction have the right of way. The others look at it before the step that takes them
    // there.
    const auto& junction = car.road->ahead(car.reverse).all;
    // At speed 50, a frame of a 60th of a second looks 50 * 2 / 60, about 1.7 pixels, ahead. A
    // longer frame looks as far as the car can get in it, so that it can't skip the check.
    const double way = car.speedMax * std::max(frames, LOOK_AHEAD) / FRAMES;
    if (junction.size() < 2 || car.remaining() - way >= Car::TRANSITION_DISTANCE)
        return false;
    // A car is crossing if it has chosen its next road and its current one ends at the same
    // junction. The car itself has no next road here, so it doesn't block itself.
    const auto crosses = [&](const Car* other) {
        return other->nextRoad && other->road->target(other->reverse) == car.road->target(car.reverse);
    };
    return std::ranges::any_of(junction, [&](const Road* road) { return std::ranges::any_of(road->cars, crosses); });
}

void VBuildingMapTraffic::chooseRoad(Car& car) const
{
    const auto& choices = car.road->ahead(car.reverse).allowed;
    // A car without a destination, or already on it, drives on at random. An empty list gives
    // null, and the car leaves at the end of the road.
    if (!car.dest || car.road == car.dest || choices.size() < 2) {
        const auto* const choice = ArrayUtils::randomItem(choices);
        car.nextRoad = choice ? *choice : nullptr;
        return;
    }
    int best = CHANGES_MAX;
    for (Road* choice : choices) {
        const int changes = choice->changesTo(*car.dest, car.road->reverseOn(*choice, car.reverse), best);
        // The first choice is taken in any case, so the car has a way even if no road leads to the
        // destination within the limit. Of equal choices the earlier one stays: 4, 2, 2 gives the
        // second.
        if (!car.nextRoad || changes < best)
            car.nextRoad = choice;
        best = std::min(best, changes);
    }
}

}
