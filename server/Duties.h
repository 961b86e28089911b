#pragma once

#include "server/Game.h"

namespace server {

class Lineup;

// What a club is worth with that lineup: each player does what his place asks for, as well as his skills, his gear and
// his form let him, and the playbook room helps all.
Force forceOf(const Rules& rules, const Club& club, const Lineup& lineup, double time);

// Of a rested player at one post of a formation.
double worthAt(
    const Rules& rules, const Club& club, const Player& player, std::string_view formation, std::string_view post);
// How easily a player gets hurt, and how much a match takes out of him. 1 is usual.
double riskOf(const Rules& rules, const Club& club, const Player& player, double time);
double effortOf(const Rules& rules, const Club& club, const Player& player);

// As a match keeps it; without the plans.
Value describe(const Force& force);
Force readForce(const Value& kept);

}
