/*
 * Switches between a ranking of guilds and recommended guilds with a search. setup() stores the
 * given fields, fills the three sections and then derives from the stored state which list, texts
 * and buttons show. Further guilds arrive through addGuilds(), which appends to a section without
 * a new setup(). Rows read the page's state back, such as the ranking type.
 */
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
    // The search may return no promise; the click then gets one that is already resolved.
    _searchButton->click = [this] { return _searchFn(_searchInput->text()).value_or(resolvedWith()); };

    const auto addTab = [&](const char* text, const char* icon) {
        return addButton(theme.createButton(lang.t(text), theme.texture(icon)), Theme::buttonMediumW);
    };
    _rankingTab = addTab("guild.ranking.title", "icon_black_ranking");
    _recommendedTab = addTab("lib.general.search", "icon_black_search");
    _create = addButton(theme.createButtonMain(lang.t("guild.action.create")), Theme::buttonLargeW);
    // The first setup() knows which of these to show.
    for (auto* part : each(_help, _none, _note, _ranking.list, _search.list, _searchInput, _searchButton))
        part->setVisible(false);
}

// Builds one section. Without hasMore its button stays null, so the ranking and the search, whose
// buttons setup() uses unchecked, must be created with it.
void VGuilds::create(Section& section, Ref<ListOf<Guild>> list, bool hasMore)
{
    section.list = put(std::move(list));
    if (!hasMore)
        return;
    // The button is a child of the list, so placeMore() can put it in line with the rows.
    section.more = section.list->put(G::theme().createButton(G::lang().t("lib.general.more")));
    section.more->setW(Theme::buttonMediumW);
    section.more->maxClickDisabledTime = 0ms; // a second tap before the answer would add the same guilds again
}

void VGuilds::setup(const Data& data)
{
    // The stored state is updated first, because the visibility below and canJoin() are worked out
    // from it and not from the data.
    data.tab.applyTo(_tab);
    data.team.applyTo(_team);
    data.hasClubhouse.applyTo(_hasClubhouse);
    data.rankingType.applyTo(_rankingType);
    data.searched.applyTo(_searched);
    for (const auto* const section : { &_ranking, &_recommended, &_search })
        data.selectFn.applyTo(section->list->select);
    data.rankingFn.applyTo(_rankingTab->click);
    data.recommendedFn.applyTo(_recommendedTab->click);
    data.createFn.applyTo(_create->click);
    data.joinFn.applyTo(_joinFn);
    data.searchFn.applyTo(_searchFn);
    data.moreRankingFn.applyTo(_ranking.more->click);
    data.moreSearchFn.applyTo(_search.more->click);
    data.helpFn.applyTo(_help->click);
    // The results of a search come without a tab, and don't replace what is typed meanwhile.
    if (data.tab.isGiven())
        _searchInput->setText(_searched);

    const bool searches = _tab == RECOMMENDED;
    title->setText(G::lang().t(searches ? "guild.recommended.title" : "guild.ranking.title"));
    _help->setVisible(!_rankingType.empty());
    _searchInput->setVisible(searches);
    _searchButton->setVisible(searches);
    _note->setVisible(!_hasClubhouse);
    // The button of the open tab is disabled, the other one leads away from it.
    _rankingTab->setEnabled(searches);
    _recommendedTab->setEnabled(!searches);
    _create->setEnabled(canJoin());

    for (const auto& [section, guilds] : { std::pair(&_ranking, &data.ranking),
             std::pair(&_recommended, &data.recommended), std::pair(&_search, &data.search) }) {
        guilds->applyTo(section->guilds);
        // A section without new guilds is filled again from its stored ones.
        guilds->isGiven() ? section->list->show(section->guilds) : section->list->refill(section->guilds);
    }
    // Must wait until the guilds are stored, since an empty search result changes which section
    // this is.
    const auto& shown = shownSection();
    for (auto* const section : { &_ranking, &_recommended, &_search }) {
        // Brings back a button that addGuilds() hid at the end of a list. It needs the new number
        // of rows, so it follows the filling.
        placeMore(*section, true);
        section->list->setVisible(section == &shown && !section->guilds.empty());
    }
    // A tab that comes without its lists still loads them.
    const bool isLoading = data.tab.isGiven() && !data.ranking.isGiven();
    // After a search without results, this text shows together with the recommended guilds.
    _none->setVisible((shown.guilds.empty() && !isLoading) || foundNothing());
}

bool VGuilds::canJoin() const { return _team && !_team->guild && _hasClubhouse; }

// The former list stays until the next is loaded.
void VGuilds::cleanup()
{
    VPage::cleanup();
    _none->setVisible(false);
}

// Found guilds take the place of the recommended ones; without any, the tab falls back to the
// recommended.
VGuilds::Section& VGuilds::shownSection()
{
    if (_tab != RECOMMENDED)
        return _ranking;
    return _search.guilds.empty() ? _recommended : _search;
}

// Places the button "more" below the last row.
void VGuilds::placeMore(const Section& section, bool visible)
{
    if (!section.more)
        return;
    const double gap = G::theme().gap;
    section.more->setVisible(visible);
    section.more->setX(half(section.list->w() - section.more->w()));
    section.more->setY(section.list->count() * Theme::listItemHeight + gap);
    // Lets the list scroll far enough to reveal the button. With 20 rows of 50, a gap of 10 and a
    // button 40 high, the button stands at 1010 and the padding is 60; a hidden button needs none.
    section.list->paddingB = visible ? int(section.more->h() + 2 * gap) : 0;
}

void VGuilds::addGuilds(Section& section, const Guilds& guilds)
{
    section.guilds.insert(section.guilds.end(), guilds.begin(), guilds.end());
    section.list->refill(section.guilds);
    // An empty answer means that there are no more guilds, so the button goes.
    placeMore(section, !guilds.empty());
}

void VGuilds::layOut(Room inner)
{
    const double gap = G::theme().gap;
    ui::place(*_help, { inner.x, buttons->y(), inner.width, buttons->h() });
    // Only visible parts take a strip from the top, and the lists get what remains.
    if (_searchInput->visible()) {
        Room bar = inner.takeTop(_searchButton->h(), gap);
        ui::place(*_searchButton, bar.takeRight(_searchButton->w(), gap));
        fill(*_searchInput, bar);
    }
    if (_note->visible())
        spread(*_note, inner.takeTop(_note->height(), gap));
    // If a search finds nothing, the text stands above the recommended guilds.
    spread(*_none, foundNothing() ? inner.takeTop(_none->height(), gap) : inner);
    // The lists share one room, since setup() shows at most one of them.
    for (const auto* const section : { &_ranking, &_recommended, &_search }) {
        fill(*section->list, inner);
        // Centres the button for the new width but keeps its visibility, so that a complete list
        // doesn't get it back.
        if (section->more)
            placeMore(*section, section->more->visible());
    }
}

}
