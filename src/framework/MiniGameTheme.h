#pragma once

#include "core/Indirect.h"
#include "framework/MiniGameController.h"
#include "framework/view/MiniGameDialogSettings.h"
#include "ui/CalloutSettings.h"
#include "ui/IconLabelSettings.h"
#include "ui/InfiniteContainer.h"
#include "ui/InputSettings.h"

namespace ui {
class FlightEnd;
struct OnceAnimationFlyToOptions;
}

namespace framework {

// The look of the game in one language: the settings of all widgets and dialogs, and functions that create them. A game
// changes the settings in construct() and init(), and overrides create functions.
class MiniGameTheme : public MiniGameController {
public:
    MiniGameTheme(MiniGame& root, std::string language);

    const std::string lang;
    bool isRTL = false; // inputs are written from right to left; set by the language's modifier
    bool initialized = false;
    // Called when the required assets are loaded, and for each theme that is set afterwards.
    void initialize();
    // Called at the end of each boot, when all assets are loaded. A change of language boots again, too.
    virtual void initAllAssets() { }

    // The size of the screen in design units.
    unsigned width() const;
    unsigned height() const;

    unsigned gap = 10;
    // Transparent; for images that have no texture. Null if a game's init() doesn't call that of this class.
    Ref<Texture> textureEmpty;

    // The splash screen, and other screens that can show before assets are loaded. Without a background picture the
    // colour fills the screen.
    Color splashScreenBackgroundColor = 0x333333;
    Ref<Bitmap> splashScreenBackgroundBitmapData;
    double splashScreenBackgroundReferenceScale = 1; // scale of logo and texts, relative to that of the background
    Ref<Bitmap> splashScreenLogoBitmapData;
    Ref<Bitmap> splashScreenBrandBitmapData;
    TextFormat splashScreenTextFormat { .size = 12, .bold = true };
    Ref<Bitmap> loadingBitmapData; // the symbol that turns while something loads
    Ref<Bitmap> loadingBarBitmapData;
    Ref<Bitmap> loadingBackgroundBitmapData; // the empty track behind the loading bar
    Indirect<ButtonSettings> homeScreenButtonSettings; // only the size is used

    // This class's construct() sets textSettingsDefault by createTextDefaultSettings() and copies it into other text
    // settings. Its init() copies buttonSettingsBase into other button settings. Later changes don't reach the copies.
    TextSettings textSettingsDefault;
    InputSettings textInputSettings;
    InputSettings textAreaSettings;
    IconLabelSettings iconLabelSettings;

    Indirect<ButtonSettings> buttonSettingsBase;
    Indirect<ButtonSettings> buttonSettings;
    Indirect<ButtonSettings> buttonSettingsMain; // for the main action of a view
    Indirect<ButtonSettings> buttonSettingsCancel;
    Indirect<ButtonSettings> buttonSettingsTab;
    Indirect<ButtonSettings> buttonSettingsToggle;
    // For check boxes, also those of createButtonToggle().
    Indirect<ButtonSettings> buttonSettingsCheck;
    Indirect<ButtonSettings> listItemButtonSettings;

    Indirect<SelectSettings> selectSettings;
    CalloutSettings calloutSettings;
    // Drawn for the first circle if they are null.
    Ref<Texture> progressCircleBackgroundTexture;
    Ref<Texture> progressCircleTexture;

    MiniGameDialogSettings dialogSettings;
    struct DialogSize {
        unsigned width;
        unsigned height;
        bool operator==(const DialogSize&) const = default;
    };
    // As large as the screen without the dialog's margins.
    static constexpr DialogSize FULLSCREEN { 0, 0 };
    // Sizes by the names in VMiniGameDialog::classNames, such as "small".
    std::map<std::string, DialogSize, std::less<>> dialogSizes;
    // Resizes the dialog to the size of the last of its `classNames` that is in dialogSizes and narrower than the
    // screen, or else to FULLSCREEN. An open dialog is adapted again whenever the screen's size changes.
    virtual void dialogAutoSize(VMiniGameDialog& dialog);

