/*
 * Sends icons flying across the screen when money, premium currency or heals change. The three
 * specific methods choose the start, the target and the number of icons, and playAnimationFly()
 * hands them to one shared overlay. Without a main view they do nothing.
 */
#include "framework/view/VMiniGameDisplayRoot.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/Theme.h"
#include "game/building/CBuilding.h"
#include "game/building/VBuilding.h"
#include "game/building/VBuildings.h"
#include "game/building/VBuildingsCurrency.h"
#include "game/building/VBuildingsUI.h"
#include "game/shell/VHeader.h"
#include "game/shell/VMain.h"
#include "game/view/VFlyAnimationOverlay.h"
#include "game/view/VHeaderCurrency.h"

namespace game {

// Upper limit of icons in one flight, so a gain of 40 shows 5 and a gain of 3 shows 3.
constexpr unsigned MOST = 5;

// The cast is unchecked, so the theme passed in must be a game Theme.
static Ref<Texture> icon(MiniGameTheme& theme, const char* name) { return static_cast<Theme&>(theme).texture(name); }

void CUI::playAnimationFly(
    const Ref<Texture>& texture, const Ref<DisplayObject>& from, const Ref<DisplayObject>& to, unsigned quantity)
{
    if (!root())
        return;
    // Created at the first flight and reused for later ones. It lies in the modal layer of the
    // root, which is why a root is needed first.
    if (!_overlay)
        _overlay = &root()->layerModal.add<VFlyAnimationOverlay>();
    _overlay->playAnimationFly(texture, from, to, quantity);
}

void CUI::playMoneyFly(const Ref<Building>& from, unsigned quantity)
{
    // The building's view is looked up in the map, which belongs to the main view.
    if (main)
        playMoneyFly(Ref<DisplayObject>(main->map.getVBuilding(from)), quantity);
}

void CUI::playMoneyFly(const Ref<DisplayObject>& from, unsigned quantity)
{
    if (!main)
        return;
    // The same currency has a counter in the full header and another in the map's controls. The
    // icons fly to the header's one if the header is full, and to the map's otherwise.
    const Button& counter = main->header.full() ? static_cast<Button&>(main->header.money()) : main->map.ui().money();
    playAnimationFly(icon(theme(), "icon_money"), from, counter.icon(), std::min(quantity, MOST));
}

void CUI::playPremiumFly()
{
    if (!main)
        return;
    const Button& counter
        = main->header.full() ? static_cast<Button&>(main->header.premium()) : main->map.ui().premium();
    playAnimationFly(icon(theme(), "icon_premium"), main, counter.icon(), MOST);
}

// Heals fly to the infirmary if the map shows one.
void CUI::playHealFly(unsigned quantity)
{
    if (!main)
        return;
    const auto infirmaries = cmain().cbuilding->getBuildingsPerType("infirmary");
    // The map's money counter is the fallback when the map is hidden or the club has no infirmary.
    Ref<DisplayObject> to = main->map.ui().money().icon();
    if (main->map.visible() && !infirmaries.empty())
        to = main->map.getVBuilding(infirmaries.front());
    playAnimationFly(icon(theme(), "icon_heals"), main, to, std::min(quantity, MOST));
}

}
