/*
 * Keeps views of gear for use again: setupGears() adds views while there are too few, hides those
 * that it doesn't need, and arranges the row anew.
 */
#include "game/market/VGearsList.h"

#include "game/G.h"
#include "game/Theme.h"

namespace game {

void VGearsList::setupGears(const std::vector<Ref<Gear>>& gears)
{
    while (_gears.size() < gears.size())
        _gears.push_back(add<VGear>());
    // With 5 views and 3 pieces of gear, views 0 to 2 show and 3 and 4 hide.
    for (std::size_t i = 0; i < _gears.size(); ++i) {
        _gears[i]->setVisible(i < gears.size());
        if (i < gears.size())
            _gears[i]->setGear(gears[i]);
    }
    layOut();
}

void VGearsList::cleanup()
{
    Container::cleanup();
    setupGears({});
}

void VGearsList::setW(double w)
{
    Container::setW(w);
    layOut();
}

void VGearsList::layOut()
{
    LayoutHorizontal line(*this, G::theme().gap, "center");
    line.update();
    setH(line.childrenHeight());
}

}
