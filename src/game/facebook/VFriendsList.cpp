/*
 * Builds the page of friends: a table of clubs, a button to invite, and a picture with a
 * description that fill whatever room the table leaves. init() creates the parts, setup() connects
 * the actions and fills the table, and layOut() then divides the page from the bottom up. It has
 * to run again after each change of the teams, because the height of the table's content decides
 * whether the picture fits.
 */
#include "game/facebook/VFriendsList.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/facebook/VFriendItem.h"
#include "game/market/Auction.h"
#include "game/team/Team.h"
#include "game/view/placeInside.h"
#include "ui/Button.h"

namespace game {

constexpr double PICTURE_HEIGHT = 90; // least height of the picture

void VFriendsList::init()
{
    VPage::init();
    title->setVisible(true);
    auto& theme = G::theme();
    title->setText(G::lang().t("fb.friends.title"));
    _picture = add<Image>(theme.texture("menu_training", "misc"));
    _description = put(theme.createTextWhite());
    _description->setText(G::lang().t("fb.friends.description"));
    _teams = theme.createTableOf<VFriendItem>();
    // The row of titles invites friends, too.
    _teams->signalClick.listen(life(), [this] {
        // Index 0 is the row of titles. Without an action for invitations, the tap does nothing.
        if (_teams->selectedIndex() == 0 && _inviteButton->click)
            _inviteButton->click();
    });
    addChild(_teams);
    _inviteButton = put(theme.createButtonMain(G::lang().t("lib.fb.invite"), theme.texture("icon_friends")));
    _inviteButton->setW(Theme::buttonLargeW);
    _inviteButton->enableSecureClick();
}

void VFriendsList::setup(const Data& data)
{
    data.selectFn.applyTo(_teams->select);
    data.inviteFn.applyTo(_inviteButton->click);
    _teams->show(data.teams.value());
    resize(w(), h()); // gives the picture the room below the list
}

void VFriendsList::layOut(Room inner)
{
    const double gap = G::theme().gap;
    ui::place(*_inviteButton, inner.takeBottom(_inviteButton->h(), gap), HorizontalAlign::Right);
    // The table gets the whole room, so a long list can use it; the next line then takes away just
    // what its rows need.
    fill(*_teams, inner);
    inner.takeTop(_teams->contentH(), gap);
    // With 400 of height, rows of 200, a gap of 10 and a description of 30, 190 is left and 130 is
    // needed, so both are shown. Rows of 280 leave 110, and both are hidden.
    const bool hasRoom = inner.height >= PICTURE_HEIGHT + gap + _description->height();
    _picture->setVisible(hasRoom);
    _description->setVisible(hasRoom);
    spread(*_description, inner.takeBottom(_description->height(), gap));
    placeInside(*_picture, inner, GROWN);
}

}
