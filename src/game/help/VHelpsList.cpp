/*
 * Shows the help topics as a list of buttons, and closes once the action of the selected topic has
 * been called.
 */
#include "game/help/VHelpsList.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "ui/ButtonSettings.h"
#include "ui/InfiniteContainerItemButton.h"

namespace game {

using Entry = Boxed<VHelpsList::Topic>;

static Ref<Container> createRow()
{
    const auto row = make<InfiniteContainerItemButton>(G::theme().buttonSettings, " ");
    // The label is worked out from the item that the row is given, so the row itself isn't tied to
    // a topic.
    row->labelProvider = [](const Ref<Object>& item) { return G::lang().t(Entry::in(item)->text); };
    return row;
}

void VHelpsList::init()
{
    VDialog::init();
    title->setText(G::lang().t("help.all"));
    _list = add<ListOf<Entry>>(createRow, G::theme().buttonSettings->h);
    _list->select = [this](const Ref<Entry>& topic) {
        topic->value.clickFn();
        onClose();
    };
}

void VHelpsList::setup(const Data& data) { _list->show(data.list); }

void VHelpsList::layOut(Room inner) { fill(*_list, inner); }

}
