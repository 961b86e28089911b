/*
 * Keeps one runner for each followed match and switches the field's page between live matches and
 * replays. A live match goes from showLiveMatch() to a runner, whose signal at the end leads to
 * onMatchEnd(); that reloads what has changed, shows the summary if the match was being watched,
 * and removes the runner a moment later. A replay needs no runner: its phases are joined into one
 * timeline, and onUpdateReplay() sets score and clock from the phase that is playing. Runners,
 * editor and replay belong to this controller and are let go in onDispose().
 */
#include "game/field/CField.h"

#include "game/CMain.h"
#include "game/CUI.h"
#include "game/facebook/CFacebook.h"
#include "game/field/CMatchRunner.h"
#include "game/field/CStrategyEditor.h"
#include "game/field/CTimeline.h"
#include "game/field/Field.h"
#include "game/guild/Guild.h"
#include "game/match/CMatch.h"
#include "game/match/StatisticMatch.h"
#include "game/team/CTeam.h"

#include <algorithm>

namespace game {

void CField::onDispose()
{
    // The map is emptied before the runners are disposed, so nothing that this sets off can find
    // them there.
    for (const auto& [matchId, runner] : std::exchange(liveMatchRunners, {}))
        runner->dispose();
    timeline = nullptr;
    killStrategyEditor();
}

Ref<CMatchRunner> CField::createMatchRunner() { return make<CMatchRunner>(cmain); }

Promise<> CField::showLiveMatch(Ref<Match> match)
{
    // The match itself is spared, so a runner that follows it already goes on and is used again
    // below.
    killLiveMatches(match);
    const auto runner = runLiveMatch(match);
    const auto shown = cmain.cui->showField(runner->field);
    // The runner may have begun to load before its field had a page, and then its own call to show
    // this found none. It is made up for here.
    if (const auto page = runner->loading ? cmain.cui->matchPage(*runner->field) : nullptr)
        page->showLoadingDelayed();
    return shown;
}

Ref<CMatchRunner> CField::runLiveMatch(const Ref<Match>& match)
{
    // A reference to the entry in the map, which is created as null for a new match and filled
    // below.
    auto& runner = liveMatchRunners[match->matchId];
    if (runner)
        return runner;
    runner = createMatchRunner();
    runner->startMatch(match);
    // The listener ends with the runner's life, so the plain pointer to the runner doesn't outlive
    // it.
    match->signalEnd.listen(runner->life(), [this, ended = runner.get()] { onMatchEnd(*ended); });
    return runner;
}

// Data that the end of a match changes besides the club's, by the type of the match.
static constexpr std::pair<int, Areas> COMPETITIONS[] { { Match::TYPE_TRAINING, Area::Challenges },
    { Match::TYPE_TOURNAMENT, Area::Tournament }, { Match::TYPE_HCUP, Area::Cup },
    { Match::TYPE_WORLDCUP, Area::WorldCup } };

void CField::onMatchEnd(const CMatchRunner& runner)
{
    const auto match = runner.match;
    const auto fightsForUs = [](const Ref<MatchTeam>& side) { return side->team->guild && side->team->guild->own; };
    // If the device has slept since, a league match may have ended that has no runner.
    Areas changed = match->own() ? Area::Team | Area::Buildings | Area::Matches | Area::League : Area::None;
    // An own match of the cup, for example, adds Area::Cup to the areas above; a match of other
    // clubs adds nothing here.
    for (const auto& [type, competition] : COMPETITIONS)
        if (match->own() && match->type == type)
            changed |= competition;
    // A war concerns the whole guild, so this counts even if the manager's own club didn't play.
    if (match->type == Match::TYPE_WAR && (fightsForUs(match->dom) || fightsForUs(match->ext)))
        changed |= Area::War;
    reload(changed);
    // Runners are disposed later, since the runner that calls this isn't finished with the match.
    delayedCall(life(), 0ms, [this] { removeEndedMatches(); });
    const bool isWatched = bool(cmain.cui->matchPage(*runner.field));
    // Done even if the page isn't open, so that the way back no longer leads to a match that is
    // over.
    cmain.cui->removeBackFn(operationOf(*runner.field));
    if (!isWatched)
        return;
    cmain.cui->showMatchSummary(match).silent();
    const auto &home = match->dom->team, &guest = match->ext->team;
    // Sharing is offered after a home match against the club of a friend, and not after an away
    // match.
    if (home && home->me && guest && guest->facebookFriend)
        cmain.cfacebook->shareMatch(match).silent();
}

bool CField::matchRunning() const
{
    return std::ranges::any_of(liveMatchRunners, [](const auto& entry) { return entry.second->match->running; });
}

std::string CField::operationOf(const Field& field)
{
    // Match 17 gives "showField/17" while it is live; its replay gives "showField", as does every
    // other replay.
    const bool isLive = field.mode == Field::MODE_MATCH && field.match;
    return isLive ? "showField/" + std::to_string(field.match->matchId) : "showField";
}

void CField::removeEndedMatches()
{
    std::erase_if(liveMatchRunners, [](const auto& entry) {
        // This copy keeps the runner alive while it is disposed and its flag is read again. The
        // flag is set by the runner when its match ends.
        const auto runner = entry.second;
        if (runner->disposable)
            runner->dispose();
        return runner->disposable;
    });
}

void CField::killLiveMatches(const Ref<Match>& spared)
{
    removeEndedMatches();
    std::erase_if(liveMatchRunners, [&](const auto& entry) {
        const auto& runner = entry.second;
        // Own matches are followed to their end, even while another match is shown.
        const bool isWanted = runner->match->own() && !runner->match->finished();
        if (isWanted || runner->match == spared)
            return false;
        runner->dispose();
        return true;
    });
}

void CField::enableStrategyEditor(const Ref<VField>& view)
{
    // The former editor is disposed before the new one is made, so there are never two at once.
    killStrategyEditor();
    editor = make<CStrategyEditor>(cmain, view);
}

void CField::killStrategyEditor()
{
    if (const auto former = std::exchange(editor, nullptr))
        former->dispose();
}

Promise<> CField::showReplay(Ref<Match> match, Value replay, Ref<StatisticMatch> statistics)
{
    // Nothing has been changed up to here, so a failed load leaves the followed matches and the
    // current page as they are.
    if (!replay)
        replay = co_await cmain.cmatch->loadReplay(match);
    const auto field = make<Field>(Field::MODE_REPLAY);
    field->init();
    field->match = match;
    // The match object may still have the score of an earlier replay, which would show until the
    // first update.
    match->dom->replayScore = match->ext->replayScore = 0;
    killLiveMatches();
    const auto whole = createReplay(field, replay);
    life().add(*whole);
    co_await cmain.cui->showField(field, whole, statistics);
}

void CField::switchReplay(const Ref<Timeline>& replay)
{
    // Starting the same replay again must not pause it.
    if (timeline && timeline != replay)
        timeline->pause();
    timeline = replay;
}

Ref<Timeline> CField::createReplay(const Ref<Field>& field, const Value& replay)
{
    const auto whole = make<Timeline>();
    for (const Value& json : replay["phases"].items()) {
        // Shared with the callback below, which needs the phase long after this loop has ended.
        const auto phase = std::make_shared<const MatchPhase>(json);
        const auto part = CTimeline::createPhaseTimeline(field, *phase, field->match->matchId);
        part->onUpdate([this, shown = field, phase](Animation& playing) { onUpdateReplay(*shown, *phase, playing); });
        whole->append(*part);
    }
    return whole;
}

void CField::onUpdateReplay(Field& field, const MatchPhase& phase, Animation& playing)
{
    // Score, clock and period are set outright and not counted up, so jumping back works too: from
    // a phase at 2-1 to one at 1-1, the score returns to 1-1.
    field.match->dom->replayScore = unsigned(phase.scoreDom);
    field.match->ext->replayScore = unsigned(phase.scoreExt);
    field.time = phase.clockAfter(playing.time().count());
    field.period = phase.period;
}

}
