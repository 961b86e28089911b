#pragma once

#include "framework/Forward.h"

namespace game {

using namespace framework;

class CAssets;
class CController;
class CMain;
class CPolling;
class CPush;
class CServer;
class CSound;
class Theme;
class VTooltip;
class VTutorial;
class ZKMember;
struct C;
struct G;

}
