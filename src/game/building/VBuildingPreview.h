#pragma once

#include "game/building/Building.h"
#include "runtime/display/Quad.h"
#include "ui/Container.h"
#include "ui/Image.h"

namespace game {

// A building on its piece of the map, in a frame. A wide frame shows more of the land.
class VBuildingPreview : public Container {
public:
    // The picture that shows until the building's own is loaded.
    static Ref<Texture> placeholder();
    void setBuilding(const Ref<Building>& building); // not null
    void resize(double width, double height) override;

protected:
    void construct() override;

private:
    void showIcon(const Building& building); // the sign that belongs to some types of buildings
    void layOut();

    Ref<Building> _shown;
    Point _place; // the building's position on the map
    Ref<Quad> _window;
    Group* _land = nullptr;
    Container* _ground = nullptr;
    Image* _frame = nullptr;
    Group* _building = nullptr;
    Image* _picture = nullptr;
    Image* _icon = nullptr;
};

}
