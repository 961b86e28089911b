#include "game/market/VGearsList.h"

#include "game/G.h"
#include "game/Theme.h"
#include "game/market/VGear.h"

namespace game {

void VGearsList::setupGears(const std::vector<Ref<Gear>>& gears)
{
    while (children().size() < gears.size())
        add<VGear>();
    for (std::size_t i = 0; i < children().size(); ++i) {
        children()[i]->setVisible(i < gears.size());
        if (i < gears.size())
            static_cast<VGear&>(*children()[i]).setGear(gears[i]);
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