    bool paymentDialogShowPremium = true;
    unsigned paymentItemHeight = 88;
    unsigned paymentItemSpacing = 4;
    std::vector<Ref<Texture>> paymentItemTextures; // the last one is used for all further items
    TextSettings paymentItemTextSettings;
    TextSettings paymentBonusTextSettings;
    TextSettings paymentPriceTextSettings;
    Indirect<ButtonSettings> paymentItemButtonSettings; // for the whole row, which is a button

    // Lists of friends, of their requests and of their ranking. Sizes are the height of a row, or width and height of a
    // tile. Those of the ranking are for the game's own list: the theme creates only its tiles, without a size.
    Ref<Texture> facebookDefaultPictureTexture;
    unsigned facebookFriendItemColumns = 3;
    unsigned facebookFriendItemW = 171;
    unsigned facebookFriendItemH = 80;
    unsigned facebookFriendItemSpacing = 4;
    TextSettings facebookFriendItemTextSettings;
    unsigned facebookRequestItemH = 90;
    unsigned facebookRequestItemSpacing = 4;
    TextSettings facebookRequestItemTextSettings;
    TextSettings facebookRankingUsernameTextSettings;
    unsigned facebookRankingItemWidth = 140;
    unsigned facebookRankingItemHeight = 80;
    unsigned facebookRankingItemSpacing = 4;
    IconLabelSettings facebookRankingScoreIconLabelSettings;

    TextSettings tutorialTextSettings;
    Color tutorialOverlayColor = 0;
    double tutorialOverlayAlpha = 0.6;
    unsigned tutorialCornerRadius = 16; // 0 for square corners
    Ref<Texture> tutorialCornerTexture; // the upper left corner; drawn on first use if null

    // Icons by the type of the service, such as "facebook".
    std::map<std::string, Ref<Texture>, std::less<>> linkServiceIcons;

    // An empty text creates no label, a null texture no icon.
    virtual Ref<Button> createButton(std::string text = {}, const Ref<Texture>& icon = nullptr);
    virtual Ref<Button> createButtonMain(std::string text = {}, const Ref<Texture>& icon = nullptr);
    virtual Ref<Button> createButtonCancel(std::string text = {}, const Ref<Texture>& icon = nullptr);
    virtual Ref<Button> createButtonSpecial(std::string text = {}, const Ref<Texture>& icon = nullptr)
    {
        return createButton(std::move(text), icon);
    }
    virtual Ref<Button> createButtonClose();
    // textSelected is the text while selected; when empty, both states show `text`. A missing texture of the box comes
    // from buttonSettingsCheck.
    virtual Ref<ButtonToggle> createButtonToggle(std::string text = {}, std::string textSelected = {},
        Ref<Texture> textureUnChecked = nullptr, Ref<Texture> textureChecked = nullptr);
    // Creates a check box that a press doesn't change: the caller sets its state by setSelected().
    virtual Ref<Button> createButtonCheck();
    virtual Ref<Tabs> createTabs();
    virtual Ref<Button> createTab(std::string text = {}, const Ref<Texture>& icon = nullptr);

    Ref<Select> createSelect() { return createSelect(selectSettings); }
    virtual Ref<Select> createSelect(const SelectSettings& settings);
    // Creates an option in the list of a select.
    virtual Ref<SelectOption> createSelectOption(Select& select, const ButtonSettings& settings);

    Ref<Text> createText() { return createText(textSettingsDefault); }
    virtual Ref<Text> createText(const TextSettings& settings);
    // A width or height of 0 stands for the one in the settings.
    virtual Ref<Input> createTextInput(unsigned width = 0, unsigned height = 0, bool clearButton = true);
    virtual Ref<DisplayObject> createTextInputBackground();
    virtual Ref<Button> createTextInputClearButton() { return createButtonClose(); }
    virtual Ref<TextArea> createTextArea(unsigned width = 0, unsigned height = 0);
    virtual Ref<DisplayObject> createTextAreaBackground() { return createTextInputBackground(); }
    // Creates only the list of suggestions for an input. The caller connects them by attachTo().
    virtual Ref<InputAutoComplete> createAutoComplete(LabelProvider labelProvider = {});

