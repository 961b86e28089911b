/*
 * Builds three pages of sample controls for looking at the theme: texts, buttons and value
 * controls. Each page is a sheet whose construct() asks the theme for controls, puts them into a
 * fixed state and places them in titled groups, mostly with a caption. A Page object at namespace
 * scope ties a name to a function that makes the sheet. The theme is therefore used only when a
 * sheet is constructed, not while these objects are initialized at program start.
 */
#include "Looks.h"
#include "game/view/VSelectItem.h"
#include "runtime/Box.h"
#include "ui/ButtonToggle.h"
#include "ui/HorizontalSelect.h"
#include "ui/Input.h"
#include "ui/ProgressBar.h"
#include "ui/Slider.h"

namespace looks {

namespace {

    // Shows the text styles, the labels with icons and the stretched frames, with the same content
    // within a group so that only the style differs.
    class Texts : public Sheet {
    protected:
        void construct() override
        {
            // The base goes first here and in the other sheets, so that the groups are added to a
            // sheet that is already set up.
            Sheet::construct();
            auto& theme = G::theme();
            auto& texts = samples("Texts");
            // The list is deduced from its elements, so each pair needs the same type. std::pair
            // turns the captions into plain pointers despite their different lengths, and the
            // factories have to return the same type as one another; one that differs needs a
            // sample of its own, outside the loop.
            for (const auto& [caption, text] :
                { std::pair("black", theme.createTextBlack()), std::pair("black, small", theme.createTextBlackSmall()),
                    std::pair("white", theme.createTextWhite()),
                    std::pair("white, small", theme.createTextWhiteSmall()),
                    std::pair("on the field", theme.createTextWhiteSmallField()),
                    std::pair("chat", theme.createTextChat()) }) {
                text->setWidth(180);
                // One string for all styles, with accented letters, digits, punctuation and a
                // currency sign, so that a glyph missing from one font stands out beside the
                // others.
                text->setText("Été 2026: $48,250");
                texts.place(text, caption);
            }
            const auto missing = theme.createTextWhite();
            // Ł and ź lie outside Latin-1, unlike the É and é above, so this sample shows what
            // happens to letters that a Western European font may lack.
            missing->setText("Łódź");
            texts.place(missing, "letters of the system");

            auto& labels = samples("Icon labels");
            // The small labels get the small picture, not the large one scaled down.
            const auto icon = theme.texture("icon_money"), small = theme.texture("icon_small_money");
            for (const auto& [caption, label] : { std::pair("black", theme.createIconLabelBlack(icon)),
                     std::pair("black, small", theme.createIconLabelBlackSmall(small)),
                     std::pair("white", theme.createIconLabelWhite(icon)),
                     std::pair("white, small", theme.createIconLabelWhiteSmall(small)) }) {
                label->setText("12,500");
                labels.place(label, caption);
            }

            auto& frames = samples("Frames");
            for (const auto& [caption, texture] :
                { std::pair("inset", theme.insetTexture), std::pair("flat", theme.flatTexture),
                    std::pair("shadow", theme.shadowTexture), std::pair("black", theme.mediumBlackUpTexture) }) {
                // All four textures are drawn at the same 200 by 150, so a border that is
                // distorted by stretching can be compared with the rest.
                const auto image = theme.createScaleGridImage(texture);
                image->setWidth(200);
                image->setHeight(150);
                frames.place(image, caption);
            }
        }
    };
    // The return type is written out because the lambda would otherwise return a Ref<Texts> and
    // not the Ref<Container> that createMenu in the dialogs also returns.
    const Page texts("texts", []() -> Ref<Container> { return make<Texts>(); });

