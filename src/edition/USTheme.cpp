/*
 * Sets up the look of the plan tabs and draws plays as small pictures. playPicture() keeps one
 * texture per play, and draw() runs only if there is none for a living play. A change of the play
 * removes its entry, so the next request draws it again.
 */
#include "edition/USTheme.h"

#include "core/MathUtils.h"
#include "game/strategy/Strategy.h"
#include "runtime/display/TextureGraphics.h"
#include "ui/Button.h"
#include "ui/Image.h"
#include "ui/SelectSettings.h"

namespace edition {

// Sizes in a drawing of a play, in pixels.
constexpr double FIELD_UNIT = 3, PLACE_RADIUS = 6, WAY_WIDTH = 1.5, PASS_WIDTH = 3;
constexpr Color WAY_COLOR = 0xffffff, PASS_COLOR = 0xf2ce00;

void USTheme::init()
{
    Theme::init();
    // Only the upper corners of a tab are round.
    const auto tab = make<ButtonBackgroundImage>(
        TextureGraphics::create().fill(0).rect(20, 20, 0, 0, 10).end().crop(20, 12).toTexture());
    tab->scale9Grid = { 8, 8, 4, 4 };
    buttonSettingPlanTab = { .textSettings = textSettingsWhite, .background = tab };
}

static Ref<Texture> draw(const Strategy& play)
{
    auto drawing = TextureGraphics::create();
    // Scales field units to pixels: x0 = 10 starts at 30. An end whose x is NaN is skipped, so a
    // route may have one leg, two or none.
    const auto drawLine = [&](const StrategyPlayer& way, std::initializer_list<Point> ends) {
        drawing.move(way.x0 * FIELD_UNIT, way.y0 * FIELD_UNIT);
        for (const Point end : ends)
            if (!MathUtils::isNaN(end.x))
                drawing.line(end.x * FIELD_UNIT, end.y * FIELD_UNIT);
    };
    for (const auto& way : play.me) {
        drawing.lineStyle().fill(WAY_COLOR);
        drawing.circle(PLACE_RADIUS, way->x0 * FIELD_UNIT, way->y0 * FIELD_UNIT).end();
        drawing.lineStyle(WAY_WIDTH, WAY_COLOR);
        drawLine(*way, { { way->xf, way->yf }, { way->xf2, way->yf2 } });
    }
    // Passes get a loop of their own, so that they lie above the routes of all players.
    drawing.lineStyle(PASS_WIDTH, PASS_COLOR);
    for (const auto& way : play.me)
        if (way->ball)
            drawLine(*way, { { way->ball->xf, way->ball->yf } });
    return drawing.toTexture();
}

Ref<Texture> USTheme::playPicture(const Ref<Strategy>& play)
{
    // The key is a bare address, which a new play may get after the old one is gone. The weak
    // reference tells them apart.
    if (const auto found = _plays.find(play.get()); found != _plays.end() && found->second.play.lock())
        return found->second.texture;
    std::erase_if(_plays, [](const auto& entry) { return !entry.second.play.lock(); });
    // Captures only the address: a strong reference, held by a listener of the play's own signal,
    // could keep the play alive.
    const auto forget = [this, key = play.get()] { _plays.erase(key); };
    return (_plays[play.get()] = { play, draw(*play), play->signalUpdated.listenOnce(life(), forget) }).texture;
}

}
