/*
 * Filters a list of friends by name and keeps each choice in `FacebookFriend::selected`, so that
 * it outlasts the filter. A change of the search text leads, after a delay, to a new set of shown
 * friends, whose flags are turned back into list indices. A change of the selection goes the other
 * way, from the list to the flags. The submit button passes on the flagged friends, shown or
 * hidden.
 */
#include "framework/facebook/VMiniGameFacebookFriendsDialog.h"

#include "framework/MiniGame.h"
#include "runtime/Text.h"
#include "ui/Button.h"

#include <algorithm>

namespace framework {

constexpr Millis FILTER_DELAY = 200ms;

void VMiniGameFacebookFriendsDialog::addSearch(Ref<Input> search)
{
    input = put(std::move(search));
    const auto find = [this] { _delayedFilter = delayedCall(life(), FILTER_DELAY, [this] { filter(); }); };
    input->signalChange.listen(life(), find);
    input->signalClear.listen(life(), find);
}

void VMiniGameFacebookFriendsDialog::setup(const Data& data)
{
    data.items.applyTo(_items);
    data.selectFn.applyTo(_selectFn);
    _current = _items;
    list->setItems(_current);
    _onSelect = list->signalChange.listen(life(), [this] { onSelect(); });
    select(true);
}

// Friends who don't match the search stay selected.
void VMiniGameFacebookFriendsDialog::filter()
{
    const auto searched = toLower(input->text());
    _current.clear();
    std::vector<int> selected;
    for (const auto& each : _items) {
        // An empty search is found at position 0 of every name, so it brings all friends back.
        if (toLower(each->name).find(searched) == std::string::npos)
            continue;
        // The index counts the matches, not all friends: if "an" finds Ann and Anna and only Anna
        // is selected, `selected` becomes { 1 }.
        if (each->selected)
            selected.push_back(int(_current.size()));
        _current.push_back(each);
    }
    list->setItems(_current);
    list->setSelectedIndices(selected);
}

void VMiniGameFacebookFriendsDialog::onSelect()
{
    for (const auto& each : _current)
        each->selected = list->isSelected(each);
    // Hidden friends count, too. With 3 of 5 selected " (3)" is added, with all 5 nothing.
    const auto count = std::ranges::count_if(_items, &FacebookFriend::selected);
    const auto label = game->lang.t("lib.fb.requests.send");
    submit->setTextLabel(count == std::ssize(_items) ? label : label + " (" + std::to_string(count) + ")");
    submit->setEnabled(count > 0);
}

void VMiniGameFacebookFriendsDialog::select(bool all)
{
    // The flags are set here because the base class selects only what the list shows now.
    for (const auto& each : _items)
        each->selected = all;
    VMiniGameFacebookPickDialog::select(all);
}

void VMiniGameFacebookFriendsDialog::onSubmit()
{
    Friends selected;
    std::ranges::copy_if(_items, std::back_inserter(selected), &FacebookFriend::selected);
    _selectFn(selected);
}

void VMiniGameFacebookFriendsDialog::layOut(Room inner)
{
    spread(*input, inner.takeTop(input->h(), settings.layoutGap));
    VMiniGameFacebookPickDialog::layOut(inner);
}

}
