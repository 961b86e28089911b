#pragma once

#include "server/field/Game.h"

namespace server {

class Lineup;

// Returns how strong a club is with this lineup at that time, without its game plans. Each player contributes by his
// skills, gear and form to the duties of his place; the playbook room helps all of them.
Force forceOf(const Rules& rules, const Club& club, const Lineup& lineup, double time);

// Returns how many duties of a team in that formation two posts share. Each post has some on its own side of the ball.
int sharedDuties(std::string_view formation, std::string_view post, std::string_view other);
// Returns how good a rested player is at one post of a formation, on the scale of qualityOf().
double worthAt(
    const Rules& rules, const Club& club, const Player& player, std::string_view formation, std::string_view post);
// Return factors for how easily a player gets injured, and for the energy that a match costs him. 1 is usual for a
// rested player, and less is better.
double riskOf(const Rules& rules, const Club& club, const Player& player, double time);
double effortOf(const Rules& rules, const Club& club, const Player& player);

// Converts a force from and to its stored form, which leaves out the game plans.
Value describe(const Force& force);
Force readForce(const Value& kept);

}
