/*
 * Makes up clubs, squads and towns from a club's id, the rules and the time. createClub() sets up
 * the club and has createSquad() draw the players from dice seeded with the id, then gives them
 * their places in the formations. passCareers(), setQuality() and buildTown() change a club that
 * already exists. The dice are read in a fixed order, so one more or one less draw changes
 * everything drawn after it from the same seed.
 */
#include "server/club/NewClub.h"

#include "runtime/Numbers.h"
#include "server/club/Dice.h"
#include "server/club/Rules.h"

#include <algorithm>
#include <cmath>

namespace server {

namespace {

    // Names are chosen by index, so a change of the order or the length of this list renames
    // players who are computed again from their seed. The same goes for the two lists below and
    // the names of clubs.
    constexpr const char* NAMES[] { "Adams", "Baker", "Bell", "Brooks", "Carter", "Clark", "Cole", "Cooper", "Cruz",
        "Davis", "Diaz", "Evans", "Fisher", "Flores", "Ford", "Foster", "Garcia", "Gray", "Green", "Hall", "Harris",
        "Hayes", "Hill", "Hughes", "James", "Jones", "Kelly", "King", "Lee", "Lewis", "Lopez", "Martin", "Mason",
        "Miller", "Moore", "Morris", "Nelson", "Owens", "Parker", "Perez", "Price", "Reed", "Rivera", "Ross", "Scott",
        "Silva", "Stone", "Taylor", "Turner", "Walker", "Ward", "Webb", "West", "White", "Wood", "Young" };
    constexpr const char* TOWNS[] { "Ashford", "Birchwood", "Blue Lake", "Cedar Falls", "Cloverdale", "Copper Hill",
        "Eagle Point", "Elmwood", "Fairview", "Glenwood", "Granite Bay", "Greenfield", "Harbor City", "Highland",
        "Ironwood", "Kingsport", "Lakeside", "Maple Grove", "Meadowbrook", "Milltown", "Northfield", "Oak Hill",
        "Old Mill", "Pine Ridge", "Redwood", "Riverside", "Rocky Ford", "Salt Bay", "Silver Creek", "Stonebridge",
        "Sunnyside", "Westport" };
    constexpr const char* ANIMALS[] { "Badgers", "Beavers", "Bisons", "Cobras", "Cougars", "Coyotes", "Foxes", "Hawks",
        "Herons", "Hornets", "Mustangs", "Otters", "Owls", "Pumas", "Rams", "Scorpions", "Sharks", "Stags", "Vipers",
        "Wolves" };

