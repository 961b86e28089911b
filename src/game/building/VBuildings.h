#pragma once

#include "game/building/MapData.h"
#include "game/building/VBuildingActions.h"
#include "ui/FrameListener.h"
#include "ui/TouchListener.h"
#include "ui/ZoomManager.h"

namespace game {

class VBuildingMap;
class VBuildingsUI;

// The club's grounds, the home screen of the game: a map to pan and zoom, with a building on every slot.
class VBuildings : public Container {
public:
    void setup(const MapData& data);
    void resize(double width, double height) override;

    // Brings a point of the map to the middle of the view; 0 keeps the zoom.
    Promise<> centerAt(double x, double y, double zoom = 0, Millis duration = 0ms, Millis delay = 0ms);
    Point getCenter() const { return { _zoom->centerX(), _zoom->centerY() }; }
    double distanceFrom(double x, double y) const;
    // Fingers don't move the map.
    void freeze() { _zoom->touchable = false; }
    void unfreeze() { _zoom->touchable = true; }

    // A building is to be dragged to another slot, or left where it is.
    bool moves() const { return bool(_dragBuilding); }
    void endMove() { _dropFn(nullptr); }

    bool home() const { return _home; } // the manager's own map
    const std::vector<Ref<Building>>& buildings() const { return _buildings; }
    // Null for what does not stand on the map.
    VBuilding* getVBuilding(const Ref<Building>& building) const;
    VBuilding* getVBuildingAt(int position) const;
    VBuildingsUI& ui() const { return *_ui; }

    Promise<> showActions(const VBuildingActions::Data& data, bool animation = true);
    Promise<> hideActions();
    void enableActions();
    void disableActions();
    Promise<> showAdvice(const std::string& text, const Fn<void()>& showFn = {});
    Promise<> hideAdvice();

protected:
    void construct() override;

private:
    void enterFrame(double elapsed);
    void showBuildings();
    void showBuilding(const Ref<Building>& building);
    void sortBuildings();

    void uncover(const VBuilding& view);
    void followDrag(bool keepsFrozen);
    void drag();
    bool isDragging() const;
    void scrollAtEdge(double seconds);
    void drop();
    void tap();
    VBuilding* buildingAt(Point point);

    VBuildingMap* _map = nullptr;
    VBuildingsUI* _ui = nullptr;
    Ref<ZoomManager> _zoom;
    Ref<TouchListener> _touch;
    Ref<FrameListener> _frames;
    double _waited = 0; // seconds since something moved by itself

    std::vector<VBuilding*> _used;
    std::vector<VBuilding*> _pool;
    VBuilding* _dragged = nullptr;
    Rectangle _draggedArea; // around its own place
    // The touch began while a building was to be moved.
    bool _moves = false;

    std::vector<Ref<Building>> _buildings;
    Ref<Team> _team;
    bool _home = false;
    Ref<Building> _dragBuilding;
    Fn<void(const Ref<Building>&)> _selectFn;
    Fn<void()> _clickFn;
    Fn<void(const Ref<Building>&)> _dropFn;
};

}
