/*
 * Sets up the fonts, texts, dialogs, inputs and buttons with which the club manager is drawn.
 * construct() makes what needs no atlas, such as the text settings and the pictures of the splash
 * screen. init() looks up textures and builds the buttons from those text settings, so construct()
 * has to come first. initAllAssets() adds the progress bars and the pictures of the payment items.
 */
#include "game/Theme.h"

#include "game/C.h"
#include "game/CAssets.h"
#include "game/CMain.h"
#include "game/G.h"
#include "ui/Button.h"
#include "ui/ButtonSettings.h"
#include "ui/Image.h"
#include "ui/SelectSettings.h"

namespace game {

constexpr Color SELECTION = 0x666666;
constexpr int INPUT_MARGIN = 10;

// Settings of a system font, for letters that the bitmap fonts lack.
static TextSettings systemLetters(double size, Color color)
{
    TextSettings settings;
    settings.font = C::IRAN ? "fontiran" : "tahoma";
    settings.size = size;
    settings.color = color;
    settings.bold = !C::IRAN;
    return settings;
}

static TextSettings letters(const std::string& font, int height)
{
    TextSettings settings;
    settings.font = font;
    settings.height = height;
    return settings;
}

static TextSettings letters(const std::string& font, int height, const TextSettings& fallback)
{
    auto settings = letters(font, height);
    // The fallback is a constant copy of its own, so later changes to the settings passed in don't
    // reach it.
    settings.fallback = std::make_shared<const TextSettings>(fallback);
    return settings;
}

// The bitmap font gets no colour here, so `color` has to match the one that `font` is drawn in, or
// fallback letters stand out in the text. With C::ARAB both kinds are larger: height 23 with size
// 21, in place of 18 with 14.
static TextSettings smallLetters(const std::string& font, Color color)
{
    return C::ARAB ? letters(font, 23, systemLetters(21, color)) : letters(font, 18, systemLetters(14, color));
}

// The text and the icon are aligned to the right.
static IconLabelSettings iconLabels(const TextSettings& text, int gap)
{
    IconLabelSettings settings {
        .textSettings = text.aligned(HorizontalAlign::Right), .iconAlign = HorizontalAlign::Right, .gap = gap
    };
    settings.textSettings.setAutoSizeH(true);
    return settings;
}

void Theme::construct()
{
    MiniGameTheme::construct();
    // Called between the defaults of the framework and the settings below, so whatever is assigned
    // below replaces a value set in there.
    G::themeInitFn(game, lang);

    // The logo, the bar and the brand are drawn for a background of 2048 points.
    splashScreenBackgroundReferenceScale = 1280.0 / 2048;
    // Pictures that the edition doesn't set stay empty.
    for (const auto& [file, bitmap] : { std::pair(SPLASH_BACKGROUND, &splashScreenBackgroundBitmapData),
             std::pair(TARVONIC, &splashScreenBrandBitmapData), std::pair(LOADING, &loadingBitmapData),
             std::pair(LOADING_BAR, &loadingBarBitmapData),
             std::pair(LOADING_BACKGROUND, &loadingBackgroundBitmapData) })
        if (!file.empty())
            *bitmap = Bitmap::decode(file);

    // The default width stays that of the framework.
    const int width = textSettingsDefault.width;
    // letters() begins with fresh settings, so this assignment drops what the framework had set,
    // including the width, which is therefore read before and put back after.
    textSettingsDefault = letters("font_black", 24, systemLetters(24, BLACK));
    textSettingsDefault.width = width;
    textSettingsWhite = letters("font_white", 24, systemLetters(24, WHITE));
    textSettingsWhiteSmall = smallLetters("font_white_small", WHITE);
    textSettingsBlackSmall = smallLetters("font_black_small", BLACK);
    textSettingsMap = letters("font_map", 24, systemLetters(24, BLACK));
    textSettingsMapSmall = smallLetters("font_map_small", BLACK);
    // Unlike the other bitmap fonts here, this one gets no system letters to fall back on.
    textSettingsWhiteSmallField = letters("font_white_small_field", 18);
    textSettingsChat = systemLetters(14, WHITE);
    textSettingsChat.height = 22;

    // The icon labels take over the text settings as they are now, so these lines have to follow
    // those above.
    iconLabelSettings = iconLabels(textSettingsDefault, 4);
    iconLabelSettingsWhite = iconLabels(textSettingsWhite, 4);
    iconLabelSettingsWhiteSmall = iconLabels(textSettingsWhiteSmall, 0);
    iconLabelSettingsBlackSmall = iconLabels(textSettingsBlackSmall, 0);

    dialogSettings.setPadding(20);
    dialogSettings.titleSettings = dialogSettings.textSettings = textSettingsWhite;

    facebookFriendItemTextSettings = textSettingsDefault.aligned(HorizontalAlign::Left);
    facebookRequestItemTextSettings = facebookFriendItemTextSettings;
    facebookRankingUsernameTextSettings = textSettingsWhiteSmall.aligned(HorizontalAlign::Center);
    facebookRankingScoreIconLabelSettings = iconLabelSettingsWhite;
    // Centres the text of the score only; the icon keeps its alignment to the right.
    facebookRankingScoreIconLabelSettings.textSettings.horizontalAlign = HorizontalAlign::Center;

    tutorialTextSettings = textSettingsWhite;
    tutorialTextSettings.setAutoSizeV(true);
    tutorialTextSettings.width = 600;
    tutorialCornerRadius = 8;

    paymentDialogShowPremium = false;
    paymentItemHeight = 200;
    paymentItemSpacing = 4;
}

void Theme::initDialogSizes()
{
    MiniGameTheme::initDialogSizes();
    // Replaces the framework's size if it has one under this name. Sizes under names not listed
    // here stay.
    dialogSizes["default"] = { 800, 550 };
    dialogSizes["options"] = { 500, 580 };
    dialogSizes["help"] = FULLSCREEN;
    dialogSizes["payment"] = { 900, 500 };
    dialogSizes["paymentLarge"] = { 1056, 500 };
    dialogSizes["facebook"] = { 500, 600 };
    dialogSizes["language"] = { 300, 400 };
}

Ref<Texture> Theme::texture(const std::string& name, const std::string& atlas) const
{
    const auto found = game.assets->getAtlasTexture(atlas, name);
    const auto* const assets = dynamic_cast<CAssets*>(game.assets.get());
    // Null comes back only if the game's assets aren't CAssets, which hold the empty picture.
    return found || !assets ? found : assets->emptyTexture;
}

void Theme::init()
{
    insetTexture = { texture("inset_background"), { 8, 8, 16, 22 } };
    flatTexture = { texture("flat_background"), { 8, 9, 42, 42 } };
    shadowTexture = { texture("building_clipshadow"), { 20, 20, 2, 2 } };
    // Has to be set before initButtons(), which takes the grid from here. With 20 on each side,
    // the middle of 168 gives the 208 of buttonMediumW; at the 282 of buttonLargeW the middle
    // takes up the other 74.
    mediumBlackUpTexture = { texture("btn_medium_black_up"), { 20, 74, 168, 40 } };
    initButtons();

    for (auto* settings : { &textInputSettings, &textAreaSettings }) {
        settings->textSettings.size = 20;
        settings->width = 200;
        settings->height = 40;
        settings->selectionColor = SELECTION;
    }
    textInputSettings.paddingL = INPUT_MARGIN;
    textAreaSettings.setPadding(INPUT_MARGIN);
    textInputSettings.textSettings.font = C::IRAN ? "fontiran" : "tahoma";

    facebookDefaultPictureTexture = texture("default_avatar");
    dialogSettings.texture = { texture("dialog_background"), { 40, 40, 56, 300 } };
    dialogSettings.setMargin(30);
}

// Asks the assets directly and not texture(), whose empty picture would pass for a real one. Null
// tells ButtonBackgroundImage that a state has no picture, so that it can show another in its
// place.
Ref<IButtonBackground> Theme::states(const std::string& name, const Rectangle& grid) const
{
    // Most buttons lack the pictures of some states, which then look like another state.
    const auto state = [&](const char* ending) { return game.assets->getAtlasTexture("main", name + ending); };
    const auto look = make<ButtonBackgroundImage>(state("_up"), state("_down"), state("_disabled"), state("_selected"));
    look->scale9Grid = grid;
    return look;
}

void Theme::initButtons()
{
    // The part of the picture that stretches. On a button of 104 by 52 it leaves 10 at the left
    // and right (10 + 84 + 10) and 8 above and below (8 + 36 + 8), so the border keeps its shape.
    constexpr Rectangle GRID { 10, 8, 84, 36 };
    const auto white = states("btn_white", GRID);
    buttonSettings = buttonSettingsBase;
    buttonSettings->w = 104;
    buttonSettings->h = 52;
    buttonSettings->textSettings = textSettingsDefault;
    buttonSettings->background = white;
    buttonSettingsCancel = buttonSettingsToggle = listItemButtonSettings = buttonSettings;
    selectSettings->buttonSettings = buttonSettings;
    selectSettings->optionTextSettings = textSettingsDefault.aligned(HorizontalAlign::Left);
    buttonSettingsMain = buttonSettings;
    buttonSettingsMain->background = states("btn_green", GRID);

    const auto black = states("btn_medium_black", mediumBlackUpTexture.scale9Grid);
    buttonSettingsBlackMedium = { .w = buttonMediumW, .background = black };
    buttonSettingsBlackLarge = { .w = buttonLargeW, .background = black };

    buttonSettingSelect = buttonSettings;
    buttonSettingSelect->textSettings = textSettingsWhite;
    buttonSettingSelect->background = states("btn_select", { 6, 7, 22, 37 });
    buttonSettingSelect->spacing.paddingR += 45; // for the arrow

    // The last picture is the one for the selected state, as in states(): the chosen tab looks
    // like a pressed green button, while the others stay white.
    const auto tab = make<ButtonBackgroundImage>(
        texture("btn_white_up"), texture("btn_white_down"), texture("btn_white_disabled"), texture("btn_green_down"));
    tab->scale9Grid = GRID;
    buttonSettingHTab = buttonSettings;
    buttonSettingHTab->background = tab;

    // Built anew and not from buttonSettings, so changes to the plain button don't show here. The
    // grid spans the full height of 52 and leaves borders only at the sides.
    buttonSettingVTab = { .w = 138,
        .h = 52,
        .textSettings = textSettingsDefault.aligned(HorizontalAlign::Right),
        .background = states("tabset_button", { 8, 0, 126, 52 }) };
    buttonSettingVTab->spacing.setPadding(10);

    buttonSettingShort = buttonSettings;
    buttonSettingShort->w = 81;
    buttonSettingShort->h = 42;
    buttonSettingShort->background = states("btn_short_green", { 7, 7, 68, 27 });

    // The tick takes the place of the pressed state. No picture is given for the selected state,
    // so ButtonBackgroundImage decides what shows there.
    buttonSettingsCheck = { .background = make<ButtonBackgroundImage>(
                                texture("check_unchecked"), texture("check_checked"), texture("check_disabled")) };
}

void Theme::initAllAssets()
{
    stadiumProgressBarTextures = { { "yellow", texture("header_currency_progress_bar_fans") },
        { "blue", texture("header_currency_progress_bar_money") } };
    // Without this, a second call would append the pictures again. A picture that the atlas "misc"
    // lacks still takes its place as an empty one, so with CAssets picture i stays at index i - 1.
    paymentItemTextures.clear();
    for (int i = 1; i <= 5; ++i)
        paymentItemTextures.push_back(texture("payment_premium_" + std::to_string(i), "misc"));
}

}