    Ref<IconLabel> createIconLabel(Ref<DisplayObject> icon = nullptr, std::string text = {})
    {
        return createIconLabel(std::move(icon), std::move(text), iconLabelSettings);
    }
    virtual Ref<IconLabel> createIconLabel(
        Ref<DisplayObject> icon, std::string text, const IconLabelSettings& settings);
    Ref<IconLabel> createIconLabelImage(const Ref<Texture>& texture, std::string text = {});

    virtual Ref<ProgressBar> createProgressBar();
    virtual Ref<ProgressCircle> createProgressCircle();
    virtual Ref<Slider> createSlider();
    virtual Ref<ToggleSwitch> createToggleSwitch();

    Ref<Callout> createCallout(std::string text = {}) { return createCallout(std::move(text), calloutSettings); }
    virtual Ref<Callout> createCallout(std::string text, const CalloutSettings& settings);

    // Write a duration in days if it is above 72 hours, or else in hours and minutes, in minutes and seconds, or in
    // seconds. timeFormatShort() returns the format for a Timer. If the time counts down (isDynamic), the smaller unit
    // shows even when it is zero.
    std::string timeShort(Millis time) const;
    std::string timeFormatShort(Millis time, bool isDynamic = true) const;
    // Starts to count down from `time` to 0 in the text, always in the units that suit the start. `completeText`, if
    // any, is shown instead of the final time. The countdown stops when the returned timer is released.
    Ref<Timer> createTimerShort(Ref<Text> text, Millis time, const std::string& prefix = {},
        std::optional<std::string> completeText = {}) const;

    // Lets objects burst out of `from`, or out of the middle of the screen, fly to `to` and disappear. Their parent is
    // the display's root unless another is given. Returns null without objects, or before the display has a root.
    // flyImagesTo() shows at least one image.
    Animation* flyAnyTo(std::optional<FlightEnd> from, FlightEnd to, std::vector<Ref<DisplayObject>> objects,
        const OnceAnimationFlyToOptions* options = nullptr, Group* parent = nullptr);
    Animation* flyImagesTo(std::optional<FlightEnd> from, FlightEnd to, const Ref<Texture>& texture,
        unsigned amount = 5, const OnceAnimationFlyToOptions* options = nullptr, Group* parent = nullptr);

    // The overlay behind all dialogs.
    virtual Ref<DisplayObject> createDialogOverlay();
    // Creates a dialog with background, title and close button, in the theme's look unless other settings are given.
    template <std::derived_from<VMiniGameDialog> T> Ref<T> createDialog() { return createDialog<T>(dialogSettings); }
    template <std::derived_from<VMiniGameDialog> T> Ref<T> createDialog(const MiniGameDialogSettings& settings)
    {
        const auto dialog = make<T>();
        assembleDialog(*dialog, settings);
        return dialog;
    }
    virtual Ref<Button> createDialogButtonClose() { return createButtonClose(); }
    virtual Ref<VMiniGameCurrency> createDialogPremium() { return createCurrencyPremium(); }

    // createDialogMessage(), createDialogError() and createDialogPopup() leave the size to the caller.
    virtual Ref<VMiniGameDialogMessage> createDialogMessage();
    virtual Ref<VMiniGameDialogMessage> createDialogError();
    virtual Ref<VMiniGameDialogPopup> createDialogPopup(); // for an announcement from the server or the configuration
    // Returns the picture that a popup names, or null.
    virtual Ref<Texture> getPopupTexture(const std::string& name) const;
    // createDialogAlert(), createDialogConfirm() and createDialogPrompt() set a size and hide the title.
    virtual Ref<VMiniGameDialogAlert> createDialogAlert();
    virtual Ref<VMiniGameDialogConfirm> createDialogConfirm(Ref<IconLabel> price = nullptr);
    virtual Ref<VMiniGameDialogPrompt> createDialogPrompt();

    // Creates a notification, whose width the caller sets.
    virtual Ref<VMiniGameNotification> createNotification(const std::string& text, Ref<DisplayObject> icon = nullptr);

