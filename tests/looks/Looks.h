#pragma once

#include "gallery/Page.h"
#include "game/G.h"
#include "game/Theme.h"

// Shows the game's screens, dialogs and small views with made-up contents, so that somebody can look at them.
namespace looks {

using namespace game;
using gallery::Page;
using gallery::Sheet;

// Opens the dialog, the screen or the page of samples with that name. Throws if there is none.
void show(const std::string& name);
// Functions that open dialogs, by the dialog's name.
extern const std::map<std::string, void (*)()> DIALOGS;
extern const std::map<std::string, void (*)()> SOCIAL;
void watchMatch(); // a pass, as if the match was running
void watchReplay(); // the same pass in a replay
void watchLive(); // a new match that the server plays
void readSummary(); // a finished match
void findOpponent();
void drawPlay(); // in the editor of other sports, which from then on also opens for the plays of this edition
// Opens a screen for the manager's own club. Returns false if no screen has that name.
bool showScreen(const std::string& name);

}
