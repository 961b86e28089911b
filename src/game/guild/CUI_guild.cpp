#include "core/Err.h"
#include "core/Promises.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/Theme.h"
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

// Guilds: the list, each one's page, and what its members decide.
namespace game {

static const auto& log() { return Log::using_<CUI>(); }

Promise<> CUI::showGuilds()
{
    const auto& guild = cmain().team->guild;
    return guild ? showGuild(guild) : showGuildsRecommended();
}

Promise<> CUI::showGuildsRanking(std::string rankingType) { return showGuildsList(VGuilds::RANKING, rankingType); }
Promise<> CUI::showGuildsRecommended() { return showGuildsList(VGuilds::RECOMMENDED); }

Promise<> CUI::showGuildsList(int tab, std::string rankingType)
{
    log().info("showGuilds", tab);
    auto& guilds = *cmain().cguild;
    const auto page = getDialog<VGuilds>();
    addBackFn("showGuildsList", [this, tab] { showGuildsList(tab); });
    const auto shown = addView(page);
    const auto first = tab == VGuilds::RANKING ? guilds.loadRanking(0, 10, rankingType) : guilds.loadRecommended();
    const auto [team, list] = co_await page->withLoading(all(cmain().cteam->getMyTeam(), first));
    const auto none = VGuilds::Guilds();
    // The pages know what they show; each call takes up where they end.
    auto& screen = *page;
    const auto searched = std::make_shared<std::string>();
    page->setup({
        .tab = tab,
        .team = team,
        .ranking = tab == VGuilds::RANKING ? list : none,
        .rankingType = rankingType,
        .recommended = tab == VGuilds::RECOMMENDED ? list : none,
        .search = nullptr,
        .selectFn = [this](const Ref<Guild>& guild) { showGuild(guild); },
        .rankingFn =
            [&screen, &guilds, rankingType] {
                screen.setup({ .tab = VGuilds::RANKING });
                if (screen.ranking().empty())
                    screen.withLoading(guilds.loadRanking(0, 10, rankingType))
                        .then(screen.life(),
                            [&screen](const VGuilds::Guilds& found) { screen.setup({ .ranking = found }); });
            },
        .recommendedFn =
            [&screen, &guilds] {
                screen.setup({ .tab = VGuilds::RECOMMENDED, .search = nullptr });
                if (screen.recommended().empty())
                    screen.withLoading(guilds.loadRecommended())
                        .then(screen.life(),
                            [&screen](const VGuilds::Guilds& found) { screen.setup({ .recommended = found }); });
            },
        .createFn = [this] { return createGuild(); },
        .joinFn = [this](const Ref<Guild>& guild) { return joinGuild(guild); },
        .searchFn =
            [&screen, &guilds, searched](const std::string& name) {
                *searched = name;
                return guilds.searchGuilds(name).then(
                    screen.life(), [&screen](const VGuilds::Guilds& found) { screen.setup({ .search = found }); });
            },
        .moreRankingFn =
            [&screen, &guilds, rankingType] {
                return guilds.loadRanking(unsigned(screen.ranking().size()), 10, rankingType)
                    .then(screen.life(), [&screen](const VGuilds::Guilds& found) { screen.addRankingGuilds(found); });
            },
        .moreSearchFn =
            [&screen, &guilds, searched] {
                return guilds.searchGuilds(*searched, unsigned(screen.search().size()))
                    .then(screen.life(), [&screen](const VGuilds::Guilds& found) { screen.addSearchGuilds(found); });
            },
        .helpFn = [this] { return showHelpGuild(); },
    });
    co_await shown;
}

Promise<> CUI::createGuild()
{
    const auto name = co_await renameGuild(nullptr);
    const auto guild = co_await peekDialog<VGuilds>()->withLoading(cmain().cguild->createGuild(name));
    co_await showGuild(guild);
}

Promise<> CUI::joinGuild(Ref<Guild> guild)
{
    co_await _page->withLoading(cmain().cguild->joinGuild(guild), 0ms);
    co_await showGuilds();
}

Promise<> CUI::leaveGuild()
{
    co_await showConfirm(game.lang.t("guild.action.leave.confirm"));
    co_await _page->withLoading(cmain().cguild->leaveGuild());
    co_await showGuilds();
}

Promise<> CUI::showGuild(Ref<Guild> guild)
{
    log().info("showGuild", guild->toString());
    const auto page = getDialog<VGuild>();
    addBackFn("showGuild", [this, guild] { showGuild(guild); });
    const auto shown = addView(page);
    const auto [team, loaded]
        = co_await page->withLoading(all(cmain().cteam->getMyTeam(), cmain().cguild->getGuild(guild->guildId)));
    page->setup({
        .team = team,
        .guild = loaded,
        .selectFn =
            [this](const Ref<GuildTeam>& member) {
                if (const auto club = member->team(); club && !club->me)
                    showTeam(club);
            },
        .rankingFn = [this] { return showGuildsRanking(); },
        .messageFn = [this] { return showSendMessage(); },
        .joinFn = [this, guild = loaded] { return joinGuild(guild); },
        .editFn = [this, guild = loaded] { return showGuildEditor(guild); },
        .leaveFn = [this] { return leaveGuild(); },
    });
    co_await shown;
}

Promise<> CUI::showGuildEditor(Ref<Guild> guild)
{
    log().info("showGuildEditor", guild->toString());
    const auto page = getDialog<VGuildEditor>();
    const auto edited = guild->clone();
    const auto& stadium = *cmain().cbuilding->buildingTypes.at("stadium");
    page->setup({
        .guild = edited,
        .pointsRequiredMax = toUint(stadium.value(stadium.levelMax)),
        .countryFn =
            [=, this] {
                return selectCountry(edited->country).then(life(), [edited](const std::string& country) {
                    edited->country = country;
                    edited->signalUpdated.dispatch();
                });
            },
        .saveFn = [=, this] { return saveGuild(guild, edited); },
        .selectTeamFn =
            [this](const Ref<GuildTeam>& member) {
                const auto club = member->team();
                if (club && !club->me && cmain().team->guildTitle >= member->guildTitle)
                    showGuildRightDialog(member);
            },
    });
    addBackFn("showGuildEditor", [this, guild] { showGuildEditor(guild); });
    const auto shown = addView(page);
    const auto scope = untilLeft(*page);
    guild->signalUpdated.listen(*scope, [guild = guild.get(), edited] {
        edited->teams = guild->teams;
        edited->signalUpdated.dispatch();
    });
    return shown;
}

Promise<> CUI::saveGuild(Ref<Guild> guild, Ref<Guild> edited)
{
    if (guild->renamePrice && edited->name != guild->name) {
        const auto price
            = static_cast<Theme&>(theme()).createIconLabelWhite(static_cast<Theme&>(theme()).texture("icon_premium"));
        price->setText(game.lang.number(guild->renamePrice));
        co_await showConfirm(game.lang.t("guild.action.rename.confirm"), { .price = price });
    }
    co_await peekDialog<VGuildEditor>()->withLoading(cmain().cguild->saveGuild(edited));
    backToLastView();
}

Promise<std::string> CUI::renameGuild(Ref<Guild> guild)
{
    const auto dialog = getDialog<VGuildNameDialog>();
    const Deferred<std::string> named;
    dialog->isModal = true;
    dialog->setup({
        .guild = guild,
        .price = C::GUILD_CREATION_PRICE(),
        .submitFn =
            [=, this, asking = dialog.get()](const std::string& name) {
                if (guild)
                    guild->name = name;
                named.resolve(name);
                hideDialog(asking);
            },
    });
    dialog->resize(promptDialogW, promptDialogH);
    showDialog(dialog, false).then(dialog->life(), [asking = dialog.get()] { asking->focus(); });
    dialog->promise().after([named] { named.reject(Err::CANCELLED); });
    return named.promise();
}

Promise<> CUI::showGuildRightDialog(Ref<GuildTeam> guildTeam)
{
    log().info("showGuildRightDialog", guildTeam->teamId());
    auto& guilds = *cmain().cguild;
    std::vector<int> titles { GuildTeam::NEWCOMER, GuildTeam::MEMBER, GuildTeam::ADMIN };
    if (cmain().team->guildTitle == GuildTeam::CREATOR)
        titles.push_back(GuildTeam::CREATOR);
    const auto dialog = getDialog<VGuildRightDialog>();
    dialog->setup({
        .guildTeam = guildTeam,
        .guildTitles = titles,
        .saveFn =
            [=, this, &guilds, asking = dialog.get()](int title) {
                guilds.saveGuildRights(guildTeam, title).silent();
                hideDialog(asking);
            },
        .kickFn = [=, this] { return kickFromGuild(guildTeam); },
    });
    dialog->resize(promptDialogW, promptDialogH);
    return showDialog(dialog, false);
}

Promise<> CUI::kickFromGuild(Ref<GuildTeam> guildTeam)
{
    co_await showConfirm(game.lang.t("guild.action.kick.confirm", { { "name", guildTeam->team()->name() } }));
    cmain().cguild->saveGuildRights(guildTeam, CGuild::EXCLUDED).silent();
    hideDialog(peekDialog<VGuildRightDialog>());
}

Promise<> CUI::showHelpGuild()
{
    return VHelpDialog::show({
        .type = "guild.title",
        .groups = std::vector<VHelpDialog::Group> { { "guild.title", { "guild.carac.warPoints" } } },
        .translationVars = Value::record({ { "days", C::WAR_POINT_DAYS() } }),
    });
}

}
