/*
 * Stacks rows below an optional line or title and keeps the group's height up to date. Whatever
 * adds controls ends in addRow(), which gives the row its width and calls layOut() to measure the
 * stack and update the dialog's list. A new width goes the other way, from setW() down to the rows
 * and then to the controls that share one.
 */
#include "framework/view/VMiniGameOptionsGroup.h"

#include "framework/view/VMiniGameOptionsDialog.h"
#include "runtime/Numbers.h"
#include "ui/Button.h"

#include <cmath>

namespace framework {

// Gap between rows, and between the controls in a row.
constexpr double GAP = 10;

void VMiniGameOptionsGroup::construct()
{
    Container::construct();
    _content = &add<Container>();
    // Exists from the start, so rows can be added without a line or a title.
    _layout.emplace(*_content, GAP);
}

void VMiniGameOptionsGroup::addSeparator(Ref<DisplayObject> separator)
{
    _separator = put(std::move(separator));
    _separator->setWidth(w());
    // The rows start a gap below the line: one at 0 that is 2 high puts them at 12. Below a title
    // there is no such extra gap.
    _content->setY(_separator->y() + _separator->height() + GAP);
}

void VMiniGameOptionsGroup::addTitle(Ref<Text> title)
{
    _title = put(std::move(title));
    _title->setWidth(w());
    _content->setY(_title->y() + _title->height());
}

void VMiniGameOptionsGroup::addRow(Ref<Container> row)
{
    row->setW(w());
    _content->addChild(row);
    layOut();
}

void VMiniGameOptionsGroup::addOption(Ref<Button> button, Action click)
{
    if (click)
        button->click = std::move(click);
    addRow(std::move(button));
}

void VMiniGameOptionsGroup::addOptions(const std::vector<Ref<Container>>& controls)
{
    const auto row = make<Container>();
    double height = 0;
    for (const auto& control : controls) {
        row->addChild(control);
        height = std::max(height, control->h());
    }
    // The row is as high as its highest control. It needs this height before addRow(), which lays
    // out the stack.
    row->setH(height);
    _shared.push_back(row);
    addRow(row);
    // Must follow addRow(), which sets the row's width that is divided here.
    divide(*row);
}

void VMiniGameOptionsGroup::divide(Container& row)
{
    const auto& controls = row.children();
    // Whole units keep the controls on even positions. With a width of 150, they start at 0, 160,
    // 320 and so on.
    const double width = toInt(Spacing::getEqualSize(row.w(), GAP, unsigned(controls.size())));
    double x = 0;
    for (const auto& control : controls) {
        control->setX(x);
        control->setLayoutWidth(width);
        x += width + GAP;
    }
}

void VMiniGameOptionsGroup::setW(double w)
{
    Container::setW(w);
    if (_separator)
        _separator->setWidth(w);
    if (_title)
        _title->setWidth(w);
    for (const auto& row : _content->children())
        row->setLayoutWidth(w);
    // Comes after the loop above, because divide() reads the new widths of the rows.
    for (const auto& row : _shared)
        divide(*row);
}

// Updates the group's height, and the dialog's list, so that the groups below move.
void VMiniGameOptionsGroup::layOut()
{
    // The order matters: the layout determines the height of the content, this the height of the
    // group, and the list then places its items by that.
    _layout->update(true);
    setH(_content->y() + _content->h());
    // Rows added before the group belongs to a dialog change only the group itself.
    if (dialog && dialog->list)
        dialog->list->update();
}

}