    // The most important skills of each post.
    const std::map<std::string, std::vector<std::string>> SKILLS {
        { "OL", { "block", "strength", "toughness" } },
        { "C", { "block", "strength", "toughness" } },
        { "QB", { "passPrecision", "passForce", "passDistancePrecision", "attackSpeed" } },
        { "WR", { "passReception", "passReceptionRange", "speed", "dodge" } },
        { "RB", { "dribble", "dodge", "strength", "speed", "fumble" } },
        { "TE", { "passReception", "block", "strength" } },
        { "DL", { "tackle", "strength", "toughness" } },
        { "LB", { "tackle", "defenseSpeed", "antiDodge" } },
        { "CB", { "defenseSpeed", "speed", "antiDodge", "passReceptionRange" } },
        { "S", { "defenseSpeed", "tackle", "antiDodge" } },
        { "K", { "kickForce", "kickPrecision" } },
        { "KR", { "kickReception", "kickReceptionRange", "speed" } },
    };
    // Ranges of new players' skills, as parts of the league's maximum: for the skills that the post needs, and for the
    // others.
    struct Share {
        double least, most;
    };
    // At a league maximum of 100, a needed skill begins between 55 and 84, another one between 30
    // and 59, since createPlayer() rounds down.
    constexpr Share NEEDED { 0.55, 0.85 }, OTHERS { 0.3, 0.6 };
    // Players beyond those in the basic attack and defence.
    constexpr const char* RESERVES[] { "RB", "WR", "K", "KR", "KR" };

}

// The post must be a key of SKILLS, because at() throws for an unknown one.
static const Share& shareOf(const std::string& post, std::string_view carac)
{
    return std::ranges::count(SKILLS.at(post), carac) ? NEEDED : OTHERS;
}

// The middle of the range: 0.7 for a skill that the post needs, 0.45 for another one. The rounding
// down in createPlayer() isn't counted.
double usualSkill(const std::string& post, std::string_view carac)
{
    const auto& share = shareOf(post, carac);
    return (share.least + share.most) / 2;
}

// Takes two numbers from the dice. The upper bound of 26 is never reached, so the initial stays
// within A to Z.
static std::string nameBy(Dice& dice)
{
    return std::string(1, char('A' + int(dice.between(0, 26)))) + ". " + dice.pick(NAMES);
}

Ref<Player> createPlayer(
    const Rules& rules, Dice& dice, const std::string& post, int leagueLevel, double now, std::optional<int> age)
{
    const auto player = make<Player>();
    player->name = nameBy(dice);
    player->post = post;
    // Drawn even when the caller gives an age, so that the draws below get the same numbers in
    // both cases. The result is from 18 to 28.
    const int drawn = int(dice.between(18, 29));
    player->age = age.value_or(drawn);
    player->updateTime = now;
    // Younger players learn faster: a draw of 100 gives about 1.14 at 18 and 0.89 at 28.
    player->trainingSpeed = nearest(dice.between(80, 130) * (1.14 - 0.025 * (player->age - 18))) / 100;
    player->energySpeed = nearest(dice.between(90, 120)) / 100;

    const double most = rules.caracMax(leagueLevel);
    // One draw for each skill, in the order of the rules' table. Another order there gives the
    // same seed other players.
    for (const auto& carac : rules.trainableCaracs()) {
        const auto& share = shareOf(post, carac);
        player->caracs[carac] = std::floor(most * dice.between(share.least, share.most));
    }
    // These two have the same range for all posts.
    for (const auto* carac : { "acceleration", "accelerationWithBall" })
        player->caracs[carac] = std::floor(most * dice.between(0.3, 0.7));
    // Must follow the skills, since the maximal salary depends on the quality that they give him.
    player->renewContract(rules);
    return player;
}

// Fills each free place of a formation with a player of the right post, or with any player who is left.
static void fillFormation(
    const std::vector<Ref<Player>>& players, const std::string& type, const Value& places, const Worth& worth)
{
    for (std::size_t place = 0; place < places.size(); ++place) {
        // A place that is already taken stays as it is, so a repeated call only fills gaps.
        if (std::ranges::any_of(players, [&](const auto& player) { return player->positions[type] == Value(place); }))
            continue;
        const auto post = places[place]["post"].text();
        // The right post goes before any worth. Only when both players fit, or neither does,
        // `worth` decides. On a tie, or without it, the player who comes first in the squad stays
        // chosen.
        const auto isBetter = [&](const Player& one, const Player& other) {
            const bool fits = one.post == post;
            return fits != (other.post == post) ? fits : worth && worth(one, type, post) > worth(other, type, post);
        };
        Player* found = nullptr;
        // Only a place in this same formation rules a player out, so he can play in several
        // formations.
        for (const auto& player : players)
            if (!player->positions.has(type) && (!found || isBetter(*player, *found)))
                found = player.get();
        // With too few players, the remaining places stay empty.
        if (found)
            found->positions.set(type, place);
    }
}

// The club is const, but its players are changed through their references.
void fillFormations(const Club& club, const Rules& rules, const Worth& worth)
{
    for (const auto& [type, places] : rules["usStrategies"].entries())
        fillFormation(club.players, type, places, worth);
}

// A trainable skill that is missing counts as 0, because the sum is divided by the number of all
// trainable skills: 60 and 30 out of three give 30.
double qualityOf(const Caracs& caracs, const Rules& rules)
{
    double sum = 0;
    const auto trainable = rules.trainableCaracs();
    for (const auto& carac : trainable)
        if (const auto found = caracs.find(carac); found != caracs.end())
            sum += found->second;
    return trainable.empty() ? 0 : sum / double(trainable.size());
}

// The squad has one player for each place of the basic attack and defence, then the reserves. The
// club's id and level must be set before.
static void createSquad(Club& club, const Rules& rules, double now)
{
    Dice dice(club.teamId);
    const Value& formations = rules["usStrategies"];
    std::vector<std::string> posts;
    for (const auto* type : { "A1", "D1" })
        for (const Value& place : formations[type].items())
            posts.emplace_back(place["post"].text());
    posts.insert(posts.end(), std::begin(RESERVES), std::end(RESERVES));
    for (const auto& post : posts) {
        const auto player = createPlayer(rules, dice, post, club.level, now);
        player->position = int(club.players.size());
        // The third player of club 42 gets the id 4202. Ids of different clubs stay apart as long
        // as a squad has at most 100 players.
        player->playerId = club.teamId * 100 + player->position;
        club.players.push_back(player);
    }
    fillFormations(club, rules);
}

// There are 640 combinations, fewer than clubs, so names can repeat. The town is drawn in a
// statement of its own, which fixes the order of the two draws.
std::string clubName(int teamId)
{
    Dice dice(teamId);
    const std::string town = dice.pick(TOWNS);
    return town + " " + dice.pick(ANIMALS);
}

int levelOf(int teamId) { return 1 + teamId % OTHERS_LEVELS; }
// Inverse of levelOf(): level 4 and number 0 give id 30, and 1 + 30 % 27 is 4 again. Adding 1 to
// the number skips the ids below 27, among them 0, which isn't a club's.
int clubOfLevel(int level, int number) { return level - 1 + (number + 1) * OTHERS_LEVELS; }

// Level 4 has a size of 8, so its clubs have from 2000 to 4559 fans. The product may overflow,
// which is well defined for unsigned numbers, and its upper 16 bits serve as the random part.
int fansOf(int teamId)
{
    // About the number of seats in a stadium of that level.
    const double size = std::pow(levelOf(teamId), 1.5);
    // This random part is computed for all clubs at once, and Dice would be too slow.
    return int(250 * size) + int(unsigned(teamId) * 2654435761u >> 16) % int(320 * size);
}

Ref<Club> createClub(const Rules& rules, int teamId, int leagueLevel, double now)
{
    const auto club = make<Club>();
    const Value& start = rules["newClub"];
    club->teamId = teamId;
    club->name = clubName(teamId);
    club->level = leagueLevel;
    club->money = start["money"].number(0);
    club->builders = toInt(start["builders"].number(1));
    club->heals = toInt(start["heals"].number());
    club->recruiterPoints = toInt(start["recruiterPoints"].number());
    club->spectators = toInt(start["spectators"].number());
    club->matchLeft = int(rules.data("matchMaxChallenges"));
    club->auctionsVideo = int(rules.data("auctionVideoMax"));
    club->recruiterTime = now;
    club->salaryTime = now + Time::DAY;
    for (int position = 0; position < rules.data("buildingFreePosition"); ++position) {
        const auto plot = make<Building>();
        plot->buildingId = position + 1;
        plot->position = position;
        club->buildings.push_back(plot);
    }
    createSquad(*club, rules, now);
    return club;
}

// Must be called once on a new squad: it reads the ages that it overwrites, so a second call would
// add the seasons again.
void passCareers(const Club& club, const Rules& rules, double now)
{
    constexpr double YEAR = 13 * Time::DAY; // length of a season
    constexpr int YOUNGEST = 18, IDS = 1'000'000; // distance between the seeds of two careers
    const int career = int(rules.data("playerMaxAge")) - YOUNGEST;
    for (const auto& player : club.players) {
        // The id shifts the turn of the year by up to 12 days, so that not all clubs age on the
        // same day.
        const int years = player->age - YOUNGEST + int(now / YEAR + club.teamId % 13 / 13.0);
        // The seed changes only with the career, so a name stays until the successor comes. With
        // careers of 20 years, 45 years mean the third player in this place, aged 23.
        Dice dice(player->playerId + years / career * IDS);
        player->name = nameBy(dice);
        player->age = YOUNGEST + years % career;
    }
}

// At least one player must have a quality above 0, since the factor is divided by their sum.
void setQuality(const Club& club, const Rules& rules, double quality)
{
    double sum = 0;
    for (const auto& player : club.players)
        sum += player->quality(rules);
    const double part = quality * double(club.players.size()) / sum;
    // Most skills of a squad may be rounded the same way. So each one also gets what those before it have lost.
    double rest = 0;
    const auto trainable = rules.trainableCaracs();
    for (const auto& player : club.players) {
        for (auto& [carac, value] : player->caracs) {
            // With a factor of 1.01, skills of 40 become 40, 41, 40, 41 instead of 40 each time.
            const double exact = value * part + rest;
            value = nearest(exact);
            // Other skills don't count for the quality, so what they lose in rounding mustn't be
            // passed on.
            if (std::ranges::count(trainable, carac))
                rest = exact - value;
        }
        player->renewContract(rules);
    }
}

void buildTown(Club& club, const Rules& rules, int stadiumLevel, double now)
{
    club.buildings.clear();
    for (const Value& kind : rules["buildingTypes"].items()) {
        const std::string type(kind["type"].text());
        // A stadium is built even if the table allows none at this level.
        for (int built = 0; built < std::max(rules.allowed(type, stadiumLevel), type == "stadium" ? 1 : 0); ++built) {
            const auto building = make<Building>();
            building->buildingId = int(club.buildings.size()) + 1;
            building->type = type;
            building->position = int(club.buildings.size());
            // Each further building of a kind is one level lower: at stadium level 5 they have 5,
            // 4, 3, within 1 and the kind's highest level.
            building->level = std::clamp(stadiumLevel - built, 1, toInt(kind["levelMax"].number(1)));
            building->productionTime = now - Time::HOUR;
            club.buildings.push_back(building);
        }
    }
}
}
