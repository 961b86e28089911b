#include "core/ObjectUtils.h"
#include "core/Promises.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/Visit.h"
#include "game/building/BuildingType.h"
#include "game/building/CBuilding.h"
#include "game/guild/CGuild.h"
#include "game/guild/VGuild.h"
#include "game/guild/VGuildEditor.h"
#include "game/guild/VGuildNameDialog.h"
#include "game/guild/VGuildRightDialog.h"
#include "game/guild/VGuilds.h"
#include "game/help/VHelpDialog.h"
#include "game/team/CTeam.h"

// The screens of guilds: lists, the page of a guild, its editor and the titles of members.
namespace game {

constexpr int RANKING_PAGE = 10; // guilds per call

Promise<> CUI::showGuilds()
{
    const auto& guild = cmain().team->guild;
    return guild ? showGuild(guild) : showGuildsRecommended();
}

Promise<> CUI::showGuildsRanking(std::string rankingType) { return showGuildsList(VGuilds::RANKING, rankingType); }
Promise<> CUI::showGuildsRecommended() { return showGuildsList(VGuilds::RECOMMENDED); }

// A screen that depends on the manager's guild. If he has joined or left a guild meanwhile, the page of his guild or
// the lists of guilds replace the screen.
template <class Screen> class MembershipVisit : public Visit<Screen> {
public:
    using Visit<Screen>::Visit;

protected:
    void updatePage() override
    {
        this->cmain.team->guild == _guild ? this->page.update() : void(this->ui.showGuilds());
    }

    Ref<Guild> _guild = this->cmain.team->guild; // the manager's guild as far as this screen knows, or null
};

// The lists of guilds. The page holds the loaded guilds, and each call loads the next ones.
class GuildsVisit : public MembershipVisit<VGuilds> {
public:
    using MembershipVisit::MembershipVisit;
    Promise<> open(int tab, std::string rankingType, std::string searched = {});

private:
    void setBackFn(int tab, const std::string& rankingType);
    Promise<> showRanking();
    Promise<> showRecommended();
    Promise<> search(std::string name);
    Promise<> loadMoreResults();
    Promise<> loadMoreRanking();
    Promise<> create();
    Promise<> join(Ref<Guild> guild);

