#pragma once

#include "game/building/MapData.h"
#include "game/building/VBuildingActions.h"
#include "ui/FrameListener.h"
#include "ui/TouchListener.h"
#include "ui/ZoomManager.h"

namespace game {

class VBuildingMap;
class VBuildingsUI;

// The home screen of the game: a club's map to pan and zoom, with its buildings and slots.
class VBuildings : public Container {
public:
    void setup(const MapData& data);
    void resize(double width, double height) override;

    // Brings a point of the map to the middle of the view. A `zoom` of 0 keeps the present one.
    Promise<> centerAt(double x, double y, double zoom = 0, Millis duration = 0ms, Millis delay = 0ms);
    Point getCenter() const { return { _zoom->centerX(), _zoom->centerY() }; }
    // Returns how far a point of the map is from the middle of the view, in pixels of the map.
    double distanceFrom(double x, double y) const;
    // Stops the manager from panning and zooming the map, until unfreeze() is called, or setup() without `nextMatch`
    // while no building is being moved.
    void freeze() { _zoom->touchable = false; }
    void unfreeze() { _zoom->touchable = true; }
    // Sets whether the mouse wheel zooms, as it does at first.
    void setWheelEnabled(bool enabled) { _zoom->wheelEnabled = enabled; }

    // Returns whether the manager is moving a building to another slot.
    bool moves() const { return bool(_dragBuilding); }
    // Cancels the move: calls `dropFn` with null, and relies on it to call setup() with a null `dragBuilding`.
    void endMove() { _dropFn(nullptr); }

    bool home() const { return _home; } // the manager's own map
    const std::vector<Ref<Building>>& buildings() const { return _buildings; }
    // These return null if the building isn't on the map.
    VBuilding* getVBuilding(const Ref<Building>& building) const;
    VBuilding* getVBuildingAt(int position) const;
    VBuildingsUI& ui() const { return *_ui; }

    // Without `animation`, only updates the actions, which may be hidden.
    Promise<> showActions(const VBuildingActions::Data& data, bool animation = true);
    Promise<> hideActions();
    void enableActions();
    void disableActions();
    // Shows the advisor's text, with a button that calls `showFn` unless that is null.
    Promise<> showAdvice(const std::string& text, const Fn<void()>& showFn = {});
    Promise<> hideAdvice();

protected:
    void construct() override;

private:
    void enterFrame(double elapsed);
    void showBuildings();
    void showBuilding(const Ref<Building>& building);
    void sortBuildings();

    // Moves the map if the buttons or the gauges would cover the building.
    void uncover(const VBuilding& view);
    // Starts or ends the move of a building. With `keepsFrozen`, the end doesn't unfreeze the map.
    void updateDrag(bool keepsFrozen);
    void drag();
    bool isDragging() const;
    void scrollAtEdge(double seconds);
    void drop();
    void tap();
    VBuilding* buildingAt(Point point); // in coordinates of this view, not of the map

    VBuildingMap* _map = nullptr;
    VBuildingsUI* _ui = nullptr;
    Ref<ZoomManager> _zoom;
    Ref<TouchListener> _touch;
    Ref<FrameListener> _frames;
    double _waited = 0; // seconds since the animations were advanced

    std::vector<VBuilding*> _used; // views of all slots, from back to front
    std::vector<VBuilding*> _pool; // hidden views, to be reused
    std::map<int, Ref<Building>> _locked; // stand for the slots that the club doesn't own, by position
    VBuilding* _dragged = nullptr;
    Rectangle _draggedArea; // bounds relative to the building's position
    // Whether the current touch began while a building was being moved.
    bool _beganInMove = false;

    std::vector<Ref<Building>> _buildings;
    Ref<Team> _team;
    bool _home = false;
    Ref<Building> _dragBuilding;
    Fn<void(const Ref<Building>&)> _selectFn;
    Fn<void()> _clickFn;
    Fn<void(const Ref<Building>&)> _dropFn;
};

}
