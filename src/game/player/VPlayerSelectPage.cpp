/*
 * Lets players be marked one by one or all at once. The marks are kept in the players themselves,
 * and the list and the box above it only display them. Taps, the box and updates of the team all
 * lead to showMarks(), which corrects the marks and then calls onMarked().
 */
#include "game/player/VPlayerSelectPage.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/team/Team.h"
#include "ui/ButtonToggle.h"

#include <algorithm>
#include <ranges>

namespace game {

constexpr double BOX_COLUMN = 60; // a tap left of this x marks the player; any other tap opens him

void VPlayerSelectPage::addList(Ref<ListOf<Player>> list)
{
    _players = put(std::move(list));
    _players->setName("players");
    _touch = make<TouchListener>(_players.get());
    _players->select = [this](const Ref<Player>& player) { onTap(player); };
    _selectAll = put(G::theme().createCheckbox(G::lang().t("lib.general.selectAll")));
    _selectAll->setW(Theme::buttonMediumW);
    _selectAll->signalToggled.listen(life(), [this] { markAll(); });
}

void VPlayerSelectPage::setTeam(const IfGiven<Ref<Team>>& team)
{
    team.applyTo(_team);
    // Without a team the handle becomes empty. Otherwise each update of the team runs update() and
    // with it show().
    _onTeam = _team ? _team->signalUpdated.listen(shown(), [this] { update(); }) : Handle();
}

void VPlayerSelectPage::cleanup()
{
    VPage::cleanup();
    _selectAll->setSelected(false);
    _players->show({});
}

void VPlayerSelectPage::onTap(const Ref<Player>& player)
{
    if (_touch->startPoint().x >= BOX_COLUMN)
        return _selectPlayerFn(player);
    // A player who can't be marked ends up unmarked, whatever his state was before the tap.
    player->selected = !player->selected && _canSelect(*player);
    _players->updateItemAt(_players->selectedIndex());
    showMarks();
}

void VPlayerSelectPage::markAll()
{
    // Needs a team. Unticking the box clears every mark, as the first operand is then false.
    for (const auto& player : _team->players)
        player->selected = _selectAll->selected() && _canSelect(*player);
    _players->updateItems();
    showMarks();
}

void VPlayerSelectPage::showMarks()
{
    const auto canMark = [this](const Ref<Player>& player) { return _canSelect(*player); };
    // A marked player may have been injured since.
    for (const auto& player : _team->players)
        player->selected = player->selected && canMark(player);
    auto markable = _team->players | std::views::filter(canMark);
    // all_of() is true for an empty range, hence the check that somebody can be marked. With two
    // healthy players marked and an injured third, the box is ticked.
    _selectAll->setSelected(!markable.empty() && std::ranges::all_of(markable, &Player::selected));
    onMarked();
}

}