    CGuild& _guilds = *cmain.cguild;
    std::string _searched;
};

// Lets the back button return to the list that is shown now.
void GuildsVisit::setBackFn(int tab, const std::string& rankingType)
{
    ui.addBackFn("showGuildsList", [&root = cmain, tab, rankingType, searched = _searched] {
        make<GuildsVisit>(root)->open(tab, rankingType, searched);
    });
}

Promise<> GuildsVisit::open(int tab, std::string rankingType, std::string searched)
{
    _searched = searched;
    setBackFn(tab, rankingType);
    const bool isRanking = tab == VGuilds::RANKING;
    const auto listed = isRanking ? _guilds.loadRanking(0, RANKING_PAGE, rankingType) : _guilds.loadRecommended();
    const auto search
        = isRanking || searched.empty() ? resolvedWith(VGuilds::Guilds()) : _guilds.searchGuilds(searched);
    const auto [team, list, found] = co_await enter(all(side.teams->getMyTeam(), listed, search));
    page.setup({
        .tab = tab,
        .team = team,
        .hasClubhouse = _guilds.hasClubhouse(),
        .ranking = isRanking ? list : VGuilds::Guilds(),
        .rankingType = rankingType,
        .recommended = isRanking ? VGuilds::Guilds() : list,
        .searched = searched,
        .search = found,
        .selectFn = [&screens = ui](const Ref<Guild>& guild) { screens.showGuild(guild); },
        .rankingFn = on(&GuildsVisit::showRanking),
        .recommendedFn = on(&GuildsVisit::showRecommended),
        .createFn = on(&GuildsVisit::create),
        .joinFn = on(&GuildsVisit::join),
        .searchFn = on(&GuildsVisit::search),
        .moreRankingFn = on(&GuildsVisit::loadMoreRanking),
        .moreSearchFn = on(&GuildsVisit::loadMoreResults),
        .helpFn = [&screens = ui] { return screens.showHelpGuild(); },
    });
    co_await arrived;
}

Promise<> GuildsVisit::showRanking()
{
    _searched.clear();
    setBackFn(VGuilds::RANKING, page.rankingType());
    page.setup({ .tab = VGuilds::RANKING });
    if (page.ranking().empty())
        page.setup({ .ranking = co_await page.withLoading(_guilds.loadRanking(0, RANKING_PAGE, page.rankingType())) });
}

Promise<> GuildsVisit::showRecommended()
{
    _searched.clear();
    setBackFn(VGuilds::RECOMMENDED, page.rankingType());
    page.setup({ .tab = VGuilds::RECOMMENDED, .searched = _searched, .search = nullptr });
    if (page.recommended().empty())
        page.setup({ .recommended = co_await page.withLoading(_guilds.loadRecommended()) });
}

Promise<> GuildsVisit::search(std::string name)
{
    _searched = name;
    setBackFn(VGuilds::RECOMMENDED, page.rankingType());
    const auto found = co_await _guilds.searchGuilds(name);
    if (name == _searched) // else the manager has searched anew or gone to another tab
        page.setup({ .searched = name, .search = found });
}

Promise<> GuildsVisit::loadMoreResults()
{
    const auto name = _searched;
    const auto found = co_await _guilds.searchGuilds(name, unsigned(page.search().size()));
    if (name == _searched) // else another search shows, or none
        page.addSearchGuilds(found);
}

Promise<> GuildsVisit::loadMoreRanking()
{
    page.addRankingGuilds(
        co_await _guilds.loadRanking(unsigned(page.ranking().size()), RANKING_PAGE, page.rankingType()));
}

// Asks again, with the same name to edit, if the name is refused.
Promise<> GuildsVisit::create()
{
    for (std::string name;;) {
        name = co_await ui.renameGuild(nullptr, name);
        try {
            ui.showGuild(co_await _guilds.createGuild(name));
            co_return;
        } catch (const Failure& failure) {
            if (failure.code() != CGuild::OBSCENE && failure.code() != CGuild::NAME_TAKEN)
                throw;
        }
    }
}

Promise<> GuildsVisit::join(Ref<Guild> guild)
{
    co_await page.withLoading(_guilds.joinGuild(guild), 0ms);
    ui.showGuilds();
}

Promise<> CUI::showGuildsList(int tab, std::string rankingType)
{
    log<CUI>().info("showGuilds", tab);
    return make<GuildsVisit>(cmain())->open(tab, rankingType);
}

// The page of a guild.
class GuildVisit : public MembershipVisit<VGuild> {
public:
    using MembershipVisit::MembershipVisit;
    Promise<> open(Ref<Guild> guild);

private:
    void updatePage() override;
    void showMember(const Ref<GuildTeam>& member);
    void edit() { ui.showGuildEditor(page.shownGuild()); }
    Promise<> join();
    Promise<> leave();
};

Promise<> GuildVisit::open(Ref<Guild> guild)
{
    // Null if the guild has been dissolved.
    const auto loading = cmain.cguild->getGuild(guild->guildId).otherwise(life(), [](const Failure& failure) {
        if (failure.code() != CGuild::NOT_FOUND)
            throw failure;
        return Ref<Guild>();
    });
    // Whoever was excluded from his guild since can join this one.
    if (cmain.team->guild && cmain.team->guild != guild)
        side.teams->resetUpdateTimeTeam(cmain.team);
    const auto [team, loaded] = co_await enter(all(side.teams->getMyTeam(), loading));
    if (!loaded) {
        ui.removeBackFn("showGuild");
        ui.showLastView();
        co_return;
    }
    page.setup({
        .team = team,
        .guild = loaded,
        .hasClubhouse = cmain.cguild->hasClubhouse(),
        .selectFn = on(&GuildVisit::showMember),
        .rankingFn = [&screens = ui] { return screens.showGuildsRanking(); },
        .messageFn = [&screens = ui] { return screens.showSendMessage(); },
        .joinFn = on(&GuildVisit::join),
        .editFn = on(&GuildVisit::edit),
        .leaveFn = on(&GuildVisit::leave),
    });
    team->signalUpdated.listen(life(), [this, wasOwn = loaded->own] {
        if (!cmain.team->guild && !wasOwn)
            _guild = nullptr; // he was excluded from his guild, and may be about to join this one
        page.update();
    });
    if (loaded->own)
        keepLoading(Area::Guild); // shows who has joined or left
    co_await arrived;
}

void GuildVisit::updatePage()
{
    // The data of the manager's club also tells how many members his guild has now. If clubs have joined or left, the
    // page waits for the new list.
    const auto guild = page.shownGuild();
    if (guild && guild == cmain.team->guild && !cmain.cguild->hasCacheItem(guild->guildId))
        cmain.cserver->inBackground([&] { cmain.cguild->loadGuild(guild->guildId).silent(); });
    else
        MembershipVisit::updatePage();
}

void GuildVisit::showMember(const Ref<GuildTeam>& member)
{
    if (const auto club = member->team(); club && !club->me)
        ui.showTeam(club);
}

Promise<> GuildVisit::join()
{
    co_await page.withLoading(cmain.cguild->joinGuild(page.shownGuild()), 0ms);
    ui.showGuilds();
}

Promise<> GuildVisit::leave()
{
    const bool leads = cmain.team->guildTitle == GuildTeam::CREATOR;
    co_await confirm(cmain.lang.t(leads ? "guild.action.leave.founder" : "guild.action.leave.confirm"));
    co_await page.withLoading(cmain.cguild->leaveGuild());
    ui.showGuilds();
    // The way back leaves the guild out, since it may be gone. It does so only now: else the new list of guilds would
    // take the place of the one from which the manager had come.
    ui.removeBackFn("showGuild");
}

Promise<> CUI::showGuild(Ref<Guild> guild)
{
    log<CUI>().info("showGuild", guild->toString());
    addBackFn("showGuild", [this, guild] { showGuild(guild); });
    return make<GuildVisit>(cmain())->open(guild);
}

// The editor of a guild. Changes are made to a copy until they are saved.
class GuildEditorVisit : public Visit<VGuildEditor> {
public:
    using Visit::Visit;
    Promise<> open(Ref<Guild> guild);

private:
    void updatePage() override;
    void merge();
    Promise<> chooseCountry();
    Promise<> save();
    Promise<> saveAndLeave();
    Promise<> offerToSave();
    void select(const Ref<GuildTeam>& member);

