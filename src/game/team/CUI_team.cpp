#include "core/Err.h"
#include "core/ObscenityFilter.h"
#include "core/Promises.h"
#include "framework/MiniGameMember.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/ZKMember.h"
#include "game/challenge/CChallenge.h"
#include "game/country/VFlag.h"
#include "game/guild/CGuild.h"
#include "game/match/CMatch.h"
#include "game/team/CTeam.h"
#include "game/team/Team.h"
#include "game/team/VTeam.h"
#include "game/team/VTeamInfoDialog.h"
#include "game/war/CWar.h"
#include "runtime/Text.h"
#include "services/ExternalAPI.h"
#include "services/gamecenter/GameCenterAPI.h"
#include "ui/Button.h"

namespace game {

constexpr double TEAM_DIALOG_W = 400, TEAM_DIALOG_H = 230, TEAM_DIALOG_FLAGS_H = 350;
constexpr double TIRED = 70; // to play a match

static const auto& log() { return Log::using_<CUI>(); }

// A name that the server gave, not the player.
static bool isGivenName(std::string_view name)
{
    return name.empty() || name.starts_with("Guest ") || name.starts_with("guest_");
}

static std::string countryOf(const Member& me)
{
    const auto country = toLower(me.country);
    return country.empty() ? "us" : country == "gb" ? "uk" : country;
}

Promise<bool> CUI::changeTeamInfo()
{
    log().info("changeTeamInfo");
    const auto& live = *cmain().team;
    const auto edited = make<Team>();
    edited->me = true;
    edited->teamId = live.teamId;
    edited->setName(live.name());
    edited->country = live.country;
    edited->renamePrice = live.renamePrice;
    const bool isNew = live.country.empty();
    auto& gamecenter = *game.external().gamecenter;
    if (isGivenName(live.name()) && gamecenter.isConnected())
        edited->setName((co_await gamecenter.login()).username);
    if (isNew)
        edited->country = countryOf(*game.member->me);

    const auto dialog = getDialog<VTeamInfoDialog>();
    const Deferred<bool> saved;
    dialog->isModal = true;
    dialog->close->setVisible(!isNew);
    const bool canConnect = isNew && (gamecenter.isAvailable() || (C::FACEBOOK_ENABLED && !game.config["inFacebook"]));
    dialog->setup({
        .team = edited,
        .selectCountryFn = [this](const std::string& country) { return selectCountry(country); },
        .saveFn =
            [this, saved, asking = dialog.get()](const Ref<Team>& team) {
                return saveTeam(team).then([=, this] {
                    saved.resolve(true);
                    hideDialog(asking);
                });
            },
        .connectFn = canConnect ? Action([this] { showOptions(); }) : nullptr,
    });
    dialog->resize(TEAM_DIALOG_W, VFlag::NO_FLAGS ? TEAM_DIALOG_H : TEAM_DIALOG_FLAGS_H);
    showDialog(dialog, false);
    dialog->promise().after([saved] { saved.resolve(false); });
    if (!isNew && !live.renamePrice)
        showAlert(game.lang.t("team.action.rename.confirm"));
    co_return co_await saved.promise();
}

// A refusal leaves the dialog open.
Promise<> CUI::saveTeam(Ref<Team> edited)
{
    if (!cmain().obscenity.check(edited->name())) {
        showAlert(game.lang.t("error.obscenity"));
        throw Failure(Err::CANCELLED);
    }
    auto& cteam = *cmain().cteam;
    const auto& live = *cmain().team;
    if (edited->name() == live.name() && edited->country == live.country)
        co_return;
    co_await cteam.hasPremium(int(edited->renamePrice), "renameTeam");
    co_await cteam.saveTeam(edited);
}

Promise<> CUI::showTeam(Ref<Team> team, bool challenge, bool war)
{
    if (team->me)
        throw Failure(Failure::Kind::Refused);
    log().info("showTeam", team->teamId);
    auto& cteam = *cmain().cteam;
    const auto page = getDialog<VTeam>();
    addBackFn("showTeam", [=, this] { showTeam(team, challenge, war); });
    const auto shown = addView(page);
    const auto [club, mine] = co_await page->withLoading(all(cteam.getTeam(team->teamId), cteam.getMyTeam()));
    const bool isChallenge = challenge && mine->matchLeft > 0 && cmain().cchallenge->getChallenge(club);
    page->setup({
        .team = club,
        .myTeam = mine,
        .challenge = isChallenge || war,
        .selectPlayerFn = [this](const Ref<Player>& player) { showPlayer(player); },
        .scheduleFn = [this, shownClub = club] { return showSchedule(shownClub); },
        .leagueFn = [this, shownClub = club] { return showLeague(shownClub); },
        .recordsFn = [this, shownClub = club] { return showRecords(shownClub); },
        .guildFn = [this, shownClub = club] { return showGuild(shownClub->guild); },
        .inviteFn = [this, invited = club] { return inviteToGuild(invited); },
        .stadiumFn = [this, visited = club] { return showFriendBuildingMap(visited); },
        .matchFn =
            [this, asking = page.get(), opponent = club] {
                return asking->withLoading(cmain().cmatch->playMatch(opponent)).then([this](const Ref<Match>& match) {
                    return showMatchSummary(match);
                });
            },
        .challengeFn = [=, this, opponent = club] { return playAgainst(opponent, isChallenge, war); },
    });
    co_await shown;
}

Promise<> CUI::playAgainst(Ref<Team> opponent, bool challenge, bool war)
{
    co_await trainingMatchConfirm(!challenge);
    const auto match
        = co_await peekDialog<VTeam>()->withLoading(challenge ? cmain().cchallenge->startChallenge(opponent)
                : war                                         ? cmain().cwar->playWarMatch(opponent)
                                                              : cmain().cmatch->playMatch(opponent));
    co_await showMatchSummary(match);
}

Promise<> CUI::inviteToGuild(Ref<Team> team)
{
    co_await showConfirm(game.lang.t("guild.action.invite.confirm", { { "name", team->name() } }));
    co_await cmain().cguild->inviteGuild(team);
}

Promise<> CUI::trainingMatchConfirm(bool bonus)
{
    const Team& team = *cmain().team;
    if (team.firstTeamEnergy() < TIRED)
        co_await showConfirm(game.lang.t("match.energy.confirm"));
    if (bonus && isSet(team.matchBonus))
        co_await showConfirm(game.lang.t("match.bonus.confirm", Value::record({ { "money", team.matchBonusSum() } })));
}

}
