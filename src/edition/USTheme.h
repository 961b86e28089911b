#pragma once

#include "edition/Forward.h"
#include "game/Theme.h"

namespace edition {

class USTheme : public Theme {
public:
    using Theme::Theme;
};

}
