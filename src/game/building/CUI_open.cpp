/*
 * Gives the stadium an action that shows what its levels unlock, other buildings null.
 */
#include "game/CUI.h"
#include "game/building/Building.h"

namespace game {

Action CUI::openFn(const Building& building)
{
    if (building.isStadium())
        return [this] { return showBuildingUnlockDialog(); };
    return nullptr;
}

}
