/*
 * Builds the common frame of dialogs that pick from a list: a list with multiple selection, a
 * toggle that selects all or none, and a submit button that calls the subclass's onSubmit(). The
 * toggle stands at the left, level with the button row, which is aligned to the right.
 */
#include "framework/facebook/VMiniGameFacebookPickDialog.h"

#include "ui/ButtonToggle.h"

#include <numeric>

namespace framework {

constexpr double BUTTON_WIDTH = 200;

void VMiniGameFacebookPickDialog::init()
{
    settings.layoutButtonsAlign = "right";
    VMiniGameDialog::init();
}

void VMiniGameFacebookPickDialog::addList(Ref<InfiniteContainer> rows)
{
    list = put(std::move(rows));
    list->multipleSelection = true;
}

void VMiniGameFacebookPickDialog::addToggle(Ref<ButtonToggle> button)
{
    toggle = put(std::move(button));
    toggle->setW(BUTTON_WIDTH);
    toggle->signalToggled.listen(life(), [this] { select(toggle->selected()); });
}

void VMiniGameFacebookPickDialog::addSubmit(Ref<Button> button)
{
    submit = std::move(button);
    submit->setW(BUTTON_WIDTH);
    submit->click = [this] { onSubmit(); };
    addButton(submit);
}

void VMiniGameFacebookPickDialog::select(bool all)
{
    toggle->setSelected(all);
    // With 4 items in the list, true gives the indices 0 to 3 and false an empty vector.
    std::vector<int> selected(all ? list->items().size() : 0);
    std::iota(selected.begin(), selected.end(), 0);
    list->setSelectedIndices(selected);
}

void VMiniGameFacebookPickDialog::layOut(Room inner)
{
    toggle->setPosition(inner.x, buttons->y());
    fill(*list, inner);
}

}
