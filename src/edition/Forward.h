#pragma once

#include "game/Forward.h"

namespace edition {

using namespace game;

class USCField;
class USCMain;
class USCMatchRunner;
class USCServer;
class USCStatistics;
class USCStrategy;
class USCUI;
class USPlayer;
class USStatisticMatch;
class USStatisticPlayer;
class USStatisticTeam;
class USTheme;
class VUSMatchInfo;
class VUSMatchViewer;
class VUSStrategyEditor;
class VUSStrategyPreview;
class VUSStrategySelector;
class VUSStrategyTypeDialog;

}
