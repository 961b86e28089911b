#pragma once

#include "game/Forward.h"

namespace edition {

using namespace game;

class USCField;
class USCMain;
class USCMatchRunner;
class USCServer;
class USCStatistics;
class USCUI;
class USPlayer;
class USStatisticMatch;
class USStatisticPlayer;
class USStatisticTeam;
class VUSMatchInfo;
class VUSMatchViewer;

}