    // Shows the buttons of the theme: the common kinds in four states each, then single samples,
    // toggles and the buttons of the map.
    class Buttons : public Sheet {
    protected:
        void construct() override
        {
            Sheet::construct();
            auto& theme = G::theme();
            const auto icon = theme.texture("icon_money");
            // Takes a function and not a button, because each state needs an object of its own:
            // one call makes four. Inside this lambda the parameter hides the make template used
            // elsewhere, so make() here means the function passed in.
            const auto states = [&](const char* title, const std::function<Ref<Button>()>& make) {
                auto& shown = samples(title);
                for (const auto& [caption, state] :
                    { std::pair("up", ButtonState::Up), std::pair("down", ButtonState::Down),
                        std::pair("disabled", ButtonState::Disabled), std::pair("selected", ButtonState::Selected) }) {
                    const auto button = make();
                    // The state is set directly and no pointer is involved, so all four can be
                    // seen side by side.
                    button->setState(state);
                    shown.place(button, caption);
                }
            };
            states("Standard", [&] { return theme.createButton("Train"); });
            states("Main", [&] { return theme.createButtonMain("Play"); });
            states("Short", [&] { return theme.createButtonShort("Buy"); });
            states("Tab", [&] { return theme.createButtonTab("Offense"); });
            states("Select", [&] {
                // This kind gets a width before it is handed over, which is why its lambda has a
                // body; the other kinds keep the size the theme gives them.
                const auto button = theme.createButtonSelect("Quarterback");
                button->setW(220);
                return button;
            });
            auto& others = samples("Others");
            // Longer than the other captions and with an accent, to show how the button deals with
            // text that may not fit.
            others.place(theme.createButton("Entraînement intensif"), "long text");
            others.place(theme.createButtonClose(), "close");
            others.place(theme.createDialogButtonClose(), "close a dialog");
            others.place(theme.createButtonHelp(), "help");
            others.place(theme.createButtonSwitch(), "switch");
            others.place(theme.createButtonSquare("5"), "square");
            others.place(theme.createButtonIconOnly("icon_black_edit"), "icon only");
            others.place(theme.createButtonAddCurrency(), "add");
            // The same control as the one before with another color, hence the same caption.
            others.place(theme.createButtonAddCurrency("yellow"), "add");
            others.place(theme.createButtonImage("Week 3", theme.texture("header_match_background_live")), "picture");
            auto& toggles = samples("Toggles");
            toggles.place(theme.createButtonCheck(), "check");
            // Off and on for both controls, so the loop adds four samples. Their widths are fixed,
            // which leaves the selection as the only difference within a pair.
            for (const bool selected : { false, true }) {
                const auto toggle = theme.createButtonToggle("Sound");
                toggle->setW(160);
                toggle->setSelected(selected);
                toggles.place(toggle, "toggle");
                const auto box = theme.createCheckbox("Substitutes");
                box->setW(200);
                box->setSelected(selected);
                toggles.place(box, "check box");
            }
            auto& map = samples("On the map");
            const auto build = theme.createButtonStadium("Build");
            // The icon is added to a finished button, so this sample shows caption and picture
            // together.
            build->addIconImage(theme.texture("stadium_build"));
            map.place(theme.createButtonStadium("Open"), "large");
            map.place(theme.createButtonStadiumSmall(theme.texture("stadium_small_messages")), "small");
            const auto stretched = theme.createButtonStadiumScale9(theme.texture("stadium_small_options"));
            // Widened on purpose: only at another width can one see which parts of the picture
            // stretch.
            stretched->setW(140);
            map.place(stretched, "stretched");
        }
    };
    const Page buttons("buttons", []() -> Ref<Container> { return make<Buttons>(); });

    // Shows controls that hold a value, at the ends of their range and in between, where drawing
    // errors are most likely.
    class Values : public Sheet {
    protected:
        void construct() override
        {
            Sheet::construct();
            auto& theme = G::theme();
            auto& inputs = samples("Inputs");
            const auto empty = theme.createTextInput(320);
            // A placeholder is seen only while the field has no text, so this input is left
            // without any and the next one is filled.
            empty->setPlaceHolder("Name of the plan");
            inputs.place(empty, "empty");
            const auto filled = theme.createTextInput(320);
            filled->setText("Fast wings");
            inputs.place(filled, "filled");
            const auto area = theme.createTextArea(320, 100);
            // The line break is part of the text, so the area has two lines whatever its width.
            area->setText("Two lines of a message\nto another club.");
            inputs.place(area, "text area");

            auto& sliders = samples("Sliders");
            // The points after 0 and 1 matter: a braced list in a loop needs a single type, and a
            // plain 0 beside 0.4 would not compile. The two ends show whether the handle stays
            // within the track.
            for (const double progress : { 0., 0.4, 1. }) {
                const auto slider = theme.createSlider();
                slider->setW(240);
                slider->setProgress(progress);
                sliders.place(slider);
            }
            const auto red = theme.createSliderRed();
            red->setW(240);
            red->setProgress(0.7);
            sliders.place(red, "red");

            auto& bars = samples("Progress");
            // 0.1 is added to the ends because a very short filling is where rounded or stretched
            // edges tend to overlap.
            for (const double progress : { 0., 0.1, 0.6, 1. }) {
                const auto bar = theme.createProgressBarBuilding();
                bar->setW(200);
                bar->setProgress(progress);
                // The label is set apart from the progress and does not follow it, so the same
                // time stands on an empty and on a full bar.
                bar->label()->setText("2h 15m");
                bars.place(bar, "building");
            }
            // Neither width nor label is set here, so the bar appears just as the theme makes it.
            const auto training = theme.createProgressBarTraining();
            training->setProgress(0.6);
            bars.place(training, "training");

            auto& selects = samples("Select");
            // First, middle and last option, since a selector can differ at its ends, where there
            // is nothing further to choose on one side.
            for (const int index : { 0, 1, 2 }) {
                const auto select = theme.createHorizontalSelect<VSelectItem>();
                // The options come before the index, which refers to them. The last one is also
                // the longest, so index 2 tests the width as well.
                select->show({ "Quarterback", "Wide receiver", "Ligne offensive" });
                select->setSelectedIndex(index);
                select->resize(300, 52);
                selects.place(select);
            }
        }
    };
    const Page values("values", []() -> Ref<Container> { return make<Values>(); });

}

}
