/*
 * Builds the controls of the game's look: icon labels, buttons, toggles, lists, sliders and
 * progress bars. The create methods combine settings and textures of the theme into a new object
 * and hand it to the caller, who places it. Picture buttons go through pictured(), which derives
 * size and background from the stem of a texture name, and some of them are then adjusted by the
 * method that asked for them. Sliders and the building progress bar share pictures and one stretch
 * grid.
 */
#include "game/Theme.h"

#include "game/view/VVerticalTab.h"
#include "ui/ButtonSettings.h"
#include "ui/ButtonToggle.h"
#include "ui/ProgressBar.h"
#include "ui/Slider.h"

namespace game {

// Set on the large and the small stadium button, but not on the plain result of
// createButtonStadiumScale9().
constexpr Millis CLICK_LOCK = 500ms;

// The text starts empty. The four creators below differ just in the settings they pass.
static Ref<IconLabel> besideIcon(const IconLabelSettings& settings, const Ref<Texture>& icon)
{
    return make<IconLabel>(settings, "", icon);
}
Ref<IconLabel> Theme::createIconLabelBlack(const Ref<Texture>& icon) { return besideIcon(iconLabelSettings, icon); }
Ref<IconLabel> Theme::createIconLabelBlackSmall(const Ref<Texture>& icon)
{
    return besideIcon(iconLabelSettingsBlackSmall, icon);
}
Ref<IconLabel> Theme::createIconLabelWhite(const Ref<Texture>& icon)
{
    return besideIcon(iconLabelSettingsWhite, icon);
}
Ref<IconLabel> Theme::createIconLabelWhiteSmall(const Ref<Texture>& icon)
{
    return besideIcon(iconLabelSettingsWhiteSmall, icon);
}

Ref<Button> Theme::createButtonShort(std::string text, const Ref<Texture>& icon)
{
    return make<Button>(buttonSettingShort, std::move(text), icon);
}
Ref<Button> Theme::createButtonTab(std::string text, const Ref<Texture>& icon)
{
    return make<Button>(buttonSettingHTab, std::move(text), icon);
}
Ref<Button> Theme::createButtonSelect(std::string text, const Ref<Texture>& icon)
{
    return make<Button>(buttonSettingSelect, std::move(text), icon);
}

// Takes the stem of a texture name, not a full name: "help_button" reads its size from
// "help_button_up". That texture has to exist, since it is dereferenced at once. The stem and the
// grid go on to states(), which supplies the background.
ButtonSettings Theme::pictured(const std::string& name, const TextSettings& text, const Rectangle& grid) const
{
    const auto up = texture(name + "_up");
    return { .w = up->width(), .h = up->height(), .textSettings = text, .background = states(name, grid) };
}
Ref<Button> Theme::createButtonHelp() { return createPictureButton("help_button"); }
Ref<Button> Theme::createButtonSwitch() { return createPictureButton("profile_button_arrow_right"); }
Ref<Image> Theme::createScaleGridImage(const ScaleGridTexture& texture) const { return make<Image>(texture); }

Ref<Button> Theme::createPictureButton(const std::string& name) const
{
    return make<Button>(pictured(name, textSettingsWhite));
}

Ref<Button> Theme::createDialogButtonClose() { return createPictureButton("button_round_red_cross"); }
// The color completes a texture stem, so "red" leads to "header_currency_red" and its size comes
// from "header_currency_red_up".
Ref<Button> Theme::createButtonAddCurrency(const std::string& color)
{
    return createPictureButton("header_currency_" + color);
}

// Takes ready textures instead of a stem. The size comes from `up` alone, so `up` must not be
// null.
Ref<Button> Theme::createButtonImage(std::string text, const Ref<Texture>& up, const Ref<Texture>& down,
    const Ref<Texture>& disabled, const Ref<Texture>& selected)
{
    return make<Button>(ButtonSettings { .w = up->width(),
                            .h = up->height(),
                            .textSettings = textSettingsWhite,
                            .background = make<ButtonBackgroundImage>(up, down, disabled, selected) },
        std::move(text));
}

// Uses the default text settings, while the other users of pictured() pass the white ones.
Ref<Button> Theme::createButtonSquare(std::string text, const Ref<Texture>& icon)
{
    return make<Button>(pictured("btn_white_square", textSettingsDefault), std::move(text), icon);
}

Ref<Button> Theme::createButtonIconOnly(const std::string& textureName)
{
    // The text is empty, so the icon can take the middle of the button.
    const auto button = createButtonSquare({}, texture(textureName));
    button->centerIcon();
    return button;
}

Ref<Button> Theme::createButtonStadium(std::string text)
{
    const auto button = make<Button>(pictured("stadium_button_large", textSettingsWhite), std::move(text));
    button->minClickDisabledTime = CLICK_LOCK;
    return button;
}

Ref<Button> Theme::createButtonStadiumScale9(const Ref<Texture>& icon)
{
    // The one call of pictured() here that passes a grid of its own.
    const auto button = make<Button>(pictured("stadium_button_small", textSettingsWhite, { 10, 10, 47, 47 }), "", icon);
    button->centerIcon();
    return button;
}

Ref<Button> Theme::createButtonStadiumSmall(const Ref<Texture>& icon)
{
    // Differs from the button it starts with in the click lock alone.
    const auto button = createButtonStadiumScale9(icon);
    button->minClickDisabledTime = CLICK_LOCK;
    return button;
}

Ref<ButtonToggle> Theme::createCheckbox(const std::string& text)
{
    const auto toggle = createButtonToggle(text);
    // The background is hidden, not removed, so background() still has an object to return.
    toggle->background()->setVisible(false);
    toggle->label()->setSettings(textSettingsWhite.aligned(HorizontalAlign::Left));
    return toggle;
}

Ref<InfiniteList> Theme::createInfiniteList(InfiniteContainer::RowFactory rows) const
{
    return make<InfiniteList>(std::move(rows), listItemHeight, listItemSpacing);
}

namespace {

