/*
 * Builds a theme's buttons, inputs, texts, gauges and callouts by making a widget from the theme's
 * settings and then adding its parts. Many parts come from other virtual create functions, so
 * overriding one of these also changes the controls that contain it: a new createText() reaches
 * progress bars, switches and callouts. Sizes and start values are usually set last, once the
 * parts are in place. The rest formats durations for countdown timers and sends objects flying
 * across the display, which needs the display's root.
 */
#include "framework/MiniGameTheme.h"

#include "core/TimeUtils.h"
#include "core/TweenUtils.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameUI.h"
#include "runtime/Numbers.h"
#include "runtime/display/Quad.h"
#include "runtime/display/TextureGraphics.h"
#include "ui/Button.h"
#include "ui/ButtonToggle.h"
#include "ui/Callout.h"
#include "ui/InfiniteContainerItemText.h"
#include "ui/Input.h"
#include "ui/InputAutoComplete.h"
#include "ui/ProgressBar.h"
#include "ui/ProgressCircle.h"
#include "ui/Select.h"
#include "ui/Slider.h"
#include "ui/Tabs.h"
#include "ui/Timer.h"
#include "ui/ToggleSwitch.h"
#include "ui/animations/OnceAnimationFlyTo.h"

#include <algorithm>
#include <cmath>

