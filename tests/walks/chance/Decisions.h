#pragma once

#include "Dice.h"
#include "game/CMain.h"

#include <string>

// Decisions that a manager can make, without the way through the screens: "do swap 3 5", where the numbers choose whom
// or what the decision is about, and "open shop".
namespace decisions {

std::string choose(Dice& dice);
// Decides about what the two numbers choose. Nothing happens if there is nothing to choose from.
void make(game::CMain& game, const std::string& name, std::size_t first, std::size_t second);

std::string chooseScreen(Dice& dice);
void open(game::CMain& game, const std::string& screen);

}