    // Ignores taps below the last tab, so that the selected tab stays.
    class Tabset : public InfiniteList {
    public:
        using InfiniteList::InfiniteList;

    protected:
        void onClick() override
        {
            // The end of the tabs moves with the scrolled content. With the content at y = -40 and
            // 300 high, they end at 260: a tap at 259 is handled, one at 260 is dropped.
            if (touch().stopPoint().y < content().y() + contentH())
                InfiniteList::onClick();
        }
    };

}

Ref<InfiniteList> Theme::createVerticalTabset(InfiniteContainer::RowFactory tabs) const
{
    // An empty factory stands for rows of VVerticalTab. It is tested before it is moved from. The
    // height of a row is that of the tab button.
    const auto list
        = make<Tabset>(tabs ? std::move(tabs) : InfiniteContainer::rowsOf<VVerticalTab>(), buttonSettingVTab->h);
    // The width is cut to a whole number, so 12.7 would become 12.
    list->overhangR = int(texture("tabset_button_selected_tip")->width());
    return list;
}

void Theme::addArrows(HorizontalSelect& select) const
{
    select.addLeftButton(createPictureButton("select_arrow_left"));
    const auto right = createPictureButton("select_arrow_left");
    // Both arrows use the left picture, and this one is mirrored. Scaling by -1 around x = 0 would
    // flip it out of the button to the left. With the pivot at the width, say 40, the edge at 0
    // lands at 40 and the edge at 40 lands at 0.
    right->background()->setPivotX(right->w());
    right->background()->setScaleX(-1);
    select.addRightButton(right);
    // The select becomes as high as its arrows.
    select.setH(right->h());
}

Ref<Slider> Theme::createSlider() { return createSlider("slider_bar"); }
Ref<Slider> Theme::createSliderRed() { return createSlider("slider_bar_red"); }

// Shared by backgrounds and bars, so that a bar stretches in the same way as the background behind
// it.
constexpr Rectangle BAR { 14, 0, 18, 0 };

// `bar` is the texture name of the filled part, the one thing in which the two public variants
// differ.
Ref<Slider> Theme::createSlider(const std::string& bar)
{
    constexpr double BAR_Y = 5, CURSOR_REACHES = 4;
    const auto slider = make<Slider>();
    slider->addBackground(createScaleGridImage({ texture("slider_background"), BAR }));
    slider->addBar(createScaleGridImage({ texture(bar), BAR }));
    slider->addCursor(make<Image>(texture("slider_button")), CURSOR_REACHES);
    // The parts can be placed only after they were added above. Background and bar start 5 below
    // the top of the cursor.
    slider->background()->setY(BAR_Y);
    slider->bar()->setY(BAR_Y);
    slider->cursor()->setY(0);
    slider->cursor()->setName("slider");
    slider->setProgress(0);
    return slider;
}

Ref<ProgressBar> Theme::createProgressBarBuilding()
{
    // Borrows the slider's pictures, but has a label in place of a cursor. The size is set last,
    // when all parts are there.
    const auto bar = make<ProgressBar>();
    bar->addBackground(createScaleGridImage({ texture("slider_background"), BAR }));
    bar->addBar(createScaleGridImage({ texture("slider_bar"), BAR }));
    bar->addLabel(createTextWhiteSmall());
    bar->resize(100, 26);
    return bar;
}

Ref<ProgressBar> Theme::createProgressBarTraining()
{
    // Uses plain images without a stretch grid, and sets no size of its own.
    const auto bar = make<ProgressBar>();
    bar->addBackground(make<Image>(texture("training_progress_background")));
    bar->addBar(make<Image>(texture("training_progress_bar")));
    return bar;
}

Ref<DisplayObject> Theme::createTextInputBackground() { return createScaleGridImage(insetTexture); }

Ref<Button> Theme::createTextInputClearButton()
{
    // The settings are the defaults, and the picture is passed as the icon, not as a background.
    const auto button = make<Button>(ButtonSettings(), "", texture("input_cancel_button_up"));
    button->alignRight = true;
    return button;
}

}
