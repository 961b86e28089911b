#include "edition/USCUI.h"

#include "core/Err.h"
#include "core/Log.h"
#include "core/Promises.h"
#include "edition/USCServer.h"
#include "edition/USCStrategy.h"
#include "edition/USCTeam.h"
#include "edition/VUSMatchSummary.h"
#include "edition/VUSMatchViewer.h"
#include "edition/VUSStrategy.h"
#include "edition/VUSStrategyEditor.h"
#include "edition/VUSStrategyTypeDialog.h"
#include "game/CMain.h"
#include "game/Theme.h"
#include "game/field/Field.h"
#include "game/field/FieldBall.h"
#include "game/field/FieldPlayer.h"
#include "game/field/FieldTeam.h"
#include "game/help/VHelpDialog.h"
#include "game/strategy/Strategy.h"
#include "game/team/Side.h"
#include "game/tutorial/CTutorial.h"

namespace edition {

static const auto& log() { return Log::using_<CUI>(); }

void USCUI::init()
{
    overrideView<VMatchViewer, VUSMatchViewer>();
    overrideView<VMatchSummary, VUSMatchSummary>();
    overrideView<VStrategyEditor, VUSStrategyEditor>();
    CUI::init();
}

Ref<USCStrategy> USCUI::formationsOf(const Ref<Team>& team) const
{
    return static_cast<USCStrategy*>(Side::of(cmain(), team).plans.get());
}

Promise<> USCUI::showStrategies(int tab, Ref<Team> team)
{
    log().info("showStrategies");
    auto& teams = static_cast<USCTeam&>(*cmain().cteam);
    const auto plans = formationsOf(team);
    const auto page = getDialog<VUSStrategy>();
    addBackFn("showStrategies", [=, this] { showStrategies(tab, team); });
    const auto shown = addView(page);
    const auto [club, formations]
        = co_await page->withLoading(all(Side::of(cmain(), team).teams->getMyTeam(), plans->getBaseStrategies()));
    page->setup({
        .tab = tab,
        .team = club,
        .strategies = formations,
        .postsPerBaseStrategy = plans->postsPerBaseStrategy,
        .swapPlayersFn =
            [this, &teams](const Ref<Player>& player1, const Ref<Player>& player2, const std::string& type) {
                cmain().ctutorial->next();
                teams.swapPlayersUS(static_cast<USPlayer*>(player1.get()), static_cast<USPlayer*>(player2.get()), type);
            },
        .advancedFn = [=, this] { return showStrategyAdvanced(nullptr, team); },
    });
    co_await shown;
    cmain().ctutorial->strategy(page);
}

// One of a kind that the player chooses.
Promise<Ref<Strategy>> USCUI::createStrategy(Ref<StrategyGroup> group, Ref<Team> team)
{
    const auto plans = formationsOf(team);
    const auto dialog = getDialog<VUSStrategyTypeDialog>();
    const Deferred<Ref<Strategy>> chosen;
    dialog->setup({ .selectFn = [=, this, asking = dialog.get()](const std::string& type) {
        chosen.resolve(plans->createUSStrategy(group, type));
        hideDialog(asking);
    } });
    showDialog(dialog, false);
    dialog->promise().after([chosen] { chosen.reject(Err::CANCELLED); });
    return chosen.promise();
}

Promise<> USCUI::showField(Ref<Field> field, Ref<Timeline> timeline, Ref<StatisticMatch> statistics)
{
    constexpr int NEXT_PHASE = -1;
    const auto shown = CUI::showField(field, timeline, statistics);
    static_cast<VUSMatchViewer&>(*peekDialog<VMatchViewer>()).selectStrategyFn = [this](const Ref<Strategy>& play) {
        static_cast<USCServer&>(*cmain().cserver).selectStrategy(play->strategyId, NEXT_PHASE).silent();
    };
    return shown;
}

// Nobody: the side finds somebody itself.
static void setTarget(Field& field, int place)
{
    const auto& players = field.teams.front()->players;
    const auto ball = field.balls.empty() ? make<FieldBall>(field) : field.balls.front();
    if (ball->player)
        ball->player->ball = nullptr;
    field.balls.clear();
    if (place == VUSStrategyEditor::AUTO)
        return;
    auto& passer = *players.at(VUSStrategyEditor::PASSER);
    const auto& receiver = *players.at(std::size_t(place));
    ball->t = 0;
    ball->x = passer.x;
    ball->y = passer.y;
    ball->dx = receiver.x - passer.x;
    ball->dy = receiver.y - passer.y;
    ball->player = &passer;
    passer.ball = ball;
    field.addBall(ball);
}

Promise<> USCUI::showStrategyEditor(Ref<Strategy> strategy, Ref<Team> team)
{
    const auto shown = CUI::showStrategyEditor(strategy, team);
    auto& page = static_cast<VUSStrategyEditor&>(*peekDialog<VStrategyEditor>());
    page.targetFn = [&page](int place) {
        setTarget(*page.field(), place);
        page.update();
    };
    return shown;
}

Promise<> USCUI::showHelpStrategy()
{
    log().info("showHelpStrategy");
    cmain().ctutorial->learn("helpStrategy");
    return VHelpDialog::show({
        .type = "strategy.title",
        .groups
        = std::vector<VHelpDialog::Group> {
            { "strategy.title",
                { "strategy.formation.title", "strategy.action.title", "strategy.type.offensive",
                    "strategy.type.defensive" } },
            { "strategy.type.settings",
                { "strategy.carac.quarter", "strategy.carac.phase", "strategy.carac.winning",
                    "strategy.carac.objectiveDistance", "strategy.carac.touchdownDistance", "strategy.carac.rythme",
                    "strategy.carac.passSpeed", "strategy.carac.passRisk", "strategy.carac.passDelay",
                    "strategy.carac.attackSpeedRisk", "strategy.carac.defenseSpeedRisk",
                    "strategy.carac.fieldGoalDistance", "strategy.carac.kickOnFourth" } },
        },
        .loadImages = false,
    });
}

}
