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

// How everything looks in one language: the settings, and what is made by them. A game changes the settings in
// construct() and init(), and replaces what it makes otherwise.
class MiniGameTheme : public MiniGameController {
public:
    MiniGameTheme(MiniGame& root, std::string language);

    const std::string lang;
    bool isRTL = false;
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

    // The splash and what else shows before any asset is loaded. Without a background there is the colour.
    Color splashScreenBackgroundColor = 0x333333;
    Ref<Bitmap> splashScreenBackgroundBitmapData;
    double splashScreenBackgroundReferenceScale = 1;
    Ref<Bitmap> splashScreenLogoBitmapData;
    Ref<Bitmap> splashScreenBrandBitmapData;
    TextFormat splashScreenTextFormat { .size = 12, .bold = true };
    Ref<Bitmap> loadingBitmapData;
    Ref<Bitmap> loadingBarBitmapData;
    Ref<Bitmap> loadingBackgroundBitmapData;
    Indirect<ButtonSettings> homeScreenButtonSettings;

    TextSettings textSettingsDefault;
    InputSettings textInputSettings;
    InputSettings textAreaSettings;
    IconLabelSettings iconLabelSettings;

    Indirect<ButtonSettings> buttonSettingsBase;
    Indirect<ButtonSettings> buttonSettings;
    Indirect<ButtonSettings> buttonSettingsMain; // says yes
    Indirect<ButtonSettings> buttonSettingsCancel;
    Indirect<ButtonSettings> buttonSettingsTab;
    Indirect<ButtonSettings> buttonSettingsToggle;
    Indirect<ButtonSettings> buttonSettingsCheck;
    Indirect<ButtonSettings> listItemButtonSettings;

    Indirect<SelectSettings> selectSettings;
    CalloutSettings calloutSettings;
    Ref<Texture> progressCircleBackgroundTexture;
    Ref<Texture> progressCircleTexture;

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

    bool paymentDialogShowPremium = true;
    unsigned paymentItemHeight = 88;
    unsigned paymentItemSpacing = 4;
    std::vector<Ref<Texture>> paymentItemTextures; // the last one also for all that follow
    TextSettings paymentItemTextSettings;
    TextSettings paymentBonusTextSettings;
    TextSettings paymentPriceTextSettings;
    Indirect<ButtonSettings> paymentItemButtonSettings;

    // Of friends, and of what they send. The height of a row, or the size of a tile.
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
    unsigned tutorialCornerRadius = 16;
    Ref<Texture> tutorialCornerTexture;

    // By the type of the service.
    std::map<std::string, Ref<Texture>, std::less<>> linkServiceIcons;

    // Without a text there is no label, without a texture no icon.
    virtual Ref<Button> createButton(std::string text = {}, const Ref<Texture>& icon = nullptr);
    virtual Ref<Button> createButtonMain(std::string text = {}, const Ref<Texture>& icon = nullptr);
    virtual Ref<Button> createButtonCancel(std::string text = {}, const Ref<Texture>& icon = nullptr);
    virtual Ref<Button> createButtonClose();
    // With the same text for both states unless there is another one.
    virtual Ref<ButtonToggle> createButtonToggle(std::string text = {}, std::string textSelected = {});
    virtual Ref<Button> createButtonCheck();
    virtual Ref<Button> createTab(std::string text = {}, const Ref<Texture>& icon = nullptr);

    Ref<Select> createSelect() { return createSelect(selectSettings); }
    virtual Ref<Select> createSelect(const SelectSettings& settings);
    // A row of its list.
    virtual Ref<SelectOption> createSelectOption(Select& select, const ButtonSettings& settings);

    Ref<Text> createText() { return createText(textSettingsDefault); }
    virtual Ref<Text> createText(const TextSettings& settings);
    // 0 leaves the size to the settings.
    virtual Ref<Input> createTextInput(unsigned width = 0, unsigned height = 0, bool cancel = true);
    virtual Ref<DisplayObject> createTextInputBackground();
    virtual Ref<Button> createTextInputClearButton() { return createButtonClose(); }
    virtual Ref<TextArea> createTextArea(unsigned width = 0, unsigned height = 0);
    virtual Ref<DisplayObject> createTextAreaBackground() { return createTextInputBackground(); }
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

