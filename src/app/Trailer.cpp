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

Trailer::Trailer()
    : _ground(&add<Quad>(1, 1, Palette::INK))
    , _film(&add<Group>())
    , _view(&_film->add<Picture>(textureOf(pictures::splash())))
    , _logo(&_film->add<Picture>(textureOf(pictures::logo())))
    , _left(&add<TextBox>(u(BUTTON), u(BUTTON), "", style(20, Palette::PURE, true, HorizontalAlign::Center)))
    , _close(&add<TextBox>(u(BUTTON), u(BUTTON), "×", style(32, Palette::PURE, true, HorizontalAlign::Center)))
{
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
    disappear(*_film).then([watched = _watched, isWatched] { watched.resolve(isWatched); });
}

void Trailer::reposition()
{
    const Point stage = stageSize();
    const double edge = u(MARGIN), button = u(BUTTON);
    _ground->setWidth(stage.x);
    _ground->setHeight(stage.y);
    _film->setX(stage.x / 2);
    _film->setY(stage.y / 2);
    const auto& texture = *_view->texture();
    _view->setScale(std::max(stage.x / texture.width(), stage.y / texture.height()));
    _logo->setScale(stage.x * LOGO_WIDTH / _logo->texture()->width());
    _left->setX(edge);
    _close->setX(stage.x - edge - button);
    for (TextBox* const text : { _left, _close })
        text->setY(edge);
}

}
