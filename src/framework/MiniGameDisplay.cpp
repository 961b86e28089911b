#include "framework/MiniGameDisplay.h"

#include "framework/MiniGame.h"
#include "framework/MiniGameAssets.h"

namespace framework {

Promise<> MiniGameDisplay::stop() { return game.assets->purge(); }

}
