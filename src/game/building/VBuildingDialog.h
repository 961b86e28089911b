#pragma once

#include "game/building/Building.h"
#include "game/building/VBuildingCaracItem.h"
#include "game/market/Auction.h"
#include "game/view/VDialog.h"
#include "ui/Action.h"
#include "ui/IfGiven.h"

namespace game {

class VBuildingPreview;
class VBuildingTypeCarousel;

// A building with its figures, now and at the next level, and a button to build or to upgrade it.
class VBuildingDialog : public VDialog {
public:
    struct Data {
        // The team whose money is compared with the price.
        IfGiven<Ref<Team>> team {};
        IfGiven<Ref<Building>> building {};
        // Types of which the next level of the stadium allows one more building.
        IfGiven<std::vector<Ref<BuildingType>>> unlockedBuildings {};
        // Null hides the price and the button.
        IfGiven<Action> buildFn {};
    };

    void init() override;
    void setup(const Data& data);
    void update() override;
    void cleanup() override;

protected:
    void layOut(Room inner) override;

private:
    void showBuilding();
    void showPrice();

    Ref<Team> _team;
    Ref<Building> _shown;
    std::vector<Ref<BuildingType>> _unlocked;
    Action _buildFn;
    Handle _onMoney;

    Ref<VBuildingPreview> _preview;
    Ref<Text> _name;
    std::array<Ref<Text>, 2> _levels; // titles of the columns for this level and the next one
    Ref<ListOf<BuildingCarac>> _caracs;
    Ref<Text> _description;
    Ref<VBuildingTypeCarousel> _carousel;
    Ref<Container> _price;
    Ref<IconLabel> _cost;
    Ref<IconLabel> _duration;
    Ref<Button> _build;
};

}
