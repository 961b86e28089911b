#include "app/Trailer.h"

#include "core/TweenUtils.h"
#include "core/windows/Click.h"
#include "core/windows/Palette.h"
#include "pictures/Pictures.h"
#include "runtime/Numbers.h"
#include "runtime/Tween.h"

namespace app {

constexpr Millis DURATION = 15s, LOGO_COMES = 2s, LOGO_FADES = 1s;
constexpr double ZOOM = 1.25, LOGO_WIDTH = 0.5;
constexpr double BUTTON = 44, MARGIN = 16;

static Ref<Texture> textureOf(pictures::File file) { return make<Texture>(Bitmap::decode(file)); }

// White on a dark disc.
static TextBox& addSign(Group& corner, const std::string& text, double size)
{
    const double side = UIContainer::u(BUTTON);
    auto& disc = corner.add<Plate>(Plate::Style { side / 2, side / 2, { { Palette::NIGHT } } });
    disc.setSize(side, side);
    disc.setAlpha(0.6);
    return corner.add<TextBox>(
        side, side, text, UIContainer::style(size, Palette::PURE, true, HorizontalAlign::Center));
}

Trailer::Trailer()
    : _ground(&add<Quad>(1, 1, Palette::INK))
    , _film(&add<Group>())
    , _view(&_film->add<Picture>(textureOf(pictures::splash())))
    , _logo(&_film->add<Picture>(textureOf(pictures::logo())))
    , _time(&add<Group>())
    , _close(&add<Group>())
    , _left(&addSign(*_time, "", 20))
{
    addSign(*_close, "×", 32);
    for (Picture* const picture : { _view, _logo }) {
        picture->setPivotX(picture->texture()->width() / 2);
        picture->setPivotY(picture->texture()->height() / 2);
    }
    _close->setName("close");
    _close->setHandCursor(true);
}

Promise<bool> Trailer::play()
{
    _logo->setAlpha(0);
    tween(*_logo, LOGO_FADES).delay(LOGO_COMES).to(ALPHA, 1);
    tween(*_film, DURATION).to(SCALE, ZOOM).ease(linear);
    TweenUtils::tweenNumber(
        *this, [this](double left) { _left->setText(toText(std::ceil(left))); }, DURATION / 1s, 0, DURATION, 200ms);
    delayedCall(life(), DURATION, [this] { close(true); });
    onClick(life(), *_close, [this] { close(false); });
    return _watched.promise();
}

void Trailer::close(bool isWatched)
{
    _watched.resolve(isWatched); // the first time only
    disappear(*_film);
}

// Also when the game ends beneath it.
void Trailer::onDispose()
{
    _watched.resolve(false);
    UIContainer::onDispose();
}

void Trailer::reposition()
{
    const Point stage = stageSize();
    const double edge = u(MARGIN);
    _ground->setWidth(stage.x);
    _ground->setHeight(stage.y);
    _film->setX(stage.x / 2);
    _film->setY(stage.y / 2);
    const auto& texture = *_view->texture();
    _view->setScale(std::max(stage.x / texture.width(), stage.y / texture.height()));
    _logo->setScale(stage.x * LOGO_WIDTH / _logo->texture()->width());
    _time->setX(edge);
    _close->setX(stage.x - edge - u(BUTTON));
    for (Group* const corner : { _time, _close })
        corner->setY(edge);
}

}
