#pragma once

#include "gallery/Page.h"
#include "game/G.h"
#include "game/Theme.h"

// The game's own look: what its theme makes, and the small views that screens share, on pages to be looked at.
namespace looks {

using namespace game;
using gallery::Page;
using gallery::Sheet;

// Shows a page above the game in place of the former page, or opens one of the dialogs.
void show(const std::string& name);
extern const std::map<std::string, void (*)()> DIALOGS;
extern const std::map<std::string, void (*)()> SOCIAL;
// Open a pass in a running match, the same pass in a replay, a match that the server plays, and a summary.
void watchMatch();
void watchReplay();
void watchLive();
void readSummary();
void findOpponent();
// Opens one of the game's own screens with the manager's club. Returns false for an unknown name.
bool showScreen(const std::string& name);

}
