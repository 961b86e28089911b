#pragma once

#include "framework/MiniGameTheme.h"
#include "game/Forward.h"
#include "ui/ListOf.h"
#include "ui/SelectOf.h"

#include <cstdint>
#include <span>

namespace game {

// The look of the club manager.
class Theme : public MiniGameTheme {
public:
    using MiniGameTheme::MiniGameTheme;

    // Contents of the picture files for the splash and loading screens. A theme reads them when it is created, so the
    // edition sets them before the game.
    using Picture = std::span<const std::uint8_t>;
    static inline Picture SPLASH_BACKGROUND;
    static inline Picture LOADING_BACKGROUND;
    static inline Picture LOADING_BAR;
    static inline Picture LOADING;
    static inline Picture TARVONIC; // the brand

    void initAllAssets() override;

    // Returns an empty picture if the atlas isn't loaded or has no such picture. Whoever needs to know that asks the
    // assets.
    Ref<Texture> texture(const std::string& name, const std::string& atlas = "main") const;

    TextSettings textSettingsWhite;
    TextSettings textSettingsWhiteSmall;
    TextSettings textSettingsBlackSmall;
    TextSettings textSettingsMap; // outlined, for texts without a background on the map
    TextSettings textSettingsMapSmall;
    TextSettings textSettingsWhiteSmallField; // with letters from the field's atlas
    TextSettings textSettingsChat;

    IconLabelSettings iconLabelSettingsWhite;
    IconLabelSettings iconLabelSettingsWhiteSmall;
    IconLabelSettings iconLabelSettingsBlackSmall;

    // Null or empty until the pictures are loaded.
    ScaleGridTexture insetTexture;
    ScaleGridTexture flatTexture;
    ScaleGridTexture shadowTexture;
    ScaleGridTexture mediumBlackUpTexture;
    std::map<std::string, Ref<Texture>, std::less<>> stadiumProgressBarTextures; // "yellow" and "blue"

    // The yellow of texts that stand out, such as the chosen item of a list.
    static constexpr Color chosenColor = 0xfff200;

    // Widths that screens give their buttons.
    static constexpr double buttonSmallW = 134;
    static constexpr double buttonMediumW = 208;
    static constexpr double buttonLargeW = 282;

    static constexpr double listItemHeight = 46;
    static constexpr double listItemSpacing = 0;

    Indirect<ButtonSettings> buttonSettingsBlackMedium;
    Indirect<ButtonSettings> buttonSettingsBlackLarge;
    Indirect<ButtonSettings> buttonSettingSelect;
    Indirect<ButtonSettings> buttonSettingHTab;
    Indirect<ButtonSettings> buttonSettingVTab;
    Indirect<ButtonSettings> buttonSettingShort;

    Ref<Image> createScaleGridImage(const ScaleGridTexture& texture) const;
    Ref<Text> createTextBlack() { return createText(); }
    Ref<Text> createTextBlackSmall() { return createText(textSettingsBlackSmall); }
    Ref<Text> createTextWhite() { return createText(textSettingsWhite); }
    Ref<Text> createTextWhiteSmall() { return createText(textSettingsWhiteSmall); }
    Ref<Text> createTextWhiteSmallField() { return createText(textSettingsWhiteSmallField); }
    Ref<Text> createTextChat() { return createText(textSettingsChat); }

    // An icon with a label beside it, whose text is still empty.
    Ref<IconLabel> createIconLabelBlack(const Ref<Texture>& icon);
    Ref<IconLabel> createIconLabelBlackSmall(const Ref<Texture>& icon);
    Ref<IconLabel> createIconLabelWhite(const Ref<Texture>& icon);
    Ref<IconLabel> createIconLabelWhiteSmall(const Ref<Texture>& icon);

