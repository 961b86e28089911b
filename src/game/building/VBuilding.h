#pragma once

#include "core/Promise.h"
#include "game/Forward.h"
#include "runtime/display/FrameClip.h"
#include "ui/IfGiven.h"
#include "ui/ProgressBar.h"
#include "ui/animations/CycledAnimation.h"

namespace game {

class VBuildingActivity;
class VBuildingTooltip;

// A slot of the map with its building. Its position is the middle of the picture's lower edge.
class VBuilding : public Container {
public:
    struct Data {
        IfGiven<Ref<Building>> building {};
        IfGiven<Ref<Team>> team {}; // whose map it is
        IfGiven<bool> home {}; // whether it is the manager's own map, which shows tooltips
        IfGiven<double> x {};
        IfGiven<double> y {};
    };
    // Call cleanup() before, if the view has shown another building.
    void setup(const Data& data);
    void cleanup() override;
    // Advances the animations. While paused, only the remaining time is updated.
    void enterFrame(double seconds, bool paused);
    // Arranges all parts around a picture of this size.
    void resize(double width, double height) override;

    const Ref<Building>& building() const { return _building; }
    // Height of the middle of the covered ground above the picture's lower edge.
    double groundMiddle() const;
    // Returns null without a tooltip. While the building is selected, the tooltip is hidden.
    DisplayObject* tooltip() const;

    // Only the ground and the tooltip accept touches, even after setTouchable(false).
    DisplayObject* hitTest(Point point) override;
    // Includes only the picture.
    Rectangle boundsThrough(const Matrix& matrix) const override;

protected:
    void construct() override;

private:
    void update();
    void show();
    void showPicture();
    void setPicture(const std::string& atlas, const std::string& name);
    void showSite();
    void loadPicture(const std::string& atlas);

    void showTooltip();

    void select(bool selected, bool bounce);
    void showLoot(unsigned amount); // lets the collected money rise and fade
    void updateBar();

    Container* _scaled = nullptr; // grows for a moment when the building is selected
    Image* _siteBack = nullptr;
    Image* _picture = nullptr;
    VBuildingActivity* _activity = nullptr;
    Image* _siteFront = nullptr;
    Ref<FrameClip> _crane;
    Text* _name = nullptr;
    Text* _level = nullptr;
    Ref<ProgressBar> _bar; // progress of a construction, or of loading the picture
    VBuildingTooltip* _tooltip = nullptr;
    Text* _loot = nullptr;
    Ref<CycledAnimationColor> _glow;

    Ref<Building> _building;
    Ref<Team> _team;
    bool _home = false;
    bool _selected = false;
    Handle _onIdle; // refreshes the tooltip when the building's activity ends
    bool _hasTip = false; // also true while the selection hides the tooltip
    std::optional<Promise<>> _loading;
    double _untilBar = 0; // seconds until the bar is updated
};

}
