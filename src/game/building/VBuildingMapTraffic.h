#pragma once

#include "game/building/Car.h"
#include "game/building/MapData.h"
#include "ui/Container.h"

#include <map>
#include <memory>

namespace game {

// The cars on the streets of the map. They keep their distance, give way to cars on a junction, and avoid streets
// beside construction sites. Before a match some drive to the stadium, and afterwards back.
class VBuildingMapTraffic : public Container {
public:
    // A street of the edition's map.
    struct Street {
        int from; // index in INTERSECTIONS
        int to; // index in INTERSECTIONS
        bool oneWay = false;
        double curve = 0; // angle by which the street turns left, in radians; 0 if it is straight
        // Cars are hidden between these positions, from 0 at the start of the street to 1 at its end. NaN hides none.
        double hide = NAN;
        double show = NAN;
    };
    // A place where new cars enter the map.
    struct Spawn {
        int roadId; // index in ROADS
        bool reverse = false;
    };

    // The edition's map, which must be set before the view is created. Lengths are in pixels of the map, speeds in
    // pixels a second.
    static inline std::vector<Point> INTERSECTIONS;
    static inline std::vector<Street> ROADS;
    static inline std::vector<Spawn> SPAWNS;
    static inline std::map<int, std::vector<int>>
        LOCKED_ROADS_PER_POSITION; // roads that are closed while a building at this position is under construction
    static inline double ROAD_WIDTH = 10;
    static inline int STADIUM_ROAD_ID = -1; // where cars arrive before a match; -1 for nowhere
    static inline double CAR_SCALE = 1;
    static inline std::vector<std::string> CAR_COLORS;
    static inline std::map<std::string, double, std::less<>> CAR_SPEED_MAX_PER_COLOR;
    static inline double CAR_SPEED_MAX = 50;
    static inline double CAR_DISTANCE_MIN = 40; // for cars of scale 1
    static inline double STOP_TIME_MAX = 1000; // a car that stands for longer, in 60ths of a second, is removed

    void setup(const MapData& data);
    void cleanup() override;
    void enterFrame(double seconds); // since the last frame

    const std::vector<std::unique_ptr<Car>>& cars() const { return _cars; }
    const std::vector<Road>& roads() const { return _roads; }
    // Returns null if the car can't start. `dest` is null for a car that drives about. The car is deleted when it
    // leaves the map.
    Car* addCar(const std::string& color, int roadId, bool reverse, double progress = 0, Road* dest = nullptr);
    // Draws a straight line along the road.
    void debugDrawRoad(const Road& road, Color color = 0, double thickness = 5);

protected:
    void construct() override;

private:
    void watchMatch();
    // Calls `send` for each car that drives to or from a match, at random times within this span.
    void sendCars(Millis within, const Fn<void(const std::string& color, const Spawn& spawn)>& send);

    void lockRoads();
    bool isLocked(const Road* road) const { return std::ranges::find(_lockedRoads, road) != _lockedRoads.end(); }
    Road* road(int roadId)
    {
        return roadId >= 0 && roadId < std::ssize(_roads) ? &_roads[std::size_t(roadId)] : nullptr;
    }

    bool drive(Car& car, double seconds); // false when the car leaves the map
    // Returns whether the car must stand. Also slows it down behind others. `frames` is the time since the last
    // call, in 60ths of a second.
    bool isBlocked(Car& car, double frames) const;

    void chooseRoad(Car& car) const;
    Ref<Image> takeSprite(const Ref<Texture>& texture);
    static std::string randomColor();

    std::vector<Road> _roads;
    std::vector<const Road*> _lockedRoads;
    std::vector<int> _lockingPositions; // positions of the buildings under construction
    std::vector<std::unique_ptr<Car>> _cars;
    std::vector<Ref<Image>> _sprites; // pictures of cars that left the map, to be reused

    std::vector<Ref<Building>> _buildings;
    Ref<Match> _nextMatch;
    Scope _listeners; // listens to the buildings and the match
};

}
