#pragma once

#include "edition/Forward.h"
#include "game/CUI.h"

namespace edition {

// Opens the edition's own screens in the place of the common ones.
class USCUI : public CUI {
public:
    using CUI::CUI;

    void init() override;
};

}
