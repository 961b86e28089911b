#pragma once

#include "server/Club.h"

namespace server {

// Of one of the posts of the formations.
Ref<Player> createPlayer(const Rules& rules, Dice& dice, const std::string& post, int leagueLevel, double now);
// Gives the places that nobody has to those who play nowhere yet.
void fillFormations(const Club& club, const Rules& rules);
// The mean of what can be trained.
double qualityOf(const Caracs& caracs, const Rules& rules);
// How good somebody of that post is at a skill, of the most that his league allows.
double usualSkill(const std::string& post, std::string_view carac);
// Clubs that nobody plays: the ids up to this one. Their names and figures go by those.
constexpr int OTHER_CLUBS = 10000, OTHERS_LEVELS = 27;
// The ids of national teams: from this one on. Most of them are led by nobody.
constexpr int NATIONS = 1'000'000;
constexpr auto NATION = "nation"; // what is kept of each
std::string clubName(int teamId);
int levelOf(int teamId);
int clubOfLevel(int level, int number);
int fansOf(int teamId);
// With a squad and free plots. Equal ids make equal squads.
Ref<Club> createClub(const Rules& rules, int teamId, int leagueLevel, double now);
// In a club that nobody plays: whoever got too old until now has made room for a youngster.
void passCareers(const Club& club, const Rules& rules, double now);
// Makes the squad as good as that in the mean.
void setQuality(const Club& club, const Rules& rules, double quality);
// All that its stadium allows. It has produced for an hour.
void buildTown(Club& club, const Rules& rules, int stadiumLevel, double now);

}