namespace framework {

// Used only for flights whose caller passes no options.
constexpr Millis FLIGHT = 1500ms;

Ref<Button> MiniGameTheme::createButton(std::string text, const Ref<Texture>& icon)
{
    return make<Button>(buttonSettings, std::move(text), icon);
}
Ref<Button> MiniGameTheme::createButtonMain(std::string text, const Ref<Texture>& icon)
{
    const auto button = make<Button>(buttonSettingsMain, std::move(text), icon);
    button->isMain = true;
    return button;
}
Ref<Button> MiniGameTheme::createButtonCancel(std::string text, const Ref<Texture>& icon)
{
    return make<Button>(buttonSettingsCancel, std::move(text), icon);
}
Ref<Tabs> MiniGameTheme::createTabs() { return make<Tabs>(); }
Ref<Button> MiniGameTheme::createTab(std::string text, const Ref<Texture>& icon)
{
    return make<Button>(buttonSettingsTab, std::move(text), icon);
}
Ref<Button> MiniGameTheme::createButtonCheck() { return make<Button>(buttonSettingsCheck); }

// Goes through the virtual createButtonCancel(), so a game that overrides that one also changes
// this button and, by default, the clear button of inputs.
Ref<Button> MiniGameTheme::createButtonClose()
{
    const auto button = createButtonCancel("X");
    button->resize(40, 40);
    return button;
}

Ref<ButtonToggle> MiniGameTheme::createButtonToggle(
    std::string text, std::string textSelected, Ref<Texture> textureUnChecked, Ref<Texture> textureChecked)
{
    // The check box may have another kind of background or none. The cast then gives null, and a
    // texture that the caller left out becomes textureEmpty.
    const auto* boxes = dynamic_cast<const ButtonBackgroundImage*>(buttonSettingsCheck->background.get());
    const auto box = [&](const Ref<Texture>& given, ButtonState state) {
        return given ? given : boxes ? boxes->texture(state) : textureEmpty;
    };
    // The check box settings keep the picture of the checked box under the Down state.
    const auto button
        = make<ButtonToggle>(box(textureUnChecked, ButtonState::Up), box(textureChecked, ButtonState::Down));
    button->applySettings(buttonSettingsToggle, text);
    // `text` is still read here for the case that both states share it, so it may be moved from
    // only in the next line.
    button->textSelected = textSelected.empty() ? text : std::move(textSelected);
    button->textUnSelected = std::move(text);
    return button;
}

Ref<Select> MiniGameTheme::createSelect(const SelectSettings& settings)
{
    const auto select = make<Select>(settings);
    // The select owns this function, so it is captured as a plain pointer: a Ref would make the
    // select keep itself alive. The settings are read at the click, so a later change of isCallout
    // takes effect.
    select->click = [&root = game, shown = select.get()] {
        return shown->settings.isCallout ? root.ui->showSelectCallout(shown) : root.ui->showSelectDialog(shown);
    };
    return select;
}

Ref<SelectOption> MiniGameTheme::createSelectOption(Select& select, const ButtonSettings& settings)
{
    return make<SelectOption>(select, settings);
}

TextSettings MiniGameTheme::createTextDefaultSettings() const
{
    TextSettings settings;
    settings.color = 0;
    settings.size = 20;
    settings.width = 200;
    settings.height = 30;
    return settings;
}

Ref<Text> MiniGameTheme::createText(const TextSettings& settings)
{
    // The text starts in the default size even when other settings are passed; those are applied
    // on top.
    const auto text = make<Text>(textSettingsDefault.width, textSettingsDefault.height);
    text->setSettings(settings);
    return text;
}

// Takes the settings by value, because the changes for direction and size must stay with this one
// input and not reach the theme's own settings.
template <class T> static Ref<T> inputLike(InputSettings settings, unsigned width, unsigned height, bool isRTL)
{
    // Replaces the alignment from the settings, even one that a game has chosen.
    if (isRTL) {
        settings.textSettings.horizontalAlign = HorizontalAlign::Right;
        settings.textSettings.rightToLeft = true;
    }
    if (width)
        settings.width = width;
    if (height)
        settings.height = height;
    return make<T>(settings);
}

Ref<Input> MiniGameTheme::createTextInput(unsigned width, unsigned height, bool clearButton)
{
    const auto input = inputLike<Input>(textInputSettings, width, height, isRTL);
    input->addBackground(createTextInputBackground());
    if (clearButton)
        input->addCancel(createTextInputClearButton());
    // The size is read from the input's own settings, which already include the caller's values.
    // With a width of 300 and a height of 0, it is 300 by the height in textInputSettings. It is
    // applied after background and clear button have been added.
    input->resize(input->settings.width, input->settings.height);
    return input;
}

Ref<DisplayObject> MiniGameTheme::createTextInputBackground() { return make<Quad>(100, 20, 0x444444); }

Ref<TextArea> MiniGameTheme::createTextArea(unsigned width, unsigned height)
{
    const auto area = inputLike<TextArea>(textAreaSettings, width, height, isRTL);
    area->addBackground(createTextAreaBackground());
    area->resize(area->settings.width, area->settings.height);
    return area;
}

Ref<InputAutoComplete> MiniGameTheme::createAutoComplete(LabelProvider labelProvider)
{
    constexpr double ROW_HEIGHT = 80, ROW_SPACING = 1;
    const auto complete = make<InputAutoComplete>();
    complete->spacing.setPadding(10);
    complete->addBackground(createAutoCompleteBackground());
    // The list calls this function later, whenever it needs a row, so it holds a Ref that keeps
    // the theme alive for as long as the list may ask.
    complete->addList(
        make<InfiniteList>([kept = Ref(this), labelProvider] { return kept->createAutoCompleteOption(labelProvider); },
            ROW_HEIGHT, ROW_SPACING));
    return complete;
}

Ref<DisplayObject> MiniGameTheme::createAutoCompleteBackground() { return make<Quad>(100, 100, 0x555555); }

Ref<Container> MiniGameTheme::createAutoCompleteOption(LabelProvider labelProvider)
{
    // A copy, so that aligning the suggestions to the left doesn't affect other texts of the
    // theme.
    TextSettings settings = textSettingsDefault;
    settings.horizontalAlign = HorizontalAlign::Left;
    return make<InfiniteContainerItemText>(createText(settings), std::move(labelProvider));
}

Ref<IconLabel> MiniGameTheme::createIconLabelImage(const Ref<Texture>& texture, std::string text)
{
    // The label is made without an icon if the texture is null, instead of with an image that has
    // nothing to show.
    return createIconLabel(texture ? make<Image>(texture) : nullptr, std::move(text));
}

Ref<IconLabel> MiniGameTheme::createIconLabel(
    Ref<DisplayObject> icon, std::string text, const IconLabelSettings& settings)
{
    const auto label = make<IconLabel>(settings, std::move(text));
    if (icon)
        label->addIcon(std::move(icon));
    return label;
}

Ref<ProgressBar> MiniGameTheme::createProgressBar()
{
    const auto bar = make<ProgressBar>();
    bar->addBackground(make<Quad>(100, 40));
    bar->addBar(make<Quad>(100, 40, 0x00ff00));
    bar->addLabel(createText());
    bar->resize(100, 40);
    bar->setProgress(0);
    return bar;
}

Ref<ProgressCircle> MiniGameTheme::createProgressCircle()
{
    constexpr double RADIUS = 40, RING_OUTER = 36, RING_INNER = 26;
    // Both textures are drawn once and kept in the theme, so later circles share them. A game that
    // wants its own must set them before the first circle is created.
    if (!progressCircleBackgroundTexture)
        progressCircleBackgroundTexture = TextureGraphics::create().fill(0, 0.6).circle(RADIUS).end().toTexture();
    if (!progressCircleTexture) {
        // The outer circle of radius 36 minus the erased one of radius 26 leaves a ring 10 wide.
        // Its centre at 40, 40 in a texture of 80 by 80 lines it up with the background's disc of
        // radius 40, whose rim stays visible 4 wide around it.
        progressCircleTexture = TextureGraphics::create()
                                    .size(2 * RADIUS, 2 * RADIUS)
                                    .fill()
                                    .circle(RING_OUTER, RADIUS, RADIUS)
                                    .end()
                                    .layer()
                                    .erase()
                                    .fill()
                                    .circle(RING_INNER, RADIUS, RADIUS)
                                    .end()
                                    .toTexture();
    }
    const auto circle = make<ProgressCircle>();
    circle->addBackground(make<Image>(progressCircleBackgroundTexture));
    circle->addCircle(progressCircleTexture);
    circle->addLabel(createText());
    circle->resize(2 * RADIUS, 2 * RADIUS);
    circle->setProgress(0);
    return circle;
}

Ref<Slider> MiniGameTheme::createSlider()
{
    const auto slider = make<Slider>();
    slider->addBackground(make<Quad>(100, 20));
    slider->addBar(make<Quad>(100, 20, 0x00ff00));
    slider->addCursor(make<Quad>(30, 30, 0x55ff55));
    return slider;
}

Ref<ToggleSwitch> MiniGameTheme::createToggleSwitch()
{
    constexpr double LENGTH = 2.5; // length of the switch in lengths of its knob
    const auto button = createButton();
    // Makes the knob square before the switch is measured by it. A button 50 high gives a knob of
    // 50 by 50 and a switch of 125 by 50.
    button->setW(button->h());
    const auto toggle = make<ToggleSwitch>();
    toggle->addButton(button);
    toggle->addLabelOn(createText());
    toggle->addLabelOff(createText());
    toggle->labelOn()->setText("ON");
    toggle->labelOff()->setText("OFF");
    toggle->resize(LENGTH * button->w(), button->h());
    return toggle;
}

Ref<Callout> MiniGameTheme::createCallout(std::string text, const CalloutSettings& settings)
{
    // The settings can supply a subclass of Callout. That function takes no arguments, so the
    // settings are assigned afterwards for both cases.
    const auto callout = settings.constr ? settings.constr() : make<Callout>();
    callout->settings = settings;
    callout->addBackground(make<Image>(ScaleGridTexture(settings.backgroundTexture, settings.backgroundScale9Grid)));
    // An arrow is added even if the settings have no texture for it. It then gets the empty
    // texture and stays hidden.
    const auto arrow = make<Image>(settings.arrowTexture ? settings.arrowTexture : textureEmpty);
    arrow->setVisible(bool(settings.arrowTexture));
    callout->addArrow(arrow);
    // Without a text there is no label, and the callout starts at its minimum size. With one, no
    // size is set here.
    if (text.empty()) {
        callout->resize(settings.minWidth, settings.minHeight);
    } else {
        callout->addLabel(createText(settings.textSettings.value_or(textSettingsDefault)));
        callout->setText(std::move(text));
    }
    return callout;
}

std::string MiniGameTheme::timeFormatShort(Millis time, bool isDynamic) const
{
    const auto unit = [this](const char* letter) { return game.lang.st(letter, std::string("lib.time.") + letter); };
    // Tells whether the smaller unit can be left out, which a running countdown never allows. For
    // a fixed time, 2 hours give only "{H}", but 2 hours and 30 seconds aren't a whole number of
    // hours and keep the "{m}".
    const auto isWhole = [&](Millis part) { return !isDynamic && std::fmod(time / 1ms, part / 1ms) == 0; };
    // Exactly 72 hours still count as hours, so "{H}" has to go beyond a day.
    if (time > 72h)
        return "{d}" + unit("d");
    if (time >= 1h)
        return "{H}" + unit("h") + (isWhole(1h) ? "" : " {m}" + unit("m"));
    if (time >= 1min)
        return "{m}" + unit("m") + (isWhole(1min) ? "" : " {s}" + unit("s"));
    // Also the format for zero and for negative times.
    return "{s}" + unit("s");
}

std::string MiniGameTheme::timeShort(Millis time) const { return TimeUtils::time(time, timeFormatShort(time, false)); }

Ref<Timer> MiniGameTheme::createTimerShort(
    Ref<Text> text, Millis time, const std::string& prefix, std::optional<std::string> completeText) const
{
    // The format is chosen once, from the start time: a countdown from 90 minutes keeps its hours
    // and minutes even in the last seconds. The prefix becomes part of the format string.
    const auto format = (prefix.empty() ? "" : prefix + " ") + timeFormatShort(time);
    const auto timer = make<Timer>(std::move(text), std::move(completeText), format);
    timer->setTime(time);
    return timer;
}

Animation* MiniGameTheme::flyAnyTo(std::optional<FlightEnd> from, FlightEnd to, std::vector<Ref<DisplayObject>> objects,
    const OnceAnimationFlyToOptions* options, Group* parent)
{
    VMiniGameDisplayRoot* const root = game.display->root();
    // Leaves the objects as they are: they are neither added to a parent nor disposed of.
    if (objects.empty() || !root)
        return nullptr;
    Group& sky = parent ? *parent : *root;
    for (const auto& object : objects) {
        // Keeps the flying objects from catching touches meant for the controls below them.
        object->setTouchable(false);
        // An object that is already in the right parent keeps its place among the children; one
        // from elsewhere is moved over.
        if (object->parent() != &sky)
            sky.addChild(object);
    }
    // The middle is computed in the root's design units and has to be converted, as the flight's
    // ends are given in stage coordinates.
    const FlightEnd middle = root->toStage({ double(half(width())), double(half(height())) });
    const OnceAnimationFlyToOptionsCloud usual(FLIGHT);
    auto& flight
        = make<OnceAnimationFlyToCloud>(objects, from.value_or(middle), std::move(to), options ? *options : usual)
              ->play();
    // The callback holds its own copy of the list, which keeps the objects alive until the flight
    // is complete and they are disposed of.
    return TweenUtils::onComplete(&flight, [objects] {
        for (const auto& object : objects)
            object->dispose();
    });
}

Animation* MiniGameTheme::flyImagesTo(std::optional<FlightEnd> from, FlightEnd to, const Ref<Texture>& texture,
    unsigned amount, const OnceAnimationFlyToOptions* options, Group* parent)
{
    // An amount of 0 becomes 1, since flyAnyTo() would return null for an empty list.
    std::vector<Ref<DisplayObject>> images(std::max(amount, 1u));
    // Makes a separate image for each place in the list. They share the texture, but one image
    // couldn't fly on several paths at once.
    std::ranges::generate(images, [&] { return make<Image>(texture); });
    return flyAnyTo(std::move(from), std::move(to), std::move(images), options, parent);
}

}
