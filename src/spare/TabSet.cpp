/*
 * Places tabs in a row or a column through a layout that is chosen once, and can stretch them with
 * the set. Along the line the tabs divide the room by share(), and across it each gets the room
 * whole. Tabs are resized before the layout runs, because it places them by their sizes.
 */
#include "spare/TabSet.h"

#include "ui/Button.h"

namespace spare {

static std::unique_ptr<LayoutLine> line(Group& target, bool horizontal, double gap)
{
    if (horizontal)
        return std::make_unique<LayoutHorizontal>(target, gap);
    return std::make_unique<LayoutVertical>(target, gap);
}

TabSet::TabSet(bool horizontal, double gap, bool resizeTabs)
    : resizeTabsH(resizeTabs)
    , resizeTabsV(resizeTabs)
    , _horizontal(horizontal)
    , _layout(line(*this, horizontal, gap))
{
}

void TabSet::addTab(Ref<Button> tab)
{
    TabGroup::addTab(std::move(tab));
    _layout->update(!resizeTabsH && !resizeTabsV);
}

// Returns the size of a tab when all tabs, with a gap after each, share the room.
double TabSet::share(double room) const
{
    // The set must not be empty, as the count divides. A room of 320 with 3 tabs and a gap of 10
    // gives trunc((320 - 30) / 3) = 96.
    const double count = double(tabs().size());
    return std::max(0.0, std::trunc((room - count * _layout->gap) / count));
}

void TabSet::setW(double w)
{
    TabGroup::setW(w);
    if (!resizeTabsH || tabs().empty())
        return;
    for (const auto& tab : tabs())
        tab->setW(_horizontal ? share(w - spacing.paddingH()) : w);
    if (_horizontal)
        _layout->update();
}

void TabSet::setH(double h)
{
    TabGroup::setH(h);
    if (!resizeTabsV || tabs().empty())
        return;
    for (const auto& tab : tabs())
        tab->setH(_horizontal ? std::max(0.0, h - spacing.paddingV()) : share(h));
    if (!_horizontal)
        return _layout->update();
    // The new height moves nothing along a row, so its layout needn't run, and only the distance
    // from the top is set.
    for (const auto& tab : tabs())
        tab->setY(spacing.paddingT);
}

}
