/*
 * Plays the small animation that belongs to a building's type, at a point that depends on its
 * skin. setup() creates a clip when the type changes and otherwise reuses it, then starts or stops
 * it according to the building's activity. advanceTime() has to be called for the clip to move.
 */
#include "game/building/VBuildingActivity.h"

#include "core/MathUtils.h"
#include "core/StringUtils.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/building/Building.h"
#include "runtime/Tween.h"

namespace game {

// Each firework starts up to this many pixels aside.
constexpr int FIREWORKS_RANGE = 20;

std::vector<Ref<Texture>> VBuildingActivity::frames(
    const std::string& animation, const std::string& atlas, const std::string& name)
{
    std::vector<Ref<Texture>> frames;
    for (const int number : C::BUILDING_ICONS_ANIMATIONS[animation]) {
        // Numbers are padded to four digits, so 7 becomes "_0007".
        frames.push_back(G::assets().getAtlasTexture(atlas, name + "_" + StringUtils::addZeros(number, 4)));
        if (!frames.back())
            return {};
    }
    return frames;
}

void VBuildingActivity::setup(const Building& building)
{
    const auto& points = C::BUILDING_ICONS_POSITIONS[building.typeName()];
    const auto skin = std::size_t(building.skin());
    // Skins count from 1, so skin 2 uses points[1]. A skin beyond the list has no place for an
    // animation.
    if (skin > points.size())
        return;
    const bool isNew = building.typeName() != _type;
    if (isNew)
        createClip(building.typeName());
    if (!_clip)
        return;
    const Point point = points[skin - 1];
    const bool isStadium = building.isStadium();
    setPosition(point);
    // Inactive stadiums hide the animation; on other inactive buildings it stands still.
    setVisible(building.isActive() || !isStadium);
    if (!building.isActive())
        return _clip->stop();
    _clip->play();
    // A reused clip goes on from its current frame, so an update of the building causes no jump.
    if (isNew)
        _clip->setCurrentFrame(MathUtils::randomInt(0, int(_clip->frames().size()) - 1));
    // Each new place is reckoned from the fixed point, so the fireworks don't drift away over
    // time.
    if (isStadium)
        _clip->signalCompleted.listen(shown(), [this, point] {
            setX(point.x + MathUtils::randomInt(0, FIREWORKS_RANGE));
            setY(point.y + MathUtils::randomInt(0, FIREWORKS_RANGE));
        });
    delayedCall(shown(), Millis(building.activeRemainingTime()), [this, isStadium] {
        _clip->stop();
        setVisible(!isStadium);
    });
}

void VBuildingActivity::createClip(const std::string& type)
{
    removeChildren();
    _clip = nullptr;
    // Stored even if no frames are found, so setup() doesn't search again for the same type.
    _type = type;
    const bool isStadium = type == "stadium";
    const auto found = frames(type, isStadium ? "fireworks" : C::buildingAtlas(type), "icon_" + type);
    if (found.empty())
        return;
    _clip = put(make<FrameClip>(found));
    _clip->alignPivot();
    _clip->setBlend(isStadium ? Blend::Screen : Blend::Normal);
}

// The clip and its type are kept for the next setup().
void VBuildingActivity::cleanup()
{
    Container::cleanup();
    setVisible(false);
}

void VBuildingActivity::advanceTime(double seconds)
{
    if (_clip && visible())
        _clip->advanceTime(seconds);
}

}
