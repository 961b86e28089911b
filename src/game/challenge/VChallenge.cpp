/*
 * Shows an opponent as a bubble with name and ranking, whose tip lies on the origin of the marker.
 * The marker listens to the challenge and to its team separately, because a replacement puts
 * another team into the same challenge. Both signals lead to update(), which also moves the second
 * listener to the present team.
 */
#include "game/challenge/VChallenge.h"

#include "core/Lang.h"
#include "core/StringUtils.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/challenge/Challenge.h"
#include "game/team/Team.h"
#include "runtime/text/Characters.h"
#include "ui/Image.h"

namespace game {

constexpr double PICTURE_SCALE = 1.5;
// The tip of the bubble and the room for its text, in the picture.
constexpr Point TIP { 60, 55 };
constexpr Rectangle LABEL { 6, 13, 104, 16 };
constexpr Rectangle TOUCH_AREA { -48, -40, 96, 80 };
constexpr std::size_t NAME_LENGTH = 10;

void VChallenge::construct()
{
    Container::construct();
    setHandCursor(true);
    auto& picture = add<Image>(G::assets().getAtlasTexture(C::buildingAtlas(), "tooltip_text"));
    picture.setScale(PICTURE_SCALE);
    // Puts the tip on the origin: 60 and 55 in the picture, scaled by 1.5, give a shift of -90 and
    // -82.5.
    picture.setPosition(-TIP.x * PICTURE_SCALE, -TIP.y * PICTURE_SCALE);
    _label = put(G::theme().createTextWhite()).get();
    // The room for the text is measured in the unscaled picture, so it is scaled and shifted
    // likewise: x = -90 + 6 * 1.5 = -81.
    _label->setX(picture.x() + LABEL.x * PICTURE_SCALE);
    _label->setY(picture.y() + LABEL.y * PICTURE_SCALE);
    _label->setSize(LABEL.width * PICTURE_SCALE, LABEL.height * PICTURE_SCALE);
}

void VChallenge::setup(Ref<Challenge> challenge)
{
    _challenge = std::move(challenge);
    _onChallenge = _challenge->signalUpdated.listen(life(), [this] { update(); });
    update();
}

// The team changes when the opponent is replaced.
void VChallenge::update()
{
    const auto& team = _challenge->team;
    _onTeam = team ? team->signalUpdated.listen(life(), [this] { update(); }) : Handle();
    if (!team)
        return;
    _label->setText(
        isolated(StringUtils::truncate(team->name(), NAME_LENGTH)) + " (#" + G::lang().number(team->ranking) + ")");
    _label->setColor(team->color());
}

DisplayObject* VChallenge::hitTest(Point point)
{
    if (!visible() || !touchable())
        return nullptr;
    // The marker answers for its children, so a touch on the text counts as one on the marker. The
    // area reaches 48 sideways and 40 up and down from the tip, so a touch at 40, 30 counts too.
    return TOUCH_AREA.contains(point) || Container::hitTest(point) ? this : nullptr;
}

}
