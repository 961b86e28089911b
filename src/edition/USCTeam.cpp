/*
 * Swaps the places of two players in one or more types of formation. swapPlayersUS() refuses
 * players who don't share a club, or whose club isn't marked `me`, then looks for similar
 * formations and asks the manager about them. It calls swapIn() once for each type that remains.
 * swapIn() shows the swap as pending changes while the server is asked, and takes these away once
 * it has answered or failed.
 */
#include "edition/USCTeam.h"

#include "core/ArrayUtils.h"
#include "core/Lang.h"
#include "core/Log.h"
#include "core/Promises.h"
#include "edition/USCServer.h"
#include "framework/MiniGameUI.h"
#include "game/CMain.h"

namespace edition {

Ref<Player> USCTeam::createPlayer() { return make<USPlayer>(); }

std::vector<std::string> USCTeam::getStrategiesWithSamePosition(
    const USPlayer& player, const std::string& type, bool allowBench)
{
    std::vector<std::string> types;
    // A type without an entry counts as BENCH. Example: with A1 = 3, A2 = 3, A3 = 5 and D1 = 3,
    // asking for "A1" gives only "A2".
    const int place = player.getPosition(type);
    for (const auto& [other, places] : C::FORMATIONS().entries())
        if (other != type && other.front() == type.front() && player.getPosition(other) == place
            && (allowBench || place != USPlayer::BENCH))
            types.push_back(other);
    std::ranges::sort(types);
    return types;
}

// Returns a list such as "Balanced, Passing and Running".
static std::string listOf(const Lang& lang, const std::vector<std::string>& types)
{
    // A single type gets no "and", because the loop tests for the first entry before the last.
    const auto last = " " + lang.t("lib.general.and") + " ";
    std::string list;
    for (std::size_t i = 0; i < types.size(); ++i)
        list += (i == 0 ? "" : i + 1 == types.size() ? last : ", ") + lang.t("strategy.type." + types[i]);
    return list;
}

Promise<> USCTeam::swapPlayersUS(Ref<USPlayer> player1, Ref<USPlayer> player2, std::string type)
{
    log<USCTeam>().info("swapPlayers", type);
    const auto club = player1 ? player1->team() : nullptr;
    if (!club || !club->me || !player2 || player2->team() != club)
        refuse();
    const auto plays = [&](const USPlayer& player) { return player.getPosition(type) != USPlayer::BENCH; };
    // A player's bench counts only if the other one plays in `type`; with both on the bench, both
    // lists are empty. Neither list contains `type` itself, so it isn't swapped twice.
    const auto related = ArrayUtils::intersect(getStrategiesWithSamePosition(*player1, type, plays(*player2)),
        getStrategiesWithSamePosition(*player2, type, plays(*player1)));
    std::vector<std::string> types { type };
    if (!related.empty()) {
        const auto& lang = cmain.lang;
        const Question question { .accept = lang.t("lib.general.yes"), .reject = lang.t("lib.general.no") };
        bool accepted = true;
        try {
            co_await cmain.ui->showConfirm(
                lang.t("strategy.action.swap.confirm", { { "strategies", listOf(lang, related) } }), question);
        } catch (const Failure&) {
            accepted = false;
        }
        if (accepted)
            ArrayUtils::concat(types, related);
        // Either player may have been put up for sale while the manager was asked.
        if (player1->team() != club || player2->team() != club)
            refuse("player.notFound");
    }
    std::vector<Promise<>> swaps;
    for (const auto& each : types)
        swaps.push_back(swapIn(player1, player2, each));
    co_await all(swaps);
}

Promise<> USCTeam::swapIn(Ref<USPlayer> player1, Ref<USPlayer> player2, std::string type)
{
    // The inner function holds copies of the type and the slot, because `slot` is gone once
    // place() returns.
    const auto place = [type](int slot) {
        const auto put = [=](Value places) { return places.set(type, slot), places; };
        return Changes { { "positions", put } };
    };
    const auto club = player1->team();
    // Both places are read before a pending change is applied. Otherwise the second player could
    // be given the place he already has.
    const int slot1 = player1->getPosition(type), slot2 = player2->getPosition(type);
    const PendingChanges shown { applyPending(player1, place(slot2)), applyPending(player2, place(slot1)) };
    dispatch({ player1, player2 });
    try {
        co_await static_cast<USCServer&>(server()).swapPlayersUS(
            player1->playerId, player2->playerId, slot2, type, club == cmain.team ? CServer::Id() : club->teamId);
    } catch (const Failure&) {
        removePending(shown);
        const int now1 = player1->getPosition(type), now2 = player2->getPosition(type);
        player1->setPosition(type, now2);
        player2->setPosition(type, now1);
        dispatch({ player1, player2 });
        throw;
    }
    removePending(shown);
}

}
