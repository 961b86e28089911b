/*
 * Keeps achievements and scores in local data, in a separate record for each account id, and shows
 * them as rows of a TrialBoard. Signing in goes through the shared account, while `_isSignedIn`
 * holds only for this run and is set by signIn(). The leaderboard mixes the manager's local score
 * with those the server returns, whereas achievements need no request.
 */
#include "app/TrialGames.h"

#include "core/Await.h"
#include "runtime/Sort.h"
#include "runtime/text/Characters.h"

#include <map>

namespace app {

constexpr auto GAMES_SERVICE = "playstore";

TrialGames::TrialGames(Ref<TrialAccount> account, Value achievements)
    : _account(std::move(account))
    , _achievements(std::move(achievements))
    , _stored(make<LocalData>("games"))
{
}

// A manager who was signed in stays so. While the game starts, the manager isn't asked.
Promise<> TrialGames::signIn()
{
    if (!_account->isLoggedIn(GAMES_SERVICE)) {
        if (!TrialAccount::canAsk())
            throw Failure(Err::CANCELLED);
        // Throws if the manager declines, and then `_isSignedIn` stays as it was.
        co_await _account->logIn(GAMES_SERVICE);
    }
    _isSignedIn = true;
}

bool TrialGames::disconnect()
{
    _isSignedIn = false;
    _account->logOut(GAMES_SERVICE);
    return true;
}

void TrialGames::unlockAchievement(const std::string& id)
{
    stored().at("unlocked").set(id, true);
    _stored->save().silent();
}

Promise<> TrialGames::submitScore(const std::string& leaderboard, int score)
{
    stored().at("scores").set(leaderboard, score);
    return _stored->save();
}

// Not a coroutine, so `rows` is used up before it returns, and callers may pass a local vector.
Promise<> TrialGames::show(const char* titleKey, const std::vector<TrialBoard::Row>& rows)
{
    const auto& lang = TrialAccount::lang();
    const auto board = make<TrialBoard>(
        TrialAccount::titleOf(GAMES_SERVICE) + " – " + lang.t(titleKey), rows, lang.t("lib.general.ok"));
    _account->show(*board);
    return board->show();
}

// Lists the manager and his friends, best score first.
Promise<> TrialGames::showLeaderboard(std::string id)
{
    const Value known = co_await _account->graph("/scores");
    struct Score {
        double points;
        std::string name;
        bool isOwn = false;
    };
    // The manager's own score comes from the local data, 0 if there is none, and stands first in
    // the list.
    std::vector<Score> scores { { stored()["scores"][id].number(0), _account->name(), true } };
    for (const Value& other : known["data"].items())
        scores.push_back({ other["score"].number(0), std::string(other["name"].text()) });
    // Being stable, the sort keeps the manager ahead of friends with equal points: 50 for him and
    // 70 and 50 for friends gives 70, his 50, then the other 50.
    sortStable(scores, [](const Score& one, const Score& other) { return one.points > other.points; });
    std::vector<TrialBoard::Row> rows;
    // The size before the row is added gives the rank, counted from 1. Equal scores still get
    // different ranks.
    for (const auto& [points, name, isOwn] : scores)
        rows.push_back(
            { std::to_string(rows.size() + 1) + ". " + isolated(name), TrialAccount::lang().number(points), isOwn });
    co_await show("lib.general.ranking", rows);
}

// Lists each kind of achievement with the number of unlocked steps.
Promise<> TrialGames::showAchievements()
{
    struct Steps {
        int unlocked = 0;
        int all = 0;
    };
    std::map<std::string, Steps> kinds;
    for (const auto& [id, storeId] : _achievements.entries()) {
        // Groups by the text before the first "_": "goals_1" and "goals_2" both count for "goals".
        // An id without "_" is a kind of its own.
        auto& steps = kinds[id.substr(0, id.find('_'))];
        ++steps.all;
        steps.unlocked += bool(stored()["unlocked"][id]);
    }
    const auto& lang = TrialAccount::lang();
    std::vector<TrialBoard::Row> rows;
    // The map is ordered by key, so the rows follow the names of the kinds, not the order in
    // `_achievements`.
    for (const auto& [kind, steps] : kinds)
        rows.push_back({ lang.t("achievements." + kind + ".title"),
            std::to_string(steps.unlocked) + "/" + std::to_string(steps.all), steps.unlocked > 0 });
    return show("achievements.title", rows);
}

}
