#include "game/facebook/VFriendsList.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/facebook/VFriendItem.h"
#include "game/market/Auction.h"
#include "game/team/Team.h"
#include "ui/Button.h"

namespace game {

void VFriendsList::init()
{
    VPage::init();
    addFog();
    auto& theme = G::theme();
    title->setText(G::lang().t("fb.friends.title"));
    _teams = theme.createTableOf<VFriendItem>();
    // The titles of the columns invite, too.
    _teams->signalClick.listen(life(), [this] {
        if (_teams->selectedIndex() == 0 && _inviteButton->click)
            _inviteButton->click();
    });
    addChild(_teams);
    _inviteButton = theme.createButtonMain(G::lang().t("lib.fb.invite"), theme.texture("icon_friends"));
    _inviteButton->setW(Theme::buttonLargeW);
    addChild(_inviteButton);
}

void VFriendsList::setup(const Data& data)
{
    data.teams.applyTo(_friends);
    data.selectFn.applyTo(_teams->select);
    data.inviteFn.applyTo(_inviteButton->click);
    _teams->show(_friends);
}

void VFriendsList::layOut(Room inner)
{
    ui::place(*_inviteButton, inner.takeBottom(_inviteButton->h(), G::theme().gap), HorizontalAlign::Right);
    fill(*_teams, inner);
}

}
