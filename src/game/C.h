#pragma once

#include "core/JSONUtils.h"
#include "game/Forward.h"
#include "game/Sport.h"
#include "runtime/Geometry.h"
#include "runtime/Numbers.h"

#include <array>
#include <map>
#include <optional>

namespace game {

// Reads a value of the configuration by its key, or by a section and a key in it.
class ConfigValue {
public:
    constexpr ConfigValue(const char* key)
        : _key(key)
    {
    }
    constexpr ConfigValue(const char* section, const char* key)
        : _section(section)
        , _key(key)
    {
    }
    // Returns undefined for a missing value.
    const Value& operator()() const;

private:
    const char* _section = nullptr;
    const char* _key;
};

// A number of the configuration. The fallback replaces a missing number, 0 and NaN. Without one, a missing
// double is NaN, and a missing whole number 0.
template <class T> class Figure {
public:
    constexpr Figure(ConfigValue data, std::optional<T> fallback = {})
        : _data(data)
        , _fallback(fallback)
    {
    }
    T operator()() const
    {
        T value {};
        JSONUtils::setTypedValue(value, _data(), {});
        return _fallback && !isSet(value) ? *_fallback : value;
    }

private:
    ConfigValue _data;
    std::optional<T> _fallback;
};
using Real = Figure<double>;
using Whole = Figure<std::int32_t>;
using Count = Figure<std::uint32_t>;

// The numbers of the game. Those of the configuration are called like functions, C::HEAL_ENERGY(), and read at each
// call.
struct C {
    static constexpr double TO_SEC = 0.001; // seconds in a millisecond
    // In milliseconds.
    static constexpr double SECOND = 1000;
    static constexpr double MINUTE = 60 * SECOND;
    static constexpr double HOUR = 60 * MINUTE;
    static constexpr double DAY = 24 * HOUR;
    static constexpr double WEEK = 7 * DAY;

    // Height of a building's footprint on the map as a share of its width.
    static constexpr double ISOMETRIC_RATIO = 23.0 / 30;
    // Energy, in percent, from which a player is rested enough to train. Others can train, too, but aren't selected at
    // first.
    static constexpr double ENERGY_AUTO_TRAINING = 90;
    static constexpr unsigned LEAGUE_TEAMS = 14;
    static constexpr unsigned LEAGUE_DAYS = LEAGUE_TEAMS - 1;
    static constexpr unsigned TOURNAMENT_TEAMS = 16;
    static constexpr unsigned TOURNAMENT_STEPS = 4;
    static constexpr std::array GENERAL_CARACS { "age", "quality", "salary", "moral", "energy", "energySpeed",
        "trainingSpeed" };

    // The edition sets these before it creates CMain.
    static Sport SPORT;
    static inline bool HCUP_MODE = false; // the cup replaces the league
    static inline bool IRAN = false; // texts use a Persian font
    static inline bool ARAB = false; // small texts are larger, for Arabic letters
    static inline double GOAL_X = 0; // the goals are at x = -GOAL_X and x = FIELD_WIDTH + GOAL_X
    static std::vector<std::string> POSTS;
    static std::vector<std::string> AUCTIONS_POSTS; // posts to search for in the auctions
    static std::map<std::string, std::string, std::less<>> POSTS_NAMES; // shown instead of the posts' codes
    static std::vector<Point> BUILDING_POSITIONS; // on the map, by slot
    // Places of the activity's picture in the pictures of a building, by type. The first point is for skin 1.
    static std::map<std::string, std::vector<Point>, std::less<>> BUILDING_ICONS_POSITIONS;
    // Numbers of the pictures of the activity's animation, by building type. "crane" is that of a construction.
    static std::map<std::string, std::vector<int>, std::less<>> BUILDING_ICONS_ANIMATIONS;
    // Places on the map of challenges: of the manager's own club, and from index 1 on of the opponents. A club without
    // a place isn't shown.
    static std::vector<std::optional<Point>> MATCHMAKER_POSITIONS;
    static inline std::string (*buildingAtlasFn)(std::string_view type, int skin) = nullptr;

