#pragma once

#include "game/building/BuildingTile.h"
#include "ui/InfiniteContainerItemButton.h"
#include "ui/ListOf.h"

namespace game {

// A tile with the picture of a building type, how many of these buildings the club has, and how many it may have.
class VBuildingType : public RowOf<BuildingTile, InfiniteContainerItemButton> {
public:
    static constexpr double WIDTH = 187;
    static constexpr double HEIGHT = 150;
    static constexpr double GAP = 4; // between tiles

protected:
    void construct() override;
    void show(const Ref<BuildingTile>& tile) override;
    void updateIconPosition(Axes restrict = UPDATE_ALL) override;
    void updateTagPosition(Axes restrict = UPDATE_ALL) override;

private:
    void showPicture();

    Ref<BuildingTile> _tile;
    Image* _mark = nullptr; // shows BuildingTile::mark
};

}
