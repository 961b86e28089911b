/*
 * Holds the map, the page background, the pages and the header, and switches between map and pages
 * by flipping the visibility of the first three together. resize() fits them to the given size,
 * with the pages starting below the header.
 */
#include "game/shell/VMain.h"

#include "framework/MiniGameDisplay.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/VBuildings.h"
#include "game/shell/VHeader.h"
#include "runtime/Numbers.h"

namespace game {

VMain::VMain()
    : map(add<VBuildings>())
    , background(add<Image>(G::theme().texture("dialog_background", "background")))
    , views(add<ViewStack>())
    , header(add<VHeader>())
{
    background.setBlend(Blend::None);
    showViews(false);
}

void VMain::showViews(bool show)
{
    map.setVisible(!show);
    background.setVisible(show);
    views.setVisible(show);
}

void VMain::resize(double width, double height)
{
    Container::resize(width, height);
    const Spacing& edge = G::display().spacing();
    map.resize(width, height);
    header.setW(width);
    background.scaleOutBounds(toUint(width), toUint(height));
    // A background wider than the view gets a negative offset and overhangs equally on both sides:
    // 1200 in a view of 1000 gives x = -100.
    background.setPosition(half(width - background.width()), half(height - background.height()));
    views.setPosition(edge.paddingL, header.h());
    views.resize(width - edge.paddingH(), height - header.h() - edge.paddingV());
}

}
