#include "core/ArrayUtils.h"
#include "core/Log.h"
#include "game/Visit.h"
#include "game/field/CField.h"
#include "game/field/CTimeline.h"
#include "game/field/Field.h"
#include "game/strategy/CStrategy.h"
#include "game/strategy/VStrategyEditor.h"
#include "game/team/Team.h"
#include "game/tutorial/CTutorial.h"

#include <ranges>

namespace game {

constexpr Millis BEFORE_TEST = 400ms, AFTER_TEST = 1s;

// The page on which the manager draws a play. He edits a copy of the play.
class EditorVisit : public Visit<VStrategyEditor> {
public:
    using Visit::Visit;
    Promise<> open(const Ref<Strategy>& strategy);

private:
    void showDrawing();
    // Returns the play as it is drawn now.
    Value drawnPlay();
    void placeOpponents();
    Promise<> save();
    Promise<> saveAndLeave();
    Promise<> saveAndContinue();
    Promise<> offerToSave();
    // Plays a trial of the play, then shows the drawing again.
    Promise<> test();

    CField& _cfield = *cmain.cfield;
    Ref<Strategy> _strategy;
    Ref<Strategy> _copy;
    Value _saved;
    const Ref<Field> _drawing = make<Field>();
    Promise<> _saving = resolvedWith(); // the last save by the page's button, for which leaving the page waits
};

Promise<> EditorVisit::open(const Ref<Strategy>& strategy)
{
    _strategy = strategy;
    _copy = strategy->clone();
    _drawing->init();
    _drawing->fromStrategy(strategy);
    _saved = drawnPlay();
    page.setup({
        .strategy = _copy,
        .strategyGroups = ArrayUtils::filter(side.plans->groups, [](const auto& plan) { return plan->editable; }),
        .field = _drawing,
        .typeFn = on(&EditorVisit::placeOpponents),
        .testFn = on(&EditorVisit::test),
        .saveFn = on(&EditorVisit::saveAndLeave),
        .nextFn = on(&EditorVisit::saveAndContinue),
        .helpFn = [&screens = ui] { return screens.showHelpStrategy(); },
    });
    page.confirmLeaveFn = on(&EditorVisit::offerToSave);
    _cfield.enableStrategyEditor(page.vfield());
    const auto shown = ui.addView(page);
    life().atEnd([&cfield = _cfield] { cfield.killStrategyEditor(); });
    cmain.ctutorial->strategyEditor(page);
    return shown;
}

void EditorVisit::showDrawing()
{
    page.setup({ .field = _drawing });
    _cfield.enableStrategyEditor(page.vfield());
}

Value EditorVisit::drawnPlay()
{
    _copy->fromField(*_drawing);
    return _copy->toJSON();
}

void EditorVisit::placeOpponents()
{
    _copy->fromField(*_drawing);
    side.plans->setupOpponents(*_copy);
    _drawing->fromStrategy(_copy);
    page.update();
}

// Only sends the fields and the players' ways that the manager has changed here: he may have changed others on another
// device since the page opened. The original play is updated even if he leaves before the server answers.
Promise<> EditorVisit::save()
{
    const Value drawn = drawnPlay();
    co_await page.withLoading(side.plans->loadStrategies(), 0ms);
    Value present = _strategy->toJSON();
    for (const auto& [field, value] : drawn.entries())
        if (field != "me" && value != _saved[field])
            present.set(field, value);
    for (std::size_t place = 0; place < drawn["me"].size(); ++place)
        if (const Value& way = drawn["me"][place]; way != _saved["me"][place])
            present.at("me").at(place) = way;
    _copy->fromJSON(present, {});
    // A play that was deleted meanwhile is saved as a new one.
    const auto plan = _strategy->group.lock();
    _copy->strategyId = plan && plan->hasStrategyId(_strategy->strategyId) ? _strategy->strategyId : 0;
    const auto saved = side.plans->saveStrategy(_copy).then(
        ui.life(), [copy = _copy, strategy = _strategy] { copy->clone(strategy); });
    co_await page.withLoading(saved, 0ms);
    _saved = drawnPlay();
}

Promise<> EditorVisit::saveAndLeave()
{
    co_await (_saving = save());
    ui.backToLastView();
}

Promise<> EditorVisit::saveAndContinue()
{
    co_await (_saving = save());
    ui.showStrategyEditor(side.plans->createNext(_strategy), side.team());
}

Promise<> EditorVisit::offerToSave()
{
    co_await _saving.silent();
    if (drawnPlay() != _saved && co_await wantsToSave())
        co_await save();
}

Promise<> EditorVisit::test()
{
    _copy->fromField(*_drawing);
    const MatchPhase phase(co_await page.withLoading(side.plans->test(_copy), 0ms));
    _cfield.killStrategyEditor();
    const auto field = make<Field>(Field::MODE_TEST);
    field->init();
    const auto playing = CTimeline::createPhaseTimeline(field, phase);
    playing->delay(BEFORE_TEST);
    page.setup({ .field = field });
    life().add(*playing);
    playing->onComplete([this] { delayedCall(life(), AFTER_TEST, [this] { showDrawing(); }); });
}

Promise<> CUI::showStrategyEditor(Ref<Strategy> strategy, Ref<Team> team)
{
    log<CUI>().info("showStrategyEditor");
    addBackFn("showStrategyEditor", [=, this] { showStrategyEditor(strategy, team); });
    return make<EditorVisit>(cmain(), Side::of(cmain(), team))->open(strategy);
}

}