    Ref<Guild> _guild;
    Ref<Guild> _edited;
    Value _saved; // the guild as it was when `_edited` was last merged with it
    Promise<> _saving = resolvedWith(); // the last save by the page's button, for which leaving the page waits
};

Promise<> GuildEditorVisit::open(Ref<Guild> guild)
{
    _guild = guild;
    _edited = guild->clone();
    _saved = _edited->toJSON();
    const auto& stadium = *cmain.cbuilding->buildingTypes.at("stadium");
    page.setup({
        .guild = _edited,
        .pointsRequiredMax = toUint(stadium.value(stadium.levelMax)),
        .countryFn = on(&GuildEditorVisit::chooseCountry),
        .saveFn = on(&GuildEditorVisit::saveAndLeave),
        .selectTeamFn = on(&GuildEditorVisit::select),
    });
    page.confirmLeaveFn = on(&GuildEditorVisit::offerToSave);
    guild->signalUpdated.listen(life(), [this] { merge(); });
    watchReloads();
    return ui.addView(page);
}

// Leaves the editor once the manager may not edit the guild any more.
void GuildEditorVisit::updatePage()
{
    if (cmain.team->guildTitle >= GuildTeam::ADMIN)
        return;
    ui.removeBackFn("showGuildEditor");
    ui.showGuilds();
}

// Another admin may edit the guild, too: of the copy, only what this manager has changed stays.
void GuildEditorVisit::merge()
{
    const Value changes = ObjectUtils::diff(_saved, _edited->toJSON());
    Value merged = _saved = _guild->toJSON();
    ObjectUtils::applyPatch(merged, changes);
    _edited->fromJSON(merged, {});
    _edited->teams = _guild->teams;
    _edited->signalUpdated.dispatch();
}

Promise<> GuildEditorVisit::chooseCountry()
{
    _edited->country = co_await ui.selectCountry(_edited->country);
    _edited->signalUpdated.dispatch();
}

Promise<> GuildEditorVisit::save()
{
    if (_guild->renamePrice && Value(_edited->name) != _saved["name"]) {
        const auto price = G::theme().createIconLabelBlack(G::theme().texture("icon_premium"));
        price->setText(cmain.lang.number(_guild->renamePrice));
        co_await confirm(cmain.lang.t("guild.action.rename.confirm"), { .price = price });
    }
    // merge() takes over what has changed until now.
    co_await page.withLoading(cmain.cguild->loadGuild(_guild->guildId), 0ms);
    co_await page.withLoading(cmain.cguild->saveGuild(_edited), 0ms);
    _saved = _edited->toJSON();
}

Promise<> GuildEditorVisit::saveAndLeave()
{
    co_await (_saving = save());
    ui.backToLastView();
}

Promise<> GuildEditorVisit::offerToSave()
{
    co_await _saving.silent();
    if (_edited->toJSON() != _saved && co_await wantsToSave())
        co_await save();
}

void GuildEditorVisit::select(const Ref<GuildTeam>& member)
{
    const auto club = member->team();
    if (club && !club->me && cmain.team->guildTitle >= member->guildTitle)
        ui.showGuildRightDialog(member);
}

Promise<> CUI::showGuildEditor(Ref<Guild> guild)
{
    log<CUI>().info("showGuildEditor", guild->toString());
    addBackFn("showGuildEditor", [this, guild] { showGuildEditor(guild); });
    return make<GuildEditorVisit>(cmain())->open(guild);
}

Promise<std::string> CUI::renameGuild(Ref<Guild> guild, std::string name)
{
    const auto dialog = getDialog<VGuildNameDialog>();
    dialog->isModal = true;
    return ask<std::string>(dialog, [&](auto answer) {
        dialog->setup({
            .guild = guild,
            .name = guild ? guild->name : name,
            .price = C::GUILD_CREATION_PRICE(),
            .submitFn =
                [=](const std::string& chosen) {
                    if (guild)
                        guild->name = chosen;
                    answer(chosen);
                },
        });
        dialog->resize(promptDialogW, promptDialogH);
    });
}

// The dialog to change a member's title or exclude him.
class GuildRightVisit : public Visit<VGuildRightDialog> {
public:
    using Visit::Visit;
    Promise<> open(Ref<GuildTeam> member);

private:
    void save(int title);
    Promise<> kick();

