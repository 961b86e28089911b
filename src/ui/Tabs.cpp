/*
 * Arranges tabs in a row of equal widths. Each change of the size, and each added tab through
 * setH(), runs update(), which places all tabs again. Separators are kept for reuse: update()
 * hides them all and then shows as many as the row needs.
 */
#include "ui/Tabs.h"

#include "runtime/Numbers.h"
#include "runtime/display/Quad.h"
#include "ui/Button.h"
#include "ui/Image.h"

namespace ui {

void Tabs::addTab(Ref<Button> tab)
{
    // Must be read before the tab is moved away.
    const double height = getHeight(*tab);
    TabGroup::addTab(std::move(tab));
    setH(height);
}

void Tabs::setW(double w)
{
    TabGroup::setW(w);
    update();
}

void Tabs::setH(double h)
{
    TabGroup::setH(h);
    update();
}

void Tabs::update()
{
    for (const auto& line : _separators)
        line->setVisible(false);
    if (tabs().empty())
        return;
    const double count = double(tabs().size()), gap = spacing.gap();
    // With a width of 320, a horizontal spacing of 20, a gap of 4 and 3 tabs, this is (320 - 20 -
    // 8) / 3, rounded down to 97. The remaining point stays free at the right.
    const double width = std::max(0.0, std::floor((w() - spacing.spacingH() - (count - 1) * gap) / count));
    double x = spacing.spacingL();
    for (std::size_t i = 0; i < tabs().size(); ++i) {
        place(i, x, width);
        x += width + gap;
        if (separator && i + 1 < tabs().size())
            separate(i, x);
    }
}

void Tabs::place(std::size_t index, double x, double width)
{
    Button& tab = *tabs()[index];
    const double height = std::max(0.0, h() - spacing.spacingV());
    const double before = index > 0 ? _overlap : 0;
    const double after = index == 0 || index + 1 < tabs().size() ? _overlap : 0;
    // The tab is made longer by the overlap, and the mask then hides the extra ends. With an
    // overlap of 8, a middle tab 97 wide starts 8 further left and is 113 wide, of which the mask
    // shows 97 from 8 on.
    tab.setPosition(x - before, spacing.spacingT());
    tab.resize(width + before + after, height);
    if (_overlap == 0)
        return;
    if (!tab.mask())
        tab.setMask(make<Quad>(1, 1));
    tab.mask()->setX(before);
    tab.mask()->setSize(width, height);
}

void Tabs::separate(std::size_t index, double x)
{
    // update() counts up from 0, so the index is at most one past the last separator.
    if (index == _separators.size()) {
        _separators.push_back(make<Image>(separator->texture()));
        _separators.back()->setScale9Grid(separator->scale9Grid());
    }
    Image& line = *_separators[index];
    line.setVisible(true);
    line.setPosition(x - half(line.width()), spacing.spacingT());
    line.setHeight(std::max(0.0, h() - spacing.spacingV()));
    // Adding the line again keeps it above tabs that were added later.
    addChild(&line);
}

}
