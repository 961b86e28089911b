/*
 * Opens the page of a cup and keeps it current while it is shown. showHCup() registers the way
 * back and starts a CupVisit, whose open() loads the cup, fills the page and starts a check that
 * runs each minute.
 */
#include "game/Visit.h"
#include "game/cup/CHCup.h"
#include "game/cup/VHCup.h"
#include "game/team/Team.h"
#include "game/worldcup/CWorldCup.h"

#include <algorithm>

// The page of a cup, also used for the world cup.
namespace game {

constexpr auto PAGE = "showHCup";

class CupVisit : public Visit<VHCup> {
public:
    using Visit::Visit;
    Promise<> open(Ref<Team> team);

private:
    void updatePage() override;
    bool isOver() const;

    Ref<Team> _team; // team whose cup is shown; null for the manager's club
};

// Nobody can load a cup that is over, so its page closes.
void CupVisit::updatePage()
{
    if (!isOver())
        return page.update();
    // Removed first, so that going back doesn't lead to this page again.
    ui.removeBackFn(PAGE);
    ui.showLastView();
}

bool CupVisit::isOver() const
{
    // The manager's cup is over once loadHCup() has reset the cache. The cup of another club never
    // counts as over here, unless it is the world cup.
    return _team ? _team->worldcup && !cmain.cworldcup->worldcup : !cmain.chcup->hasCache();
}

Promise<> CupVisit::open(Ref<Team> team)
{
    _team = team;
    auto& cups = *cmain.chcup;
    const bool isOfNations = team && team->worldcup;
    const auto cup = co_await enter(isOfNations ? cmain.cworldcup->getWorldCup()
            : team                              ? cups.loadHCup(team)
                                                : cups.getMyHCup());
    // If another club has no cup, isOver() is false, and the page opens without one.
    if (!cup && isOver())
        co_return updatePage();
    page.setup({
        .hcup = cup,
        .teamFn = [&screens = ui](const Ref<Team>& club) { screens.showTeam(club); },
        .matchFn = [&screens = ui](const Ref<Match>& match) { screens.showMatchSummary(match); },
        .playerFn = [&screens = ui](const Ref<Player>& player) { screens.showPlayer(player); },
    });
    // Asks the server only while some match awaits its result.
    eachMinute([this, cup, area = isOfNations ? Area::WorldCup : Area::Cup] {
        if (cup && std::ranges::any_of(cup->matches, &Match::awaitsResult))
            cmain.creload->reload(area, side);
    });
    co_await arrived;
}

Promise<> CUI::showHCup(Ref<Team> team)
{
    log<CUI>().info("showHCup");
    addBackFn(PAGE, [=, this] { showHCup(team); });
    return make<CupVisit>(cmain())->open(team);
}

}
