#pragma once

#include "framework/Forward.h"

namespace game {

using namespace framework;

class CController;
class CMain;
class CPolling;
class CServer;
class Theme;
class ZKMember;
struct C;
struct G;

}
