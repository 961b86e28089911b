#pragma once

#include "gallery/Page.h"
#include "game/G.h"
#include "game/Theme.h"

// The game's own look: what its theme makes, and the small views that screens share, on pages to be looked at.
namespace looks {

using namespace game;
using gallery::Page;
using gallery::Sheet;

// Puts a page over the game, in the place of the former one, or opens one of the dialogs.
void show(const std::string& name);
extern const std::map<std::string, void (*)()> DIALOGS;
extern const std::map<std::string, void (*)()> SOCIAL;
// A pass that is played now, and the same one in a replay.
void watchMatch();
void watchReplay();
void watchLive();
void readSummary();
void findOpponent();
// One of the game's own screens, with the manager's club in it; false for an unknown name.
bool showScreen(const std::string& name);

}
