#include "core/Promises.h"
#include "game/Visit.h"
#include "game/building/CBuilding.h"
#include "game/finance/VFinance.h"
#include "game/finance/VSalariesPayed.h"
#include "game/team/CTeam.h"
#include "game/tutorial/CTutorial.h"

#include <cmath>

namespace game {

constexpr double SALARIES_DIALOG_W = 560, SALARIES_DIALOG_H = 440;

class FinanceVisit : public Visit<VFinance> {
public:
    using Visit::Visit;
    Promise<> open();

private:
    Promise<> saveChanges();
};

Promise<> FinanceVisit::open()
{
    const auto team = co_await enter(side.teams->getMyTeam());
    page.setup({
        .team = team,
        .sponsor = cmain.cbuilding->getFinanceBonus(),
        .selectPlayerFn = [&screens = ui](const Ref<Player>& player) { screens.showPlayer(player); },
        .saveFn = [teams = side.teams](double moral) { return teams->setSalaries(moral); },
    });
    page.confirmLeaveFn = on(&FinanceVisit::saveChanges);
    co_await arrived;
    cmain.ctutorial->finance(page);
}

Promise<> FinanceVisit::saveChanges()
{
    if (!page.chosenMoral() || !co_await wantsToSave())
        co_return;
    // Who still held the slider has moved it behind the question.
    if (const auto moral = page.chosenMoral())
        co_await page.withLoading(Promise<>(side.teams->setSalaries(*moral)));
}

Promise<> CUI::showFinances()
{
    log<CUI>().info("showFinances");
    addBackFn("showFinances", [this] { showFinances(); });
    return make<FinanceVisit>(cmain())->open();
}

Promise<> CUI::showSalariesPayed(double salaries, int days, double sponsor)
{
    log<CUI>().info("showSalariesPayed");
    co_await cmain().loadDeferred.promise();
    if (!root())
        co_return;
    co_await all(cmain().cteam->getMyTeam(), cmain().cbuilding->getBuildings());
    // A new offer waits for this, too, and opens above the bill. Otherwise it would replace the bill a moment later,
    // with "Buy" where "Ok" was.
    if (hasNewOffer())
        co_await loadCompetition().silent();
    // The bill would cover the choice of a play, for which a live match doesn't wait. A lesson would lie over the bill,
    // whose button would do nothing.
    while (isLiveMatchInFront() || cmain().ctutorial->isDisplayed())
        co_await (pageInFront() ? Promise<>(pageInFront()->promise()) : delay(1s));
    const auto dialog = getDialog<VSalariesPayed>();
    dialog->isModal = true;
    dialog->setup({
        .salaries = salaries,
        .days = days,
        .sponsor = std::isnan(sponsor) ? cmain().cbuilding->getFinanceBonus() : sponsor,
    });
    dialog->resize(SALARIES_DIALOG_W, SALARIES_DIALOG_H);
    co_await showDialog(dialog, false);
}

}
