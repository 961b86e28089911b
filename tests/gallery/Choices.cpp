/*
 * Builds a page with widgets for choosing: selects, a stepper with arrows, rows of tabs and
 * switches. The first select is the only one with a list to open: its click handler places a list
 * on the page and returns a promise that ends with the next tap. The select's items also fill the
 * stepper, so the select has to be filled first. Small helpers above the page supply the looks
 * that several widgets share.
 */
#include "Looks.h"
#include "Page.h"
#include "runtime/Box.h"
#include "spare/TabSet.h"
#include "ui/HorizontalSelect.h"
#include "ui/InfiniteContainerItemText.h"
#include "ui/NextTap.h"
#include "ui/Select.h"
#include "ui/Tabs.h"
#include "ui/ToggleSwitch.h"

namespace gallery {

constexpr Rectangle SELECT { 6, 7, 22, 37 };
constexpr double ROW = 52;

namespace {

    const Select::Values DAYS { "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday", "Sunday" };

    // Builds new settings at each call, so a select can be changed without touching the look of
    // another.
    SelectSettings selects()
    {
        SelectSettings settings { .buttonSettings = buttons(), .optionTextSettings = letters() };
        settings.buttonSettings.background = states("btn_select", SELECT);
        settings.buttonSettings.spacing.paddingR = 55;
        settings.buttonSettings.w = 220;
        return settings;
    }

    ButtonSettings rows() { return { .background = make<ButtonBackgroundQuad>(ROYAL, NIGHT, NIGHT, NIGHT) }; }

    // Lists the values below the select until one is chosen or the next tap is elsewhere.
    Promise<> choose(Select& select, Container& page)
    {
        // The rows refer to the select directly, so it must stay alive while the list is open.
        const auto list = make<InfiniteList>(
            [&select] { return make<SelectOption>(select, rows()); }, ROW, select.settings.optionGap);
        // Measured in the coordinates of the page, because the list becomes a child of the page
        // and not of the select. It starts right at the select's lower edge.
        const Rectangle place = select.getBounds(page);
        list->setX(place.x);
        list->setY(place.bottom());
        // Room for four rows, which is 208 units; the seven days don't fit at once.
        list->resize(place.width, 4 * ROW);
        list->setItems(select.items());
        page.addChild(list);
        // Keeps the select alive for as long as the listener exists.
        const Ref<Select> chosen(select);
        // The list is captured as a plain pointer: a counted reference inside the list's own
        // listener would keep the list alive through itself.
        list->signalClick.listen(list->life(), [chosen, shown = list.get()] {
            chosen->setValue(unboxed(shown->selectedItem()));
            chosen->signalChanged.dispatch();
        });
        // Removes the list whether the wait succeeds or fails. The handler's reference keeps the
        // list alive until then, and the returned promise tells the select when choosing is over.
        return NextTap::wait(*page.stage()).always([list] { list->removeFromParent(true); });
    }

    Ref<Button> arrow(bool right)
    {
        auto button = make<Button>(ButtonSettings { .background = states("select_arrow_left") });
        if (right) {
            // There is only a picture that points left, so the right arrow is its mirror image. A
            // scale of -1 flips about the pivot; with the pivot at the right edge, the left edge
            // lands at the full width and the picture stays in its place.
            button->background()->setPivotX(button->background()->width());
            button->background()->setScaleX(-1);
        }
        return button;
    }

    // A template, so that it serves both kinds of tab bar used below; it needs only addTab and
    // setSelectedIndex. The first tab is selected after the tabs are there.
    template <class T> void addTabs(T& tabs, const ButtonSettings& look)
    {
        for (const char* name : { "Attack", "Defence", "Kicks" })
            tabs.addTab(make<Button>(look, name));
        tabs.setSelectedIndex(0);
    }

    class Choices : public Sheet {
    protected:
        void construct() override
        {
            Sheet::construct();
            auto& choosing = samples("Selects");
            auto& select = choosing.add<Select>("opens a list", selects());
            select.setName("day");
            select.setValues(DAYS);
            select.setValue(DAYS.front());
            select.maxClickDisabledTime = 0ms;
            // The list goes into the content of the whole sheet and not into the small sample that
            // holds the select.
            select.click = [this, &select] { return choose(select, content()); };
            auto& closed = choosing.add<Select>("disabled", selects());
            closed.setValue(DAYS.back());
            closed.setEnabled(false);

            auto& steps = choosing.add<HorizontalSelect>(
                "steps", [] { return make<InfiniteContainerItemText>(make<Text>(letters())); });
            steps.addLeftButton(arrow(false));
            steps.addRightButton(arrow(true));
            // Takes the days from the select above, which got them through setValues.
            steps.setItems(select.items());
            steps.resize(260, ROW);
            steps.setSelectedIndex(0);

            auto& tabs = samples("Tabs");
            addTabs(tabs.add<spare::TabSet>("row", true, 4), buttons());
            ButtonSettings vertical = buttons();
            vertical.w = 138;
            vertical.background = states("tabset_button", { 8, 0, 126, 52 });
            addTabs(tabs.add<spare::TabSet>("column"), vertical);
            auto& equal = tabs.add<Tabs>("equal widths, overlapping", 8);
            equal.separator = make<Image>(picture("btn_seperator"));
            addTabs(equal, buttons());
            // The width is set for the bar as a whole, and the three tabs have to share it.
            equal.setW(330);

            auto& switches = samples("Switches");
            for (const bool enabled : { true, false }) {
                auto& toggle = switches.add<ToggleSwitch>(enabled ? "" : "disabled");
                toggle.addBackground(make<Quad>(1, 1, ROYAL));
                ButtonSettings knob = buttons();
                // The knob is as high as the switch, 40 units, and leaves 60 of its width of 100
                // free to move in.
                knob.w = knob.h = 40;
                toggle.addButton(make<Button>(knob));
                toggle.addLabelOn(make<Text>(letters(), "ON"));
                toggle.addLabelOff(make<Text>(letters(), "OFF"));
                toggle.resize(100, 40);
                toggle.setEnabled(enabled);
            }
        }
    };

    const Page page("Choices", [] { return Ref<Container>(make<Choices>()); });

}

}
