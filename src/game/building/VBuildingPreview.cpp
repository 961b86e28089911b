/*
 * Shows a building on the piece of ground where it stands on the map, cut off at a frame.
 * setBuilding() chooses the textures and the place, and layOut() then scales building and ground
 * by the same factor, also after each resize(). If the building's atlas isn't loaded yet, a
 * placeholder shows, and setBuilding() runs again once it is.
 */
#include "game/building/VBuildingPreview.h"

#include "core/StringUtils.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/VBuildingMapBackground.h"
#include "ui/Image.h"

#include <algorithm>

namespace game {

constexpr double PADDING = 2;
constexpr double GROUND_HEIGHT = 0.75; // part of the ground's width

Ref<Texture> VBuildingPreview::placeholder() { return G::assets().getAtlasTexture(C::buildingAtlas(), "empty"); }

void VBuildingPreview::construct()
{
    Container::construct();
    _land = &add<Group>();
    _ground = &_land->add<VBuildingMapBackground>();
    // It fades in with its dialog.
    _ground->setBlend(Blend::Normal);
    // The mask's size of 1 is provisional; layOut() fits it to the frame.
    _window = make<Quad>(1, 1);
    _window->setPosition(PADDING, PADDING);
    _land->setMask(_window);
    _frame = &add<Image>(G::theme().shadowTexture);
    _building = &add<Group>();
    _picture = &_building->add<Image>(placeholder());
    _icon = &_building->add<Image>(G::assets().emptyTexture);
    setTouchable(false);
    // Comes last, because it calls layOut(), which uses all the views made above.
    resize(_picture->width() + 2 * PADDING, _picture->height() + 2 * PADDING);
}

void VBuildingPreview::setBuilding(const Ref<Building>& shown)
{
    _shown = shown;
    const Building& building = *shown;
    const auto atlas = C::buildingAtlas(building.typeName(), int(building.skin()));
    const auto picture
        = G::assets().getAtlasTexture(atlas, building.typeName() + "_" + std::to_string(building.skin()));
    _picture->setTexture(picture ? picture : placeholder());
    _picture->readjustSize();
    // The picture's lower edge is the origin.
    _picture->setY(-_picture->height());
    const auto& places = C::BUILDING_POSITIONS;
    const auto place = std::size_t(building.position);
    // A position outside the table falls back to the first place. A negative one becomes a huge
    // number in the conversion and is caught by the same test.
    _place = places.at(place < places.size() ? place : 0);
    showIcon(building);
    layOut();
    // By the time the atlas arrives, another building may be shown, which the late result mustn't
    // replace.
    if (!G::assets().getAtlas(atlas))
        G::assets().loadAtlas(atlas).then(life(), [this, shown] {
            if (_shown == shown)
                setBuilding(shown);
        });
}

void VBuildingPreview::showIcon(const Building& building)
{
    const auto frames = C::BUILDING_ICONS_ANIMATIONS.find(building.typeName());
    const auto places = C::BUILDING_ICONS_POSITIONS.find(building.typeName());
    const auto skin = std::size_t(building.skin());
    // The icon needs both a frame and a place for this skin; otherwise it is hidden.
    _icon->setVisible(frames != C::BUILDING_ICONS_ANIMATIONS.end() && !frames->second.empty()
        && places != C::BUILDING_ICONS_POSITIONS.end() && skin <= places->second.size());
    if (!_icon->visible())
        return;
    // The first frame serves as a still picture. Its number is padded to four digits, so 7 gives
    // "0007".
    const auto name = "icon_" + building.typeName() + "_" + StringUtils::padNumber(frames->second.front(), 4);
    const auto texture = G::assets().getAtlasTexture(C::buildingAtlas(building.typeName(), int(skin)), name);
    _icon->setTexture(texture ? texture : G::assets().emptyTexture);
    _icon->readjustSize();
    _icon->centerPivot();
    // Skins count from 1, so skin 2 has its place at index 1.
    _icon->setX(places->second[skin - 1].x);
    // The table measures from the top of the picture, but the origin is its lower edge: with a
    // height of 150, a y of 30 becomes -120.
    _icon->setY(places->second[skin - 1].y - _picture->height());
}

void VBuildingPreview::resize(double width, double height)
{
    Container::resize(width, height);
    layOut();
}

// Scales the building so that its ground fits into the frame, and moves the land to match. Roofs may rise above the
// frame.
void VBuildingPreview::layOut()
{
    _frame->setSize(w(), h());
    _window->setSize(w() - 2 * PADDING, h() - 2 * PADDING);
    const double ground = _picture->width();
    // In a view of 154 by 154 the window is 150 by 150. A ground 300 wide counts as 225 high, so
    // the scale is the smaller of 0.5 and 0.67.
    const double scale = std::min(_window->width() / ground, _window->height() / (ground * GROUND_HEIGHT));
    const double middle = PADDING + half(_window->width());
    _building->setScale(scale);
    _building->setX(middle - half(ground * scale));
    _building->setY(h() - PADDING);
    _ground->setScale(scale);
    // Brings the place on the map under the middle of the building's lower edge. At scale 0.5 and
    // middle 77, a place at x = 800 puts the ground at 77 - 400 = -323.
    _ground->setX(middle - _place.x * scale);
    _ground->setY(h() - PADDING - _place.y * scale);
}

}
