#include "game/CMain.h"
#include "game/CSound.h"
#include "game/Visit.h"
#include "game/field/CField.h"
#include "game/field/Field.h"
#include "game/field/VMatchViewer.h"
#include "game/match/Match.h"
#include "game/match/StatisticMatch.h"
#include "game/tutorial/CTutorial.h"

namespace game {

// Returns the positions of the events in a replay, from 0 to 1.
static std::vector<double> stickersOf(const Ref<StatisticMatch>& statistics)
{
    std::vector<double> stickers;
    if (statistics)
        for (const auto& event : statistics->timeline)
            stickers.push_back(event->place);
    return stickers;
}

// The page on which a live match or a replay is watched, with its sounds.
class FieldVisit : public Visit<VMatchViewer> {
public:
    FieldVisit(CMain& root, Ref<Field> field, Ref<Timeline> timeline)
        : Visit(root, Side::ofMatch(root, *field->match))
        , _field(std::move(field))
        , _timeline(std::move(timeline))
    {
    }
    Promise<> open(const Ref<StatisticMatch>& statistics);

private:
    Promise<> showPlans();
    void onPause(bool paused);
    void play(const std::string& sound);

    const Ref<Field> _field;
    const Ref<Timeline> _timeline; // null for a live match
};

Promise<> FieldVisit::open(const Ref<StatisticMatch>& statistics)
{
    if (_timeline)
        cmain.cfield->switchReplay(_timeline);
    page.setup({
        .field = _field,
        .timeline = _timeline,
        .timelineStickers = stickersOf(statistics),
        .strategyFn = on(&FieldVisit::showPlans),
        .selectTeamFn = [&screens = ui](const Ref<Team>& team) { screens.showTeam(team); },
        .onPauseFn = on(&FieldVisit::onPause),
    });
    page.hideLoading();
    onPause(_timeline && _timeline->paused());
    life().atEnd([sounds = cmain.csounds] { sounds->match->stopAll(); });
    _field->signalSound.listen(life(), [this](const std::string& name) { play(name); });
    // Another device may have changed the plays that the manager chooses from.
    cmain.creload->signalLoaded.listen(life(), [this] { _field->signalStrategy.dispatch(); });
    const auto shown = ui.addView(page);
    cmain.ctutorial->closeMatchView(page);
    return shown;
}

Promise<> FieldVisit::showPlans()
{
    if (_timeline)
        _timeline->pause();
    return ui.showStrategies(0, side.team());
}

void FieldVisit::onPause(bool paused) { paused ? cmain.csounds->match->stopAll() : cmain.csounds->playCrowdLoop(); }

void FieldVisit::play(const std::string& sound)
{
    if (!_timeline || !_timeline->paused())
        cmain.csounds->playMatchSound(sound);
}

Promise<> CUI::showField(Ref<Field> field, Ref<Timeline> timeline, Ref<StatisticMatch> statistics)
{
    log<CUI>().info("showField", field->mode);
    // A manager who changes between live matches has each only once in the history, so that onMatchEnd() removes it.
    if (!timeline)
        removeBackFn(CField::operationOf(*field));
    // Coming back to a live match follows it again if its runner has gone.
    addBackFn(CField::operationOf(*field),
        [=, this] { timeline ? showField(field, timeline, statistics) : cmain().cfield->showLiveMatch(field->match); });
    return make<FieldVisit>(cmain(), field, timeline)->open(statistics);
}

bool CUI::isLiveMatchInFront() const
{
    const auto page = pageInFront<VMatchViewer>();
    return page && page->field()->mode == Field::MODE_MATCH;
}

Ref<VPage> CUI::matchPage(const Field& field) const
{
    const auto page = pageInFront<VMatchViewer>();
    return page && page->field().get() == &field ? page : nullptr;
}

}
