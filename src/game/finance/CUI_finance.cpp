#include "core/Promises.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/finance/VFinance.h"
#include "game/finance/VSalariesPayed.h"
#include "game/team/CTeam.h"
#include "game/tutorial/CTutorial.h"

namespace game {

constexpr double SALARIES_DIALOG_W = 560, SALARIES_DIALOG_H = 440;

static const auto& log() { return Log::using_<CUI>(); }

Promise<> CUI::showFinances()
{
    log().info("showFinances");
    auto& cteam = *cmain().cteam;
    const auto page = getDialog<VFinance>();
    addBackFn("showFinances", [this] { showFinances(); });
    const auto shown = addView(page);
    const auto team = co_await page->withLoading(cteam.getMyTeam());
    page->setup({
        .team = team,
        .sponsor = cmain().cbuilding->getFinanceBonus(),
        .selectPlayerFn = [this](const Ref<Player>& player) { showPlayer(player); },
        .saveFn = [&cteam](double moral) { return cteam.setSalaries(moral); },
    });
    co_await shown;
    cmain().ctutorial->finance(page);
}

Promise<> CUI::showSalariesPayed(double salaries, int days)
{
    log().info("showSalariesPayed");
    co_await cmain().loadDeferred.promise();
    if (!root())
        co_return;
    co_await all(cmain().cteam->getMyTeam(), cmain().cbuilding->getBuildings());
    const auto dialog = getDialog<VSalariesPayed>();
    dialog->isModal = true;
    dialog->setup({ .salaries = salaries, .days = days, .sponsor = cmain().cbuilding->getFinanceBonus() });
    dialog->resize(SALARIES_DIALOG_W, SALARIES_DIALOG_H);
    co_await showDialog(dialog, false);
}

}
