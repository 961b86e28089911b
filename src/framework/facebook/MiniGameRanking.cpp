/*
 * Ranks the manager among his friends by the scores that the server returns for a field.
 * getRanking() has load() fetch them when the kept ones are too old, and rank() then enters the
 * manager's score, sorts the items and numbers them. The items stay in _scores between calls,
 * because rank() needs the manager's former position to tell whether he has moved up.
 */
#include "framework/facebook/MiniGameRanking.h"

#include "core/TimeUtils.h"
#include "framework/Member.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameServer.h"
#include "runtime/Sort.h"

#include <algorithm>

namespace framework {

void MiniGameRanking::construct() { _shared = make<LocalData>("ranking"); }

// The reference stays valid while _scores grows, since each entry is an object of its own. The
// callback in getRanking() relies on that.
MiniGameRanking::Scores& MiniGameRanking::scoresOf(const std::string& field)
{
    auto& scores = _scores[field];
    if (!scores)
        scores = make<Scores>();
    return *scores;
}

Promise<FacebookRanking> MiniGameRanking::getRanking(std::string field, double myScore, Millis maxAge)
{
    if (game.member->me->facebookId.empty()) {
        Items nobody;
        co_return rank(nobody, myScore);
    }
    auto& scores = scoresOf(field);
    // With a maxAge of 60000 ms, scores loaded 59999 ms ago are used, and those of 60000 ms ago
    // are loaded again. Callers who come during a load wait for the same one.
    if (!(TimeUtils::now() - scores.loaded < maxAge.count())) {
        if (!scores.loading)
            scores.loading = load(field).always(life(), [&scores] { scores.loading.reset(); });
        co_await *scores.loading;
    }
    co_return rank(scores.items, myScore);
}

Promise<> MiniGameRanking::load(std::string field)
{
    Value reply;
    try {
        reply = co_await game.server->post("/load/friends", { { "prefix", field } });
    } catch (const Failure&) {
        throw Failure("loadFriends error");
    }
    auto& scores = scoresOf(field);
    Items items;
    // The manager's item is reused, since it has his former position.
    const auto mine = findMine(scores.items);
    if (mine)
        items.push_back(mine);
    for (const auto& [id, score] : reply.entries()) {
        const auto friend_ = game.member->getFacebookFriend(std::string(id));
        if (!friend_)
            continue;
        // The manager's item is already in the list, so it is only updated; a second one would
        // rank him twice.
        const bool isKept = mine && isMe(*friend_);
        const auto item = isKept ? mine : make<FacebookRankingItem>();
        item->friend_ = friend_;
        item->score = score.toNumber();
        if (!isKept)
            items.push_back(item);
    }
    scores.items = std::move(items);
    scores.loaded = TimeUtils::now();
}

bool MiniGameRanking::isMe(const FacebookFriend& person) const
{
    return person.id == "me" || person.id == game.member->me->facebookId;
}

Ref<FacebookRankingItem> MiniGameRanking::findMine(const Items& items) const
{
    const auto found = std::ranges::find_if(items, [this](const auto& item) { return isMe(*item->friend_); });
    return found == items.end() ? nullptr : *found;
}

FacebookRanking MiniGameRanking::rank(Items& items, double myScore) const
{
    FacebookRanking ranked;
    // NaN means that no score was given: the items keep their scores, and `me` stays null.
    if (!std::isnan(myScore)) {
        ranked.me = findMine(items);
        if (!ranked.me) {
            ranked.me = make<FacebookRankingItem>();
            ranked.me->friend_ = game.member->getFacebookFriend("me");
            items.push_back(ranked.me);
        }
        ranked.me->score = myScore;
    }
    sortStable(items, [](const auto& one, const auto& other) { return one->score > other->score; });
    for (std::size_t at = 0; at < items.size(); ++at) {
        const auto position = std::uint32_t(at) + 1;
        // Compared before the position is overwritten. If the manager was third and is now first,
        // 3 > 1 holds, and the second item is the friend beaten. A new item starts at 99, so a
        // first ranking counts as moving up, too. In last place there is nobody below him.
        if (items[at] == ranked.me && items[at]->position > position && at + 1 < items.size())
            ranked.friendBeaten = items[at + 1];
        items[at]->position = position;
    }
    ranked.ranking = items;
    return ranked;
}

Promise<> MiniGameRanking::checkChanges(std::string field)
{
    // NAN leaves the manager's score alone, and 0ms asks for fresh scores.
    const auto ranked = co_await getRanking(field, NAN, 0ms);
    auto scores = Value::list();
    for (const auto& item : ranked.ranking)
        scores.push(item->score);
    // Only the sorted scores are compared, so two friends who swap theirs don't count as a change.
    // An unchanged list rejects the promise.
    if (scores == _shared->data()[field])
        throw Failure(Failure::Kind::Refused);
    _shared->data().set(field, scores);
    _shared->save().silent();
}

}
