#include "game/help/VHelpsList.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/view/Boxed.h"
#include "ui/InfiniteContainerItemButton.h"

namespace game {

using Entry = Boxed<VHelpsList::Topic>;

static Ref<Container> createRow()
{
    const auto row = make<InfiniteContainerItemButton>(G::theme().buttonSettings, " ");
    row->labelProvider = [](const Ref<Object>& item) { return G::lang().t(Entry::in(item)->text); };
    return row;
}

void VHelpsList::init()
{
    VDialog::init();
    title->setText(G::lang().t("help.all"));
    _list = make<InfiniteList>(createRow, G::theme().buttonSettings.h);
    _list->signalClick.listen(life(), [this] { open(); });
    addChild(_list);
}

void VHelpsList::setup(const Data& data)
{
    data.list.applyTo(_topics);
    _list->setItems(_topics | std::views::transform([](const Topic& topic) { return make<Entry>(topic); }));
}

void VHelpsList::open()
{
    const auto* const topic = Entry::in(_list->selectedItem());
    if (!topic)
        return;
    if (topic->clickFn)
        topic->clickFn();
    onClose();
}

void VHelpsList::resize(double width, double height)
{
    VDialog::resize(width, height);
    if (!_list)
        return;
    _list->setX(innerL());
    _list->setY(innerT());
    _list->resize(innerW(), innerH());
}

}
