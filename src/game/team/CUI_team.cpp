#include "core/Err.h"
#include "core/ObscenityFilter.h"
#include "core/Promises.h"
#include "framework/MiniGameMember.h"
#include "game/C.h"
#include "game/Visit.h"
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
constexpr double TIRED = 70; // energy below which the manager is warned before a match

// Returns whether the server made up the name, and the manager didn't choose it.
static bool isGivenName(std::string_view name)
{
    return name.empty() || name.starts_with("Guest ") || name.starts_with("guest_");
}

static std::string countryOf(const Member& me)
{
    const auto country = toLower(me.country);
    return country.empty() ? "us" : country == "gb" ? "uk" : country;
}

// The dialog for the name and the country of the club. It edits a copy of the club.
class TeamInfoVisit : public Visit<VTeamInfoDialog> {
public:
    using Visit::Visit;
    // The promise tells whether the manager has saved.
    Promise<bool> open(const Ref<Team>& edited);

private:
    Promise<> save(Ref<Team> edited);

    std::string _name, _country; // what the dialog showed at first
    std::string _formerName; // the club's name then, in place of which the dialog may suggest another one
    const Deferred<bool> _saved;
};

Promise<bool> TeamInfoVisit::open(const Ref<Team>& edited)
{
    _name = edited->name();
    _country = edited->country;
    _formerName = cmain.team->name();
    const bool isNew = cmain.team->country.empty();
    const bool canConnect
        = isNew && (cmain.external().gamecenter->isAvailable() || (C::FACEBOOK_ENABLED && !cmain.config["inFacebook"]));
    page.isModal = true;
    page.close->setVisible(!isNew);
    page.setup({
        .team = edited,
        .selectCountryFn = [&screens = ui](const std::string& country) { return screens.selectCountry(country); },
        .saveFn = on(&TeamInfoVisit::save),
        .connectFn = canConnect ? Action([&screens = ui] { screens.showOptions(); }) : nullptr,
    });
    page.resize(TEAM_DIALOG_W, VFlag::NO_FLAGS ? TEAM_DIALOG_H : TEAM_DIALOG_FLAGS_H);
    ui.showDialog(page, false);
    page.promise().after([saved = _saved] { saved.resolve(false); });
    if (!isNew && !edited->renamePrice)
        ui.showAlert(cmain.lang.t("team.action.rename.confirm"));
    return _saved.promise();
}

// If saving fails, the dialog stays open. What the manager leaves as it was may have changed on another device of his,
// and so may the price: only the first new name is free.
Promise<> TeamInfoVisit::save(Ref<Team> edited)
{
    if (!cmain.obscenity.check(edited->name())) {
        ui.showAlert(cmain.lang.t("error.obscenity"));
        throw Failure(Err::CANCELLED);
    }
    co_await page.withLoading(side.loadTeam());
    const auto& club = *side.team();
    if (!club.country.empty() && edited->name() == _name && club.name() != _formerName)
        edited->setName(club.name());
    if (!club.country.empty() && edited->country == _country)
        edited->country = club.country;
    if (edited->name() != club.name() || edited->country != club.country) {
        edited->renamePrice = club.renamePrice;
        co_await side.teams->hasPremium(int(club.renamePrice), "renameTeam");
        co_await side.teams->saveTeam(edited);
    }
    _saved.resolve(true);
    ui.hideDialog(page);
}

Promise<bool> CUI::changeTeamInfo()
{
    log<CUI>().info("changeTeamInfo");
    const auto& live = *cmain().team;
    const auto edited = make<Team>();
    edited->me = true;
    edited->teamId = live.teamId;
    edited->setName(live.name());
    edited->country = live.country.empty() ? countryOf(*game.member->me) : live.country;
    edited->renamePrice = live.renamePrice;
    auto& gamecenter = *game.external().gamecenter;
    // Suggests the name of the game center's account, if the manager has one.
    if (isGivenName(live.name()) && gamecenter.isConnected())
        edited->setName(co_await gamecenter.login().then(
            [](const GameCenterPlayer& player) { return player.username; }, [given = live.name()] { return given; }));
    co_return co_await make<TeamInfoVisit>(cmain())->open(edited);
}

