#pragma once

#include "game/Forward.h"

namespace edition {

using namespace game;

class USCMain;
class USCServer;
class USPlayer;

}
