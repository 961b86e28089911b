#pragma once

#include "game/building/BuildingType.h"
#include "ui/InfiniteContainer.h"
#include "ui/Text.h"

namespace game {

// A level of the stadium, and the types of buildings of which it allows one more.
class VBuildingUnlockListItem : public InfiniteContainerItem {
public:
    struct Item : Object {
        int level = 0;
        InfiniteContainer::Items items;
        Fn<void(const Ref<BuildingType>& type)> selectFn;
    };

    void setData(Ref<Object> item) override;
    void setW(double w) override;

protected:
    void construct() override;

private:
    Ref<Item> _item;
    Ref<Text> _title;
    InfiniteCarousel* _carousel = nullptr;
};

}
