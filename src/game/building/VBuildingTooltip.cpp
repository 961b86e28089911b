/*
 * Shows a bubble whose picture, arrow point, text and touch area all follow from one type string.
 * setup() stores the type if it is given and derives the look from it, and hitTest() reads it
 * again for each touch. The type outlives cleanup(), so a later setup() without one goes on with
 * the last.
 */
#include "game/building/VBuildingTooltip.h"

#include "game/C.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/Building.h"

namespace game {

constexpr Rectangle LABEL { 6, 8, 104, 26 };
// The point of each tooltip's arrow, and the area that accepts touches.
constexpr Point TEXT_TIP { 60, 55 }, COIN_TIP { 38, 75 };
constexpr Rectangle TEXT_AREA { 0, 0, 142, 41 }, COIN_AREA { 2, 3, 65, 76 };

void VBuildingTooltip::construct()
{
    Container::construct();
    _background = &add<Image>();
    _label = put(G::theme().createTextWhiteSmall()).get();
    _label->setPosition(LABEL.x, LABEL.y);
    _label->setSize(LABEL.width, LABEL.height);
}

void VBuildingTooltip::setup(const Data& data)
{
    data.type.applyTo(_type);
    const auto building = data.building.value();
    // Starts from white so that the colour of an earlier call doesn't stay.
    Color color = WHITE;
    data.textColor.applyTo(color);

    const auto& assets = G::assets();
    const auto atlas = building ? C::buildingAtlas(building->typeName(), building->skin()) : std::string();
    const auto own = assets.getAtlasTexture(atlas, "tooltip_" + _type);
    _background->setTexture(own ? own : assets.getAtlasTexture(C::buildingAtlas(), "tooltip_" + _type));
    _background->readjustSize();
    _label->setVisible(hasText());
    _label->setText(data.text.value());
    _label->setColor(color);
    const Point tip = hasText() ? TEXT_TIP : COIN_TIP;
    // The pivot puts the arrow's point at the tooltip's position: unscaled at (200, 100), a text
    // bubble has its top left corner at (140, 45).
    setPivot(tip.x, tip.y);
}

void VBuildingTooltip::cleanup()
{
    Container::cleanup();
    setColor(WHITE);
    _label->setVisible(false);
}

DisplayObject* VBuildingTooltip::hitTest(Point point)
{
    return (hasText() ? TEXT_AREA : COIN_AREA).contains(point) ? this : nullptr;
}

}
