#pragma once

#include "server/club/Club.h"

#include <functional>
#include <optional>

namespace server {

// Creates a player without an id. `post` is one of Rules::posts(). A higher `leagueLevel` makes him better.
Ref<Player> createPlayer(
    const Rules& rules, Dice& dice, const std::string& post, int leagueLevel, double now, std::optional<int> age = {});
// Returns how good a player is at one post of a formation.
using Worth = std::function<double(const Player& player, std::string_view formation, std::string_view post)>;
// Fills the free places of each formation with players of the club who have no place in that formation. Among those who
// fit equally, `worth` chooses; without it, the first one plays.
void fillFormations(const Club& club, const Rules& rules, const Worth& worth = {});
// Returns the mean of the trainable skills.
double qualityOf(const Caracs& caracs, const Rules& rules);
// Returns how good a new player of that post is on average at a trainable skill, as a part of the league's maximum.
double usualSkill(const std::string& post, std::string_view carac);

// Clubs that nobody plays have the ids from 1 to OTHER_CLUBS. They begin on the league levels from 1 to OTHERS_LEVELS.
constexpr int OTHER_CLUBS = 10000, OTHERS_LEVELS = 27;
// National teams have the ids from here on. Most have no manager.
constexpr int NATIONS = 1'000'000;
constexpr auto NATION = "nation"; // kind of the records of national teams

// The name, the first league level and the number of fans of a club that nobody plays, computed from its id. See
// Office::levelOf() for the present level.
std::string clubName(int teamId);
int levelOf(int teamId);
int fansOf(int teamId);
// Returns the id of a club that nobody plays and that began on this league level. `number` counts them, from 0 to 368.
int clubOfLevel(int level, int number);

// Creates a club with a squad and free plots. The same id and level always give the same squad.
Ref<Club> createClub(const Rules& rules, int teamId, int leagueLevel, double now);
// Gives the players of a newly created club other names, and ages that grow with `now` until a young player takes the
// place. Ids and skills stay.
void passCareers(const Club& club, const Rules& rules, double now);
// Scales the skills of all players so that the mean quality of the squad is `quality`, and adapts their salaries.
void setQuality(const Club& club, const Rules& rules, double quality);
// Replaces the town by everything that the stadium level allows, with the production of one hour in stock.
void buildTown(Club& club, const Rules& rules, int stadiumLevel, double now);

}
