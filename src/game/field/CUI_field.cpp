#include "game/CMain.h"
#include "game/CSound.h"
#include "game/CUI.h"
#include "game/field/Field.h"
#include "game/field/VMatchViewer.h"
#include "game/match/Match.h"
#include "game/match/StatisticMatch.h"
#include "game/team/Side.h"

namespace game {

static const auto& log() { return Log::using_<CUI>(); }

// The places of the events in a replay, which begins before the clock of the match.
static std::vector<double> stickersOf(const Ref<StatisticMatch>& statistics)
{
    std::vector<double> stickers;
    if (statistics)
        for (const auto& event : statistics->timeline)
            stickers.push_back((event->time + statistics->startTime) / (statistics->duration + statistics->startTime));
    return stickers;
}

Promise<> CUI::showField(Ref<Field> field, Ref<Timeline> timeline, Ref<StatisticMatch> statistics)
{
    log().info("showField", field->mode);
    auto& sounds = *cmain().csounds;
    const auto page = getDialog<VMatchViewer>();
    page->setup({
        .field = field,
        .timeline = timeline,
        .timelineStickers = stickersOf(statistics),
        .strategyFn =
            [this, timeline, side = Side::in(cmain(), *field->match)] {
                if (timeline)
                    timeline->pause();
                return showStrategies(0, side.team());
            },
        .selectTeamFn = [this](const Ref<Team>& team) { showTeam(team); },
        .onPauseFn = [&sounds](bool paused) { paused ? sounds.match->stopAll() : sounds.playCrowdLoop(); },
    });
    page->hideLoading();
    sounds.playCrowdLoop();
    const auto watching = untilLeft(*page);
    watching->atEnd([&sounds] { sounds.match->stopAll(); });
    field->signalSound.listen(*watching, [&sounds, timeline](const std::string& name) {
        if (!timeline || !timeline->paused())
            sounds.playMatchSound(name);
    });
    addBackFn("showField", [=, this] { showField(field, timeline, statistics); });
    return addView(page);
}

Ref<VPage> CUI::matchPage(const Field& field) const
{
    const auto page = peekDialog<VMatchViewer>();
    return page && page == _page && page->field().get() == &field ? page : nullptr;
}

}
