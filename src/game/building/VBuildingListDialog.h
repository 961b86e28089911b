#pragma once

#include "game/building/BuildingTile.h"
#include "game/view/VDialog.h"
#include "ui/Given.h"

namespace game {

// What can be built on a plot. The manager may look at every type; those that can't stand there now are grey.
class VBuildingListDialog : public VDialog {
public:
    using BuildingTypes = std::vector<Ref<BuildingType>>;
    struct Data {
        Given<BuildingTypes> buildingTypes {};
        Given<BuildingTypes> availableBuildingTypes {};
        Given<int> stadiumLevel {};
        Given<Fn<void(const Ref<BuildingType>& type)>> selectFn {};
    };

    void init() override;
    void setup(const Data& data);

    // The tile of a type; null while it can't be seen.
    Container* getItem(const BuildingType& type) const;

protected:
    void layOut(Room inner) override;

private:
    BuildingTypes _buildingTypes;
    Fn<void(const Ref<BuildingType>&)> _selectFn;

    Ref<ListOf<BuildingTile, InfiniteTiledList>> _list;
    Ref<Text> _notice;
};

}
