#pragma once

#include "Dice.h"
#include "game/CMain.h"

#include <string>

// What a manager can do, as calls to the game instead of touches on its screens. Two commands of Player do this: "do
// swap 3 5", where the numbers choose which players to swap, and "open shop".
namespace decisions {

// Returns a random command "do ...".
std::string choose(Dice& dice);
// Makes the decision of that name. The two numbers choose what it is about. Does nothing if there is nothing to choose.
void make(game::CMain& game, const std::string& name, std::size_t first, std::size_t second);

// Returns a random command "open ...".
std::string chooseScreen(Dice& dice);
void open(game::CMain& game, const std::string& screen);

}