    // A duration by its two greatest units. While it runs down it keeps both.
    std::string timeShort(Millis time) const;
    std::string timeFormatShort(Millis time, bool isDynamic = true) const;
    Ref<Timer> createTimerShort(Ref<Text> text, Millis time, const std::string& prefix = {},
        std::optional<std::string> completeText = {}) const;

    // Things burst out of their source, or of the middle of the screen, fly to the other end and are gone. They do so
    // on the screen unless there is another parent. None of them gives null.
    Animation* flyAnyTo(std::optional<FlightEnd> from, FlightEnd to, std::vector<Ref<DisplayObject>> objects,
        const OnceAnimationFlyToOptions* options = nullptr, Group* parent = nullptr);
    Animation* flyImagesTo(std::optional<FlightEnd> from, FlightEnd to, const Ref<Texture>& texture,
        unsigned amount = 5, const OnceAnimationFlyToOptions* options = nullptr, Group* parent = nullptr);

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
    virtual Ref<VMiniGameCurrency> createDialogPremium() { return createCurrencyPremium(); }

    // These have no size yet.
    virtual Ref<VMiniGameDialogMessage> createDialogMessage();
    virtual Ref<VMiniGameDialogMessage> createDialogError();
    virtual Ref<VMiniGameDialogPopup> createDialogPopup();
    // By the name that the popup gives; null for none.
    virtual Ref<Texture> getPopupTexture(const std::string& name) const;
    // These do, and hide their title.
    virtual Ref<VMiniGameDialogAlert> createDialogAlert();
    virtual Ref<VMiniGameDialogConfirm> createDialogConfirm(Ref<IconLabel> price = nullptr);
    virtual Ref<VMiniGameDialogPrompt> createDialogPrompt();
    virtual Ref<VMiniGameNotification> createNotification(const std::string& text, Ref<DisplayObject> icon = nullptr);

    virtual Ref<VMiniGameOptionsDialog> createOptionsDialog();
    virtual Ref<VMiniGameOptionsGroup> createOptionsGroup(std::string title = {});
    virtual Ref<Button> createOptionsButton(std::string text = {}, const Ref<Texture>& icon = nullptr);
    // For an account of that service.
    virtual Ref<ButtonToggle> createOptionsLinkButtonToggle(const std::string& type);
    virtual Ref<VMiniGameLinkDialog> createLinkDialog();

    virtual Ref<VMiniGameTutorial> createTutorial();

    virtual Ref<VMiniGameSplashScreen> createSplashScreen();
    virtual Ref<VMiniGameLoading> createLoadingModal();
    virtual Ref<VMiniGameNetworkDisplay> createNetworkDisplay();
    virtual Ref<VMiniGameHomeScreen> createHomeScreen();
    virtual Ref<VMiniGameHomeScreen> createSimpleBackground();

    virtual Ref<VMiniGameCurrency> createCurrencyPremium();
    virtual Ref<VMiniGamePaymentDialog> createPaymentDialog();
    virtual Ref<VMiniGamePaymentItemRenderer> createPaymentItem();
    virtual Ref<VMiniGameDialogMessage> createPaymentCompleteDialog();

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
    virtual void initDialogSizes();
    virtual void init();
    virtual void initModifiers();

    virtual TextSettings createTextDefaultSettings() const;
    virtual Ref<DisplayObject> createAutoCompleteBackground();
    virtual Ref<Container> createAutoCompleteOption(LabelProvider labelProvider);
    // Runs the dialog's init() at its end.
    virtual void assembleDialog(VMiniGameDialog& dialog, const MiniGameDialogSettings& settings);

    virtual Ref<VMiniGameTutorial> createTutorialInstance();
    virtual Ref<DisplayObject> createTutorialArrow();
    virtual Ref<DisplayObject> createTutorialFinger();
    virtual Ref<DisplayObject> createTutorialCorner();
    virtual Ref<Button> createTutorialNextButton();

    void addShareMessage(VMiniGameFacebookShareDialog& dialog);

    // For the item at this place of the list; null for none.
    virtual Ref<Texture> getPaymentItemTexture(const PaymentItem& item, int index) const;

    // Made of the bitmaps when they are first asked for.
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
