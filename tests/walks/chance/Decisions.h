#pragma once

#include "Dice.h"
#include "game/CMain.h"

#include <string>

// What the game's screens ask of it, without the way through them: "do swap 3 5", where the numbers choose whom or what
// it is about, and "open shop".
namespace decisions {

std::string choose(Dice& dice);
// Decides about what the two numbers choose. Nothing happens if there is nothing to choose from.
void make(game::CMain& game, const std::string& name, std::size_t first, std::size_t second);

std::string chooseScreen(Dice& dice);
void open(game::CMain& game, const std::string& screen);

}
