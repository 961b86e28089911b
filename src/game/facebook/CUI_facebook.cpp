/*
 * Opens the page of friends and connects it with the team and social controllers. showFriends()
 * registers the way back and starts a visit, which loads the clubs, fills the page and offers
 * invitations.
 */
#include "game/Visit.h"
#include "game/facebook/CFacebook.h"
#include "game/facebook/VFriendsList.h"
#include "game/team/CTeam.h"
#include "services/ExternalAPI.h"
#include "ui/Action.h"

namespace game {

Action CUI::friendsFn()
{
    // Null where the platform has no friends to show, so callers can test the action before they
    // offer it.
    return game.external().facebook->withFriends ? Action([this] { return showFriends(); }) : nullptr;
}

class FriendsVisit : public Visit<VFriendsList> {
public:
    using Visit::Visit;
    Promise<> open();

private:
    Promise<> invite();
};

Promise<> FriendsVisit::open()
{
    // The page is filled once the clubs have been loaded, since the awaited value is part of the
    // data.
    page.setup({
        .teams = co_await enter(cmain.cteam->getFriends()),
        .selectFn = [&screens = ui](const Ref<Team>& team) { screens.showTeam(team); },
        .inviteFn = on(&FriendsVisit::invite),
    });
    co_await arrived;
}

// Logs in and then invites friends. If the manager leaves the page during the login, nothing more is asked.
Promise<> FriendsVisit::invite()
{
    co_await cmain.cfacebook->checkIsConnected();
    co_await cmain.cfacebook->invite();
}

Promise<> CUI::showFriends()
{
    log<CUI>().info("showFriends");
    addBackFn("showFriends", [this] { showFriends(); });
    return make<FriendsVisit>(cmain())->open();
}

}
