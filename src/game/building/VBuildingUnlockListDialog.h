#pragma once

#include "game/building/VBuildingUnlockListItem.h"
#include "game/view/VDialog.h"
#include "ui/IfGiven.h"

namespace game {

// What each level of the stadium allows to build.
class VBuildingUnlockListDialog : public VDialog {
public:
    struct Data {
        // For each stadium level from 0, which isn't shown: the types of which it allows one more building.
        IfGiven<std::vector<std::vector<Ref<BuildingType>>>> list {};
        IfGiven<Ref<BuildingType>> stadium {};
        IfGiven<int> stadiumLevel {}; // of the manager's club, from 1
        IfGiven<Fn<void(const Ref<BuildingType>& type)>> selectFn {};
    };

    void init() override;
    void setup(const Data& data);
    void cleanup() override;

protected:
    void layOut(Room inner) override;

private:
    void centerList();

    int _stadiumLevel = 0;
    Ref<ListOf<BuildingUnlock>> _list;
    bool _centered = false; // whether the list was centred after the first layout
};

}
