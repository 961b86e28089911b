/*
 * Fills a reusable tile with the name, count, mark and picture of a building type. show() stores
 * the tile before it calls showPicture(), which reads it again when the picture's atlas has
 * loaded. Until then the placeholder stands in.
 */
#include "game/building/VBuildingType.h"

#include "game/C.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/VBuildingPreview.h"
#include "runtime/gpu/Filter.h"
#include "ui/ButtonSettings.h"

namespace game {

constexpr double PICTURE_WIDTH = 150, PICTURE_BOTTOM = 120;
constexpr int LABEL_BELOW_CENTER = 50;
constexpr double TAG_INSET = 5;
constexpr double PALE = 0.4;

void VBuildingType::construct()
{
    InfiniteContainerItemButton::construct();
    ButtonSettings settings = G::theme().buttonSettings;
    settings.iconInLayout = false;
    settings.offsetY = LABEL_BELOW_CENTER;
    applySettings(settings, " ", VBuildingPreview::placeholder());
    addTag(G::theme().createIconLabelBlackSmall(nullptr));
    _mark = &add<Image>(nullptr);
    _mark->setPosition(spacing.paddingL + TAG_INSET, spacing.paddingT + TAG_INSET);
    resize(WIDTH, HEIGHT);
}

void VBuildingType::show(const Ref<BuildingTile>& tile)
{
    _tile = tile;
    const BuildingType& type = *tile->buildingType;
    // Zero means "not given" for both numbers: with a type that has 2 buildings and 5 entries in
    // `max`, the tag reads "2/5".
    const int number = tile->number ? tile->number : type.number;
    const int allowed = tile->stadiumLevel ? type.maxInstances(tile->stadiumLevel) : int(type.max.size());
    setTextLabel(type.name());
    setTextTag(std::to_string(number) + "/" + std::to_string(allowed));
    static const auto grey
        = make<ColorFilter>(ColorMatrix().adjustSaturation(-1).adjustBrightness(-0.3).addWhite(PALE));
    icon()->setFilter(tile->available ? nullptr : grey);
    _mark->setTexture(tile->mark.empty() ? nullptr : G::theme().texture(tile->mark));
    _mark->readjustSize();
    showPicture();
}

void VBuildingType::showPicture()
{
    const auto& type = _tile->buildingType->type;
    const auto atlas = C::buildingAtlas(type, 1);
    const auto texture = G::assets().getAtlasTexture(atlas, type + "_1");
    setIconTexture(texture ? texture : VBuildingPreview::placeholder());
    // Every picture gets the same width, so one of 300 pixels is scaled by 0.5. The position
    // depends on the scaled size and must be updated afterwards.
    icon()->setScale(PICTURE_WIDTH / iconTexture()->width());
    updateIconPosition();
    // The callback reads `_tile` afresh, so a view that was given another tile in the meantime
    // draws the picture of that one.
    if (!G::assets().getAtlas(atlas))
        G::assets().loadAtlas(atlas).then(life(), [this] { showPicture(); });
}

void VBuildingType::updateIconPosition(Axes)
{
    icon()->setX(half(w() - icon()->width()));
    // Pictures stand on a common bottom line. One that is 200 high starts 80 above the padding and
    // so rises out of the tile.
    icon()->setY(spacing.paddingT + PICTURE_BOTTOM - icon()->height());
}

void VBuildingType::updateTagPosition(Axes)
{
    tag()->setX(w() - spacing.paddingR - TAG_INSET - tag()->w());
    tag()->setY(spacing.paddingT + TAG_INSET);
}

}
