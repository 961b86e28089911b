#pragma once

#include "game/building/BuildingTile.h"
#include "game/view/VDialog.h"
#include "ui/IfGiven.h"

namespace game {

// A list of building types for a free slot. Types that can't be built there now are grey, but can be opened, too.
class VBuildingListDialog : public VDialog {
public:
    using BuildingTypes = std::vector<Ref<BuildingType>>;
    struct Data {
        IfGiven<BuildingTypes> buildingTypes {};
        IfGiven<BuildingTypes> availableBuildingTypes {}; // left out, no type is available
        IfGiven<int> stadiumLevel {}; // left out, it is 0
        IfGiven<Fn<void(const Ref<BuildingType>& type)>> selectFn {}; // also called for grey types
    };

    using VDialog::shown;

    void init() override;
    void setup(const Data& data);

    // Returns the tile of a type; null while it is scrolled out of sight.
    Container* getItem(const BuildingType& type) const;

protected:
    void layOut(Room inner) override;

private:
    BuildingTypes _buildingTypes;
    Fn<void(const Ref<BuildingType>&)> _selectFn;

    Ref<ListOf<BuildingTile, InfiniteTiledList>> _list;
    Ref<Text> _notice; // shown when no type is available
};

}
