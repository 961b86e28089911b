/*
 * Builds a button that shows an amount beside an icon, with a badge at its left edge. watch() ties
 * the label to a team's signal, and the same type string picks both the icon and the field that is
 * read.
 */
#include "game/view/VHeaderCurrency.h"

#include "core/Lang.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/team/Team.h"

namespace game {

constexpr double WIDTH = 180;
constexpr int TEXT_DROP = 2; // moves the text down, because the font stands a little high
constexpr int BADGE_ROOM = 27;

VHeaderCurrency::VHeaderCurrency(std::string type, std::string color)
    : _type(std::move(type))
    , _color(std::move(color))
{
}

void VHeaderCurrency::construct()
{
    Button::construct();
    auto& theme = G::theme();
    spacing.setPadding(int(theme.gap));
    // Must follow setPadding(), which would overwrite the wider left side.
    spacing.paddingL = BADGE_ROOM;
    spacing.setGap(int(theme.gap));
    alignRight = true;
    offsetY = TEXT_DROP;
    // Cancels the text's shift for the icon.
    iconOffsetY = -TEXT_DROP;

    const auto look = make<ButtonBackgroundImage>(theme.insetTexture.texture);
    look->scale9Grid = theme.insetTexture.scale9Grid;
    addBackground(look);
    addIconImage(_type.empty() ? G::assets().emptyTexture : theme.texture("icon_" + _type));
    addLabel(theme.createText(theme.textSettingsWhite.aligned(HorizontalAlign::Right)));

    const double height = theme.insetTexture.texture->height();
    _badge = put(theme.createButtonAddCurrency(_color));
    _badge->setTouchable(false);
    _badge->centerPivot();
    _badge->setPosition(half(theme.gap), half(height));
    resize(WIDTH, height);
}

void VHeaderCurrency::watch(const Ref<Team>& team)
{
    // Captures a plain pointer, because a Ref held by a listener in the team's own signal would
    // keep the team alive.
    const auto show
        = [this, club = team.get()] { setTextLabel(club ? G::lang().number(club->get(_type).toNumber()) : ""); };
    _onTeam = team ? team->signalMoneyChanged.listen(life(), show) : Handle();
    // The signal tells only of later changes, so the present amount is shown here.
    show();
}

// Only the badge shows the state of the button.
void VHeaderCurrency::onStateChanged() { _badge->setState(state()); }

}
