/*
 * Shows a picture that fills the window and reports how it was left: the promise from show()
 * yields true after a tap on the scene, and false after the corner sign or goBack(). These paths
 * meet in close(), where the first outcome stands. The constructor only builds the views;
 * reposition() gives them their size and place.
 */
#include "app/Poster.h"

#include "core/windows/Click.h"
#include "core/windows/Palette.h"
#include "core/windows/Plate.h"
#include "pictures/Pictures.h"

namespace app {

constexpr double BUTTON = 44, MARGIN = 16;

TextBox& Poster::addSign(Group& corner, const std::string& text, double fontSize)
{
    const double side = u(BUTTON);
    auto& disc = corner.add<Plate>(Plate::Style { side / 2, side / 2, { { Palette::NIGHT } } });
    disc.setSize(side, side);
    disc.setAlpha(0.6);
    return corner.add<TextBox>(side, side, text, style(fontSize, Palette::PURE, true, HorizontalAlign::Center));
}

Poster::Poster()
    : _ground(&add<Quad>(1, 1, Palette::INK))
    , _scene(&add<Group>())
    , _view(&_scene->add<Picture>(make<Texture>(Bitmap::decode(pictures::splash()))))
    , _close(&add<Group>())
{
    // With its center as the pivot, the picture stays centered on the origin of `_scene` at any
    // scale.
    _view->setPivot(_view->texture()->width() / 2, _view->texture()->height() / 2);
    addSign(*_close, "×", 32);
    _close->setName("close");
    _close->setHandCursor(true);
    onClick(life(), *_close, [this] { close(false); });
}

Promise<bool> Poster::show()
{
    _scene->setName("poster");
    _scene->setHandCursor(true);
    onClick(life(), *_scene, [this] { close(true); });
    return _outcome.promise();
}

void Poster::close(bool outcome)
{
    _outcome.resolve(outcome); // has no effect if it is resolved already
    disappear(*_scene);
}

// Resolves the promise also if the game ends while the poster is open.
void Poster::onDispose()
{
    _outcome.resolve(false);
    UIContainer::onDispose();
}

void Poster::reposition()
{
    const Point stage = stageSize();
    _ground->setSize(stage.x, stage.y);
    _scene->setPosition(stage.x / 2, stage.y / 2);
    const auto& texture = *_view->texture();
    // The larger ratio covers the whole stage: a 1000×1000 picture on a 1280×800 stage gets
    // max(1.28, 0.8) = 1.28, and 240 each overhang at the top and bottom.
    _view->setScale(std::max(stage.x / texture.width(), stage.y / texture.height()));
    placeSign(*_close, HorizontalAlign::Right);
}

void Poster::placeSign(Group& corner, HorizontalAlign side) const
{
    const double scale = scaleFor(u(BUTTON), u(BUTTON)), margin = u(MARGIN) * scale;
    corner.setScale(scale);
    // A position is the sign's left edge, so on the right its scaled width is subtracted besides
    // the margin.
    corner.setPosition(side == HorizontalAlign::Right ? stageSize().x - margin - u(BUTTON) * scale : margin, margin);
}

}