    // Whether there is a social network. Set by CMain after the connection.
    static inline bool FACEBOOK_ENABLED = true;

    // Delays and ages are in milliseconds.
    static constexpr Real CACHE_MAX_AGE { { "cacheMaxAge" }, 5 * MINUTE };
    static constexpr Real POLLING_DELAY { { "pollingDelay" }, 30 * SECOND };
    static constexpr Real CHAT_POLLING_DELAY { { "chatPollingDelay" }, 5 * SECOND };
    static constexpr Real CHAT_CACHE_LENGHT { { "chatCacheLength" } }; // most messages in the room
    static constexpr Real AUCTIONS_POLLING_DELAY { { "auctionsPollingDelay" }, 10 * SECOND };
    static constexpr Real PUSH_DELAY { { "pushMatchDelay" } }; // a match is announced so long before its start
    static constexpr ConfigValue REPLAY_SPEEDS { "replaySpeeds" };
    static constexpr ConfigValue INPUT_MAXCHARS { "maxLengths" }; // by the name of a text, such as "teamName"
    static constexpr Count RATING_STADIUM_LEVEL { { "ratingLevel" }, 3 }; // least level to be asked for a rating
    static constexpr ConfigValue COUNTRIES { "countries" }; // codes to choose from for a club or guild
    static bool RANKING_ENABLED();
    static bool WAR_ENABLED();
    // By type of formation, such as "A1": the places of its players, from 0, each with `x`, `y` and `post`.
    static constexpr ConfigValue FORMATIONS { "usStrategies" };
    static constexpr ConfigValue DEFAULT_STRATEGY { "defaultStrategy" }; // settings in `data`, plays in `strategies`

    static constexpr ConfigValue BUILDING_TYPES { "buildingTypes" }; // a list, read as BuildingType
    // Minutes of construction at a speed of 1, by step. BuildingType turns the level of a building into one step for
    // the time and another for the price. Beyond the table, every two steps add BUILDING_COST_MAX.
    static constexpr ConfigValue BUILDING_COSTS { "buildingCosts" };
    static constexpr Real BUILDING_COST_MAX { { "buildingMaxCost" } };
    static constexpr Real BUILDING_SPEED { { "data", "buildingSpeed" } }; // of constructions and production
    static constexpr Real FREE_BUILDING_POSITIONS { { "data", "buildingFreePosition" } }; // slots of a new club
    static constexpr Real BUILDING_MAX_POSITIONS { { "data", "buildingMaxPosition" } };
    // Room for money besides the banks, while these hold less than the threshold.
    static constexpr Whole MONEY_CAPACITY_BASE { { "data", "moneyCapacityBase" } };
    static constexpr Whole MONEY_CAPACITY_BASE_THRESHOLD { { "data", "moneyCapacityBaseThreshold" } };
    static constexpr ConfigValue GEAR_TYPES { "gears" };
    static constexpr Real NUMBER_OF_CARS { { "cars" } }; // that always drive on the map
    static constexpr Real MATCH_CARS { { "matchCars" } }; // that drive to the stadium for a match, and away after it
    static constexpr Real MATCH_CARS_DELAY { { "matchCarsDelay" } }; // milliseconds, from their start to the match
    // Milliseconds from one flight of birds to the next.
    static constexpr Real BIRDS_DELAY_MIN { { "birdsDelayMin" } };
    static constexpr Real BIRDS_DELAY_MAX { { "birdsDelayMax" } };

