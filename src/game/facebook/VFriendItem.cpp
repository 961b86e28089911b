#include "game/facebook/VFriendItem.h"

#include "core/Lang.h"
#include "framework/facebook/VMiniGameFacebookPicture.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/team/Team.h"

namespace game {

constexpr double PICTURE_SCALE = 0.5;

void VFriendItem::construct()
{
    VTeamItem::construct();
    _picture = put(G::theme().createFacebookPicture());
    _picture->setScale(PICTURE_SCALE);
    _picture->setPosition(padding, half(h() - _picture->height()));
    _facebookName = addText(HorizontalAlign::Left);
    for (auto* column : each(_fans, _level, _ranking))
        column->setVisible(true);
    setHandCursor(true);
}

void VFriendItem::show(const Ref<Team>& shown)
{
    setTeam(shown);
    const auto person = team ? team->facebookFriend : nullptr;
    _picture->setVisible(bool(team));
    _picture->setFriend(person);
    _facebookName->setText(!team ? G::lang().t("lib.fb.invite") : person ? person->name : "");
}

void VFriendItem::setW(double w)
{
    VTeamItem::setW(w);
    const double left = _picture->x() + _picture->width() + spacing;
    const double width = half(columnX(0) - 2 * spacing - left);
    _facebookName->setX(left);
    _facebookName->setWidth(width);
    _name->setX(left + width + spacing);
    _name->setW(columnX(0) - spacing - _name->x());
    _fans->setX(columnX(0));
    _level->setX(columnX(1));
    _ranking->setX(columnX(2));
}

}