// The page of another club, with buttons for its schedule, league, matches and so on. For a national team it only
// compares.
class TeamVisit : public Visit<VTeam> {
public:
    using Visit::Visit;
    Promise<> open(Ref<Team> team, bool challenge, bool war);

private:
    Promise<> schedule() { return ui.showSchedule(_club); }
    Promise<> league() { return ui.showLeague(_club); }
    Promise<> records() { return ui.showRecords(_club); }
    Promise<> guild();
    Promise<> stadium() { return ui.showFriendBuildingMap(_club); }
    Promise<> invite();
    Promise<> play();
    Promise<> challenge();

    Ref<Team> _club;
    bool _isChallenge = false;
    bool _isWar = false;
};

Promise<> TeamVisit::open(Ref<Team> team, bool challenge, bool war)
{
    // The club may have left its guild since, and can be invited then.
    if (team->guild)
        side.teams->resetUpdateTimeTeam(team);
    // An invited club may have joined the manager's guild and left it since, and can be invited again then.
    if (const auto& own = cmain.team->guild; own && std::ranges::count(own->invited, team->teamId))
        cmain.creload->reload(Area::Guild, side);
    const auto [club, mine] = co_await enter(all(side.teams->getTeam(team->teamId), side.teams->getMyTeam()));
    _club = club;
    _isChallenge = challenge && mine->matchLeft > 0 && cmain.cchallenge->getChallenge(club);
    _isWar = war && cmain.cwar->canAttack(club);
    const auto ofClub
        = [this, isClub = !club->worldcup](auto action) { return isClub ? Action(on(action)) : Action(); };
    page.setup({
        .team = club,
        .myTeam = mine,
        .challenge = _isChallenge || _isWar,
        .selectPlayerFn = [&screens = ui](const Ref<Player>& player) { screens.showPlayer(player); },
        .scheduleFn = ofClub(&TeamVisit::schedule),
        .leagueFn = ofClub(&TeamVisit::league),
        .recordsFn = ofClub(&TeamVisit::records),
        .guildFn = ofClub(&TeamVisit::guild),
        .inviteFn = ofClub(&TeamVisit::invite),
        .stadiumFn = ofClub(&TeamVisit::stadium),
        .matchFn = ofClub(&TeamVisit::play),
        .challengeFn = ofClub(&TeamVisit::challenge),
    });
    co_await arrived;
}

Promise<> TeamVisit::guild()
{
    if (_club->guild)
        return ui.showGuild(_club->guild);
    page.update(); // the club has left its guild since the page showed the button
    return resolvedWith();
}

Promise<> TeamVisit::invite()
{
    co_await confirm(cmain.lang.t("guild.action.invite.confirm", { { "name", _club->name() } }));
    co_await page.withLoading(cmain.cguild->inviteGuild(_club));
}

Promise<> TeamVisit::play() { ui.showMatchSummary(co_await page.withLoading(cmain.cmatch->playMatch(_club))); }

Promise<> TeamVisit::challenge()
{
    co_await ui.trainingMatchConfirm(!_isChallenge);
    const auto match = co_await page.withLoading(_isChallenge ? cmain.cchallenge->startChallenge(_club)
            : _isWar                                          ? cmain.cwar->playWarMatch(_club)
                                                              : cmain.cmatch->playMatch(_club));
    ui.showMatchSummary(match);
}

Promise<> CUI::showTeam(Ref<Team> team, bool challenge, bool war)
{
    if (team->me)
        return rejectedWith(Failure::Kind::Refused);
    log<CUI>().info("showTeam", team->teamId);
    addBackFn("showTeam", [=, this] { showTeam(team, challenge, war); });
    return make<TeamVisit>(cmain(), Side::of(cmain(), team))->open(team, challenge, war);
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
