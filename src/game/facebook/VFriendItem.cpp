/*
 * Draws a friend's row: picture, the friend's own name, the club's name and three columns of
 * figures. The same class draws the row of titles, which has no team; there the picture is hidden
 * and the friend's name gives way to the text that invites.
 */
#include "game/facebook/VFriendItem.h"

#include "core/Lang.h"
#include "framework/facebook/VMiniGameFacebookPicture.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/team/Team.h"

namespace game {

constexpr double PICTURE_SCALE = 0.5;
constexpr Column<Team> COLUMNS[] { VTeamItem::fans(120), VTeamItem::level(120), VTeamItem::ranking(120) };

void VFriendItem::construct()
{
    VTeamItem::construct();
    _picture = put(G::theme().createFacebookPicture());
    _picture->setScale(PICTURE_SCALE);
    _picture->setPosition(padding, half(h() - _picture->height()));
    _facebookName = addText(HorizontalAlign::Left);
    addColumns(COLUMNS);
    setHandCursor(true);
}

void VFriendItem::show(const Ref<Team>& shown)
{
    // Comes first, because the lines below and update() go by `team`.
    setTeam(shown);
    showColumns(COLUMNS, shown);
    const auto person = team ? team->facebookFriend : nullptr;
    _picture->setVisible(bool(team));
    _picture->setFriend(person);
    _facebookName->setText(!team ? G::lang().t("lib.fb.invite") : person ? person->name : "");
}

void VFriendItem::setW(double w)
{
    VTeamItem::setW(w);
    const double left = _picture->x() + _picture->width() + spacing;
    // The two names share the room before the first column equally. With the picture's side ending
    // at 100, the column at 420 and a spacing of 10, each gets (420 - 20 - 100) / 2 = 150, and the
    // club's name starts at 260.
    const double width = half(columnX(0) - 2 * spacing - left);
    _facebookName->setX(left);
    _facebookName->setWidth(width);
    _name->setX(left + width + spacing);
    _name->setW(columnX(0) - spacing - _name->x());
}

}
