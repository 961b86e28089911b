/*
 * Fills a dialog with one list of options, toggles and groups, above a footer that copies a text.
 * Groups are created on demand through groupOf(), so their order in the list is the order of their
 * first use. layOut() uses the list and the footer without a check, so both must exist by then.
 */
#include "framework/view/VMiniGameOptionsDialog.h"

#include "framework/MiniGame.h"
#include "framework/MiniGameTheme.h"
#include "framework/view/VMiniGameOptionsGroup.h"
#include "runtime/Numbers.h"
#include "runtime/display/Clipboard.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"
#include "ui/ButtonToggle.h"

namespace framework {

void VMiniGameOptionsDialog::construct()
{
    VMiniGameDialog::construct();
    classNames.push_back("options");
}

void VMiniGameOptionsDialog::addOption(Ref<Button> button, Action click)
{
    if (click)
        button->click = std::move(click);
    list->addItem(std::move(button));
}

void VMiniGameOptionsDialog::addOptionToggle(Ref<ButtonToggle> toggle, bool enabled, Fn<void(bool enabled)> change)
{
    // Set before listening, so that the initial state can't call `change`.
    toggle->setSelected(enabled);
    toggle->signalToggled.listen(
        toggle->life(), [toggled = toggle.get(), change = std::move(change)] { change(toggled->selected()); });
    list->addItem(std::move(toggle));
}

void VMiniGameOptionsDialog::addGroup(Ref<VMiniGameOptionsGroup> group)
{
    list->addItem(group);
    // From now on, each row added to the group also updates this dialog's list.
    group->dialog = this;
}

VMiniGameOptionsGroup& VMiniGameOptionsDialog::groupOf(Ref<VMiniGameOptionsGroup>& group)
{
    // `group` refers to the dialog's own member, so the next call finds the group that this one
    // stores.
    if (!group) {
        group = game->theme().createOptionsGroup();
        addGroup(group);
    }
    return *group;
}

void VMiniGameOptionsDialog::addFooter(Ref<Text> text)
{
    footer = put(std::move(text));
    own(make<TouchListener>(footer.get()))->click = [this] { onFooter(); };
}

void VMiniGameOptionsDialog::onFooter()
{
    // If copying or the banner throws, the tap ends with a log entry instead of passing the
    // exception on.
    try {
        Clipboard::setText(clipboard);
        // With nothing to copy, the banner shows a substitute text.
        const auto copied = clipboard.empty() ? game->lang.t("lib.options.nothing") : clipboard;
        game->external().device->showBanner(game->lang.t("lib.options.copied", { { "text", copied } }));
    } catch (...) {
        log<VMiniGameOptionsDialog>().debug("onFooter: not copied", Failure::caught());
    }
}

void VMiniGameOptionsDialog::layOut(Room inner)
{
    footer->setWidth(inner.width);
    // The footer starts at the lower edge of the inner room and hangs below it. The list therefore
    // gives up only the gap, not the footer's height.
    footer->setPosition(half(w() - footer->width()), inner.bottom());
    inner.takeBottom(settings.layoutGap);
    fill(*list, inner);
}

}