    Ref<GuildTeam> _member;
    Ref<Team> _club; // of the member, who may leave while the dialog is open
};

Promise<> GuildRightVisit::open(Ref<GuildTeam> member)
{
    _member = member;
    _club = member->team();
    std::vector<int> titles { GuildTeam::NEWCOMER, GuildTeam::MEMBER, GuildTeam::ADMIN };
    if (cmain.team->guildTitle == GuildTeam::CREATOR)
        titles.push_back(GuildTeam::CREATOR);
    page.setup({
        .guildTeam = member,
        .guildTitles = titles,
        .saveFn = on(&GuildRightVisit::save),
        .kickFn = on(&GuildRightVisit::kick),
    });
    page.resize(CUI::promptDialogW, CUI::promptDialogH);
    return ui.showDialog(page, false);
}

// A title that stays as it was isn't sent: a newcomer may be about to become a member.
void GuildRightVisit::save(int title)
{
    if (title != int(_member->guildTitle))
        cmain.cguild->saveGuildRights(_member, title).silent();
    ui.hideDialog(page);
}

Promise<> GuildRightVisit::kick()
{
    co_await confirm(cmain.lang.t("guild.action.kick.confirm", { { "name", _club->name() } }));
    save(CGuild::EXCLUDED);
}

Promise<> CUI::showGuildRightDialog(Ref<GuildTeam> guildTeam)
{
    log<CUI>().info("showGuildRightDialog", guildTeam->teamId());
    return make<GuildRightVisit>(cmain())->open(guildTeam);
}

Promise<> CUI::showHelpGuild()
{
    return showHelp({
        .type = "guild.title",
        .groups = std::vector<HelpTopic::Group> { { "guild.title", { "guild.carac.warPoints" } } },
        .translationVars = Value::record({ { "days", C::WAR_POINT_DAYS() } }),
    });
}

}
