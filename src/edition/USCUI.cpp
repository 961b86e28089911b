#include "edition/USCUI.h"

#include "core/Log.h"
#include "edition/USCServer.h"
#include "edition/VUSMatchSummary.h"
#include "edition/VUSMatchViewer.h"
#include "edition/VUSStrategyEditor.h"
#include "game/CMain.h"
#include "game/Theme.h"
#include "game/field/Field.h"
#include "game/field/FieldBall.h"
#include "game/field/FieldPlayer.h"
#include "game/field/FieldTeam.h"
#include "game/help/VHelpDialog.h"
#include "game/strategy/Strategy.h"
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
    const auto help = getDialog<VHelpDialog>();
    help->setup({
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
        .summaryFn = [this] { return showHelp(); },
        .loadImages = false,
    });
    theme().dialogAutoSize(*help);
    return showDialog(help, false);
}

}
