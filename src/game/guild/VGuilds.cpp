#include "game/guild/VGuilds.h"

#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/guild/VJoinableGuildItem.h"
#include "game/team/Team.h"
#include "runtime/display/Keyboard.h"
#include "ui/Button.h"

namespace game {

void VGuilds::init()
{
    VPage::init();
    title->setVisible(true);
    auto& theme = G::theme();
    const auto& lang = G::lang();
    _help = put(theme.createButtonHelp());
    _none = put(theme.createTextWhite());
    _none->setText(lang.t("guild.none"));
    _note = put(theme.createTextWhite());
    _note->setText(lang.t("error.guild.noBuilding"));
    create(_ranking, theme.createTableOf<VGuildItem>(), true);
    create(_recommended, theme.createTableOf<VJoinableGuildItem>(), false);
    create(_search, theme.createTableOf<VJoinableGuildItem>(), true);

    _searchInput = put(theme.createTextInput());
    _searchInput->setName("search");
    _searchInput->setMaxChars(int(C::INPUT_MAXCHARS()["guildName"].number(0)));
    _searchInput->setPlaceHolder(lang.t("lib.general.search"));
    _searchInput->signalKeyUp.listen(life(), [this](const KeyEvent& event) {
        if (event.code == Key::ENTER)
            _searchFn(_searchInput->text());
    });
    _searchButton = put(theme.createButton(lang.t("lib.general.search"), theme.texture("icon_black_search")));
    _searchButton->setW(Theme::buttonMediumW);
    _searchButton->click = [this] { return _searchFn(_searchInput->text()).value_or(resolvedWith()); };

    const auto addTab = [&](const char* text, const char* icon) {
        return addButton(theme.createButton(lang.t(text), theme.texture(icon)), Theme::buttonMediumW);
    };
    _rankingTab = addTab("guild.ranking.title", "icon_black_ranking");
    _recommendedTab = addTab("lib.general.search", "icon_black_search");
    _create = addButton(theme.createButtonMain(lang.t("guild.action.create")), Theme::buttonLargeW);
}

void VGuilds::create(Shelf& shelf, Ref<ListOf<Guild>> list, bool hasMore)
{
    shelf.list = put(std::move(list));
    if (!hasMore)
        return;
    shelf.more = shelf.list->put(G::theme().createButton(G::lang().t("lib.general.more")));
    shelf.more->setW(Theme::buttonMediumW);
}

void VGuilds::setup(const Data& data)
{
    data.tab.applyTo(_tab);
    data.team.applyTo(_team);
    data.hasClubhouse.applyTo(_hasClubhouse);
    data.rankingType.applyTo(_rankingType);
    data.searched.applyTo(_searched);
    for (const auto* const shelf : { &_ranking, &_recommended, &_search })
        data.selectFn.applyTo(shelf->list->select);
    data.rankingFn.applyTo(_rankingTab->click);
    data.recommendedFn.applyTo(_recommendedTab->click);
    data.createFn.applyTo(_create->click);
    data.joinFn.applyTo(_joinFn);
    data.searchFn.applyTo(_searchFn);
    data.moreRankingFn.applyTo(_ranking.more->click);
    data.moreSearchFn.applyTo(_search.more->click);
    data.helpFn.applyTo(_help->click);

    const bool searches = _tab == RECOMMENDED;
    title->setText(G::lang().t(searches ? "guild.recommended.title" : "guild.ranking.title"));
    _help->setVisible(!_rankingType.empty());
    _searchInput->setVisible(searches);
    _searchButton->setVisible(searches);
    _note->setVisible(searches && !_hasClubhouse);
    _rankingTab->setEnabled(searches);
    _recommendedTab->setEnabled(!searches);
    _create->setEnabled(_team && !_team->guild);

    for (const auto& [shelf, guilds] : { std::pair(&_ranking, &data.ranking),
             std::pair(&_recommended, &data.recommended), std::pair(&_search, &data.search) }) {
        guilds->applyTo(shelf->guilds);
        guilds->isGiven() ? shelf->list->show(shelf->guilds) : shelf->list->refill(shelf->guilds);
    }
    const auto& shown = shownShelf();
    for (auto* const shelf : { &_ranking, &_recommended, &_search }) {
        placeMore(*shelf, true);
        shelf->list->setVisible(shelf == &shown && !shelf->guilds.empty());
    }
    _none->setVisible(shown.guilds.empty() || foundNothing());
}

VGuilds::Shelf& VGuilds::shownShelf()
{
    if (_tab != RECOMMENDED)
        return _ranking;
    return _search.guilds.empty() ? _recommended : _search;
}

// Below the last row.
void VGuilds::placeMore(const Shelf& shelf, bool visible)
{
    if (!shelf.more)
        return;
    const double gap = G::theme().gap;
    shelf.more->setVisible(visible);
    shelf.more->setX(half(shelf.list->w() - shelf.more->w()));
    shelf.more->setY(shelf.list->count() * Theme::listItemHeight + gap);
    shelf.list->paddingB = visible ? int(shelf.more->h() + 2 * gap) : 0;
}

void VGuilds::addGuilds(Shelf& shelf, const Guilds& guilds)
{
    shelf.guilds.insert(shelf.guilds.end(), guilds.begin(), guilds.end());
    shelf.list->refill(shelf.guilds);
    placeMore(shelf, !guilds.empty());
}

void VGuilds::layOut(Room inner)
{
    const double gap = G::theme().gap;
    ui::place(*_help, { inner.x, inner.y - _help->h(), inner.width, _help->h() }, HorizontalAlign::Right);
    if (_searchInput->visible()) {
        Room bar = inner.takeTop(_searchButton->h(), gap);
        ui::place(*_searchButton, bar.takeRight(_searchButton->w(), gap));
        fill(*_searchInput, bar);
    }
    if (_note->visible())
        spread(*_note, inner.takeTop(_note->height(), gap));
    // Above the recommended ones, which then show again.
    spread(*_none, foundNothing() ? inner.takeTop(_none->height(), gap) : inner);
    for (const auto* const shelf : { &_ranking, &_recommended, &_search }) {
        fill(*shelf->list, inner);
        if (shelf->more)
            placeMore(*shelf, shelf->more->visible());
    }
}

}
