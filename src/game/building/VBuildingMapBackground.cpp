/*
 * Puts the ground together from a left and a right half and, if their atlas is there, from extra
 * pieces at the lower and right edges. The extra pieces are added first, so the halves cover them
 * where they overlap.
 */
#include "game/building/VBuildingMapBackground.h"

#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "ui/Image.h"

#include <numbers>

namespace game {

// Size of the map with all its pieces, and width of the map without the pieces at its edges.
constexpr Point SIZE { 2190, 1232 };
constexpr double MIDDLE = 960, SMALL_WIDTH = 1920;

void VBuildingMapBackground::construct()
{
    Container::construct();
    setBlend(Blend::None);
    const auto& assets = G::assets();
    constexpr auto EXTRA = "buildings_background_extra";
    const bool extra = bool(assets.getAtlas(EXTRA));
    const auto addPiece = [this](const Ref<Texture>& texture, double x, double y) {
        auto& piece = add<Image>(texture);
        piece.setPosition(x, y);
        return &piece;
    };
    if (extra) {
        for (const auto& [name, x] : { std::pair("bottom_left", 0.0), { "bottom_middle", MIDDLE } }) {
            const auto texture = G::theme().texture(name, EXTRA);
            // Aligns the piece with the lower edge: a texture 152 high starts at 1232 - 152 =
            // 1080.
            addPiece(texture, x, SIZE.y - texture->height());
        }
        const auto corner = G::theme().texture("bottom_right", EXTRA);
        addPiece(corner, SIZE.x - corner->width(), SIZE.y - corner->height());
        // The quarter turn about the upper left corner makes the piece reach leftwards from the
        // right edge, by the height of its texture.
        addPiece(G::theme().texture("top_right", EXTRA), SIZE.x, 0)->setRotation(std::numbers::pi / 2);
    }
    addPiece(assets.getTexture("buildings_background_left"), 0, 0);
    const auto right = assets.getTexture("buildings_background_right");
    // Without extra pieces, the right half ends at the edge of the small map: if it is 1000 wide,
    // it starts at 920.
    addPiece(right, extra ? MIDDLE : SMALL_WIDTH - right->width(), 0);
}

}
