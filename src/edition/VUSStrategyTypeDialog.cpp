/*
 * Builds a dialog with two rows of tiles, offensive above defensive, with a tile for each default
 * strategy. init() splits the defaults by side, and addTypes() adds a row and returns its lower
 * edge, which places the second row and then sets the height of the dialog. A tapped tile passes
 * the type of its play to _selectFn, which must be set by then.
 */
#include "edition/VUSStrategyTypeDialog.h"

#include "core/JSONUtils.h"
#include "core/Lang.h"
#include "edition/VUSStrategyItem.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/strategy/Strategy.h"
#include "game/view/createLeft.h"

namespace edition {

constexpr double TILE = Theme::buttonMediumW;

void VUSStrategyTypeDialog::init()
{
    VDialog::init();
    title->setText(G::lang().t("strategy.type.title"));
    std::vector<Ref<Strategy>> offensive, defensive;
    for (const Value& standard : C::DEFAULT_STRATEGY()["strategies"].items()) {
        const auto play = JSONUtils::fromJSON(make<Strategy>(), standard);
        (play->offensive ? offensive : defensive).push_back(play);
    }
    const double gap = G::theme().gap;
    const double below = addTypes("strategy.type.offensive", offensive, innerT()) + 2 * gap;
    const double bottom = addTypes("strategy.type.defensive", defensive, below);
    // The longer row sets the width: 5 offensive and 3 defensive plays need 5 tiles.
    resize(innerL() + TILE * double(std::max(offensive.size(), defensive.size())) + settings.paddingL,
        bottom + settings.paddingT);
}

double VUSStrategyTypeDialog::addTypes(const char* titleKey, const std::vector<Ref<Strategy>>& standards, double top)
{
    const auto label = put(createLeft(G::theme().textSettingsWhite));
    label->setText(G::lang().t(titleKey));
    label->setPosition(innerL(), top);
    auto& tiles = add<ListOf<Strategy, InfiniteCarousel>>(InfiniteContainer::rowsOf<VUSStrategyItem>(), TILE);
    tiles.setPosition(innerL(), top + label->height() + G::theme().gap);
    tiles.show(standards);
    // Wide enough for all tiles, so the carousel has nothing to scroll.
    tiles.resize(TILE * double(standards.size()), TILE);
    // Clears the selection, so that the same type can be chosen again next time.
    tiles.select = [this, chosen = &tiles](const Ref<Strategy>& play) {
        _selectFn(play->type);
        chosen->setSelectedIndex(-1);
    };
    return tiles.y() + TILE;
}

}
