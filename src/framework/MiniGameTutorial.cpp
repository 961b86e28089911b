/*
 * Decides whether a step of the tutorial may be shown, hands it to MiniGameUI and records its
 * outcome. trigger() checks the stored progress and passes on to show(), which fills in missing
 * options and listens to the two promises from showTutorial(). Completed steps go into the
 * member's data and are saved, while skipped ones are only remembered in this object. The scope
 * _step ties listeners to the current step, so it has to end before the next step starts.
 */
#include "framework/MiniGameTutorial.h"

#include "core/Err.h"
#include "core/Log.h"
#include "core/StringUtils.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameUI.h"
#include "framework/TutorialOptions.h"
#include "services/ExternalAPI.h"
#include "services/analytics/AnalyticsAPI.h"

#include <algorithm>

namespace framework {

constexpr auto PROGRESS = "tutorial";

// Replaces anything that isn't a record with an empty one, so callers can always set and remove
// steps. Needs a loaded member; complete() and uncomplete() check this first.
Value& MiniGameTutorial::progress()
{
    Value& steps = game.member->me->data.at(PROGRESS);
    if (!steps.isRecord())
        steps = Value::record();
    return steps;
}

bool MiniGameTutorial::isComplete(const std::string& id) const { return !testing && isStored(id); }

// Leaves the testing flag out, so that a step's requirements are still judged by what was really
// completed. Without a member, nothing counts as stored.
bool MiniGameTutorial::isStored(const std::string& id) const
{
    return game.member->me && game.member->me->data[PROGRESS][id];
}

bool MiniGameTutorial::isValid(const TutorialOptions& options) const
{
    // A step without requirements is valid, as an empty list passes.
    return std::ranges::all_of(options.requires_, [this](const auto& step) { return isStored(step); });
}

void MiniGameTutorial::complete(const std::string& id)
{
    if (!game.member->me)
        return;
    Value& steps = progress();
    // A repeated call stops here, so a step is reported to analytics and saved once.
    if (steps[id])
        return log<MiniGameTutorial>().warn("complete:", id, "already completed");
    steps.set(id, 1);
    game.external().analytics->event("tutorial", id);
    game.save();
}

void MiniGameTutorial::uncomplete(const std::string& id)
{
    // Saves only if the step was really there.
    if (game.member->me && progress().remove(id))
        game.save();
}

Promise<> MiniGameTutorial::trigger(const std::string& id, TutorialOptions options)
{
    log<MiniGameTutorial>().debug("trigger:", id);
    // Comes before the check of the requirements, so a completed step is always reported as
    // cancelled, even if one of its requirements is missing.
    if (isComplete(id))
        return rejectedWith(Err::CANCELLED);
    if (!isValid(options))
        return rejectedWith(Err::NOT_READY);
    return show(id, std::move(options));
}

// Returns the default trigger: the target, if it is a single object. Areas and groups of objects can only be skipped.
static TutorialTrigger triggerOf(const TutorialTarget& target)
{
    const auto parts = target.find();
    if (parts.objects.size() == 1 && parts.areas.empty())
        return *parts.objects.front();
    return TutorialTrigger::NONE;
}

Promise<> MiniGameTutorial::show(const std::string& id, TutorialOptions options)
{
    // Drops the previous step's listeners before onStart() runs, so that onStart() can already use
    // the scope for the new step.
    _step.end();
    if (options.onStart)
        options.onStart();
    // The target is searched only after onStart(), which may have changed the screen. A trigger
    // that the caller has set is kept.
    if (!options.trigger && options.target)
        options.trigger = triggerOf(options.target);
    if (options.text.empty())
        options.text = game.lang.t("tutorial." + id, options.textParams);
    if (!options.skipDelay)
        options.skipDelay = skipDelay;
    const auto [shown, ended] = game.ui->showTutorial(options);
    // Bound to life() rather than to _step, so the step is still recorded if another one replaces
    // it early.
    if (options.complete || options.completeRemote)
        shown.then(life(), [this, id] { complete(id); });
    // Bound to _step, so that only the current step can count as skipped. Once hide() or a new
    // step has ended the scope, a rejection no longer gets here.
    ended.otherwise(_step, [this, id, hides = options.skipAutoHide] {
        _skipped.insert(id);
        if (hides)
            hide();
    });
    return _ended = ended;
}

void MiniGameTutorial::hide()
{
    // Must come before hideTutorial(), or the rejection that follows could be taken for a skip by
    // the manager.
    _step.end();
    game.ui->hideTutorial();
}

// Searches the entries in order, counting from 1. With the order "intro", ["shop", "team"],
// "intro" becomes "01_intro", and "team", second in the list at position 2, becomes "02b_team".
std::string MiniGameTutorial::getNumberedName(const std::string& id) const
{
    const auto steps = _numberedTrackingOrder.items();
    for (std::size_t i = 0; i < steps.size(); ++i) {
        const auto number = StringUtils::addZeros(double(i + 1), 2);
        if (steps[i] == Value(id))
            return number + "_" + id;
        const auto list = steps[i].items();
        if (const auto found = std::ranges::find(list, Value(id)); found != list.end())
            return number + char('a' + (found - list.begin())) + "_" + id;
    }
    return id;
}

}
