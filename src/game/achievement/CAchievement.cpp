/*
 * Merges the server's achievements into the objects already known, sorts them, and keeps the count
 * of claimable rewards on the team up to date. A load asks the server, updates the objects,
 * announces the count, starts a report to the game service and then fills the cache. A claim
 * changes one object in place and counts again from that cache, so both paths depend on sharing
 * the same objects.
 */
#include "game/achievement/CAchievement.h"

#include "core/JSONUtils.h"
#include "core/Log.h"
#include "core/Promises.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/CSound.h"
#include "game/team/Team.h"
#include "runtime/Sort.h"
#include "services/ExternalAPI.h"
#include "services/gamecenter/GameCenterAPI.h"

#include <algorithm>
#include <map>
#include <tuple>

namespace game {

// Names a step for the game service: type "fans" and step 2 give "fans_2".
static std::string stepName(const Achievement& achievement, unsigned step)
{
    return achievement.type + "_" + std::to_string(step);
}

Promise<CAchievement::Achievements> CAchievement::getAchievements()
{
    return getData([this] { return loadAchievements(); });
}

Promise<CAchievement::Achievements> CAchievement::loadAchievements()
{
    log<CAchievement>().info("loadAchievements");
    resetUpdateTime();
    const Value json = co_await server().loadAchievements();
    // Known achievements keep their objects, which may be on the screen.
    std::map<std::string, Ref<Achievement>, std::less<>> known;
    // Read after the server has answered, so that it sees the cache as it is by then.
    for (const auto& achievement : getCache())
        known.emplace(achievement->type, achievement);
    Achievements list;
    for (const Value& item : json["list"].items()) {
        if (!item)
            continue;
        const auto found = known.find(item["type"].text());
        list.push_back(JSONUtils::fromJSON(found == known.end() ? make<Achievement>() : found->second, item));
        // Listeners run before the new list is sorted and cached, so they can rely on this object,
        // but not yet on the list.
        list.back()->signalUpdated.dispatch();
    }
    // False sorts before true, hence the negation. A claimable achievement at step 3 comes before
    // an unclaimable one at step 1. After that, lower steps, incomplete ones and the type decide.
    const auto order = [](const Ref<Achievement>& each) {
        return std::tuple(!each->waitingReward(), each->step, each->complete, each->type);
    };
    sortStable(list, [&](const auto& one, const auto& other) { return order(one) < order(other); });
    // Counts the new list, since the cache still holds the old one.
    handleNewAchievements(countWaiting(list));
    // Not awaited, so a slow game service doesn't hold up the list.
    sync(list).silent();
    setCache(list);
    co_return list;
}

int CAchievement::countWaiting(const Achievements& achievements)
{
    return int(std::ranges::count_if(achievements, [](const auto& each) { return each->waitingReward(); }));
}

void CAchievement::handleNewAchievements(int count)
{
    // The team may not be loaded yet. The sound is told the count in any case.
    if (const auto& team = cmain.team) {
        team->newAchievements = count;
        team->signalNewMessage.dispatch();
    }
    resetUpdateTime();
    cmain.csounds->notification("achievements", count);
}

Promise<Ref<Achievement>> CAchievement::completeAchievement(Ref<Achievement> achievement)
{
    const Value json = co_await server().completeAchievement(achievement->type);
    // Has to come before the update below, which may move the object to its next step. After a
    // claim of step 1, "fans_1" must be reported, not "fans_2".
    cmain.external().gamecenter->unlockAchievement(stepName(*achievement, achievement->step)).silent();
    JSONUtils::fromJSON(achievement, json["achievement"]);
    // The count is right because the claimed object is also the one in the cache. A copy would
    // leave its cached twin waiting.
    const int waiting = countWaiting(getCache());
    if (const auto& team = cmain.team) {
        team->updateBalances(json);
        team->newAchievements = waiting;
    }
    cmain.csounds->notification("achievements", waiting); // silent, but the next reward rings then
    achievement->signalUpdated.dispatch();
    co_return achievement;
}

Promise<> CAchievement::syncGamecenter()
{
    log<CAchievement>().info("syncGamecenter");
    const auto achievements = co_await loadAchievements();
    // Awaited, unlike the report that loading starts by itself.
    co_await sync(achievements);
}

// The list is passed by value, because loadAchievements() can finish while this coroutine still
// runs.
Promise<> CAchievement::sync(Achievements achievements)
{
    auto& gamecenter = *cmain.external().gamecenter;
    if (!gamecenter.isConnected())
        co_return;
    if (cmain.team)
        gamecenter.submitScore("fans", cmain.team->spectators()).silent();
    // Waits for all at the end, so that an achievement that the service doesn't know doesn't stop the others.
    std::vector<Promise<>> unlocked;
    for (const auto& achievement : achievements) {
        // The last step stays the present one when it is done.
        const unsigned next = achievement->step + (achievement->complete ? 1 : 0);
        for (unsigned step = 1; step < next; ++step)
            unlocked.push_back(gamecenter.unlockAchievement(stepName(*achievement, step)));
    }
    co_await all(unlocked);
}

}