    Ref<Button> createButtonShort(std::string text = {}, const Ref<Texture>& icon = nullptr);
    Ref<Button> createButtonTab(std::string text = {}, const Ref<Texture>& icon = nullptr);
    // A button with an arrow down at its right end. Its `click` should open a choice.
    Ref<Button> createButtonSelect(std::string text = {}, const Ref<Texture>& icon = nullptr);
    Ref<Button> createButtonHelp();
    Ref<Button> createButtonSwitch(); // a round arrow to the right, for the next page or item
    // A button as large as `up`, with a picture for each state. ButtonBackgroundImage tells what replaces missing ones.
    Ref<Button> createButtonImage(std::string text, const Ref<Texture>& up, const Ref<Texture>& down = nullptr,
        const Ref<Texture>& disabled = nullptr, const Ref<Texture>& selected = nullptr);
    Ref<Button> createButtonSquare(std::string text = {}, const Ref<Texture>& icon = nullptr);
    // A square button with this picture in its middle.
    Ref<Button> createButtonIconOnly(const std::string& textureName);
    // The "+" of a counter, blue or yellow.
    Ref<Button> createButtonAddCurrency(const std::string& color = "blue");
    // Buttons of the map: a large one with a text, and a small one with an icon.
    Ref<Button> createButtonStadium(std::string text = {});
    Ref<Button> createButtonStadiumSmall(const Ref<Texture>& icon = nullptr);
    // Like createButtonStadiumSmall(), but not disabled for a moment after each click.
    Ref<Button> createButtonStadiumScale9(const Ref<Texture>& icon = nullptr);

    Ref<ButtonToggle> createCheckbox(const std::string& text);

    Ref<InfiniteList> createInfiniteList(InfiniteContainer::RowFactory rows) const;
    template <class Row> Ref<InfiniteList> createInfiniteList() const
    {
        return createInfiniteList(InfiniteContainer::rowsOf<Row>());
    }
    // A list of the items that `Row` shows.
    template <class Row>
    Ref<ListOf<typename Row::Item>> createListOf(
        InfiniteContainer::RowFactory rows = InfiniteContainer::rowsOf<Row>()) const
    {
        return make<ListOf<typename Row::Item>>(std::move(rows), listItemHeight, listItemSpacing);
    }
    // A list whose first row shows the titles of the columns.
    template <class Row>
    Ref<ListOf<typename Row::Item>> createTableOf(
        InfiniteContainer::RowFactory rows = InfiniteContainer::rowsOf<Row>()) const
    {
        const auto list = createListOf<Row>(std::move(rows));
        list->titled = true;
        return list;
    }
    // Without `tabs`, the tabs are VVerticalTabs.
    Ref<InfiniteList> createVerticalTabset(InfiniteContainer::RowFactory tabs = {}) const;
    // A select of the choices that `Item` shows.
    template <class Item> Ref<SelectOf<typename Item::Choice>> createHorizontalSelect() const
    {
        const auto select = make<SelectOf<typename Item::Choice>>(InfiniteContainer::rowsOf<Item>());
        addArrows(*select);
        return select;
    }

    Ref<Slider> createSlider() override;
    Ref<Slider> createSliderRed();
    Ref<ProgressBar> createProgressBarBuilding();
    Ref<ProgressBar> createProgressBarTraining();

    Ref<VMiniGameDialogMessage> createDialogError() override;
    Ref<VMiniGameDialogMessage> createPaymentCompleteDialog() override;
    Ref<VMiniGameDialogAlert> createDialogAlert() override;
    Ref<VMiniGameDialogConfirm> createDialogConfirm(Ref<IconLabel> price = nullptr) override;
    Ref<DisplayObject> createTextInputBackground() override;
    Ref<Button> createTextInputClearButton() override;
    Ref<Button> createDialogButtonClose() override;
    Ref<Texture> getPopupTexture(const std::string& name) const override;
    Ref<VMiniGamePaymentDialog> createPaymentDialog() override;
    Ref<VMiniGamePaymentItemRenderer> createPaymentItem() override;
    Ref<VMiniGameLinkDialog> createLinkDialog() override;
    Ref<Texture> getFacebookRequestTexture(const std::string& type) const override;
    Ref<VMiniGameFacebookShareDialog> createFacebookShareDialog() override;

protected:
    void construct() override;
    void initDialogSizes() override;
    void init() override;
    void assembleDialog(VMiniGameDialog& dialog, const MiniGameDialogSettings& settings) override;
    Ref<VMiniGameTutorial> createTutorialInstance() override;
    Ref<DisplayObject> createTutorialArrow() override;
    Ref<Button> createTutorialNextButton() override;

private:
    void initButtons();
    // The pictures of a button in all its states: `name` with _up, _down, _disabled and _selected behind it.
    Ref<IButtonBackground> states(const std::string& name, const Rectangle& grid = {}) const;
    // Settings of a button as large as its picture.
    ButtonSettings pictured(const std::string& name, const TextSettings& text, const Rectangle& grid = {}) const;
    Ref<Button> createPictureButton(const std::string& name) const;
    void addArrows(HorizontalSelect& select) const;
    Ref<Slider> createSlider(const std::string& bar);
};

}