    static constexpr Real MATCH_TIME { { "data", "matchTime" } }; // of a whole match, in minutes of game time
    static constexpr Real MATCH_TIME_RATE { { "data", "matchTimeRate" } }; // game time per real time
    // In yards.
    static constexpr Real FIELD_WIDTH { { "data", "MAX_X" } }; // along x, from one goal line to the other
    static constexpr Real FIELD_HEIGHT { { "data", "MAX_Y" } }; // along y, from one sideline to the other
    static constexpr Real GOAL_RANGE { { "data", "GOAL_RANGE_Y" } }; // half of the goal's width

    static constexpr Real PLAYERS_PER_TEAM { { "data", "NB_PLAYERS" } };
    static constexpr Real MAX_SUBS { { "data", "matchMaxReplacements" } };
    // Matches against chosen opponents from one payday to the next.
    static constexpr Whole MAX_CHALLENGES { { "data", "matchMaxChallenges" } };
    // The largest win bonus, as a multiple of the largest Player::maxSalary in the squad.
    static constexpr Real MATCH_BONUS_RATE { { "data", "matchBonus" } };

    static constexpr Real PLAYER_MAX_AGE { { "data", "playerMaxAge" } };
    static constexpr Real ENERGY_PER_HOUR { { "data", "energyPerHour" } };
    static constexpr Real HEAL_ENERGY { { "data", "healEnergy" } }; // percent that one heal restores
    static constexpr Real HEAL_INJURY_TIME { { "data", "healInjuryTime" } }; // milliseconds of injury that a heal ends
    // A player's least salary, as a part of his highest.
    static constexpr Real SALARY_MIN_RATE { { "data", "salaryMinRate" } };
    static constexpr Real SALARY_POW { { "data", "salaryPow" } }; // exponent in the morale that a salary gives
    static constexpr ConfigValue ATTACK_CARACS { "trainableCaracs", "A" };
    static constexpr ConfigValue DEFENSE_CARACS { "trainableCaracs", "D" };
    static constexpr ConfigValue OTHER_CARACS { "trainableCaracs", "O" };
    static const std::vector<std::string>& TRAINABLE_CARACS();
    static constexpr ConfigValue STRATEGY_CARACS { "strategyCaracs" }; // names of the settings for how a player plays
    static constexpr ConfigValue STRATEGY_CARACS_PER_POST { "strategyCaracsByPost" }; // their standard values
    // A list of `type`, `energy` (percent that it costs), `time` (milliseconds) and `points` (training points).
    static constexpr ConfigValue TRAINING_TYPES { "trainingTypes" };

    // In premium currency.
    static constexpr Real TRAINING_PREMIUM_COST { { "data", "premiumTraining" } }; // of a single training
    static constexpr ConfigValue BUILDER_PREMIUM_COSTS { "builderPremiumCosts" }; // from the second builder on
    // Prices by the number of heals or recruiter points in a pack.
    static constexpr ConfigValue HEAL_PREMIUM_COSTS { "healPremiumCosts" };
    static constexpr ConfigValue RECRUITER_POINTS_PREMIUM_COSTS { "recruiterPointsPremiumCosts" };

    // In premium currency.
    static constexpr Real PLAYER_PACK_COST { { "data", "premiumPackCost" } };
    static constexpr Real CHANGE_POST_PRICE { { "data", "premiumPostChange" } };
    static constexpr Whole TOURNAMENT_CREATE_PRICE { { "data", "premiumCreateTournament" } };
    // Price of renewing the offers of the gear shop early.
    static constexpr Whole GEAR_REFRESH_PRICE { { "data", "premiumGearRefresh" } };

    static constexpr Real GUILD_CREATION_PRICE { { "data", "guildPrice" } }; // in money

    // Clubs up to the place LEAGUE_PROMOTED rise one level, up to LEAGUE_SKIP two, and up to LEAGUE_DOUBLE_SKIP three.
    // Rising three levels is possible only from more than LEAGUE_DOUBLE_SKIP_DIFF levels below the highest one.
    static constexpr Count LEAGUE_PROMOTED { { "data", "leagueUp" }, 7 };
    static constexpr Count LEAGUE_SKIP { { "data", "leagueDoubleUp" }, 1 };
    static constexpr Count LEAGUE_DOUBLE_SKIP { { "data", "leagueTripleUp" } };
    static constexpr Count LEAGUE_DOUBLE_SKIP_DIFF { { "data", "leagueTripleUpDiff" }, 1000 };

