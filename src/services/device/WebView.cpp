#include "services/device/WebView.h"

#include "core/Await.h"
#include "core/Log.h"
#include "core/StringUtils.h"
#include "core/transport/Http.h"
#include "core/windows/Click.h"
#include "core/windows/Palette.h"
#include "runtime/Loop.h"
#include "runtime/display/Picture.h"
#include "runtime/display/Stage.h"
#include "runtime/display/TextureGraphics.h"

#include <cmath>

namespace services {

constexpr double DENSE = 300; // dots per inch
constexpr double BORDER = 6; // half of the border is outside the box
constexpr double CLOSE_SIZE = 60, CLOSE_LINE = 7;
constexpr Point LINK_AREA { 440, 120 };
// For a plain page: the font size as a part of the window's height, and the width of a line in font sizes.
constexpr double LETTERS = 1 / 36.0, LINE = 36;
constexpr Millis PAGE_LIMIT = 10s;
constexpr Millis BEFORE_LINK = 1s; // so long the page may take to come before its address shows

static std::string between(const std::string& text, const std::string& start, const std::string& end)
{
    const auto found = text.find(start);
    if (found == text.npos)
        return {};
    const auto from = found + start.size();
    return text.substr(from, text.find(end, from) - from);
}

// Returns the section for a language, or else the English one. A plain page has a section for each language, with only
// titles and paragraphs.
static std::string sectionOf(const std::string& page, const std::string& language)
{
    const auto section
        = [&](const std::string& lang) { return between(page, "<section lang=\"" + lang + "\">", "</section>"); };
    const auto own = section(language);
    return own.empty() ? section("en") : own;
}

// Removes the heading from the text and returns it, for the header.
static std::string takeHeading(std::string& text)
{
    const std::string start = "<h1>", end = "</h1>";
    const auto heading = between(text, start, end);
    if (!heading.empty())
        text.erase(text.find(start), start.size() + heading.size() + end.size());
    return heading;
}

static std::string markupOf(std::string text)
{
    static constexpr std::pair<std::string_view, std::string_view> TAGS[] { { "\n", "" }, { "<h2>", "<p><br><b>" },
        { "</h2>", "</b></p>" }, { "<code>", "<b>" }, { "</code>", "</b>" } };
    for (const auto& [tag, known] : TAGS)
        for (auto at = text.find(tag); at != text.npos; at = text.find(tag, at + known.size()))
            text.replace(at, tag.size(), known);
    return text;
}

WebView::WebView(System& system, std::string language)
    : _system(system)
    , _language(std::move(language))
    , _native(system.createPage())
    , _scale(std::max(_system.screen().dpi / DENSE, 1.0))
    , _veil(&add<Quad>(1, 1, Palette::NIGHT))
    , _frame(&add<Plate>(Plate::Style { padding(), padding(), Plate::buttonLayers(Palette::ROYAL) }))
    , _header(&add<Quad>(1, 1, Palette::NAVY))
    , _paper(&add<Quad>(1, 1, Palette::PURE))
    , _title(&add<TextBox>(0, 0, "", style(Palette::PURE, HorizontalAlign::Left)))
    , _closeButton(&add<Group>())
    , _link(&add<TextBox>(0, 0, "", style(Palette::ROYAL, HorizontalAlign::Center)))
    , _text(&add<ScrolledText>(plain()))
{
    _veil->setAlpha(0.7);
    _title->setAutoScale(true);
    const double side = scaled(CLOSE_SIZE), corner = scaled(CLOSE_LINE);
    _closeButton->add<Plate>(Plate::Style { corner, corner, Plate::buttonLayers(Palette::RED) }).setSize(side, side);
    _closeButton->add<Picture>(drawCross());
    _closeButton->setName("close");
    _closeButton->setHandCursor(true);
    auto underlined = _link->format();
    underlined.underline = true;
    _link->setFormat(underlined);
    _link->setVisible(false);
    _link->setHandCursor(true);
    _link->setAutoScale(true);
    _text->setVisible(false);
}

void WebView::construct()
{
    onClick(life(), *_closeButton, [this] { close(); });
    onClick(life(), *_link, [this] { _system.openAddress(_url); });
    if (!_native)
        return;
    _native->signalLocationChanged.listen(life(), [this](const std::string& address) { _title->setText(address); });
    _native->signalLoaded.listen(life(), [this](const std::string& title) { _title->setText(title); });
    _native->signalFailed.listen(
        life(), [](const std::string& why, int code) { log<WebView>().error("onError", why, code); });
}

void WebView::onDispose()
{
    if (_native)
        _native->dispose();
    UIContainer::onDispose();
}

double WebView::scaled(double size) const { return std::trunc(size * _scale); }

TextFormat WebView::style(Color color, HorizontalAlign align) const
{
    return { .size = scaled(18), .color = color, .bold = true, .horizontalAlign = align };
}

TextFormat WebView::plain() const
{
    auto letters = style(Palette::INK, HorizontalAlign::Left);
    letters.bold = false;
    return letters;
}

Ref<Texture> WebView::drawCross() const
{
    const double side = scaled(CLOSE_SIZE), line = scaled(CLOSE_LINE), far = side - 2 * line;
    return TextureGraphics::create()
        .fill(0, 0)
        .rect(side, side)
        .end()
        .lineStyle(line, Palette::PURE)
        .move(2 * line, 2 * line)
        .line(far, far)
        .move(far, 2 * line)
        .line(2 * line, far)
        .toTexture();
}

void WebView::open(const std::string& url, Point viewport, Scope& opener)
{
    _url = url;
    _viewport = viewport;
    _title->setText(_native ? url : "");
    _link->setText(StringUtils::parseUrl(url).path);
    addTo(_system.stage(), opener);
    if (_native)
        return _native->load(url);
    loadText().silent();
    Loop::current().after(life(), BEFORE_LINK, [this] { _link->setVisible(!_text->visible()); });
}

void WebView::open(const File& page, Scope& opener)
{
    addTo(_system.stage(), opener);
    if (_native)
        _native->load("file://" + page.path().string());
    else
        showText(page.readText());
}

Promise<> WebView::loadText()
{
    showText(std::string((co_await Http::request("GET", _url, nullptr, false, PAGE_LIMIT)).text()));
}

void WebView::showText(const std::string& page)
{
    auto text = sectionOf(page, _language);
    const auto heading = takeHeading(text);
    _title->setMarkup(heading.empty() ? between(page, "<title>", "</title>") : heading);
    if (text.empty())
        return;
    _text->text().setMarkup(markupOf(text));
    _text->setVisible(true);
    _link->setVisible(false);
    reposition();
}

void WebView::close()
{
    if (disposed())
        return;
    dispose();
    _closed.resolve();
}

Point WebView::largest() const
{
    const auto stage = _system.stage().size();
    const double edge = padding();
    return { stage.x - 8 * edge, stage.y - 9 * edge - headerSize() };
}

Point WebView::viewport() const
{
    const Point most = largest();
    if (_viewport.x && _viewport.y)
        return _viewport;
    if (_native)
        return most;
    if (_text->visible())
        return { _text->text().boxWidth(), std::min(_text->text().boxHeight() + padding(), most.y) };
    return { std::min(scaled(LINK_AREA.x), most.x), std::min(scaled(LINK_AREA.y), most.y) };
}

// Adapts the font size to the window's height, as the game's own texts do.
void WebView::fitText()
{
    auto letters = plain(), heading = _title->format();
    letters.size = heading.size = std::max(letters.size, std::floor(LETTERS * _system.stage().size().y));
    _title->setFormat(heading);
    _text->text().setFormat(letters);
    _text->text().setWidth(std::min(largest().x, LINE * letters.size));
}

Rectangle WebView::box() const
{
    const auto stage = _system.stage().size();
    const auto inside = viewport();
    const double width = inside.x + 2 * padding(), height = inside.y + 2 * padding() + headerSize();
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
    object.setPosition(area.x, area.y);
    object.setSize(area.width, area.height);
}

void WebView::reposition()
{
    if (_text->visible())
        fitText();
    const auto stage = _system.stage().size();
    const auto whole = box(), inside = page();
    const double edge = padding(), closeSize = scaled(CLOSE_SIZE), half = BORDER / 2;
    const double top = inside.y - edge;
    fit(*_veil, { 0, 0, stage.x, stage.y });
    fit(*_frame, { whole.x - half, whole.y - half, whole.width + BORDER, whole.height + BORDER });
    fit(*_header, { whole.x + half, whole.y + half, whole.width - BORDER, top - whole.y - half });
    fit(*_paper, { whole.x + half, top, whole.width - BORDER, whole.bottom() - top - half });
    fit(*_title, { whole.x + edge, whole.y + edge, whole.width - 4 * edge - closeSize, headerSize() });
    _closeButton->setPosition(whole.right() - closeSize - edge, whole.y + edge);
    fit(*_link, inside);
    _text->setPosition(inside.x, inside.y);
    _text->resize(inside.width, inside.height);
    if (_native)
        _native->setViewport(inside);
}

}
