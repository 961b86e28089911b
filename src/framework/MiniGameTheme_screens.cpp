/*
 * Creates the views that cover the whole screen or lie above it: splash screen, home screen,
 * loading and network signs, and the tutorial. Parts are chosen by which bitmaps the theme has,
 * with a plain colour in place of a missing background. Textures made from bitmaps or drawn for
 * the tutorial are kept in the theme after their first use, so that later views share them.
 */
#include "framework/MiniGameTheme.h"

#include "framework/MiniGame.h"
#include "framework/view/VMiniGameHomeScreen.h"
#include "framework/view/VMiniGameLoading.h"
#include "framework/view/VMiniGameNetworkDisplay.h"
#include "framework/view/VMiniGameSplashScreen.h"
#include "framework/view/VMiniGameTutorial.h"
#include "runtime/Numbers.h"
#include "runtime/display/TextureGraphics.h"
#include "ui/Button.h"
#include "ui/ButtonSettings.h"

#include <numbers>

namespace framework {

// Takes the member by reference and fills it on the first call. Later calls return the same
// texture, even if the bitmap has been replaced since.
static Ref<Texture> cached(Ref<Texture>& texture, const Ref<Bitmap>& bitmap)
{
    if (!texture)
        texture = make<Texture>(bitmap);
    return texture;
}

Ref<Texture> MiniGameTheme::loadingTexture() { return cached(_loadingTexture, loadingBitmapData); }
Ref<Texture> MiniGameTheme::backgroundTexture() { return cached(_backgroundTexture, splashScreenBackgroundBitmapData); }
Ref<Texture> MiniGameTheme::brandTexture() { return cached(_brandTexture, splashScreenBrandBitmapData); }

// Hands the bitmaps themselves to the splash screen, without filling the theme's cached textures.
// Logo and brand are left out if their bitmaps are null.
Ref<VMiniGameSplashScreen> MiniGameTheme::createSplashScreen()
{
    constexpr double LABEL_SIZE = 20, LABEL_GLOW = 4;
    const auto splash = make<VMiniGameSplashScreen>();
    if (splashScreenBackgroundBitmapData) {
        splash->addBackgroundImage(splashScreenBackgroundBitmapData);
        // The scale matters only for an image, so the plain quad below goes without it.
        splash->backgroundReferenceScale = splashScreenBackgroundReferenceScale;
    } else {
        splash->addBackgroundQuad(splashScreenBackgroundColor);
    }
    if (splashScreenLogoBitmapData)
        splash->addLogo(splashScreenLogoBitmapData);
    if (splashScreenBrandBitmapData)
        splash->addBrandLogo(splashScreenBrandBitmapData);
    splash->addTextField(splashScreenTextFormat);
    splash->addLoadingBar(loadingBarBitmapData, loadingBackgroundBitmapData);
    splash->addLabel({ .size = LABEL_SIZE }, 0, LABEL_GLOW);
    return splash;
}

Ref<VMiniGameLoading> MiniGameTheme::createLoadingModal()
{
    const auto modal = make<VMiniGameLoading>();
    modal->addQuadBackground(0, 0.7);
    modal->addLoading(make<Image>(loadingTexture()));
    return modal;
}

// Draws the sign for a signal: a quarter of several rings, opening upwards.
static Ref<Texture> drawSignal()
{
    constexpr double REACH = 75;
    auto sign = TextureGraphics::create();
    sign.rotate(-std::numbers::pi / 4).fill(0xff0000);
    for (const double radius : { 15., 25., 35., 45., 55., 65., REACH })
        sign.circle(radius, 0, 0);
    // Erases three of the four quarters in a layer turned like the rings. The first rectangle
    // takes the left half, x from -75 to 0, and the second the lower right quarter. What is left
    // is the upper right quarter, and the turn by 45 degrees makes it point straight up.
    sign.end().layer().erase().rotate(-std::numbers::pi / 4);
    sign.fill().rect(REACH, 2 * REACH, -REACH, -REACH).end();
    sign.fill().rect(REACH, REACH).end();
    // The remaining quarter reaches 75 * sin(45°), about 53, to each side of the centre and 75
    // above it. This gives the area of 106 by 75 that starts at (-53, -75). A change of REACH
    // needs new numbers here.
    return sign.crop(106, 75, -53, -75).toTexture();
}

Ref<VMiniGameNetworkDisplay> MiniGameTheme::createNetworkDisplay()
{
    constexpr double SIZE = 140;
    const auto display = make<VMiniGameNetworkDisplay>();
    display->add<Quad>(SIZE, SIZE, 0).setAlpha(0.8);
    auto& sign = display->add<Image>(drawSignal());
    // Centres the sign on the square: a sign 106 wide leaves 74 of the 140, so it starts at x =
    // 37.
    sign.setPosition(half(SIZE - sign.width()), half(SIZE - sign.height()));
    return display;
}

// Also the base of createHomeScreen(), which adds the buttons. Takes the cached textures, so
// opening the screen again doesn't create new ones.
Ref<VMiniGameHomeScreen> MiniGameTheme::createSimpleBackground()
{
    const auto screen = make<VMiniGameHomeScreen>();
    if (splashScreenBackgroundBitmapData)
        screen->addBackgroundImage(backgroundTexture());
    else
        screen->addBackgroundQuad(splashScreenBackgroundColor);
    if (splashScreenBrandBitmapData)
        screen->addBrandImage(brandTexture());
    return screen;
}

Ref<VMiniGameHomeScreen> MiniGameTheme::createHomeScreen()
{
    const auto screen = createSimpleBackground();
    screen->addButtonList(10);
    // A width or height of -1 in the settings means that the button keeps the size it was created
    // with. Each of the two is checked on its own.
    const auto sized = [this](Ref<Button> button) {
        if (homeScreenButtonSettings->w != -1)
            button->setW(homeScreenButtonSettings->w);
        if (homeScreenButtonSettings->h != -1)
            button->setH(homeScreenButtonSettings->h);
        return button;
    };
    screen->addFacebookButton(sized(createButtonMain(game.lang.t("lib.login.fb"))));
    screen->addGuestButton(sized(createButton(game.lang.t("lib.login.guest"))));
    screen->addKavrolButton(sized(createButton(game.lang.t("lib.login.signin"))));
    return screen;
}

// Adds every part that a step may need, as MiniGameUI keeps one tutorial view and sets it up anew
// for each step.
Ref<VMiniGameTutorial> MiniGameTheme::createTutorial()
{
    constexpr int SIDES = 4;
    const auto tutorial = createTutorialInstance();
    for (int i = 0; i < SIDES; ++i) {
        const auto overlay = make<Quad>(100, 100, tutorialOverlayColor);
        overlay->setAlpha(tutorialOverlayAlpha);
        tutorial->addOverlay(overlay);
    }
    // All four entries are null if the theme's corner radius is 0, which leaves the hole with
    // square corners.
    tutorial->addCorners(
        { createTutorialCorner(), createTutorialCorner(), createTutorialCorner(), createTutorialCorner() });
    tutorial->addLabel(createText(tutorialTextSettings));
    tutorial->addArrow(createTutorialArrow());
    tutorial->addFinger(createTutorialFinger());
    tutorial->addNext(createTutorialNextButton());
    const auto hint = createText();
    // The hint has the default text style and takes only its colour from the tutorial's text.
    hint->setColor(tutorialTextSettings.color);
    hint->setText(game.lang.t("lib.general.tapToContinue"));
    tutorial->addTapToContinue(hint);
    return tutorial;
}

Ref<VMiniGameTutorial> MiniGameTheme::createTutorialInstance() { return make<VMiniGameTutorial>(); }

Ref<DisplayObject> MiniGameTheme::createTutorialArrow()
{
    // Drawn once; each further arrow is a new image of the same texture.
    if (!_textureTutorialArrow)
        _textureTutorialArrow
            = TextureGraphics::create().shadow(4, 45, 0, 1, 4).fill().arrow(100, 30, 30, 60).end().toTexture();
    return make<Image>(_textureTutorialArrow);
}

Ref<DisplayObject> MiniGameTheme::createTutorialFinger() { return make<Quad>(200, 60); }

// Creates the piece that rounds one corner of the tutorial's hole.
Ref<DisplayObject> MiniGameTheme::createTutorialCorner()
{
    // The fraction is cut off, so a radius of 0.5 counts as 0 and gives no corner.
    const int radius = int(tutorialCornerRadius);
    if (!radius)
        return nullptr;
    // Colour, opacity and size are fixed when the texture is drawn. Later changes to the theme's
    // settings don't reach it.
    if (!tutorialCornerTexture) {
        auto corner = TextureGraphics::create();
        corner.fill(tutorialOverlayColor, tutorialOverlayAlpha).rect(radius, radius).end();
        // Erases a circle around the square's lower right corner. With a radius of 20, its centre
        // is (20, 20), and only the tip near (0, 0) keeps the overlay's colour. The texture thus
        // fits the hole's upper left corner, and the other three corners get the same one.
        corner.layer().erase().fill().circle(radius, radius, radius).end();
        tutorialCornerTexture = corner.size(radius, radius).toTexture();
    }
    return make<Image>(tutorialCornerTexture);
}

Ref<Button> MiniGameTheme::createTutorialNextButton()
{
    const auto button = createButtonMain(game.lang.t("lib.general.skip"));
    button->setW(300);
    return button;
}

}
