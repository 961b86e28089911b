#pragma once

#include "game/view/VView.h"

namespace game {

// A screen in a frame, above the map and the pages.
class VDialog : public VView { };

}
