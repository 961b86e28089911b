/*
 * Keeps at most one of its buttons selected. A press selects the button first and then dispatches
 * signalTabChanged, so listeners see the new selection; setSelectedIndex() dispatches nothing.
 */
#include "ui/TabGroup.h"

#include "ui/Button.h"

#include <algorithm>

namespace ui {

void TabGroup::addTab(Ref<Button> tab)
{
    // The group owns the button, so a strong reference here would keep both alive forever.
    tab->click = [self = WeakRef(this), pressed = tab.get()] {
        if (const auto group = self.lock()) {
            group->select(pressed);
            group->signalTabChanged.dispatch();
        }
    };
    addChild(tab);
    _tabs.push_back(std::move(tab));
}

void TabGroup::select(Ref<Button> tab)
{
    if (_selected)
        _selected->setSelected(false);
    _selected = std::move(tab);
    if (_selected)
        _selected->setSelected(true);
}

int TabGroup::selectedIndex() const
{
    const auto found = std::ranges::find(_tabs, _selected);
    return _selected && found != _tabs.end() ? int(found - _tabs.begin()) : -1;
}

void TabGroup::setSelectedIndex(int index)
{
    // Any index out of range selects none.
    select(index >= 0 && index < int(_tabs.size()) ? _tabs[std::size_t(index)] : nullptr);
}

}
