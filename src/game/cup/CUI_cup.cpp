#include "game/Visit.h"
#include "game/cup/CHCup.h"
#include "game/cup/VHCup.h"
#include "game/team/Team.h"
#include "game/worldcup/CWorldCup.h"

// The page of a cup, also used for the world cup.
namespace game {

class CupVisit : public Visit<VHCup> {
public:
    using Visit::Visit;
    Promise<> open(Ref<Team> team);
};

Promise<> CupVisit::open(Ref<Team> team)
{
    auto& cups = *cmain.chcup;
    const auto cup = co_await enter(team && team->worldcup ? cmain.cworldcup->getWorldCup()
            : team                                         ? cups.loadHCup(team)
                                                           : cups.getMyHCup());
    page.setup({
        .hcup = cup,
        .teamFn = [&screens = ui](const Ref<Team>& club) { screens.showTeam(club); },
        .matchFn = [&screens = ui](const Ref<Match>& match) { screens.showMatchSummary(match); },
        .playerFn = [&screens = ui](const Ref<Player>& player) { screens.showPlayer(player); },
    });
    co_await arrived;
}

Promise<> CUI::showHCup(Ref<Team> team)
{
    log<CUI>().info("showHCup");
    addBackFn("showHCup", [=, this] { showHCup(team); });
    return make<CupVisit>(cmain())->open(team);
}

}
