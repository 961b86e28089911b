#pragma once

#include "game/CMain.h"
#include "game/CUI.h"
#include "game/G.h"
#include "game/challenge/CChallenge.h"
#include "game/field/CField.h"
#include "game/league/CLeague.h"
#include "game/match/CMatch.h"
#include "game/strategy/CStrategy.h"
#include "game/team/CTeam.h"

#include <algorithm>
#include <ranges>
#include <string_view>

namespace game {

// The screens of the game, by short names.
struct NamedScreen {
    std::string_view name;
    Promise<> (*open)(CUI& ui);
};

inline Team& club() { return *G::game().team; }

inline Promise<> drawPlay(CUI& ui)
{
    return G::game().cstrategy->getStrategies().then(ui.life(), [&ui](const CStrategy::Groups& plans) -> Promise<> {
        for (const auto& plan : plans)
            if (!plan->strategies.empty())
                return ui.showStrategyEditor(plan->strategies.front());
        return core::resolvedWith();
    });
}

inline Promise<> visitRival(CUI& ui)
{
    return G::game().cchallenge->getChallenges().then(ui.life(), [&ui](const CChallenge::Challenges& all) -> Promise<> {
        return all.empty() ? core::resolvedWith() : ui.showFriendBuildingMap(all.front()->team);
    });
}

inline Promise<> meetRival(CUI& ui)
{
    return G::game().cchallenge->getChallenges().then(ui.life(), [&ui](const CChallenge::Challenges& all) -> Promise<> {
        return all.empty() ? core::resolvedWith() : ui.showTeam(all.back()->team, true);
    });
}

inline Promise<> editGuildPage(CUI& ui)
{
    return club().guild ? ui.showGuildEditor(club().guild) : ui.showGuildsRecommended();
}

inline Promise<> watchLast(CUI& ui)
{
    return G::game().cmatch->getMatches().then(ui.life(), [&ui](const CMatch::Matches& all) -> Promise<> {
        const auto played = std::ranges::find_if(all, [](const auto& match) { return match->finished(); });
        return played == all.end() ? core::resolvedWith() : ui.showMatchSummary(*played);
    });
}

// Watches the live match that began last. The header leads to the first one.
inline Promise<> watchLive(CUI&)
{
    const auto& all = G::game().cmatch->matches;
    const auto live = std::ranges::find_if(all | std::views::reverse, &Match::running);
    return live == all.rend() ? core::resolvedWith() : G::game().cfield->showLiveMatch(*live);
}

inline const NamedScreen SCREENS[] {
    { "advanced", [](auto& ui) { return ui.showStrategyAdvanced(); } },
    { "achievements", [](auto& ui) { return ui.showAchievements(); } },
    { "auctions", [](auto& ui) { return ui.showAuctions(); } },
    { "challenges", [](auto& ui) { return ui.showChallenges(); } },
    { "cup", [](auto& ui) { return ui.showHCup(); } },
    { "code", [](auto& ui) { return ui.showJoinCustomTournament(); } },
    { "finances", [](auto& ui) { return ui.showFinances(); } },
    { "friends", [](auto& ui) { return ui.showFriends(); } },
    { "gears", [](auto& ui) { return ui.showGears(); } },
    { "guild-editor", editGuildPage },
    { "guilds", [](auto& ui) { return ui.showGuilds(); } },
    { "guilds-ranking", [](auto& ui) { return ui.showGuildsRanking(); } },
    { "help", [](auto& ui) { return ui.showHelp(); } },
    { "infirmary", [](auto& ui) { return ui.showInfirmary(); } },
    { "languages", [](auto& ui) { return ui.showLangSelect(); } },
    { "league", [](auto& ui) { return ui.showLeague(); } },
    { "letters", [](auto& ui) { return ui.showMessages(); } },
    { "live", watchLive },
    { "matches", [](auto& ui) -> Promise<> { return ui.showMatchMenu(); } },
    { "news", [](auto& ui) { return ui.showNews(); } },
    { "options", [](auto& ui) { return ui.showOptions(); } },
    { "packs", [](auto& ui) { return ui.showPremiumPack(); } },
    { "lesson", [](auto& ui) { return ui.showHelpPlayer(); } },
    { "letter", [](auto& ui) { return ui.showSendMessage(); } },
    { "nations", [](auto& ui) { return ui.showWorldCupAuctions(); } },
    { "play", drawPlay },
    { "player", [](auto& ui) { return ui.showPlayer(club().players.at(0)); } },
    { "players", [](auto& ui) { return ui.showPlayersPack(); } },
    { "plays", [](auto& ui) -> Promise<> { return ui.showStrategies(1); } },
    { "post", [](auto& ui) { return ui.showPlayerPostChange(club().players.at(0)); } },
    { "ranking", [](auto& ui) { return ui.showRanking(); } },
    { "records", [](auto& ui) { return ui.showRecords(&club()); } },
    { "replay", watchLast },
    { "rewards", [](auto& ui) { return ui.showLeagueRewards(G::game().cleague->league); } },
    { "rival", visitRival },
    { "rival-card", meetRival },
    { "running", [](auto& ui) { return ui.showRunningMatches(); } },
    { "schedule", [](auto& ui) { return ui.showSchedule(); } },
    { "shop", [](auto& ui) { return ui.showShop(); } },
    { "squad", [](auto& ui) -> Promise<> { return ui.showStrategies(); } },
    { "tournament", [](auto& ui) { return ui.showTournament(); } },
    { "training", [](auto& ui) { return ui.showTraining(); } },
    { "training-now", [](auto& ui) { return ui.showInstantTraining(); } },
    { "unlocking", [](auto& ui) { return ui.showBuildingUnlockDialog(); } },
    { "video", [](auto& ui) { return ui.showAuctionsVideo(); } },
    { "war", [](auto& ui) { return ui.showWar(); } },
    { "worldcup", [](auto& ui) { return ui.showWorldCupMenu(); } },
};

}
