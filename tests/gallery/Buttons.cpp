/*
 * Builds a page that shows buttons in their states, with different contents and with different
 * reactions to a click, followed by icon labels. Each group has a method of its own, and construct
 * calls them in the order in which the groups are added. Most samples are only set up and then
 * left alone, but a few go on living: the click handlers, the number that counts up and the timer.
 */
#include "Looks.h"
#include "Page.h"
#include "core/Promises.h"
#include "ui/ButtonSettings.h"
#include "ui/ButtonToggle.h"
#include "ui/Timer.h"

namespace gallery {

namespace {

    // The alignment given here is that of the text; the side of the icon is a separate setting
    // that callers change afterwards. The text box takes the width of its letters, so the icon can
    // stand right beside them.
    IconLabelSettings iconLabels(HorizontalAlign align)
    {
        IconLabelSettings settings { .textSettings = letters(), .gap = 4 };
        settings.textSettings.horizontalAlign = align;
        settings.textSettings.setAutoSizeH(true);
        return settings;
    }

    // An icon label on a ground that shows how large its box is.
    class Boxed : public Container {
    public:
        explicit Boxed(const Ref<IconLabel>& label)
        {
            // Takes its size from the label, which must have its final size by now. The quad is
            // added first so that it lies behind the label.
            add<Quad>(label->w(), label->h(), NIGHT);
            addChild(label);
        }
    };

    class Buttons : public Sheet {
    protected:
        void construct() override
        {
            Sheet::construct();
            showStates();
            showClicks();
            showContents();
            showIconLabels();
        }

    private:
        void showStates()
        {
            auto& shown = samples("States");
            for (const std::string name : { "btn_white", "btn_green" }) {
                shown.add<Button>("up", buttons(name), "Train");
                // The states are set by hand, so the looks can be compared side by side without a
                // pointer on the button.
                shown.add<Button>("down", buttons(name), "Train").setState(ButtonState::Down);
                shown.add<Button>("selected", buttons(name), "Train").setSelected(true);
                shown.add<Button>("disabled", buttons(name), "Train").setEnabled(false);
            }
            auto& plain = samples("Without a background");
            for (const auto state :
                { ButtonState::Up, ButtonState::Down, ButtonState::Selected, ButtonState::Disabled })
                plain
                    .add<Button>("", ButtonSettings { .w = 130, .h = 40, .textSettings = letters() }, "Help",
                        picture("icon_money"))
                    .setState(state);
        }

        void showContents()
        {
            auto& shown = samples("Icon, label and tag");
            // A copy of the usual look that is only wider, which leaves room for an icon beside
            // the label. Three of the samples below share it.
            ButtonSettings wide = buttons();
            wide.w = 200;
            shown.add<Button>("icon", wide, "Training", picture("icon_training"));
            auto& right = shown.add<Button>("icon at the right", wide, "Training", picture("icon_training"));
            right.alignRight = true;
            right.resize(200, 52);
            shown.add<Button>("icon only", buttons(), "", picture("icon_time")).centerIcon();
            IconLabelSettings price = iconLabels(HorizontalAlign::Right);
            price.textSettings.font = "font_black";
            // This puts the coin behind the number, as in a price.
            price.iconAlign = HorizontalAlign::Right;
            shown.add<Button>("tag", wide, "Buy").addTag(make<IconLabel>(price, "49", picture("icon_premium")));
            shown.add<Button>("a long label", buttons(), "Entraînement intensif");
        }

        void showClicks()
        {
            auto& shown = samples("Clicks");
            // The handler returns a promise that takes two seconds, which lets the button show how
            // it behaves while a click is still being handled.
            shown.add<Button>("waits 2 s", buttons("btn_green"), "Save").click = [] { return delay(2s); };
            auto& counts = shown.add<Button>("counts", buttons(), "0");
            counts.setName("counts");
            // The counter lives inside the handler, which is why the lambda is mutable. It is
            // raised before it is shown, so the first press turns "0" into "1".
            counts.click = [&counts, clicks = 0]() mutable { counts.setTextLabel(std::to_string(++clicks)); };
            auto& toggle = shown.add<ButtonToggle>("toggle", picture("check_unchecked"), picture("check_checked"));
            // Sets the look and the first label; the two texts below are the ones for the off and
            // on states.
            toggle.applySettings({ .w = 120, .h = 52, .textSettings = letters() }, "Off");
            toggle.textUnSelected = "Off";
            toggle.textSelected = "On";
        }

        void showIconLabels()
        {
            auto& shown = samples("Icon labels");
            // Each alignment gives two boxes, one with the icon on its default side and one with
            // it at the right. The same settings are changed in between, so the order of these
            // lines matters.
            for (const auto align : { HorizontalAlign::Left, HorizontalAlign::Center, HorizontalAlign::Right }) {
                IconLabelSettings settings = iconLabels(align);
                // A fixed box, so that the alignment has room to show. The ground behind the label
                // makes that box visible.
                settings.width = 160;
                settings.height = 32;
                shown.add<Boxed>("", make<IconLabel>(settings, "12 500", picture("icon_money")));
                settings.iconAlign = HorizontalAlign::Right;
                shown.add<Boxed>("", make<IconLabel>(settings, "12 500", picture("icon_money")));
            }
            // Counts from 0 to 12,500 within two seconds, starting as soon as the page is built.
            shown.add<IconLabel>("counts", iconLabels(HorizontalAlign::Left), "0", picture("icon_money"))
                .tweenInt(0, 12'500, 2s);
            const auto time = make<IconLabel>(iconLabels(HorizontalAlign::Left), "1:02:05", picture("icon_time"));
            shown.place(time, "timer");
            // The timer writes into the text of the label and leaves its icon alone.
            _timer = make<Timer>(time->label(), "over");
            // The same time as in the label's first text, 1:02:05, which is 3725 seconds.
            _timer->setTime(1h + 2min + 5s);
        }

        // Held by the page, since the local reference to the label doesn't keep the timer.
        Ref<Timer> _timer;
    };

    const Page page("Buttons", [] { return Ref<Container>(make<Buttons>()); });

}

}
