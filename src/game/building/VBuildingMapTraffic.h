#pragma once

#include "game/Forward.h"
#include "runtime/Geometry.h"

#include <map>
#include <string>
#include <vector>

namespace game {

// The cars on the streets of the map.
class VBuildingMapTraffic {
public:
    struct Road {
        int from; // intersections
        int to;
        bool oneWay = false;
        double curve = 0; // in radians
        // The part of the road on which cars show.
        double show = 0;
        double hide = 1;
    };
    // Where new cars come from.
    struct Spawn {
        int roadId;
        bool reverse = false;
    };

    // The edition's map. Lengths are pixels of it, speeds pixels a second.
    static inline std::vector<Point> INTERSECTIONS;
    static inline std::vector<Road> ROADS;
    static inline std::vector<Spawn> SPAWNS;
    static inline std::map<int, std::vector<int>>
        LOCKED_ROADS_PER_POSITION; // while a building there is under construction
    static inline double ROAD_WIDTH = 10;
    static inline int STADIUM_ROAD_ID = -1;
    static inline double CAR_SCALE = 1;
    static inline std::vector<std::string> CAR_COLORS;
    static inline std::map<std::string, double, std::less<>> CAR_SPEED_MAX_PER_COLOR;
    static inline double CAR_DISTANCE_MIN = 40;
};

}
