/*
 * Hands out parts of the game that connected last, by way of the one reference that setGame()
 * keeps in the shared storage of the program. The accessors all go through game(), so they follow
 * at once when another game connects.
 */
#include "game/G.h"

#include "core/Program.h"
#include "framework/MiniGameDisplay.h"
#include "game/CAssets.h"
#include "game/CMain.h"
#include "game/CMember.h"
#include "game/Theme.h"
#include "game/ZKMember.h"
#include "game/team/CTeam.h"
#include "ui/Image.h"

namespace game {

// Holds the last connected game until the next one connects, or the program ends.
struct Running {
    Ref<CMain> root;
};

CMain& G::game() { return *Program::current().shared<Running>().root; }
void G::setGame(CMain& root) { Program::current().shared<Running>().root = &root; }

// The casts here and in theme() are static and check nothing: the game has to hold a ZKMember and
// a Theme.
ZKMember& G::member() { return static_cast<ZKMember&>(*game().member->me); }
const Lang& G::lang() { return game().lang; }
Theme& G::theme() { return static_cast<Theme&>(game().theme()); }
CAssets& G::assets() { return *game().cassets; }
MiniGameDisplay& G::display() { return *game().display; }
Ref<Player> G::createPlayer() { return game().cteam->createPlayer(); }

}
