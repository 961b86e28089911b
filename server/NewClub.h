#pragma once

#include "server/Club.h"

namespace server {

// `post` is one of those in the formations.
Ref<Player> createPlayer(const Rules& rules, Dice& dice, const std::string& post, int leagueLevel, double now);
// Fills the free places of all formations with players who have no place there.
void fillFormations(const Club& club, const Rules& rules);
// Returns the mean of the trainable skills.
double qualityOf(const Caracs& caracs, const Rules& rules);
// Returns how good a player of that post usually is at a skill, as a part of the league's maximum.
double usualSkill(const std::string& post, std::string_view carac);
// Clubs that nobody plays have the ids from 1 to OTHER_CLUBS. Their names and figures are computed from the id.
constexpr int OTHER_CLUBS = 10000, OTHERS_LEVELS = 27;
// National teams have the ids from here on. Most have no manager.
constexpr int NATIONS = 1'000'000;
constexpr auto NATION = "nation"; // kind of the records of national teams
std::string clubName(int teamId);
int levelOf(int teamId);
int clubOfLevel(int level, int number);
int fansOf(int teamId);
// Creates a club with a squad and free plots. The same id always gives the same squad.
Ref<Club> createClub(const Rules& rules, int teamId, int leagueLevel, double now);
// Ages the players of a club that nobody plays. Those who have become too old are replaced by young ones.
void passCareers(const Club& club, const Rules& rules, double now);
// Scales the skills of all players so that the mean quality of the squad is `quality`.
void setQuality(const Club& club, const Rules& rules, double quality);
// Builds everything that the stadium level allows, with the production of one hour in stock.
void buildTown(Club& club, const Rules& rules, int stadiumLevel, double now);

}
