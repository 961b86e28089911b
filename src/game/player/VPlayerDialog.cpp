/*
 * Shows a player's figures, settings, health and auction in tabs, for the manager's own players as
 * well as others. setup() takes full data at first and partial data when the dialog moves on to
 * another player, then rebuilds the tabs; selecting one leads to showTab(), which decides what is
 * visible. Changed settings are only marked at first, and save() sends them when the tab changes
 * or the dialog is cleaned up or hidden. Four of the tabs share one list and give it different
 * items.
 */
#include "game/player/VPlayerDialog.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/player/PlayerCarac.h"
#include "game/player/VPlayerCarac.h"
#include "game/player/VPlayerHeading.h"
#include "game/player/VPlayerStrategyCarac.h"
#include "game/player/VPlayerTab.h"
#include "game/team/Team.h"
#include "game/tutorial/VTooltip.h"

namespace game {

constexpr double TABS_WIDTH = 190, CONTENT_GAP = 12;

void VPlayerDialog::init()
{
    VBrowseDialog::init();
    auto& theme = G::theme();
    const Lang& lang = G::lang();
    title->setVisible(false);
    _heading = add<VPlayerHeading>();
    _warning = put(theme.createIconLabelWhiteSmall(theme.texture("danger_yellow")));

    _divider = add<Image>(theme.texture("tabset_divider"));
    _caracs = put(theme.createListOf<VPlayerCarac>());
    // The row's button has no action of its own, so taps on rows arrive here, also for figures
    // that can't be raised and for players of other clubs. Both are filtered out.
    _caracs->select = [this](const Ref<PlayerCarac>& carac) {
        if (carac->trainable && own())
            _allocateFn(carac);
    };
    _style = put(theme.createListOf<VPlayerStrategyCarac>());
    // Marks the change without sending it, so that several changes to the settings lead to one
    // request.
    _style->signalClick.listen(life(), [this] { _unsaved = true; });
    _health = add<VPlayerHealComponent>();
    _offer = add<VPlayerOfferComponent>();
    _tabs = put(theme.createVerticalTabset(InfiniteContainer::rowsOf<VPlayerTab>()));
    _tabs->signalChange.listen(life(), [this] { showTab(); });

    _help = put(theme.createButtonHelp());
    _help->setName("help");
    _reset = put(theme.createButton(lang.t("strategy.action.reset")));
    // The function and the player are looked up at the click, since setup() replaces them after
    // the button has been made.
    _reset->click = [this] { _resetFn(_player); };
    _reset->setW(Theme::buttonMediumW);
    _changePost = put(theme.createButton(lang.t("player.post.change")));
    _changePost->click = [this] { _postFn(_player); };
    _changePost->setW(Theme::buttonMediumW);
}

bool VPlayerDialog::own() const { return _player && _player->team() && _player->team()->me; }

void VPlayerDialog::setup(const Data& data)
{
    data.tab.applyTo(_tab);
    data.player.applyTo(_player);
    data.allocateFn.applyTo(_allocateFn);
    data.postFn.applyTo(_postFn);
    data.saveFn.applyTo(_saveFn);
    data.resetFn.applyTo(_resetFn);
    data.helpFn.applyTo(_help->click);
    setNeighbours(data.prevPlayerFn, data.nextPlayerFn);
    // Without data the auction is cleared, since the next player isn't at an auction.
    _auction = data.auction.value();
    // Kept in a member because data for the next player leaves sellFn out, and showTabs() still
    // has to know whether selling is possible.
    if (data.sellFn.isGiven())
        _sells = bool(data.sellFn.value());

    _health->setup({ .player = data.player, .team = data.team, .addHealsFn = data.addHealsFn, .healFn = data.healFn });
    _offer->setup({ .team = data.team,
        .auction = data.auction,
        .price = data.price,
        .sellPrice = data.sellPrice,
        .addRecruiterPointsFn = data.addRecruiterPointsFn,
        .bidFn = data.bidFn,
        .deleteFn = data.deleteFn,
        .sellFn = data.sellFn });
    // The new player starts without changes. Those of the previous one must have been saved by
    // now, which cleanup() does.
    _unsaved = false;
    if (!_player)
        return;
    _heading->setPlayer(_player.get());
    _warning->setText(G::lang().t("player.retireNextSeason", Value::record({ { "name", _player->name } })));
    _warning->setVisible(_player->retireNextSeason());
    _onPlayer = _player->signalUpdated.listen(shown(), [this] { update(); });
    // Goes last, as the tabs depend on the player, the auction and the right to sell set above.
    showTabs(_auction || (own() && _sells));
}

void VPlayerDialog::cleanup()
{
    // Has to run while _player is still the one whose settings were changed.
    save();
    hideHelp();
    VBrowseDialog::cleanup();
    _heading->setPlayer(nullptr);
    _warning->setVisible(false);
    _health->cleanup();
    _offer->cleanup();
}

void VPlayerDialog::afterHide()
{
    save();
    VBrowseDialog::afterHide();
}

// Redraws the rows in place. The tabs aren't rebuilt, so the selected one and unsaved settings
// survive an update.
void VPlayerDialog::update()
{
    _heading->setPlayer(_player.get());
    for (auto* list : each<InfiniteList>(_tabs, _caracs, _style))
        list->updateItems();
}

void VPlayerDialog::showTabs(bool canSell)
{
    // Pointers to methods let one loop build the four tabs of figures. The general one has no
    // average, hence the null.
    struct Group {
        const char* name;
        double (Player::*mean)() const;
        Player::Caracs (Player::*caracs)();
    };
    static constexpr Group GROUPS[] {
        { "general", nullptr, &Player::generalCaracs },
        { "attack", &Player::attack, &Player::attackCaracs },
        { "defense", &Player::defense, &Player::defenseCaracs },
        { "physical", &Player::physical, &Player::otherCaracs },
    };
    const auto text = [](const char* name) { return G::lang().t(std::string("player.carac.") + name); };
    _contents.clear();
    const auto add = [this](std::string title, Container* content, bool enabled = true) {
        const auto tab = _contents.emplace_back(make<PlayerTab>(std::move(title), enabled));
        tab->content = content;
        return tab;
    };
    for (const auto& group : GROUPS) {
        const auto tab = add(text(group.name), _caracs.get());
        tab->caracs = (*_player.*group.caracs)();
        // The average is computed whenever the text is asked for, so it follows changes of the
        // skills. An attack of 52 gives the title with "(52)" behind it, an unknown one the bare
        // title.
        if (group.mean)
            tab->textFn = [title = tab->text, player = _player, mean = group.mean] {
                const double value = (*player.*mean)();
                return isSet(value) ? title + " (" + LangUtils::rounded(G::lang(), value) + ")" : title;
            };
    }
    if (auto caracs = _player->strategyCaracs(); !caracs.empty())
        add(text("strategy"), _style.get())->caracs = std::move(caracs);
    // This tab and the next are added even when they can't be used, so that their indexes stay the
    // same from one player to the next.
    add(text("health"), _health.get(), own());
    add(G::lang().t("auction.tab"), _offer.get(), canSell);
    _tabs->setItems(_contents);
    _tabs->setSelectedIndex(_tab);
}

void VPlayerDialog::showTab()
{
    const int index = _tabs->selectedIndex();
    if (index < 0)
        return;
    const auto tab = _contents[std::size_t(index)];
    // A disabled tab sends the selection back to the last one. If that is the disabled tab itself,
    // as after moving on to a player who lacks it, the first tab is taken, which is always
    // enabled.
    if (!tab->enabled)
        return _tabs->setSelectedIndex(index == _tab ? 0 : _tab);
    _tab = index;
    hideHelp();
    for (auto* content : each<Container>(_caracs, _style, _health, _offer))
        content->setVisible(content == tab->content);
    // The list that isn't shown is emptied, so it holds no items of an earlier tab or player.
    for (const auto& list : { _caracs, _style })
        list->show(tab->content == list.get() ? tab->caracs : Player::Caracs());
    _style->setTouchable(own());
    _reset->setVisible(_style->visible() && own());
    // A negative price in the configuration switches the change of post off.
    _changePost->setVisible(index == 0 && own() && C::CHANGE_POST_PRICE() >= 0);
    save();
}

void VPlayerDialog::showHelp(int row)
{
    // A row may have no renderer at the moment, and then there is no place to put the tooltip.
    const auto* const shown = _caracs->getItemRenderer(row);
    if (!shown)
        return;
    if (!_tooltip)
        _tooltip = add<VTooltip>();
    // The cast relies on showTab() giving this list nothing but figures of a player.
    const auto& carac = static_cast<const PlayerCarac&>(*_caracs->items()[std::size_t(row)]);
    _tooltip->setup({ .text = G::lang().t("help.player.carac." + carac.name, PlayerCarac::helpParams()),
        .maxWidth = toUint(_caracs->w() - 2 * VTooltip::PADDING) });
    _tooltip->setW(_caracs->w());
    // Converts the lower left corner of the row into the dialog's coordinates, so that the tooltip
    // hangs right below it wherever the list is scrolled.
    _tooltip->setPosition(shown->matrixTo(*this) * Point { 0, shown->h() });
    _tooltip->show();
}

void VPlayerDialog::hideHelp()
{
    if (_tooltip)
        _tooltip->hide();
}

void VPlayerDialog::save()
{
    // The mark is cleared before the call, so cleanup() followed by afterHide() sends the settings
    // once.
    if (std::exchange(_unsaved, false))
        _saveFn(_player);
}

void VPlayerDialog::layOut(Room inner)
{
    VBrowseDialog::layOut(inner);
    const double gap = G::theme().gap;
    Room head = inner.takeTop(_heading->h(), gap);
    spread(*_heading, head.takeLeft(half(innerW())));
    spread(*_warning, head);

    // The gap is twice CONTENT_GAP, 24 in all. With the column from 0 to 190, the contents start
    // at 214 and the divider stands at 202, in the middle.
    Room column = inner.takeLeft(TABS_WIDTH, 2 * CONTENT_GAP);
    ui::place(*_help, column.takeBottom(_help->h(), gap));
    fill(*_tabs, column);
    _divider->setHeight(column.height);
    _divider->setPosition(inner.x - CONTENT_GAP, column.y);

    fill(*_caracs, inner); // all ten skills, or a few figures above the button
    fill(*_health, inner);
    fill(*_offer, inner);
    // Each button takes its place from a copy of the room, so both get the same corner and the
    // contents aren't shortened. They never show together: one belongs to the settings, the other
    // to the first tab.
    for (const auto& button : { _reset, _changePost })
        ui::place(*button, Room(inner).takeBottom(button->h()), HorizontalAlign::Right);
    // The column has already given up the height of the help button, so the list of settings ends
    // above the row where the reset button stands.
    inner.height = column.height;
    fill(*_style, inner);
}

}
