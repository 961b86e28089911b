#pragma once

#include "game/Forward.h"

// Classes for American football. Most extend the class of the game that has the same name without "US": USCMain extends
// CMain, and VUSMatchInfo extends VMatchInfo.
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
