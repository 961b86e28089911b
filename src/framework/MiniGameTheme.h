#pragma once

#include "framework/MiniGameController.h"
#include "framework/view/VMiniGameDialog.h"
#include "ui/ButtonToggle.h"
#include "ui/CalloutSettings.h"
#include "ui/IconLabel.h"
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

namespace framework {

// How everything looks in one language: the settings, and what is made by them. A game changes the settings in
// construct() and init(), and replaces what it makes otherwise.
class MiniGameTheme : public MiniGameController {
public:
    MiniGameTheme(MiniGame& root, std::string language)
        : MiniGameController(root)
        , lang(std::move(language))
    {
    }

    const std::string lang;
    bool initialized = false;
    // Once the display stands.
    void initialize();
    // Once the boot has loaded everything.
    virtual void initAllAssets() { }

    // Of the screen, in design units.
    unsigned width() const;
    unsigned height() const;

    unsigned gap = 10;
    Ref<Texture> textureEmpty; // in the place of one that is missing

    TextSettings textSettingsDefault;
    InputSettings textInputSettings;
    InputSettings textAreaSettings;
    IconLabelSettings iconLabelSettings;

    ButtonSettings buttonSettingsBase;
    ButtonSettings buttonSettings;
    ButtonSettings buttonSettingsMain; // says yes
    ButtonSettings buttonSettingsCancel;
    ButtonSettings buttonSettingsTab;
    ButtonSettings buttonSettingsToggle;
    ButtonSettings buttonSettingsCheck;
    ButtonSettings listItemButtonSettings;

    SelectSettings selectSettings;
    CalloutSettings calloutSettings;

    MiniGameDialogSettings dialogSettings;
    struct DialogSize {
        unsigned width;
        unsigned height;
        bool operator==(const DialogSize&) const = default;
    };
    // The screen without the margins of the dialog.
    static constexpr DialogSize FULLSCREEN { 0, 0 };
    // By the names that dialogs carry.
    std::map<std::string, DialogSize, std::less<>> dialogSizes;
    virtual void dialogAutoSize(VMiniGameDialog& dialog);

    // Without a text there is no label, without a texture no icon.
    virtual Ref<Button> createButton(std::string text = {}, const Ref<Texture>& icon = nullptr);
    virtual Ref<Button> createButtonMain(std::string text = {}, const Ref<Texture>& icon = nullptr);
    virtual Ref<Button> createButtonCancel(std::string text = {}, const Ref<Texture>& icon = nullptr);
    virtual Ref<Button> createButtonClose();

    Ref<Text> createText() { return createText(textSettingsDefault); }
    virtual Ref<Text> createText(const TextSettings& settings);

    // Lies behind all dialogs.
    virtual Ref<DisplayObject> createDialogOverlay();
    // With background, title and close button, in the theme's look unless another one is given.
    template <std::derived_from<VMiniGameDialog> T> Ref<T> createDialog() { return createDialog<T>(dialogSettings); }
    template <std::derived_from<VMiniGameDialog> T> Ref<T> createDialog(const MiniGameDialogSettings& settings)
    {
        const auto dialog = make<T>();
        assembleDialog(*dialog, settings);
        return dialog;
    }
    virtual Ref<Button> createDialogButtonClose() { return createButtonClose(); }

protected:
    void construct() override;
    virtual void initDialogSizes();
    virtual void init();
    virtual void initModifiers() { }

    virtual TextSettings createTextDefaultSettings() const;
    // Runs the dialog's init() at its end.
    virtual void assembleDialog(VMiniGameDialog& dialog, const MiniGameDialogSettings& settings);

private:
    void constructInputs();
    void constructDialogs();
};

}
