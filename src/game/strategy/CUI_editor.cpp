#include "core/Log.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/field/CField.h"
#include "game/field/CTimeline.h"
#include "game/field/Field.h"
#include "game/strategy/CStrategy.h"
#include "game/strategy/VStrategyEditor.h"
#include "game/team/Side.h"
#include "game/team/Team.h"
#include "game/tutorial/CTutorial.h"

#include <ranges>

// Where the player draws his plays.
namespace game {

constexpr Millis BEFORE_TEST = 400ms, AFTER_TEST = 1s;

static const auto& log() { return Log::using_<CUI>(); }

Promise<> CUI::showStrategyEditor(Ref<Strategy> strategy, Ref<Team> team)
{
    log().info("showStrategyEditor");
    auto& drawing = *cmain().cfield;
    const auto plans = Side::of(cmain(), team).plans;
    const auto page = getDialog<VStrategyEditor>();
    const auto field = make<Field>();
    field->init();
    field->fromStrategy(strategy);
    const auto copy = strategy->clone();
    std::vector<Ref<StrategyGroup>> editable;
    std::ranges::copy_if(plans->groups, std::back_inserter(editable), [](const auto& plan) { return plan->editable; });
    page->setup({
        .strategy = copy,
        .strategyGroups = editable,
        .field = field,
        .testFn = [=, this, shown = page.get()] { testStrategy(shown, copy, field, plans).silent(); },
        .saveFn = [=, this, shown = page.get()] { return saveStrategy(shown, copy, field, strategy, plans); },
        .helpFn = [this] { return showHelpStrategy(); },
    });
    drawing.enableStrategyEditor(page->vfield());
    addBackFn("showStrategyEditor", [=, this] { showStrategyEditor(strategy, team); });
    const auto shown = addView(page);
    untilLeft(*page)->atEnd([&drawing] { drawing.killStrategyEditor(); });
    cmain().ctutorial->strategyEditor(*page);
    return shown;
}

Promise<> CUI::saveStrategy(
    Ref<VStrategyEditor> page, Ref<Strategy> copy, Ref<Field> field, Ref<Strategy> strategy, Ref<CStrategy> plans)
{
    copy->fromField(*field);
    const auto saved = plans->saveStrategy(copy).then(life(), [=] { copy->clone(strategy); });
    co_await page->withLoading(saved, 0ms);
    backToLastView();
}

// Shows how it may go, and then the drawing again.
Promise<> CUI::testStrategy(Ref<VStrategyEditor> page, Ref<Strategy> copy, Ref<Field> field, Ref<CStrategy> plans)
{
    copy->fromField(*field);
    const MatchPhase phase(co_await page->withLoading(plans->test(copy), 0ms));
    auto& drawing = *cmain().cfield;
    drawing.killStrategyEditor();
    const auto test = make<Field>(Field::MODE_TEST);
    test->init();
    const auto playing = CTimeline::createPhaseTimeline(test, phase);
    playing->delay(BEFORE_TEST);
    page->setup({ .field = test });

    const auto watching = untilLeft(*page);
    watching->add(*playing);
    playing->onComplete([=, &drawing, showing = watching.get()] {
        delayedCall(*showing, AFTER_TEST, [=, &drawing] {
            page->setup({ .field = field });
            drawing.enableStrategyEditor(page->vfield());
        });
    });
}

}
