/*
 * Builds the default look of the game in two phases. construct() sets sizes, texts and the loading
 * bitmaps; initialize() later makes the textures, completes the button, callout and dialog
 * settings with them, and lets the registered modifiers change the result. Many settings start as
 * copies of others, so the order of the assignments matters: a change reaches only the copies made
 * after it. dialogAutoSize() then uses the size table each time a dialog needs its size.
 */
#include "framework/MiniGameTheme.h"

#include "framework/MiniGame.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameThemeModifier.h"
#include "framework/view/VMiniGameDialog.h"
#include "ui/SelectSettings.h"

namespace framework {

static Ref<Bitmap> plainBitmap(int width, int height, Color color)
{
    return make<Bitmap>(width, height, toPixel(color, 255));
}
static Ref<Texture> plainTexture(int width, int height, Color color)
{
    return make<Texture>(plainBitmap(width, height, color));
}

// Works on a copy, so the settings passed in keep their own alignment.
static TextSettings aligned(TextSettings settings, HorizontalAlign horizontal)
{
    settings.horizontalAlign = horizontal;
    return settings;
}

MiniGameTheme::MiniGameTheme(MiniGame& root, std::string language)
    : MiniGameController(root)
    , lang(std::move(language))
{
}

void MiniGameTheme::construct()
{
    loadingBitmapData = plainBitmap(32, 32, WHITE);
    loadingBarBitmapData = plainBitmap(120, 32, WHITE);
    loadingBackgroundBitmapData = plainBitmap(120, 32, 0x444444);

    // Comes first, because most of the settings below take copies of it. A later change to
    // textSettingsDefault doesn't reach them.
    textSettingsDefault = createTextDefaultSettings();
    constructInputs();

    iconLabelSettings.textSettings = textSettingsDefault;
    iconLabelSettings.textSettings.setAutoSizeH(true);
    iconLabelSettings.iconAlign = HorizontalAlign::Right;

    initDialogSizes();
    constructDialogs();

    homeScreenButtonSettings->w = 400;
    buttonSettingsBase = { .w = 140, .h = 40, .textSettings = textSettingsDefault };
    buttonSettingsBase->spacing.paddingL = buttonSettingsBase->spacing.paddingR = 10;

    // These have no background yet; init() replaces them by buttonSettings, which has one.
    selectSettings->buttonSettings = buttonSettingsBase;
    selectSettings->optionTextSettings = aligned(textSettingsDefault, HorizontalAlign::Left);
    selectSettings->optionGap = 10;

    calloutSettings.minWidth = 70;
    calloutSettings.minHeight = 20;
    calloutSettings.arrowPadding = 30;
    calloutSettings.textSettings = textSettingsDefault;
    calloutSettings.textSettings->autoFill = true;
    calloutSettings.textSettings->maxWidth = calloutSettings.textSettings->maxHeight = 200;

    constructPayments();
    constructSocial();
    tutorialTextSettings = textSettingsDefault;
    tutorialTextSettings.color = WHITE;
    tutorialTextSettings.bold = true;
    tutorialTextSettings.size = 30;
    tutorialTextSettings.width = 500;
    tutorialTextSettings.height = 300;
}

void MiniGameTheme::constructInputs()
{
    textInputSettings.setPadding(2);
    textInputSettings.paddingR = 0;
    textInputSettings.gap = 2;
    textInputSettings.width = 200;
    textInputSettings.height = 50;
    auto& letters = textInputSettings.textSettings;
    letters.size = 40;
    letters.horizontalAlign = HorizontalAlign::Left;
    letters.verticalAlign = VerticalAlign::Top;
    letters.autoScale = false;

    // Copied when the input settings are complete, so the two differ only in height, 200 instead
    // of 50. Something set on textInputSettings after this line would be missing here.
    textAreaSettings = textInputSettings;
    textAreaSettings.height = 200;
}

void MiniGameTheme::constructDialogs()
{
    dialogSettings.isCloseableOutside = true;
    dialogSettings.titleSettings = aligned(textSettingsDefault, HorizontalAlign::Left);
    dialogSettings.titleSettings->bold = true;
    dialogSettings.titleY = 10;
    dialogSettings.titleSpacing = 10;
    dialogSettings.textSettings = textSettingsDefault;
    dialogSettings.setPadding(10);
    dialogSettings.layoutGap = 10;
    dialogSettings.fullscreenMargin = 20;
    dialogSettings.overlayColor = BLACK;
    dialogSettings.overlayOpacity = 0.7;
}

void MiniGameTheme::constructPayments()
{
    paymentItemTextSettings = aligned(textSettingsDefault, HorizontalAlign::Left);
    paymentItemTextSettings.bold = true;
    paymentItemTextSettings.size = paymentItemTextSettings.height = 32;
    paymentItemTextSettings.width = 300;

    // Takes over bold type, left alignment and the size of 32 from the item text, so these have to
    // be set before this line.
    paymentBonusTextSettings = paymentItemTextSettings;
    paymentBonusTextSettings.width = 260;
    paymentBonusTextSettings.color = 0x00dd00;

    paymentPriceTextSettings = aligned(textSettingsDefault, HorizontalAlign::Right);
    paymentPriceTextSettings.font = "Arial Black";
    paymentPriceTextSettings.size = paymentPriceTextSettings.height = 40;
}

void MiniGameTheme::initDialogSizes()
{
    constexpr DialogSize USUAL { 560, 500 };
    // The keys are compared with the class names of a dialog in dialogAutoSize(). A dialog without
    // a matching key fills the screen except for its margins.
    dialogSizes = {
        { "small", { 500, 240 } },
        { "payment", USUAL },
        { "facebook", USUAL },
        { "facebook.friends", FULLSCREEN },
        { "facebook.requests", USUAL },
        { "facebook.share", USUAL },
        { "options", USUAL },
        { "select", USUAL },
    };
}

void MiniGameTheme::initialize()
{
    // Modifiers come after init(), so they find finished settings and textures and can overwrite
    // them. The other way round, init() would undo their changes.
    init();
    initModifiers();
    initialized = true;
}

void MiniGameTheme::init()
{
    textureEmpty = make<Texture>(make<Bitmap>(16, 16));
    facebookDefaultPictureTexture = plainTexture(50, 50, 0x9999ff);

    // Takes the settings by value: each result keeps the size, text and spacing of its source but
    // gets a background of its own.
    const auto quad = [](ButtonSettings settings, Color up, Color down, Color disabled, Color selected) {
        settings.background = make<ButtonBackgroundQuad>(up, down, disabled, selected);
        return settings;
    };
    // The variants below start from this one, so they share the width of 140, the height of 40 and
    // the side padding of 10 that construct() has set.
    buttonSettings = quad(buttonSettingsBase, 0xcccccc, 0x999999, 0xeeeeee, 0x555555);
    buttonSettingsMain = quad(buttonSettings, 0x00ff00, 0x00aa00, 0x55aa55, 0x00aaaa);
    buttonSettingsCancel = quad(buttonSettings, 0xff0000, 0xaa0000, 0xaa5555, 0xaaaa00);
    buttonSettingsTab = quad(buttonSettings, 0xcccccc, 0x999999, 0xeeeeee, 0x00aaaa);
    buttonSettingsToggle = buttonSettings;
    // Built from empty settings and not from the base, so the base's size and padding don't apply
    // to it.
    buttonSettingsCheck = {
        .background = make<ButtonBackgroundImage>(plainTexture(16, 16, 0xff0000), plainTexture(16, 16, 0x00ff00)),
    };
    listItemButtonSettings = buttonSettings;
    listItemButtonSettings->spacing.setPadding(10);
    selectSettings->buttonSettings = buttonSettings;

    // The grid leaves a border of 2 on each side of a texture 16 wide: 2 + 12 + 2 = 16. The middle
    // stretches with the object while the border keeps its thickness.
    const ScaleGridTexture plate { plainTexture(16, 16, WHITE), { 2, 2, 12, 12 } };
    calloutSettings.backgroundTexture = plate.texture;
    calloutSettings.backgroundScale9Grid = plate.scale9Grid;
    dialogSettings.texture = plate;

    // Copied after the padding of 10 was set on the list item, so payment items have it too.
    paymentItemButtonSettings = listItemButtonSettings;
    paymentItemTextures = { plainTexture(100, 86, 0xeeeeee) };
}

// Modifiers are looked up here and not in the constructor, because the first theme is made before they are registered.
void MiniGameTheme::initModifiers()
{
    // The language comes first and "air" second, so "air" wins where both modifiers set the same
    // value. A name without a modifier is skipped.
    for (const auto& search : { lang, std::string("air") }) {
        if (const auto modifier = MiniGameThemeModifier::find(search))
            modifier->init(*this);
    }
}

unsigned MiniGameTheme::width() const { return game.display->width(); }
unsigned MiniGameTheme::height() const { return game.display->height(); }

void MiniGameTheme::dialogAutoSize(VMiniGameDialog& dialog)
{
    DialogSize size = FULLSCREEN;
    // The last name that fits wins. On a display 540 wide, "small" with 500 fits, but "payment"
    // with 560 doesn't and leaves the size found before, or FULLSCREEN. Only the width is
    // compared, not the height.
    for (const auto& name : dialog.classNames) {
        const auto found = dialogSizes.find(name);
        if (found != dialogSizes.end() && found->second.width < width())
            size = found->second;
    }
    log<MiniGameTheme>().debug("dialogAutoSize:", dialog.name(), dialog.classNames, size.width, size.height);
    if (size == FULLSCREEN) {
        // Counts the margin on both sides: with 20 from constructDialogs(), a display of 720 by
        // 960 loses 40 each way and the dialog gets 680 by 920.
        const unsigned margins = 2 * unsigned(dialog.settings.fullscreenMargin);
        size = { width() - margins, height() - margins };
    }
    dialog.autoSized = true;
    dialog.resize(size.width, size.height);
}

}