    static constexpr Real AUCTIONS_PRICE { { "data", "auctionPrice" }, 0 }; // recruiter points to sell a player
    static constexpr Real AUCTIONS_QUALITY_MIN { { "auctionsQualityMin" }, 0 }; // of a player to sell
    static constexpr Real AUCTIONS_COMMISSION { { "data", "auctionCommission" }, 0 }; // part of the price, from 0 to 1
    // A video earns the recruiter points of so many hours, and the minimum on top, up to AUCTIONS_VIDEO_MAX times a
    // day.
    static constexpr Real AUCTIONS_VIDEO_HOURS { { "data", "auctionVideoHours" } };
    static constexpr Real AUCTIONS_VIDEO_MIN_POINTS { { "data", "auctionVideoMinPoints" } };
    static constexpr Real AUCTIONS_VIDEO_MAX { { "data", "auctionVideoMax" } };

    static constexpr Real GUILD_MAX_HEALS { { "data", "guildMaxHeals" } }; // heals that answer one request
    static constexpr Real GUILD_HEAL_TIME { { "data", "guildHealTime" } }; // milliseconds between requests for heals
    static constexpr Real WAR_MAX_MATCHES { { "data", "guildWarMaxMatches" } }; // attacks of each club
    static constexpr Real WAR_MIN_TEAMS { { "data", "guildWarMinTeams" } }; // clubs that a guild needs
    static constexpr Real WAR_DRAW_RATE { { "data", "guildWarDrawRate" } }; // reward for a draw, as a part of a win's
    static constexpr Real WAR_POINT_DAYS { { "data", "guildWarPointDays" } }; // days for which war points count
    static constexpr ConfigValue WAR_REWARD_TYPE { "guildWarRewardType" };

    static std::string countryName(const std::string& code);
    static std::string postName(const std::string& post);
    // Returns the atlas with a building's pictures, or without a type, with those that all buildings share. Empty if
    // the edition has none.
    static std::string buildingAtlas(std::string_view type = {}, int skin = 0);
    // Number of a building's picture, which may not exist for high levels; see Building::skin().
    static int buildingSkin(int level);

    // Prices in premium currency: of finishing a construction so much earlier, and of money.
    static int timeSellingPrice(double milliseconds);
    static int moneySellingPrice(int money);
    // Returns the most money that can be bought for so much premium currency.
    static int moneySellingMax(int premium);

    static double matchBonusImpact(unsigned leagueLevel = 1); // effect of the largest win bonus, in percent
    static double playersCaracsMax(unsigned leagueLevel); // highest value that a skill can be trained to
    // Returns the level of the stadium from which on players are paid: the first one that allows finances.
    static int salaryLevel();
    // Returns the money for a place in the league; 0 is the first place.
    static int leagueReward(int leagueLevel, int place);
    static std::vector<int> leagueRewards(int leagueLevel);
    // Returns the reward for winning a match of a tournament, in the currency tournamentRewardType(). `step` is the
    // number of matches in the round: 1 for the final, then 2, 4 and 8.
    static int tournamentReward(int leagueLevel, int step);
    static std::string tournamentRewardType();
    // Returns tournamentReward(leagueLevel, i) at each index i from 0 to 3. Only the entries 1 and 2 are real rewards,
    // since no round has 0 or 3 matches.
    static std::vector<int> tournamentRewards(int leagueLevel);
    // Returns the configured lists `money` and `fans` for matches against chosen opponents. Screens show the rewards of
    // each Challenge instead.
    static Value MATCHMAKER_REWARDS();
};

}
