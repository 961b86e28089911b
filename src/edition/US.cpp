/*
 * Fills the static settings of the game's classes with the values for American football. The
 * tables at the top hold pixel positions on the map and a road network whose entries refer to one
 * another by index; two helpers spell out animation frames and choose a building's atlas.
 * US::init() then assigns everything in one pass. Later code reads these statics directly:
 * USCStrategy::init(), for one, takes the posts of the special teams from C::AUCTIONS_POSTS.
 */
#include "edition/US.h"

#include "game/C.h"
#include "game/Theme.h"
#include "game/building/BuildingKind.h"
#include "game/building/VBuildingMapTraffic.h"
#include "game/country/VFlag.h"
#include "game/field/VField.h"
#include "game/player/VPlayerDialog.h"
#include "game/player/VPlayerPost.h"
#include "game/strategy/VStrategyAdvanced.h"
#include "pictures/Pictures.h"

namespace edition {

// Building positions are in pixels of the map's picture, icon positions in pixels of the building's picture.
static const std::vector<Point> BUILDING_POSITIONS { { 1084, 796 }, { 820, 768 }, { 967, 882 }, { 1092, 969 },
    { 1237, 858 }, { 1346, 773 }, { 1193, 1048 }, { 1343, 939 }, { 1451, 854 }, { 1461, 686 }, { 1629, 756 },
    { 1741, 673 }, { 1573, 535 }, { 1382, 570 }, { 1479, 463 }, { 1237, 455 }, { 1354, 368 }, { 1055, 369 },
    { 1164, 286 }, { 1665, 466 }, { 711, 337 }, { 598, 422 }, { 485, 507 }, { 823, 423 }, { 710, 509 }, { 597, 594 },
    { 935, 510 }, { 822, 595 }, { 708, 680 }, { 594, 765 }, { 710, 852 }, { 593, 938 }, { 741, 1052 }, { 855, 965 },
    { 967, 1054 } };

// The position of a building's activity icon, by type and skin.
static const std::map<std::string, std::vector<Point>, std::less<>> ICONS {
    { "auctions",
        { { 81, 16 }, { 84, 8 }, { 86, 7 }, { 83, 19 }, { 75, 11 }, { 81, 16 }, { 73, -11 }, { 73, -11 }, { 73, -11 },
            { 73, -11 } } },
    { "infirmary",
        { { 79, 34 }, { 78, 21 }, { 74, 4 }, { 74, 16 }, { 69, 11 }, { 59, 17 }, { 69, 18 }, { 70, 8 }, { 68, 14 },
            { 71, 22 } } },
    { "stadium",
        { { 210, 100 }, { 210, 85 }, { 210, 66 }, { 210, 66 }, { 210, 66 }, { 210, 40 }, { 210, 30 }, { 210, 44 },
            { 210, 30 }, { 210, 51 } } },
};

// Shares the coordinates of BUILDING_POSITIONS. ROADS refers to these points by index, 0 to 41, so
// a new point belongs at the end; inserting one earlier would bend the roads after it.
static const std::vector<Point> INTERSECTIONS { { 659, 151 }, { 713, 193 }, { 599, 278 }, { 485, 364 }, { 371, 449 },
    { 484, 536 }, { 597, 451 }, { 711, 365 }, { 824, 279 }, { 936, 367 }, { 823, 451 }, { 709, 537 }, { 596, 622 },
    { 482, 707 }, { 593, 793 }, { 707, 708 }, { 821, 623 }, { 935, 538 }, { 1048, 452 }, { 1085, 424 }, { 937, 309 },
    { 694, 121 }, { 0, 1196 }, { 206, 1036 }, { 386, 911 }, { 497, 866 }, { 854, 995 }, { 966, 1081 }, { 1080, 997 },
    { 1191, 1084 }, { 1569, 799 }, { 1346, 626 }, { 1081, 825 }, { 968, 910 }, { 1682, 886 }, { 1984, 658 },
    { 1724, 456 }, { 1571, 570 }, { 1497, 513 }, { 1237, 310 }, { 1312, 254 }, { 1165, 138 } };
// Each street joins two indexes of INTERSECTIONS. The place in this list is the road's own id,
// which LOCKED_ROADS uses, so the order must stay: road 0 is { 0, 1 }, road 22 is { 2, 7 }.
static const std::vector<VBuildingMapTraffic::Street> ROADS { { 0, 1 }, { 1, 2 }, { 2, 3 }, { 3, 4 }, { 4, 5 },
    { 5, 6 }, { 6, 7 }, { 7, 8 }, { 8, 9 }, { 9, 10 }, { 10, 11 }, { 11, 12 }, { 12, 13 }, { 13, 14 }, { 14, 15 },
    { 15, 16 }, { 16, 17 }, { 17, 18 }, { 18, 19 }, { 19, 20 }, { 20, 21 }, { 1, 8 }, { 2, 7 }, { 3, 6 }, { 7, 10 },
    { 6, 11 }, { 5, 12 }, { 9, 18 }, { 10, 17 }, { 11, 16 }, { 12, 15 }, { 22, 23 }, { 23, 24 }, { 24, 25 }, { 25, 14 },
    { 14, 26 }, { 26, 27 }, { 27, 28 }, { 28, 29 }, { 29, 30 }, { 30, 31 }, { 31, 32 }, { 32, 33 }, { 33, 26 },
    { 33, 28 }, { 31, 19 }, { 32, 16 }, { 34, 35 }, { 35, 36 }, { 36, 37 }, { 37, 38 }, { 38, 39 }, { 39, 40 },
    { 40, 41 }, { 41, 20 }, { 34, 30 }, { 38, 31 }, { 39, 19 } };
// Maps an index of BUILDING_POSITIONS to ids of ROADS. Position 20 at (711, 337), for example,
// lies just above intersection 7 at (711, 365), where its roads 7 and 22 meet. A change to either
// list has to be followed here.
static const std::map<int, std::vector<int>> LOCKED_ROADS { { 0, { 41 } }, { 2, { 42 } }, { 6, { 38, 39 } },
    { 7, { 38, 39 } }, { 8, { 38, 39 } }, { 12, { 47, 48, 49, 50 } }, { 19, { 47, 48, 49, 50 } }, { 13, { 56 } },
    { 20, { 7, 22 } }, { 21, { 6, 23 } }, { 22, { 5, 4 } }, { 23, { 9, 24 } }, { 24, { 10, 25 } }, { 25, { 11, 26 } },
    { 26, { 17, 28 } }, { 27, { 16, 29 } }, { 28, { 15, 30 } }, { 29, { 14, 13, 12 } }, { 33, { 43, 35, 36, 37 } },
    { 34, { 36, 37 } } };

// A sequence of animation frames, each of which is repeated `times` times.
struct Run {
    // Both ends are included, and a `from` above `to` counts down: { 4, 0 } gives 4, 3, 2, 1, 0.
    int from;
    int to;
    // Repeats the run as a whole, so { 0, 2, 2 } gives 0, 1, 2, 0, 1, 2. To hold a single picture,
    // `from` and `to` are the same.
    int times = 1;
};
static std::vector<int> frames(std::initializer_list<Run> runs)
{
    std::vector<int> all;
    // The inner loop stops one step beyond `to`, in the direction of counting. With equal ends it
    // counts up and yields exactly one frame.
    for (const auto& [from, to, times] : runs)
        for (int time = 0; time < times; ++time)
            for (int frame = from; frame != to + (from > to ? -1 : 1); frame += from > to ? -1 : 1)
                all.push_back(frame);
    return all;
}

// An atlas of the building's own kind takes precedence. Otherwise only a stadium depends on its
// skin: 4 is still in the first atlas, 5 to 8 are in the second, 9 and 10 in the third, and a
// higher skin gives an empty name.
static std::string buildingAtlas(std::string_view type, int skin)
{
    if (const auto& atlas = BuildingKind::of(type).atlas; !atlas.empty())
        return atlas;
    // Pictures that all buildings share are in the atlas of the first stadiums.
    if (type != "stadium" || skin <= 4)
        return "buildings_stadium_1_4";
    if (skin <= 8)
        return "buildings_stadium_5_8";
    return skin <= 10 ? "buildings_stadium_9_10" : "";
}

static void initMap()
{
    C::BUILDING_POSITIONS = BUILDING_POSITIONS;
    C::BUILDING_ICONS_POSITIONS = ICONS;
    // The runs leave out a frame where they turn, so that it doesn't show twice: the infirmary
    // goes 0 to 9, then 8 to 1, which makes 18 frames. The crane pauses on purpose: frame 10 comes
    // ten times in a row, once from the first run and nine times from the second.
    C::BUILDING_ICONS_ANIMATIONS = {
        { "auctions", frames({ { 2, 5 }, { 4, 0 }, { 1, 1 } }) },
        { "infirmary", frames({ { 0, 9 }, { 8, 1 } }) },
        { "stadium", frames({ { 0, 23 } }) },
        { "crane", frames({ { 0, 10 }, { 10, 10, 9 }, { 9, 0 }, { 0, 0, 6 } }) },
    };
    // The manager's own club has no marker.
    C::MATCHMAKER_POSITIONS = { std::nullopt, Point { 169, 168 }, Point { 180, 501 }, Point { 366, 573 },
        Point { 972, 873 }, Point { 1623, 935 }, Point { 1356, 632 }, Point { 1372, 263 }, Point { 1621, 286 } };
    C::buildingAtlasFn = buildingAtlas;
}

static void initPosts()
{
    C::POSTS = { "OL", "C", "QB", "WR", "RB", "TE", "DL", "S", "CB", "LB", "K", "KR" };
    // Has to follow the line above, whose list it takes over.
    C::AUCTIONS_POSTS = C::POSTS;
    // A colour may occur twice, but not within the attack (QB, WR, RB, TE, C, OL) or within the
    // defence (S, CB, LB, DL). A new post needs an entry here too.
    VPlayerPost::COLORS = { { "QB", "blue" }, { "WR", "yellow" }, { "RB", "green" }, { "TE", "purple" }, { "C", "red" },
        { "OL", "orange" }, { "S", "green" }, { "CB", "orange" }, { "LB", "yellow" }, { "DL", "red" }, { "K", "blue" },
        { "KR", "green" } };
    VPlayerPost::NAMES.clear();
}

static void initTheme()
{
    Theme::SPLASH_BACKGROUND = pictures::splash();
    Theme::LOADING_BACKGROUND = pictures::loadingBackground();
    Theme::LOADING_BAR = pictures::loadingBar();
    Theme::LOADING = pictures::loading();
    Theme::TARVONIC = pictures::brand();
}

static void initTraffic()
{
    using Traffic = VBuildingMapTraffic;
    Traffic::INTERSECTIONS = INTERSECTIONS;
    Traffic::ROADS = ROADS;
    Traffic::SPAWNS = { { .roadId = 0 }, { .roadId = 20, .reverse = true }, { .roadId = 22 } };
    Traffic::LOCKED_ROADS_PER_POSITION = LOCKED_ROADS;
    Traffic::ROAD_WIDTH = 14;
    Traffic::STADIUM_ROAD_ID = 17;
    Traffic::CAR_SCALE = 0.6;
    Traffic::CAR_COLORS = { "cadillac", "pickup", "truck", "bike" };
    // The keys have to be spelled as in CAR_COLORS. The other two kinds have no entry of their
    // own.
    Traffic::CAR_SPEED_MAX_PER_COLOR = { { "truck", 40 }, { "bike", 60 } };
    Traffic::CAR_DISTANCE_MIN = 50;
}

static void initField()
{
    C::GOAL_X = 11;
    VField::GOAL_SCALE = 1.7;
    VField::BALL_ROLLING = false;
    VField::BG_PADDING_L = VField::BG_PADDING_R = 155;
    VField::BG_PADDING_T = VField::BG_PADDING_B = 118;
    VField::BG_ROTATION = true;
    VField::MARGIN_H = 14;
}

void US::init()
{
    // Replaces the whole structure, so a field that isn't named here gets its default value.
    C::SPORT = { .hasPlays = true, .hasQuarters = true, .challengesScaleMin = 0.5 };
    initMap();
    initPosts();
    initTheme();
    initTraffic();
    initField();
    VPlayerDialog::TAB_HEALTH = 4;
    VPlayerDialog::TAB_AUCTION = 5;
    VStrategyAdvanced::SETTINGS_INDEX = 0;
    VFlag::NO_FLAGS = true;
}

}
