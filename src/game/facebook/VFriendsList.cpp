#include "game/facebook/VFriendsList.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/facebook/VFriendItem.h"
#include "game/team/Team.h"

namespace game {

void VFriendsList::init()
{
    VPage::init();
    addFog();
    auto& theme = G::theme();
    title->setText(G::lang().t("fb.friends.title"));
    _teams = theme.createInfiniteList<VFriendItem>();
    _teams->signalClick.listen(life(), [this] { onSelect(); });
    addChild(_teams);
    _inviteButton = theme.createButtonMain(G::lang().t("lib.fb.invite"), theme.texture("icon_friends"));
    _inviteButton->setW(Theme::buttonLargeW);
    addChild(_inviteButton);
}

void VFriendsList::setup(const Data& data)
{
    data.teams.applyTo(_friends);
    data.selectFn.applyTo(_selectFn);
    data.inviteFn.applyTo(_inviteButton->click);
    _teams->setItems(insertHeader({ _friends.begin(), _friends.end() }));
}

// The titles of the columns invite, too.
void VFriendsList::onSelect()
{
    if (const auto chosen = _teams->selectedItem())
        _selectFn(static_cast<Team*>(chosen.get()));
    else if (_teams->selectedIndex() == 0 && _inviteButton->click)
        _inviteButton->click();
}

void VFriendsList::resize(double width, double height)
{
    VPage::resize(width, height);
    _inviteButton->setX(innerR() - _inviteButton->w());
    _inviteButton->setY(innerB() - _inviteButton->h());
    _teams->setX(innerL());
    _teams->setY(innerT());
    _teams->resize(innerW(), _inviteButton->y() - G::theme().gap - innerT());
}

}
