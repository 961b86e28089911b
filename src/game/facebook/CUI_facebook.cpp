#include "game/CMain.h"
#include "game/CUI.h"
#include "game/facebook/CFacebook.h"
#include "game/facebook/VFriendsList.h"
#include "game/market/Auction.h"
#include "game/team/CTeam.h"
#include "services/ExternalAPI.h"
#include "ui/Action.h"

namespace game {

static const auto& log() { return Log::using_<CUI>(); }

Action CUI::friendsFn()
{
    return game.external().facebook->withFriends ? Action([this] { return showFriends(); }) : nullptr;
}

Promise<> CUI::showFriends()
{
    log().info("showFriends");
    const auto page = getDialog<VFriendsList>();
    addBackFn("showFriends", [this] { showFriends(); });
    const auto shown = addView(page);
    const auto teams = co_await page->withLoading(cmain().cteam->getFriends());
    page->setup({
        .teams = teams,
        .selectFn = [this](const Ref<Team>& team) { showTeam(team); },
        .inviteFn = [this] { return cmain().cfacebook->invite(); },
    });
    co_await shown;
}

}