    virtual Ref<VMiniGameOptionsDialog> createOptionsDialog();
    virtual Ref<VMiniGameOptionsGroup> createOptionsGroup(std::string title = {});
    virtual Ref<Button> createOptionsButton(std::string text = {}, const Ref<Texture>& icon = nullptr);
    // Creates a button with the icon and name of a service, such as "facebook". The caller lets it link the account.
    virtual Ref<ButtonToggle> createOptionsLinkButtonToggle(const std::string& type);
    // Asks which club to keep when the account to be linked already has one.
    virtual Ref<VMiniGameLinkDialog> createLinkDialog();

    virtual Ref<VMiniGameTutorial> createTutorial();

    virtual Ref<VMiniGameSplashScreen> createSplashScreen();
    virtual Ref<VMiniGameLoading> createLoadingModal();
    virtual Ref<VMiniGameNetworkDisplay> createNetworkDisplay(); // a sign that blinks when there is no network
    virtual Ref<VMiniGameHomeScreen> createHomeScreen();
    virtual Ref<VMiniGameHomeScreen> createSimpleBackground(); // a home screen without buttons

    virtual Ref<VMiniGameCurrency> createCurrencyPremium();
    virtual Ref<VMiniGamePaymentDialog> createPaymentDialog();
    virtual Ref<VMiniGamePaymentItemRenderer> createPaymentItem();
    virtual Ref<VMiniGameDialogMessage> createPaymentCompleteDialog(); // the caller sizes it by dialogAutoSize()

    virtual Ref<VMiniGameFacebookFriendsDialog> createFacebookFriendsDialog();
    virtual Ref<VMiniGameFacebookFriendItemRenderer> createFacebookFriendItemRenderer();
    virtual Ref<VMiniGameFacebookRequestsDialog> createFacebookRequestsDialog();
    virtual Ref<VMiniGameFacebookRequestItemRenderer> createFacebookRequestItemRenderer();
    virtual Ref<VMiniGameFacebookPicture> createFacebookPicture();
    virtual std::string getFacebookRequestMessage(const FacebookRequest& value) const;
    virtual Ref<Texture> getFacebookRequestTexture(const std::string& type) const;
    virtual Ref<VMiniGameFacebookRankingItemRenderer> createFacebookRankingItemRenderer();
    virtual Ref<VMiniGameFacebookShareDialog> createFacebookShareDialog();

protected:
    void construct() override;
    virtual void initDialogSizes(); // called by construct()
    virtual void init(); // called by initialize()
    // Called after init(). Applies the modifier for `lang`, and then the one for all languages, which is named "air".
    virtual void initModifiers();

    virtual TextSettings createTextDefaultSettings() const;
    virtual Ref<DisplayObject> createAutoCompleteBackground();
    virtual Ref<Container> createAutoCompleteOption(LabelProvider labelProvider);
    // Adds the parts that all dialogs have, and calls the dialog's build() at the end.
    virtual void assembleDialog(VMiniGameDialog& dialog, const MiniGameDialogSettings& settings);

    virtual Ref<VMiniGameTutorial> createTutorialInstance(); // still without its parts, which createTutorial() adds
    virtual Ref<DisplayObject> createTutorialArrow();
    virtual Ref<DisplayObject> createTutorialFinger();
    virtual Ref<DisplayObject> createTutorialCorner();
    virtual Ref<Button> createTutorialNextButton();

    // Adds the text that shows what will be shared. The manager can't edit it.
    void addShareMessage(VMiniGameFacebookShareDialog& dialog);

    // Returns the texture for the item at this index of the list, or null.
    virtual Ref<Texture> getPaymentItemTexture(const PaymentItem& item, int index) const;

    // Textures of the bitmaps above, which must be set. Created on first use.
    Ref<Texture> loadingTexture();
    Ref<Texture> backgroundTexture();
    Ref<Texture> brandTexture();

private:
    void constructInputs();
    void constructDialogs();
    void constructPayments();
    void constructSocial();
    Ref<Button> createButtonOk();
    template <class T> Ref<T> createDialogWithMessage(bool titled);

    Ref<Texture> _loadingTexture;
    Ref<Texture> _backgroundTexture;
    Ref<Texture> _brandTexture;
    Ref<Texture> _textureTutorialArrow;
};

}
