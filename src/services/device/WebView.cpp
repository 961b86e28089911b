#include "services/device/WebView.h"

#include "core/windows/Click.h"
#include "runtime/display/Stage.h"
#include "runtime/display/TextureGraphics.h"

#include <cmath>

namespace services {

constexpr double DENSE = 300; // dots per inch
constexpr double BORDER = 6; // half of it outside the box
constexpr Color DARK = 0x222222, GREY = 0x444444, RED = 0xdd2222, WHITE = 0xffffff;

WebView::WebView(System& system)
    : _system(system)
    , _scale(std::max(_system.screen().dpi / DENSE, 1.0))
    , _veil(&add<Quad>(1, 1, 0))
    , _box(&add<Picture>(drawBox()))
    , _title(&add<TextBox>(0, 0, "", style(HorizontalAlign::Left)))
    , _closeButton(&add<Picture>(drawCross()))
    , _page(&add<TextBox>(0, 0, "Open in the browser", style(HorizontalAlign::Center)))
{
    const double corner = std::floor(_box->texture()->width() / 2);
    _box->setScale9Grid({ corner, corner, 1, 1 });
    _veil->setAlpha(0.7);
    _closeButton->setName("close");
    _closeButton->setHandCursor(true);
    _page->setHandCursor(true);
}

void WebView::construct()
{
    onClick(life(), *_closeButton, [this] { close(); });
    onClick(life(), *_page, [this] { _system.openAddress(_url); });
}

double WebView::scaled(double size) const { return std::trunc(size * _scale); }

TextFormat WebView::style(HorizontalAlign align) const
{
    return { .size = scaled(18), .color = GREY, .bold = true, .horizontalAlign = align };
}

Ref<Texture> WebView::drawBox() const
{
    const double side = 2 * std::max(padding(), BORDER) + 1;
    return TextureGraphics::create()
        .fill(DARK)
        .rect(side, side, 0, 0, padding())
        .end()
        .fill(WHITE)
        .rect(side - 2 * BORDER, side - 2 * BORDER, BORDER, BORDER)
        .toTexture();
}

Ref<Texture> WebView::drawCross() const
{
    const double side = scaled(60), line = scaled(7), far = side - 2 * line;
    return TextureGraphics::create()
        .fill(RED)
        .rect(side, side, 0, 0, line)
        .end()
        .lineStyle(line, WHITE)
        .move(2 * line, 2 * line)
        .line(far, far)
        .move(far, 2 * line)
        .line(2 * line, far)
        .toTexture();
}

void WebView::open(const std::string& url, Point viewport)
{
    _url = url;
    _viewport = viewport;
    _title->setText(url);
    auto& stage = _system.stage();
    stage.addChild(this);
    stage.signalResized.listen(life(), [this] { layOut(); });
    layOut();
}

void WebView::close()
{
    if (disposed())
        return;
    dispose();
    signalClosed.dispatch();
}

Rectangle WebView::box() const
{
    const auto stage = _system.stage().size();
    const double edge = padding();
    const bool fixed = _viewport.x && _viewport.y;
    const double width = (fixed ? _viewport.x : stage.x - 8 * edge) + 2 * edge;
    const double height = (fixed ? _viewport.y : stage.y - 9 * edge - headerSize()) + 2 * edge + headerSize();
    return { std::floor((stage.x - width) / 2), std::floor((stage.y - height) / 2), width, height };
}

Rectangle WebView::page() const
{
    const auto whole = box();
    const double edge = padding(), top = 2 * edge + headerSize();
    return { whole.x + edge, whole.y + top, whole.width - 2 * edge, whole.height - top };
}

static void fit(DisplayObject& object, const Rectangle& area)
{
    object.setX(area.x);
    object.setY(area.y);
    object.setWidth(area.width);
    object.setHeight(area.height);
}

void WebView::layOut()
{
    const auto stage = _system.stage().size();
    const auto whole = box();
    const double edge = padding(), closeSize = scaled(60);
    fit(*_veil, { 0, 0, stage.x, stage.y });
    fit(*_box, { whole.x - BORDER / 2, whole.y - BORDER / 2, whole.width + BORDER, whole.height + BORDER });
    fit(*_title, { whole.x + edge, whole.y + edge, whole.width - 4 * edge - closeSize, headerSize() });
    fit(*_closeButton, { whole.right() - closeSize - edge, whole.y + edge, closeSize, closeSize });
    fit(*_page, page());
}

}
